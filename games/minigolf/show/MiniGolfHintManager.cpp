/*
 * Shows the hints once, when the first lockout after a correct answer ends. The cone appears for
 * everyone, the words only if the log has no record of this user and game. A shot or the timer
 * hides the words, and drawing the ball back ends the cone's pulsing. The log is written only on
 * reaching the mastery score, so the words return in later games until then.
 */
#include "games/minigolf/show/MiniGolfHintManager.h"

#include "core/build/MobilePlatformDetector.h"
#include "core/instructions/InstructionsLogManager.h"
#include "engine/scenes/Scenes.h"
#include "games/minigolf/MiniGolfDebug.h"
#include "online/user/User.h"

namespace Kelvex::Games::MiniGolf {

REGISTER_TYPE(MiniGolfHintManager)

namespace InstructionsLogManager = ::Common::Components::Instructions::InstructionsLogManager;

namespace {

int LearnerId() {
    auto user = ::Common::User::Current();
    // With nobody signed in, -1 is the id under which the log is read and written.
    return user ? user->Id : -1;
}

}

void MiniGolfHintManager::OnCreated() {
    HideText();
    HideCone();
}

void MiniGolfHintManager::OnStarted() {
    auto events = MiniGolfEvents::Instance();
    events->onBeginDrag.Add({this, &MiniGolfHintManager::OnBeginDrag});
    events->onCorrectAnswerLockoutEnded.Add({this, &MiniGolfHintManager::OnCorrectAnswerLockoutEnded});
    events->onBallHit.Add({this, &MiniGolfHintManager::OnPlayerShot});
    events->onResultsPropagated.Add({this, &MiniGolfHintManager::OnResultsPropagated});
}

void MiniGolfHintManager::OnCorrectAnswerLockoutEnded() {
    // The exchange sets the flag and hands back its old value, so only the first call goes on.
    if (std::exchange(_displayedHint, true)) return;
    bool needed = !InstructionsLogManager::UserHasSeenBefore(Scenes::ActiveName(), LearnerId());
    Debug::Log("Instructions needed for player {0} for game {1}: {2}", LearnerId(), Scenes::ActiveName(), needed ? "True" : "False");
    if (needed) {
        SetAndDisplayText();
        // A shot hides the words sooner but leaves this timer running; hiding them again changes
        // nothing.
        _hidingText = Animate::Call(*this, HINT_DURATION, {this, &MiniGolfHintManager::HideText});
    }
    if (!hintCone) return;
    hintCone->SetActive(true);
    LoopAnim();
}

void MiniGolfHintManager::EvaluateMastery(const MiniGolfCourseResultsContainer& container) {
    // A total of 9 leaves here, while 10 is enough.
    if (container.TotalScore() < GAME_MASTERY_THRESHOLD) return;
    InstructionsLogManager::UpdateInstructionsLog(Scenes::ActiveName(), LearnerId());
    Debug::Log("Marking game {0} as mastered for user {1}", Scenes::ActiveName(), LearnerId());
}

void MiniGolfHintManager::SetAndDisplayText() {
    if (!hintText || !hintTextParent) return;
    hintText->SetText((Utils::MobilePlatformDetector::IsMobilePlatform() ? mobileHintText : desktopHintText).Text());
    hintTextParent->SetActive(true);
}

void MiniGolfHintManager::LoopAnim() {
    // The cone must be set, which the caller has checked. Each round starts small again; by
    // default it grows for 2 s and holds for 1.5 s.
    hintCone->SetLocalScale(minHintScale);
    _hintConeTween = Animate::Scale(*hintCone, maxHintScale, expandDur, {.onComplete = {this, [this] {
        // Held in the same handle as the growing, so that StopLoopAnim can stop whichever half is
        // under way.
        _hintConeTween = Animate::Call(*this, holdDur, {this, &MiniGolfHintManager::LoopAnim});
    }}});
}

void MiniGolfHintManager::StopLoopAnim() {
    _hintConeTween.Stop();
    HideCone();
}

void MiniGolfHintManager::HideText() {
    if (hintTextParent) hintTextParent->SetActive(false);
}

void MiniGolfHintManager::HideCone() {
    if (hintCone) hintCone->SetActive(false);
}

}
