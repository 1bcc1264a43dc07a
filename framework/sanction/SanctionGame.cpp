/*
 * Runs a round that asks a set number of questions and then leaves the game. StartGame shows a
 * notice when one is due and goes on to Begin, which asks the first question. Each answer then
 * comes back through CorrectAnswerLockoutEnded, which asks the next or calls Finish. The count of
 * answers drives both the progress shown and the end.
 */
#include "framework/sanction/SanctionGame.h"

#include "core/tasks/PersistentTaskRunner.h"
#include "core/text/SafeString.h"
#include "engine/object/World.h"
#include "engine/time/Time.h"
#include "framework/game/GameManager.h"
#include "online/config/GlobalConfiguration.h"

namespace Kelvex::Sanction {

namespace {
int QuestionsToAnswer() { return GamesFramework::App::GlobalConfiguration::Now().SanctionGameQuestions; }
}

void SanctionGame::OnCreated() {
    Game::OnCreated();
    _gameLifecycle->GameInitialisationComplete();
}

void SanctionGame::OnStarted() {
    ShowProgress();
    progressBar->ShowProgress();
    progressBar->SetProgressBarSize(true);
    // The canvas stays invisible until Begin, unless StartGame has already led there before this
    // runs.
    if (gameCanvasGroup && !_hasBegun) gameCanvasGroup->SetOpacity(0);
}

void SanctionGame::StartGame() {
    // Without a notice the round begins at once; otherwise the notice gets Begin as its callback.
    if (!ShouldShowNotice()) return Begin();
    Copy(sanctionNotificationDisplay).Initialise(SanctionNotificationCode::sanction_state_transition_warning_sanction, {this, &SanctionGame::Begin});
}

bool SanctionGame::ShouldShowNotice() const {
    auto lastSeen = SanctionNotificationDisplay::SanctionLastSeenTimestamp();
    // Due when none was seen before or when the delay since the last one has passed; without a
    // display to copy there is none.
    return sanctionNotificationDisplay && (!lastSeen || *lastSeen + SHOW_SANCTION_DISPLAY_AGAIN_DELAY < Time::Seconds());
}

void SanctionGame::Begin() {
    _hasBegun = true;
    if (gameCanvasGroup) gameCanvasGroup->SetOpacity(1);
    _gameLifecycle->AskQuestion();
}

void SanctionGame::ShowProgress() {
    questionsToAnswerText->SetText(::Utils::SafeString::Format("{0}/{1}", _questionsAnswered, QuestionsToAnswer()));
    progressBar->SetProgress(_questionsAnswered, QuestionsToAnswer());
}

void SanctionGame::CorrectAnswerLockoutEnded(const Games::Common::Answer& answer) {
    Game::CorrectAnswerLockoutEnded(answer);
    ++_questionsAnswered;
    ShowProgress();
    // With three questions to answer, the second answer gives 2 < 3 and asks again; the third
    // gives 3 < 3, which is false, and finishes.
    _questionsAnswered < QuestionsToAnswer() ? _gameLifecycle->AskQuestion() : Finish();
}

void SanctionGame::Finish() {
    // Playing ends at once, but quitting waits for the corrections delay and needs a manager in
    // the scene.
    _gameLifecycle->FinishPlaying(0, false);
    if (auto manager = World::Now().Find<Games::Common::GameManager>())
        Core::Tasks::PersistentTaskRunner::WaitForSecondsRealtime(SHOW_CORRECTIONS_DELAY, {manager.Get(), &Games::Common::GameManager::QuitFromGameMenu});
}

REGISTER_TYPE(SanctionGame)

}
