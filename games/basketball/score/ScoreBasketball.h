#pragma once
#include "core/language/KelvexLocalizationHelpers.h"
#include "engine/animation/Animator.h"
#include "engine/drawing/ParticleSystem.h"
#include "engine/ui/Text.h"

namespace Kelvex::Games::Basketball {
using namespace Engine;

class BasketballAudio;
class BasketballGame;
class Shooter;
class UpdateLocation;

/// Texts whose digits are pictures of the typeface.
struct EnglishLocaleScoreUi {
    Ref<Text> score, streakScore, amountAdded;
    DESCRIBE(EnglishLocaleScoreUi, (), score, streakScore, amountAdded)
};
/// Plain texts in the child's language. Each may be missing.
struct OtherLocaleScoreUi {
    Ref<Text> scoreOtherLocales, streakScoreOtherLocales, amountAddedOtherLocales;
    DESCRIBE(OtherLocaleScoreUi, (), scoreOtherLocales, streakScoreOtherLocales, amountAddedOtherLocales)
};

/// Counts points and baskets in a row, and celebrates them. The first basket after a miss is worth one, the next one two,
/// and so on. Every third miss in a row ends the turn; after six the child throws from somewhere else.
class ScoreBasketball : public Component {
public:
    enum class EnglishStreakDisplayKind { Initial, ActiveSprites, BrokenPlainText };
    /// So many baskets in a row earn the badge.
    static constexpr int ACHIEVEMENT_STREAK = 10;

    // From the ball, in this order
    void UpdateStreak(bool isStreak);
    void UpdateScore(float amountPoints);
    void MissShot();

    /// How many baskets so far.
    int CurrentScore() const { return int(currentScore); }
    float Points() const { return multipliedScore; }
    bool IsStreaking() const { return isStreaking; }

    void NextQuestion();
    void HideUi();
    void OnStarted() override;

private:
    void ShowScore(float amount);
    void ShowEnglishStreak(EnglishStreakDisplayKind kind);
    void ShowOtherStreak();
    /// Lets a text jump out, settle and fade.
    void Pop(const Ref<Text>& text, Vec3 from, Vec3 over, Vec3 to);

    Ref<BasketballGame> basketball;
    Ref<BasketballAudio> audio;
    Ref<Shooter> shooter;
    Ref<UpdateLocation> location;
    int amountOfMisses = 3, updateLocationMisses = 6;
    Localization::LocalizedMessage scoreFormat, streakFormat;
    EnglishLocaleScoreUi englishLocales;
    OtherLocaleScoreUi otherLocales;
    Vec3 scaleSize{1};
    /// In seconds.
    float scaleTime = 0.25f, scaleTimeBack = 0.2f, alphaTimer = 1;
    /// What popped texts fade to.
    Colour alpha{1, 1, 1, 0};
    Ref<ParticleSystem> confetti;
    /// Turns a somersault at each basket.
    Ref<Animator> mascot;

    Vec3 startSize{1}, otherStreakStartSize{1};
    int missCounter = 0;
    float currentScore = 0, currentStreak = 0, multipliedScore = 0;
    bool isStreaking = false;
    DESCRIBE(ScoreBasketball, (Component), basketball, audio, shooter, location, amountOfMisses, updateLocationMisses, scoreFormat,
             streakFormat, englishLocales, otherLocales, scaleSize, scaleTime, scaleTimeBack, alpha, alphaTimer, confetti, mascot,
             NextQuestion, HideUi)
};

}
