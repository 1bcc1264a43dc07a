#pragma once
#include "framework/game/Kit.h"
#include "games/balloonride/sky/BR_Background.h"
#include "games/balloonride/sky/BR_MilestoneMarker.h"
#include "questions/session/RemoteQuestionManager.h"

namespace Kelvex::Games::BalloonRide {

/// The balloon ride: each right answer is a roar of the burner, and up it goes. After 25 of them the height counts.
class BR_Game : public Common::Game {
public:
    /// Metres that earn the badge.
    static constexpr int ACHIEVEMENT_SCORE = 900;

    void OnCreated() override;
    void OnStarted() override;
    void OnFrame() override;
    void OnDestroyed() override;
    void StartGame() override;
    void QuestionAnsweredCorrectly(const Answer& answer) override;
    void CorrectAnswerLockoutEnded(const Answer& answer) override;
    void QuestionAnsweredIncorrectly(const Answer& answer) override;

private:
    void OnBalloonStopped();
    void OnGameTimeout() { GameOver(); }
    void GameOver();
    bool IsLucky();
    void ShowQuestionsRemaining();
    void PlaceMilestoneMarker();

    Ref<BR_Background> background;
    Ref<BR_HotAirBalloonController> balloon;
    Ref<BR_HeightTracker> tracker;
    Ref<BR_StreakManager> streakManager;
    AssetRef<BR_GameConfig> gameConfig;
    /// A scene may do without this and the label.
    Ref<BR_MilestoneMarker> playerMilestoneMarker;
    LocalisedText playerMilestoneFormat;
    Ref<Text> questionsRemainingText;
    std::string questionsRemainingFormat = "{0}/{1}";
    /// In seconds.
    float gameTimeout = 480, endScreenDelay = 0.5f;
    /// Where the background has reached its end.
    float maxHeight = 100;

    Timer timer;
    Ref<Synchronisation::RemoteQuestionManager> remoteQuestionManager;
    /// Right answers so far.
    int questionsAnswered = 0;
    bool previousQuestionWrong = false, gameEnded = false;
    DESCRIBE(BR_Game, (Game), background, balloon, tracker, streakManager, gameConfig, playerMilestoneMarker, playerMilestoneFormat,
             questionsRemainingText, questionsRemainingFormat, gameTimeout, endScreenDelay, maxHeight)
};

}
