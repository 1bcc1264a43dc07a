/*
 * Keeps the process-wide addresses and tuning values. The constructor derives the addresses from
 * the production site, SetBaseUrl derives them anew for another site, and LoadConfiguration copies
 * in the server's values without touching the addresses.
 */
#include "online/config/GlobalConfiguration.h"

#include "engine/base/ProcessWide.h"
#include "engine/http/Url.h"
#include "online/config/Deployment.h"

namespace Kelvex::GamesFramework::App {

namespace {

Engine::ProcessWide<GlobalConfiguration> configuration;

/// The first label such as "test-newgames" in a host, or the empty text.
std::string TestLabel(const std::string& host) {
    // The cast matters: std::isalnum is undefined for negative char values. A dot ends the label.
    auto part = [](char c) { return std::isalnum(static_cast<unsigned char>(c)) || c == '_' || c == '-'; };
    for (std::size_t at = 0; (at = host.find("test-", at)) != host.npos; ++at) {
        std::size_t end = at + 5;
        while (end < host.size() && part(host[end])) ++end;
        // A bare "test-" is no label, so the search moves on from the next character.
        if (end > at + 5) return host.substr(at, end - at);
    }
    return "";
}

}

GlobalConfiguration& GlobalConfiguration::Now() { return *configuration; }

GlobalConfiguration::GlobalConfiguration() { SetBaseUrl(Deployment::Current().siteUrl); }

void GlobalConfiguration::SetBaseUrl(const std::string& siteAddress) {
    auto address = Engine::Url::Parse(siteAddress);
    // All four addresses keep their former values.
    if (!address) return;
    auto& domain = Deployment::Current().domain;
    auto& host = address->host;
    BaseUrl = address->scheme + "://" + host;
    if (auto label = TestLabel(host); !label.empty())
        BaseDomain = label + "." + domain;
    else if (host.find("dev") != host.npos)
        BaseDomain = "dev." + domain;
    else if (host.find("test") != host.npos)
        BaseDomain = "test." + domain;
    else
        BaseDomain = domain;
    SkillsServerBaseUrl = address->scheme + "://skills." + BaseDomain;
    ProgressionBaseUrl = address->scheme + "://progression." + BaseDomain;
}

// Overwrites even what the server left out, with the defaults of the options and not of this
// class: SanctionGameQuestions goes from 0 to 20.
void GlobalConfiguration::LoadConfiguration(const ::Synchronisation::ClientConfiguration& client) {
    auto& options = client.options;
    QuestionImageAssets = options.question_image_assets;
    QuestionAudioAssets = options.question_audio_assets;
    SpamResponseTimeThreshold = options.guess_detection.response_time_threshold;
    SpamSampleSize = options.guess_detection.sample_size;
    SpamAccuracyThreshold = options.guess_detection.accuracy_threshold;
    BulkGiftThreshold = options.bulk_gift_threshold;
    SanctionGameQuestions = options.sanction_game_questions;
    AssessmentMinRetriesBeforeSkip = options.assessment_min_retries_before_skip;
    PetRewardMessageTimeoutDuration = options.pet_reward_timeout_duration;
    WelshLanguageToggle = options.welsh_language_toggle;
    AgeVerificationEnabled = options.age_verification_enabled;
    AgeVerificationLoggingEnabled = options.age_verification_logging_enabled;
    PerPageLimits = options.per_page_limits;
    ConfigurationLoaded = true;
}

bool GlobalConfiguration::IsProdUrl() const { return BaseDomain == Deployment::Current().domain; }
// Needs a "test-" label; the plain "test." domain gives false.
bool GlobalConfiguration::IsTestUrl() const { return !TestLabel(BaseDomain).empty(); }

}
