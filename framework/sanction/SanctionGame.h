#pragma once
#include "framework/game/Game.h"
#include "framework/sanction/SanctionNotice.h"
#include "questions/assessment/AssessmentPanels.h"

namespace Kelvex::Sanction {

/// Nothing but questions, until enough of them are right. The server asks for it when a learner has only been guessing.
class SanctionGame : public Games::Common::Game {
public:
    /// Nobody chooses this game.
    static constexpr const char* GAME_ID = "sanction";

    void OnCreated() override;
    void OnStarted() override;
    void StartGame() override;
    void CorrectAnswerLockoutEnded(const Games::Common::Answer& answer) override;

private:
    static constexpr float SHOW_CORRECTIONS_DELAY = 0.5f;
    static constexpr double SHOW_SANCTION_DISPLAY_AGAIN_DELAY = 120;

    bool ShouldShowNotice() const;
    void Begin();
    void ShowProgress();
    void Finish();

    Ref<Text> questionsToAnswerText;
    Ref<::Assessments::AssessmentProgressBarManager> progressBar;
    /// These two may be missing.
    Ref<CanvasGroup> gameCanvasGroup;
    Ref<SanctionNotificationDisplay> sanctionNotificationDisplay;
    int _questionsAnswered = 0;
    bool _hasBegun = false;
    DESCRIBE(SanctionGame, (Game), questionsToAnswerText, progressBar, gameCanvasGroup, sanctionNotificationDisplay)
};

}
