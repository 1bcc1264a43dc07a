// Activities, skills, notifications and rewards.
#include "engine/http/Url.h"
#include "engine/json/JsonText.h"
#include "engine/log/Log.h"
#include "online/api/Calls.h"
#include "online/records/Activity.h"
#include "online/records/AssessmentRecords.h"
#include "online/records/HubRecords.h"
#include "online/user/User.h"

namespace Synchronisation {

using namespace Calls;
using Common::User;

namespace {

// The list is read from this path itself. Reading one notification and marking it as seen add "/"
// and its name, so "x" gives "/api/notifications/x".
constexpr const char* NOTIFICATIONS_URL = "/api/notifications";

/// The skills service answers in the learner's language.
Networking::Headers LanguageHeader() {
    // The header is sent even with nobody signed in, then with "en-GB", so the skills calls work
    // without a user.
    auto user = User::Current();
    return {{"Accept-Language", user ? user->Locale.LocaleString() : "en-GB"}};
}

}

// `onSuccess` never gets a null pointer. When `Activity::Parse` finds no activity in the body, the
// reader returns false to `OrFail`, which holds `failed` for that case.
void WebAPI::GetActivity(const std::string& id, OnActivity onSuccess, OnError onError) {
    // One wrapped callback serves both the request and the reader, so either kind of failure first
    // reaches the caller and then goes through the check for a 401.
    auto failed = ThenCheck(onError);
    auto read = [onSuccess](const std::string& body) {
        auto activity = Activities::Activity::Parse(body);
        if (activity) onSuccess(activity);
        return activity != nullptr;
    };
    NetworkingUtil::Get(Url("/api/activities/", id), OrFail(failed, read), failed, GetAuthenticationHeaders());
}

// `onError` goes in without `ThenCheck`, so a 401 is left to the caller and nobody is sent to sign
// in from here.
void WebAPI::GetAvailableActivities(int userId, OnActivities onSuccess, OnError onError) {
    On<Engine::Json> read = [onSuccess](const Engine::Json& reply) {
        // A reply without "activities" counts as an empty list, not as a failure. A list that is
        // there is written back to text, because `ParseList` reads text.
        auto found = reply.find("activities");
        onSuccess(Activities::Activity::ParseList(found == reply.end() ? "[]" : Engine::WriteJson(*found)));
    };
    NetworkingUtil::Get(Url("/api/activities/available?user_id=", userId), AsObject(read, onError), onError,
                        GetAuthenticationHeaders());
}

void WebAPI::GetQuestionWithID(int questionId, On<std::optional<Kelvex::Questions::PreviewQuestion>> onSuccess, OnError onError) {
    auto url = Url("/api_public/questions/", questionId, "?dialect=English");
    for (std::size_t at; (at = url.find("www.")) != url.npos;) url.erase(at, 4);
    url.insert(std::min<std::size_t>(8, url.size()), "courses.");
    NetworkingUtil::Get(url, onSuccess, onError, {});
}

// The address starts from the skills server in the configuration as it is at the time of the call,
// not from `Url`. Only the language header is sent, and a 401 goes to the caller alone.
WebAPI::Request WebAPI::GetSkillInformation(const std::string& curriculumRef, const std::string& skill,
                                            On<SkillInformation> onSuccess, OnError onError) {
    auto url = GlobalConfiguration::Now().SkillsServerBaseUrl + "/skill_plans/" + curriculumRef + "/skills/" + skill;
    return NetworkingUtil::Get(url, onSuccess, onError, LanguageHeader());
}

// Sends each distinct reference once, in the order of first appearance: "A", none, " ", "A", "B"
// becomes ["A", "B"]. The map handed on can therefore have fewer entries than the list handed in.
void WebAPI::GetSkillsDescriptions(const std::vector<std::optional<std::string>>& skillRefs,
                                   On<std::map<std::string, std::string>> onSuccess, OnError onError) {
    std::vector<std::string> wanted;
    for (auto& ref : skillRefs) {
        // Skips missing references and those made up of white space only. Others are kept as
        // written, so " A" and "A" count as two.
        if (!ref || ref->find_first_not_of(" \t\r\n") == ref->npos) continue;
        if (std::find(wanted.begin(), wanted.end(), *ref) == wanted.end()) wanted.push_back(*ref);
    }
    // With nothing to ask for, the callback runs before this function returns and no request is
    // made. Callers must have their own state ready before they call.
    if (wanted.empty()) return onSuccess({});
    auto read = ExtractFromResponse(onSuccess, onError);
    // It changes nothing: a slow answer is better than none.
    constexpr int timeout = 10;
    // The answer is taken as plain text first, so that an empty body or a bare null can become an
    // empty map. Only other bodies go on to `read`, which reports to `onError` what it can't use.
    NetworkingUtil::Post(GlobalConfiguration::Now().SkillsServerBaseUrl + "/skills/descriptions",
                         Engine::Json{{"skillRefs", wanted}}.dump(),
                         OnText([onSuccess, read](const std::string& body) {
                             // None of them is known.
                             if (body.empty() || body == "null") onSuccess({});
                             else read(body);
                         }),
                         onError, LanguageHeader(), timeout);
}

// `CurrentUserId` throws `std::logic_error` when nobody is signed in. That happens before the
// request is made, so neither callback runs.
void WebAPI::GetProgressionStatusUrl(On<ProgressionStatusUrl> onSuccess, OnError onError) {
    NetworkingUtil::Get(Url("/api/v2/users/", CurrentUserId(), "/progression_status"), onSuccess, ThenCheck(onError),
                        GetAuthenticationHeaders());
}

// The same path with the activity added to the query. It needs a signed-in user just as much.
void WebAPI::GetProgressionStatusUrl(const std::string& activityId, On<ProgressionStatusUrl> onSuccess,
                                     OnError onError) {
    NetworkingUtil::Get(Url("/api/v2/users/", CurrentUserId(), "/progression_status?activity_id=", activityId),
                        onSuccess, ThenCheck(onError), GetAuthenticationHeaders());
}

// A refused URL is reported with code 0 before the function returns, and the returned request is
// null, so callers must test it before use. An accepted URL is fetched as given, without the
// headers of `GetAuthenticationHeaders`.
WebAPI::Request WebAPI::GetProgressionStatus(const std::string& url, On<ProgressionStatus> onSuccess,
                                             OnError onError) {
    if (!IsValidProgressionUrl(url)) {
        onError(0, "Invalid progression URL");
        return nullptr;
    }
    return NetworkingUtil::Get(url, onSuccess, ThenCheck(onError), {});
}

// Accepts a URL that can be parsed and has a value for each query parameter. "?user=5&activity="
// is refused for its empty second value, while a URL without a query passes, since the loop then
// has nothing to test.
bool WebAPI::IsValidProgressionUrl(const std::string& url) {
    auto parsed = Engine::Url::Parse(url);
    if (!parsed) return false;
    for (auto& [key, value] : parsed->query)
        if (value.empty()) return false;
    return true;
}

void WebAPI::GetLearnerStatus(On<LearnerStatusResponse> onSuccess, OnError onError) {
    NetworkingUtil::Get(Url("/api/reports/learners"), onSuccess, onError, GetAuthenticationHeaders());
}

// Notifications

void WebAPI::GetNotifications(On<Engine::Json> onSuccess, OnErrorDetailed onError) {
    // Wrapping notes the session that is signed in now. The same wrapper goes to `AsObject`, so a
    // reply that is no JSON object takes the same way as a failed request.
    auto failed = ThenCheck(onError);
    NetworkingUtilDetailed::Get(Url(NOTIFICATIONS_URL), AsObject(onSuccess, failed), failed, GetAuthenticationHeaders());
}

void WebAPI::GetNotificationJsonObject(const std::string& name, On<Engine::Json> onSuccess,
                                       OnErrorDetailed onError) {
    auto failed = ThenCheck(onError);
    NetworkingUtilDetailed::Get(Url(NOTIFICATIONS_URL, "/", name), AsObject(onSuccess, failed), failed,
                                GetAuthenticationHeaders());
}

// Boils the record down to whether it was seen. A reply without "seen" gives an empty value, which
// doesn't equal true, so the callback gets false and not an error.
void WebAPI::GetNotification(const std::string& name, Engine::Callback<bool> onSuccess, OnErrorDetailed onError) {
    // `onError` is passed on as it is, because the inner call already wraps it. Wrapping it here
    // too would log each failure twice.
    GetNotificationJsonObject(
        name, [onSuccess](const Engine::Json& reply) { onSuccess(reply.value("seen", Engine::Json()) == true); },
        onError);
}

// The path alone names the notification, so the body stays empty. The log line is written before
// the request, so it doesn't prove that the mark arrived.
void WebAPI::MarkNotificationAsSeen(const std::string& name, OnText onSuccess, OnErrorDetailed onError) {
    auto url = Url(NOTIFICATIONS_URL, "/", name);
    Engine::Log::Info("Marking notification as seen. URL = " + url);
    NetworkingUtilDetailed::PutJson(url, "", onSuccess, ThenCheck(onError), GetAuthenticationHeadersWithXsrf());
}

// Rewards

void WebAPI::GetLearnerRewardReminder(On<Reward> callback, OnErrorDetailed onError) {
    NetworkingUtilDetailed::Get(Url("/api/learner_rewards/current"), callback, onError, GetAuthenticationHeaders());
}

void WebAPI::GetLearnerRewardEarned(On<RewardResponse> onSuccess, OnError onError) {
    NetworkingUtil::Get(Url("/api/learner_rewards/unseen"), onSuccess, onError, GetAuthenticationHeaders());
}

// The id travels in the path and the body is an empty JSON object. The empty `OnText` means that
// success is not reported; the caller hears of failures only.
void WebAPI::MarkLearnerRewardEarnedAsSeen(int rewardId, OnError onError) {
    NetworkingUtil::PutJson(Url("/api/learner_rewards/", rewardId, "/mark_seen"), "{}", OnText(), onError,
                            GetAuthenticationHeadersWithXsrf());
}

void WebAPI::GetUnclaimedPetRewards(On<Networking::Responses::UnclaimedPetRewardsResponse> onSuccess,
                                    OnError onError) {
    NetworkingUtil::Get(Url("/api/pets/rewards/unclaimed"), onSuccess, onError, GetAuthenticationHeaders());
}

void WebAPI::MarkPetRewardAsSeen(int rewardId, OnError onError) {
    NetworkingUtil::PutJson(Url("/api/pets/rewards/", rewardId, "/mark_seen"), "{}", OnText(), onError,
                            GetAuthenticationHeadersWithXsrf());
}

// Without a user this asks for the id -1 instead of throwing as `CurrentUserId` does, so the
// outcome still arrives through a callback.
void WebAPI::GetTeacherParentRewards(On<TeacherParentRewardResponse> onSuccess, OnError onError) {
    auto user = User::Current();
    NetworkingUtil::Get(Url("/api/students/rewards?user_id=", user ? user->Id : -1), onSuccess, ThenCheck(onError),
                        GetAuthenticationHeaders());
}

// Both callbacks are empty, so neither success nor failure is reported, and a 401 here sends
// nobody to sign in.
void WebAPI::MarkTeacherParentRewardAsSeen(int rewardId) {
    NetworkingUtil::PatchJson(Url("/api/students/rewards/", rewardId), "{\"seen\": true}", OnText(), OnError(),
                              GetAuthenticationHeadersWithXsrf());
}

}
