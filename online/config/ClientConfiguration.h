#pragma once
#include <string>

#include "engine/describe/Type.h"

/// What the learning server tells the app before anybody signs in. Keys are the field names; an absent key
/// keeps the default given here.
namespace Synchronisation {

/// Limits from which on answers count as guessing.
struct GuessDetection {
    /// Mean answer time in milliseconds.
    int response_time_threshold = 2500;
    /// Number of recent questions examined.
    int sample_size = 3;
    /// From 0 to 1.
    float accuracy_threshold = 0.5f;
    DESCRIBE(GuessDetection, (), response_time_threshold, sample_size, accuracy_threshold)
};

/// Entries per page of the paged lists.
struct PerPageLimits {
    int coin_ledger = 10;
    int progress_events = 10;
    int past_activities = 10;

    int CoinLedger() const { return coin_ledger; }
    int ProgressEvents() const { return progress_events; }
    int PastActivities() const { return past_activities; }
    DESCRIBE(PerPageLimits, (), coin_ledger, progress_events, past_activities)
};

struct ClientConfigurationOptions {
    std::string question_audio_assets;
    std::string question_image_assets;
    int minimum_version = 0;
    int recommended_version = 0;
    int bulk_gift_threshold = 0;
    int sanction_game_questions = 20;
    int assessment_min_retries_before_skip = 3;
    /// In seconds.
    float pet_reward_timeout_duration = 5;
    bool age_verification_enabled = false;
    bool age_verification_logging_enabled = false;
    bool welsh_language_toggle = false;
    GuessDetection guess_detection;
    PerPageLimits per_page_limits;
    DESCRIBE(ClientConfigurationOptions, (), question_audio_assets, question_image_assets, minimum_version,
             recommended_version, bulk_gift_threshold, sanction_game_questions, assessment_min_retries_before_skip,
             pet_reward_timeout_duration, age_verification_enabled, age_verification_logging_enabled,
             welsh_language_toggle, guess_detection, per_page_limits)
};

struct ClientConfiguration {
    ClientConfigurationOptions options;
    DESCRIBE(ClientConfiguration, (), options)
};

}
