#pragma once
#include <vector>

#include "engine/describe/Type.h"

namespace Kelvex::Games::BalloonRide {
using namespace Engine;

/// How likely a lucky flame is from that accuracy on; both from 0 to 1.
struct AccuracyThreshold {
    float questionAccuracy = 0, flameLikelihood = 0;
    DESCRIBE(AccuracyThreshold, (), questionAccuracy, flameLikelihood)
};

/// The flame that sometimes burns hotter and longer.
class BR_LuckyFlameConfig : public DataAsset {
public:
    float depleteSpeedMultiplier = 0.5f, fuelAmountMultiplier = 1.15f;
    /// In seconds.
    float changeColorDuration = 0.5f;

    /// The accuracy goes from 0 to 1. Whoever was warned of guessing has a chance of its own.
    float GetLuckyFlameLikelihood(int totalQuestionsAnswered, float currentAccuracy, bool dontRushScreenShown) const;
    bool WillHaveLuckyFlame(int totalQuestionsAnswered, float currentAccuracy, bool dontRushScreenShown) const;

private:
    /// Right answers before there can be one at all.
    int minQuestionsRequired = 3;
    float hasRushedFlameLikelihood = 0;
    /// From the highest accuracy down: the first that fits counts.
    std::vector<AccuracyThreshold> accuracyThresholds;
    DESCRIBE(BR_LuckyFlameConfig, (), depleteSpeedMultiplier, fuelAmountMultiplier, changeColorDuration, minQuestionsRequired,
             hasRushedFlameLikelihood, accuracyThresholds)
};

/// What a right answer does to the balloon.
class BR_GameConfig : public DataAsset {
public:
    /// The fuel that it gives, whatever the question was worth.
    float questionValue = 2;
    /// Units a second that it climbs for each unit of the flame's strength.
    float balloonMoveMultiplier = 0.5f;
    /// Units of strength a second.
    float burnerDepleteSpeed = 2.5f;
    AssetRef<BR_LuckyFlameConfig> luckyFlameConfig;
    DESCRIBE(BR_GameConfig, (), questionValue, balloonMoveMultiplier, burnerDepleteSpeed, luckyFlameConfig)
};

}
