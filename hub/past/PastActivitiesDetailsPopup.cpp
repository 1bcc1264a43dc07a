/*
 * Shows the details of one past activity in the panel for its kind. Show keeps the activity and
 * takes its text from the cached copy or else from the web; both ways meet in OnGotActivityInfo,
 * which waits, reads the text and fills a panel. A text that could be read is cached and handed to
 * the caller's callback. A failed request and an unreadable text both end at the error panel,
 * whose button runs the same Show again.
 */
#include "hub/past/PastActivitiesDetailsPopup.h"

#include "engine/json/JsonText.h"
#include "engine/language/Culture.h"
#include "engine/log/Log.h"
#include "online/api/WebAPI.h"
#include "online/records/SubjectHelpers.h"

namespace Kelvex::Core::Achievements::Progress {

using ActivityType = Kelvex::Achievements::PastActivityType;

void PastActivitiesDetailsPopup::OnCreated() {
    HideAllPanels();
    errorPanelButton->onClick.Add({this, &PastActivitiesDetailsPopup::OnErrorPanelButtonPressed});
}

// Closing ends the object as well. The wait is stopped first, or it could still go on to fill the
// panels of a closed pop-up.
void PastActivitiesDetailsPopup::OnDisabled() {
    _delay.Stop();
    Destroy(Object());
}

void PastActivitiesDetailsPopup::HideAllPanels() {
    for (Ref<Component> panel : {Ref<Component>(contestPanel), Ref<Component>(challengePanel), Ref<Component>(assessmentPanel),
                                 Ref<Component>(competitionPanel)})
        if (panel) panel->Object().SetActive(false);
    errorWarningPanel->SetActive(false);
}

// The activity is copied, so a text cached here later does not reach the caller's own record;
// keepDetails is the way back to it.
void PastActivitiesDetailsPopup::Show(const PastActivitiesData& activity, Callback<const std::string&> keepDetails) {
    _activity = activity;
    _keepDetails = std::move(keepDetails);
    Show();
}

void PastActivitiesDetailsPopup::Show() {
    ShowHide()->Show();
    // This also takes away the error panel when the retry button has led here.
    HideAllPanels();
    loadingSpinner->SetActive(true);
    // A cached text saves the request but goes through the same wait and the same reading as a
    // fresh one.
    if (_activity.CachedActivityInfo.empty()) GetActivityInfo();
    else OnGotActivityInfo(_activity.CachedActivityInfo);
}

void PastActivitiesDetailsPopup::GetActivityInfo() {
    ::Synchronisation::WebAPI::GetPastActivity({this, &PastActivitiesDetailsPopup::OnGotActivityInfo},
                                               {this, &PastActivitiesDetailsPopup::OnFailedToGetActivityInfo}, _activity);
}

/// The spinner shows for a second at least, or it would only flash.
void PastActivitiesDetailsPopup::OnGotActivityInfo(const std::string& text) {
    // A wait from an earlier text is dropped, so that only the latest text is loaded. The new
    // callback holds its own copy of the text, since it runs after this call has returned.
    _delay.Stop();
    _delay = Animate::Call(*this, 1, {this, [this, text] {
                                          loadingSpinner->SetActive(false);
                                          // The text is cached only once it has been read. A bad
                                          // answer is thus not kept, and a retry after it asks the
                                          // web again instead of reading the same text twice.
                                          if (LoadDetails(text)) {
                                              _activity.CachedActivityInfo = text;
                                              _keepDetails(text);
                                          } else {
                                              Log::Error(text.empty() ? "Activity info was null or empty from web!"
                                                                      : "Activity info can't be read: " + text);
                                              OnFailedToGetActivityInfo();
                                          }
                                      }});
}

// Serves failed requests and unreadable texts alike. A failed request gets here without the
// one-second wait.
void PastActivitiesDetailsPopup::OnFailedToGetActivityInfo() {
    loadingSpinner->SetActive(false);
    errorWarningPanel->SetActive(true);
}

void PastActivitiesDetailsPopup::OnErrorPanelButtonPressed() { Show(); }

bool PastActivitiesDetailsPopup::LoadDetails(const std::string& text) {
    auto subject = SubjectHelpers::SubjectOf(_activity.subject);
    // The first argument only tells which type to read; its value is not used. The panel is shown
    // from within load, so a text that fails here leaves all panels hidden.
    auto read = [&]<class T>(T, auto load) {
        auto details = TolerantJson::Read<T>(text);
        // Whatever it was, it had a title.
        if (!details || details->title.empty()) return false;
        load(*details);
        return true;
    };
    switch (_activity.ActivityType()) {
        case ActivityType::Assessment:
            return read(PastActivityModels::Assessment(), [&](auto& details) { assessmentPanel->Show(details, _activity.id, subject); });
        case ActivityType::Challenge:
            return read(PastActivityModels::Challenge(), [&](auto& details) { challengePanel->Show(details, subject); });
        case ActivityType::Competition:
            return read(PastActivityModels::Competition(), [&](auto& details) { competitionPanel->Show(details, subject); });
        case ActivityType::Contest: return read(PastActivityModels::Contest(), [&](auto& details) { LoadAsContest(details); });
        // An unknown kind counts as unreadable and leads to the error panel.
        default: return false;
    }
}

/// For the hub's panel: as if it had ended an hour ago.
void PastActivitiesDetailsPopup::LoadAsContest(const PastActivityModels::Contest& past) {
    // Gives a UTC time as text, in a fixed culture rather than that of the device. At 15:30:00
    // UTC, before(1) ends in T14:30:00Z and before(2) in T13:30:00Z.
    auto before = [](double hours) {
        return Culture::Of("en-GB").Date(DateTime::UniversalNow() - TimeSpan::FromSeconds(hours * 3600), "yyyy-MM-dd'T'HH:mm:ss'Z'");
    };
    auto contest = std::make_shared<Activities::ContestActivity>();
    contest->id = std::to_string(past.id);
    contest->title = past.title;
    contest->code = past.code;
    contest->start = before(2);
    contest->end = before(1);
    // The target is not among the details, so it is the sum of both parts: 12 attempts with 8
    // questions remaining make 20.
    contest->target = past.attempt_count + past.questions_remaining;
    contest->personal.questions_attempted = past.attempt_count;
    contest->personal.correct_answers = past.correct_count;
    contest->personal.questions_remaining = past.questions_remaining;
    contestPanel->Show(past, SubjectHelpers::SubjectOf(_activity.subject), contest);
}

REGISTER_TYPE(PastActivitiesDetailsPopup)

}
