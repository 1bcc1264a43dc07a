/*
 * Leads a newcomer through a row of pages, one visible at a time, and then asks the messages
 * controller for what comes next. Turning a page, or being enabled, sets the button's text and
 * then decides whether the page is held. During a hold a countdown runs in the button, while a
 * separate timer notes when the page has had its time.
 */
#include "hub/messages/OnboardingMessageDisplay.h"

#include "hub/messages/MessagesController.h"
#include "online/user/User.h"

namespace Kelvex::Vovez::Messages {

void OnboardingMessageDisplay::OnCreated() {
    if (!messagesController) messagesController = Object().FindInParents<MessagesController>(Also::Inactive);
    for (int i = 0; i < int(pages.size()); ++i) pages[std::size_t(i)]->SetActive(i == indexPosition);
    ChooseContentLevel();
    backButton->SetActive(false);
}

void OnboardingMessageDisplay::ChooseContentLevel() {
    auto user = ::Common::User::Current();
    int level = user ? user->ContentLevel : 0;
    // Without a user the level is 0, which gets the young variant just as 1 does; 3 and above get
    // the older one.
    auto& chosen = level <= 1 ? young : level == 2 ? middle : older;
    for (auto* variant : {&young, &middle, &older})
        for (auto& object : *variant) object->SetActive(variant == &chosen);
}

void OnboardingMessageDisplay::OnStarted() {
    if (backButtonText) backButtonText->SetText(backButtonMessage.Text());
}

void OnboardingMessageDisplay::OnEnabled() {
    SetContinueText();
    HoldPage();
}

void OnboardingMessageDisplay::SetContinueText() {
    continueButtonText->SetText((IsLastPage() ? continueButtonCloseMessage : continueButtonContinueMessage).Text());
}

void OnboardingMessageDisplay::HoldPage() {
    // Once page 0 has had its time, `furthestIndexPosition` is 1: page 0 then passes freely, while
    // page 1 is still held.
    if (delayBetweenButtons <= 0 || indexPosition < furthestIndexPosition || previouslySeen) return;
    _pause.Stop();
    _countdown.Stop();
    _countdown = StartRoutine(*this, CountDown());
    _pause = Animate::Call(*this, delayBetweenButtons, {this, [this] {
                                                            furthestIndexPosition = indexPosition + 1;
                                                            continueButton->Object().SetActive(true);
                                                        }});
}

Routine OnboardingMessageDisplay::CountDown() {
    co_await EndOfFrame();
    continueButton->EnableButton(false);
    // A delay of 3 writes "3...", "2..." and "1...", a second apart.
    for (int i = 0; float(i) < delayBetweenButtons; ++i) {
        continueButtonText->SetText(std::to_string(int(delayBetweenButtons) - i) + "...");
        co_await Seconds(1);
    }
    SetContinueText();
    continueButton->EnableButton(true);
}

void OnboardingMessageDisplay::LetGo() {
    _pause.Stop();
    _countdown.Stop();
    continueButton->EnableButton(true);
    continueButton->Object().SetActive(true);
}

void OnboardingMessageDisplay::NextPage() { IsLastPage() ? Close() : ChangePage(1); }

void OnboardingMessageDisplay::PreviousPage() {
    if (indexPosition == 0) return;
    ChangePage(-1);
    // `HoldPage` returns early for a page already held and leaves a running hold alone. Without
    // this the old countdown would go on writing into the button. The page just left has not been
    // counted, so it is held in full next time.
    LetGo();
}

void OnboardingMessageDisplay::ChangePage(int by) {
    pages[std::size_t(indexPosition)]->SetActive(false);
    indexPosition += by;
    pages[std::size_t(indexPosition)]->SetActive(true);
    backButton->SetActive(indexPosition > 0);
    SetContinueText();
    HoldPage();
}

void OnboardingMessageDisplay::Close() {
    backButton->SetActive(false);
    if (!pages.empty()) pages[std::size_t(indexPosition)]->SetActive(false);
    // `furthestIndexPosition` keeps its value, so pages that had their time are not held at
    // another viewing.
    indexPosition = 0;
    if (!pages.empty()) pages.front()->SetActive(true);
    messagesController->ShowNextMessage();
}

REGISTER_TYPE(OnboardingMessageDisplay)

}
