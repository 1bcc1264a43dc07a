#include "framework/instructions/Instructions.h"

#include "core/build/MobilePlatformDetector.h"
#include "core/instructions/InstructionsLogManager.h"
#include "engine/base/ProcessWide.h"
#include "engine/language/Format.h"
#include "engine/object/World.h"
#include "framework/exit/ExitGameButton.h"
#include "framework/game/GameManager.h"
#include "online/user/User.h"

namespace Common::Components::Instructions {

using Kelvex::Games::Common::GameManager;

void InstructionsButton::OnStarted() {
    if (button) button->onClick.Add({this, &InstructionsButton::OnButtonPressed});
    gameManager = World::Now().Find<GameManager>();
    if (!gameManager) return;
    gameManager->onFinishedPlaying.Add({this, &InstructionsButton::OnFinishedPlaying});
    if (!onlyShowInPlayTime) return;
    gameManager->onQuestionTimeStarted.Add({this, &InstructionsButton::OnQuestionTimeStarted});
    gameManager->onQuestionTimeStopped.Add({this, &InstructionsButton::OnQuestionTimeStopped});
    gameManager->IsQuestionTime() ? OnQuestionTimeStarted() : OnQuestionTimeStopped();
}

void InstructionsButton::OnQuestionTimeStarted() {
    if (button) button->Object().SetActive(false);
}

void InstructionsButton::OnQuestionTimeStopped() {
    if (gameManager->FinishedPlaying()) return;
    if (button) button->Object().SetActive(true);
    // Whoever loses a question that way, as when time is up, has nothing to play.
    if (!gameManager->AwaitsAnswer()) ShowFirstTime();
}

/// Nobody has to know any more how to play.
void InstructionsButton::OnFinishedPlaying() {
    if (button) button->Object().SetActive(false);
    if (instructionsInstance) instructionsInstance->HideInstructionsPopup();
}

void InstructionsButton::ShowFirstTime() {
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

namespace {
ProcessWide<Ref<InstructionsPopup>> openPopup;
}

bool InstructionsPopup::IsOpen() { return bool(*openPopup); }

void InstructionsPopup::OnCreated() {
    if (closeButton) closeButton->onClick.Add({this, &InstructionsPopup::OnCloseButtonPressed});
}

void InstructionsPopup::ShowInstructionsPopup() {
    if (auto parent = World::Now().Find<InstructionsButton>()) {
        onShowPopup.Add({parent.Get(), [parent] { parent->onShowPopup(); }});
        onHidePopup.Add({parent.Get(), [parent] { parent->onHidePopup(); }});
    }
    onShowPopup();
    *openPopup = this;
    bool isMobile = Kelvex::Utils::MobilePlatformDetector::IsMobilePlatform();
    mobileUIParent->SetActive(isMobile);
    desktopUIParent->SetActive(!isMobile);
    Pause();
}

void InstructionsPopup::HideInstructionsPopup() {
    onHidePopup();
    *openPopup = nullptr;
    Pause();
    Destroy(Object());
}

void InstructionsPopup::Pause() const {
    auto game = World::Now().Find<GameManager>();
    if (pauseGameWhenShown && game) Kelvex::GamesFramework::Manager::PauseBehindPanels(*game);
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
