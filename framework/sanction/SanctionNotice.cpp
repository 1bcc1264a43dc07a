/*
 * Shows a learner the notice for a change of sanction state, and sets a sign to the current
 * activity's state. Initialise lifts the display's canvas above the others, hides the panels and
 * shows the one for the code; the close button then reports the notice as seen, calls `onClose`
 * and destroys the display. The sign works apart from this and waits until there is an activity.
 */
#include "framework/sanction/SanctionNotice.h"

#include "core/language/KelvexLocalizationHelpers.h"
#include "core/text/SafeString.h"
#include "engine/base/ProcessWide.h"
#include "engine/time/Time.h"
#include "online/api/WebAPI.h"
#include "online/config/GlobalConfiguration.h"
#include "online/records/Activity.h"

namespace Kelvex::Sanction {

using Activities::Activity;

void SanctionNotificationPanel::Show() {
    int questions = GamesFramework::App::GlobalConfiguration::Now().SanctionGameQuestions;
    body->SetText(includeNumberOfQuestionsInText
                      ? ::Utils::SafeString::Format(bodyMessage, questions, Localization::KelvexLocalizationHelpers::ReturnQuantityMutatedNoun("questions", questions))
                      : bodyMessage.Text());
    panel->SetActive(true);
}

void SanctionNotificationPanel::Hide() {
    // Initialise hides the panels before it asks IsValid, so one without its object has to pass
    // here.
    if (panel) panel->SetActive(false);
}

std::optional<double>& SanctionNotificationDisplay::SanctionLastSeenTimestamp() {
    static ProcessWide<std::optional<double>> lastSeen;
    return *lastSeen;
}

void SanctionNotificationDisplay::BringToFront() {
    if (!notificationCanvas) return;
    // With an own order of 5 and others at 3 and 9 this ends at 10; with none at 5 or above it
    // stays 5.
    int highest = notificationCanvas->SortingOrder();
    for (auto* canvas : Ui::Canvases())
        if (canvas != notificationCanvas.Get()) highest = std::max(highest, canvas->SortingOrder() + 1);
    notificationCanvas->SetSortingOrder(highest);
}

void SanctionNotificationDisplay::Initialise(SanctionNotificationCode code, Callback<> onClose) {
    BringToFront();
    for (auto& panel : notificationPanels) panel->Hide();
    auto shown = std::find_if(notificationPanels.begin(), notificationPanels.end(), [&](auto& panel) { return panel->Code() == code; });
    // Without a usable panel the display goes at once and `onClose` still runs, so whoever waits
    // for it goes on; nothing is marked as seen.
    if (shown == notificationPanels.end() || !(*shown)->IsValid()) {
        CloseDisplay(0);
        return onClose();
    }
    (*shown)->Show();
    using enum SanctionNotificationCode;
    bool announcesQuestions = code == sanction_state_transition_warning_sanction || code == sanction_state_transition_sanction_sanction;
    if (announcesQuestions) SanctionLastSeenTimestamp() = Time::Seconds();
    bool isGoodNews = code == sanction_state_transition_warning_free || code == sanction_state_transition_sanction_warning;
    if (!isGoodNews) closeButtonDelayer->SetOn(true);
    closeButton->onClick.Add({this, [this, onClose] {
                                  // The display lives on for 0.1 seconds after the first tap, and
                                  // a second tap in that time must not call `onClose` again.
                                  if (std::exchange(_closed, true)) return;
                                  CloseDisplay(0.1f);
                                  ::Synchronisation::WebAPI::MarkNotificationAsSeen("guessing_sanctions", {}, {});
                                  onClose();
                              }});
}

void SanctionNotificationDisplay::CloseDisplay(float delay) {
    if (delay <= 0) Destroy(Object());
    else StartRoutine(*this, CloseAfter(delay));
}

Routine SanctionNotificationDisplay::CloseAfter(float delay) {
    co_await Seconds(delay);
    Destroy(Object());
}

void SanctionStateDisplay::Refresh() {
    Object().SetActive(true);
    // An earlier wait may still be running, and both would then set the signs.
    _waiting.Stop();
    _waiting = StartRoutine(*this, ShowWhenKnown());
}

Routine SanctionStateDisplay::ShowWhenKnown() {
    while (!Activity::Current()) co_await Seconds(0.25f);
    auto state = Activity::Current()->sanction_state;
    freeObj->SetActive(state == "free");
    warningObj->SetActive(state == "warning");
    sanctionObj->SetActive(state == "sanction");
    // An empty state hides the whole sign; a text other than the three leaves it on with all three
    // objects off.
    if (state.empty()) Hide();
}

REGISTER_TYPE(SanctionNotificationPanel)
REGISTER_TYPE(SanctionNotificationDisplay)
REGISTER_TYPE(SanctionStateDisplay)

}
