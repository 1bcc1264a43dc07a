#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"

namespace Kelvex::Games::Common {
class GameManager;
}

namespace Common::Components::Instructions {
using namespace Engine;

class InstructionsPopup;

/// Opens a game's instructions during play. When a child first gets to play the game, they open by themselves.
class InstructionsButton : public Component {
public:
    /// Of whichever popup is open.
    Event<> onShowPopup, onHidePopup;
    void OnButtonPressed();
    void OnQuestionTimeStarted();
    void OnQuestionTimeStopped();
    void OnFinishedPlaying();
    void OnStarted() override;

private:
    void ShowFirstTime();
    Ref<Button> button;
    Ref<InstructionsPopup> instructionsTemplate;
    /// The button's parent unless set.
    Ref<SceneObject> instructionsParentTf;
    bool onlyShowInPlayTime = true;
    Ref<InstructionsPopup> instructionsInstance;
    Ref<Kelvex::Games::Common::GameManager> gameManager;
    bool shownInitially = false;
    DESCRIBE(InstructionsButton, (Component), button, instructionsTemplate, instructionsParentTf, onlyShowInPlayTime, onShowPopup,
             onHidePopup, OnButtonPressed)
};

/// How the game is played, by touch or with keys. It stands still meanwhile, unless others play along.
class InstructionsPopup : public Component {
public:
    static bool IsOpen();
    Event<> onShowPopup, onHidePopup;
    void ShowInstructionsPopup();
    void HideInstructionsPopup();
    void OnCloseButtonPressed() { HideInstructionsPopup(); }
    void OnCreated() override;
    void OnEnabled() override { ShowInstructionsPopup(); }
    void OnDisabled() override { HideInstructionsPopup(); }

private:
    void Pause() const;
    Ref<Button> closeButton;
    Ref<SceneObject> mobileUIParent, desktopUIParent;
    bool pauseGameWhenShown = true;
    DESCRIBE(InstructionsPopup, (Component), closeButton, mobileUIParent, desktopUIParent, pauseGameWhenShown, onShowPopup, onHidePopup,
             HideInstructionsPopup)
};

}

namespace Common::Components {
using namespace Engine;

/// Shows what the game is called.
class CurrentGameNameDisplay : public Component {
public:
    void OnEnabled() override;

private:
    Ref<Text> gameNameText;
    DESCRIBE(CurrentGameNameDisplay, (Component), gameNameText)
};

/// Shows one of the current game's texts of the tab GameInstructions, such as "{0}_Goal".
class CurrentGameText : public Component {
public:
    void OnEnabled() override;

private:
    /// {0} is the game's id.
    std::string term;
    Ref<Text> text;
    DESCRIBE(CurrentGameText, (Component), term, text)
};

}
