#pragma once
#include "core/ui/KelvexButton.h"
#include "engine/ui/TextInput.h"

namespace Kelvex::Questions {
using namespace Engine;

/// Asks a child that guesses to take its time. Its button can be pressed after a few seconds.
class SpamWarningScreen : public Component {
public:
    void OnEnabled() override;

private:
    Routine CountDown();
    Ref<::Common::Components::KelvexButton> button;
    Ref<Text> buttonText;
    int holdTimeInSeconds = 5;
    DESCRIBE(SpamWarningScreen, (Component), button, buttonText, holdTimeInSeconds)
};

/// For staff: what counts as guessing, until the app is closed.
class SpamWarningParametersManager : public Component {
public:
    void ShowHide();
    void ButtonHandler();

private:
    Ref<SceneObject> content;
    Ref<TextInput> responseTimeThresholdInputField, sampleSizeInputField, accuracyThresholdInputField;
    DESCRIBE(SpamWarningParametersManager, (Component), content, responseTimeThresholdInputField, sampleSizeInputField,
             accuracyThresholdInputField, ShowHide, ButtonHandler)
};

}
