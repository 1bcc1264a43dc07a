#include "framework/instructions/Instructions.h"

#include "core/build/MobilePlatformDetector.h"
#include "core/instructions/InstructionsLogManager.h"
#include "engine/language/Format.h"
#include "engine/object/World.h"
#include "engine/time/Time.h"
#include "framework/exit/ExitGameButton.h"
#include "framework/exit/ExitGamePanel.h"
#include "framework/game/GameManager.h"
#include "online/user/User.h"

namespace Common::Components::Instructions {

using Kelvex::Games::Common::GameManager;

void InstructionsButton::OnStarted() {
    if (button) button->onClick.Add({this, &InstructionsButton::OnButtonPressed});
    gameManager = World::Now().Find<GameManager>();
    if (!onlyShowInPlayTime || !gameManager) return;
    gameManager->onQuestionTimeStarted.Add({this, &InstructionsButton::OnQuestionTimeStarted});
    gameManager->onQuestionTimeStopped.Add({this, &InstructionsButton::OnQuestionTimeStopped});
    OnQuestionTimeStarted();
}

void InstructionsButton::OnQuestionTimeStarted() {
    if (button) button->Object().SetActive(false);
}

void InstructionsButton::OnQuestionTimeStopped() {
    if (button) button->Object().SetActive(true);
    if (gameManager->FinishedPlaying()) return;
    auto user = User::Current();
    if (std::exchange(shownInitially, true) || !user || !gameManager->Metadata()) return;
    auto& scene = gameManager->Metadata()->GameSceneName;
    if (InstructionsLogManager::UserHasSeenBefore(scene, user->Id)) return;
    InstructionsLogManager::UpdateInstructionsLog(scene, user->Id);
    OnButtonPressed();
}

void InstructionsButton::OnButtonPressed() {
    if (instructionsInstance || !instructionsTemplate) return;
    instructionsInstance = Copy(instructionsTemplate, instructionsParentTf ? instructionsParentTf.Get() : Object().Parent().Get());
}

void InstructionsPopup::OnCreated() {
    if (closeButton) closeButton->onClick.Add({this, &InstructionsPopup::OnCloseButtonPressed});
}

void InstructionsPopup::ShowInstructionsPopup() {
    if (auto parent = World::Now().Find<InstructionsButton>()) {
        onShowPopup.Add({parent.Get(), [parent] { parent->onShowPopup(); }});
        onHidePopup.Add({parent.Get(), [parent] { parent->onHidePopup(); }});
    }
    onShowPopup();
    bool isMobile = Kelvex::Utils::MobilePlatformDetector::IsMobilePlatform();
    mobileUIParent->SetActive(isMobile);
    desktopUIParent->SetActive(!isMobile);
    Pause(true);
}

void InstructionsPopup::HideInstructionsPopup() {
    onHidePopup();
    Pause(false);
    Destroy(Object());
}

void InstructionsPopup::Pause(bool paused) const {
    auto game = World::Now().Find<GameManager>();
    // With two fingers the question whether to leave opens as well.
    bool stands = paused || Kelvex::GamesFramework::ExitGamePanel::Visible();
    if (pauseGameWhenShown && game && Kelvex::GamesFramework::Manager::CanPause(*game)) Time::SetScale(stands ? 0 : 1);
}

REGISTER_TYPE(InstructionsButton)
REGISTER_TYPE(InstructionsPopup)

}

namespace Common::Components {

namespace {
AssetRef<Kelvex::GamesFramework::Common::GameMetadata> CurrentGame() {
    auto lifecycle = World::Now().Find<::Games::Common::GameLifecycle>();
    return lifecycle ? lifecycle->GameMetadata() : nullptr;
}
}

void CurrentGameNameDisplay::OnEnabled() {
    if (auto game = CurrentGame()) gameNameText->SetText(game->DisplayName());
}

void CurrentGameText::OnEnabled() {
    if (auto game = CurrentGame()) text->SetTerm("GameInstructions/" + Format(term, {game->GameId}));
}

REGISTER_TYPE(CurrentGameNameDisplay)
REGISTER_TYPE(CurrentGameText)

}
