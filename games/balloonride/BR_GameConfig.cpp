/*
 * Works out a player's chance of a lucky flame and draws against it.
 */
#include "games/balloonride/BR_GameConfig.h"

#include <algorithm>

#include "engine/random/Random.h"

namespace Kelvex::Games::BalloonRide {

float BR_LuckyFlameConfig::GetLuckyFlameLikelihood(int totalQuestionsAnswered, float currentAccuracy, bool dontRushScreenShown) const {
    if (totalQuestionsAnswered < minQuestionsRequired) return 0;
    if (dontRushScreenShown) return hasRushedFlameLikelihood;
    // The first match wins, so order matters: with thresholds 0.9 then 0.5, an accuracy of 0.7
    // takes the second's likelihood, but with 0.5 listed first, 0.95 would stop there too.
    auto reached = std::find_if(accuracyThresholds.begin(), accuracyThresholds.end(),
                                [&](auto& threshold) { return currentAccuracy >= threshold.questionAccuracy; });
    return reached == accuracyThresholds.end() ? 0 : reached->flameLikelihood;
}

bool BR_LuckyFlameConfig::WillHaveLuckyFlame(int totalQuestionsAnswered, float currentAccuracy, bool dontRushScreenShown) const {
    return Random::Float() < GetLuckyFlameLikelihood(totalQuestionsAnswered, currentAccuracy, dontRushScreenShown);
}

REGISTER_TYPE(AccuracyThreshold)
REGISTER_TYPE(BR_LuckyFlameConfig)
REGISTER_TYPE(BR_GameConfig)

}
