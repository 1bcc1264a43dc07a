#pragma once
#include "core/ui/KelvexButton.h"
#include "engine/animation/Animate.h"
#include "engine/routines/Routine.h"

namespace Kelvex::Vovez::Messages {
using namespace Engine;

class MessagesController;

/// A few pages for who is here for the first time. Each can be left only after a while, so that it is looked at; one that
/// was is not held again.
class OnboardingMessageDisplay : public Component {
public:
    void NextPage();
    void PreviousPage();

    void OnCreated() override;
    void OnStarted() override;
    void OnEnabled() override;

private:
    bool IsLastPage() const { return indexPosition + 1 >= int(pages.size()); }
    void ChooseContentLevel();
    void ChangePage(int by);
    void SetContinueText();
    void HoldPage();
    Routine CountDown();
    void LetGo();
    void Close();

    Ref<MessagesController> messagesController;
    std::vector<Ref<SceneObject>> pages;
    Ref<SceneObject> backButton;
    Ref<Text> backButtonText;
    Ref<::Common::Components::KelvexButton> continueButton;
    Ref<Text> continueButtonText;
    /// What differs with the learner's age.
    std::vector<Ref<SceneObject>> young, middle, older;
    float delayBetweenButtons = 3;
    bool previouslySeen = false;
    LocalisedText backButtonMessage{"Buttons/Back", ""}, continueButtonContinueMessage{"Buttons/Next", ""},
        continueButtonCloseMessage{"Buttons/Okay", ""};

    int indexPosition = 0;
    /// The first page that has not been held yet.
    int furthestIndexPosition = 0;
    Animation _pause;
    RunningRoutine _countdown;
    DESCRIBE(OnboardingMessageDisplay, (Component), messagesController, pages, backButton, backButtonText, continueButton,
             continueButtonText, young, middle, older, delayBetweenButtons, previouslySeen, backButtonMessage,
             continueButtonContinueMessage, continueButtonCloseMessage, NextPage, PreviousPage)
};

}
