/*
 * Keeps the score of a game and reports it to the metrics. Each answer handled updates the totals
 * and then the accuracy in the metrics context, which starts at -1 before there is a score. The
 * record outlives scenes because its container is process-wide.
 */
#include "questions/corrections/CorrectionsData.h"

#include "engine/base/ProcessWide.h"
#include "engine/scenes/Scenes.h"
#include "online/metrics/Metrics.h"

namespace Corrections {

CorrectionsDataContainer::CorrectionsDataContainer() { Common::Metrics::Context().accuracy = -1; }

float CorrectionsData::Accuracy() const { return TotalQuestions ? float(RightAnswers()) * 100 / float(TotalQuestions) : 0; }

void CorrectionsData::HandleCorrectAnswer(int coinValue) {
    ++TotalQuestions;
    Common::Metrics::Context().accuracy = Accuracy();
    CoinsAwarded += coinValue;
}

void CorrectionsData::HandleIncorrectAnswer(Correction correction) {
    Corrections.push_back(std::move(correction));
    ++TotalQuestions;
    // Needs both changes above, as right answers are the total less the corrections: three right
    // and one wrong give 75, not 100.
    Common::Metrics::Context().accuracy = Accuracy();
}

void CorrectionsData::Reset() {
    Corrections.clear();
    TotalQuestions = CoinsAwarded = 0;
}

CorrectionsDataContainer& CorrectionsDataContainer::Instance() {
    static Engine::ProcessWide<CorrectionsDataContainer> container;
    return *container;
}

void CorrectionsMetricPayload::Record(const CorrectionsData& data) {
    auto payload = std::make_shared<CorrectionsMetricPayload>();
    payload->duration = float(Engine::Scenes::SecondsSinceLoad());
    payload->corrections = int(data.Corrections.size());
    payload->coins = data.CoinsAwarded;
    payload->total_questions = data.TotalQuestions;
    Common::Metrics::RecordEventNR("Corrections", payload);
}

REGISTER_TYPE(CorrectionsMetricPayload)

}
