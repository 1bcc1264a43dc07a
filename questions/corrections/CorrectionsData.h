#pragma once
#include <vector>

#include "online/metrics/MetricsRecords.h"
#include "questions/records/Question.h"

namespace Corrections {

/// A question that was wrong at the first attempt. Texts are in question markup.
struct Correction {
    std::string QuestionBody, CorrectAnswerBody, GivenAnswerBody;
    Kelvex::GamesFramework::Comms::PresentationType PresentationType{};
};

/// How the questions of a game went, counting first attempts only.
class CorrectionsData {
public:
    int TotalQuestions = 0, CoinsAwarded = 0;
    std::vector<Correction> Corrections;

    int RightAnswers() const { return TotalQuestions - int(Corrections.size()); }
    /// In per cent.
    float Accuracy() const;
    void HandleCorrectAnswer(int coinValue);
    void HandleIncorrectAnswer(Correction correction);
    void Reset();
};

/// Holds the record of the game that is being played, and then of the last one.
class CorrectionsDataContainer {
public:
    CorrectionsDataContainer();
    static CorrectionsDataContainer& Instance();
    Corrections::CorrectionsData CorrectionsData;
};

/// What is told when a child leaves its corrections.
struct CorrectionsMetricPayload : Common::MetricsPayload {
    /// Since the scene was opened, in seconds.
    float duration = 0;
    int corrections = 0, coins = 0, total_questions = 0;
    static void Record(const CorrectionsData& data);
    DESCRIBE(CorrectionsMetricPayload, (MetricsPayload), duration, corrections, coins, total_questions)
};

}
