// Assessments, the multiplication tables check and past activities.
#include "core/errors/HumanReadableErrorScreen.h"
#include "core/language/ScriptLocalization.h"
#include "core/scenes/KelvexCore.h"
#include "core/text/SafeString.h"
#include "online/api/Calls.h"
#include "online/records/AchievementRecords.h"
#include "online/records/AssessmentRecords.h"
#include "online/user/User.h"

namespace Synchronisation {

using namespace Calls;
using namespace Assessments;
using Common::Components::HumanReadableErrorScreen;
using Kelvex::Achievements::PastActivitiesData;
using Kelvex::Achievements::PastActivityType;

namespace {

// The two contexts keep failures of ordinary assessments and of tables checks apart in the log,
// although their messages are worded alike.
constexpr const char* ASSESSMENT_API_LOGCONTEXT = "AssessmentApi";
constexpr const char* MTC_ASSESSMENT_API_LOGCONTEXT = "MtcAssessmentApi";
// This and the next address end in a slash, as the assessment id follows directly.
constexpr const char* assessments = "/api/assessments/";
constexpr const char* tablesChecks = "/api/multiplication_tables_checks/";

/// Hands on the results alone.
WebAPI::On<AssessmentResultsResponse> Results(WebAPI::On<AssessmentResults> onSuccess) {
    // The callback is copied into the lambda because the reply arrives after this function has
    // returned.
    return [onSuccess](const AssessmentResultsResponse& reply) { onSuccess(reply.results); };
}

/// A paper without questions would be handed in at once.
void GetQuestions(const std::string& url, WebAPI::On<AssessmentQuestionsResponse> onSuccess, WebAPI::OnError onError) {
    NetworkingUtil::Get(url, WebAPI::On<AssessmentQuestionsResponse>([=](const AssessmentQuestionsResponse& reply) {
                            // An empty paper takes the error path with code 0, which is no HTTP
                            // status. Both callers pass a fatal handler, so it ends the same way
                            // as a failed download and onSuccess never sees an empty list.
                            reply.questions.empty() ? onError(0, "There are no questions") : onSuccess(reply);
                        }),
                        onError, WebAPI::GetAuthenticationHeaders());
}

void GetText(const std::string& url, WebAPI::OnText onSuccess, WebAPI::OnErrorDetailed onError) {
    // The answer is handed on as unparsed text; making sense of it is up to the caller.
    NetworkingUtilDetailed::Get(url, onSuccess, ThenCheck(onError), WebAPI::GetAuthenticationHeaders());
}

}

void WebAPI::GetAssessmentQuestions(const std::string& assessmentId, On<AssessmentQuestionsResponse> onSuccess) {
    // The caller gets no error callback: a failure goes to the fatal handler and onSuccess does
    // not run.
    GetQuestions(Url(assessments, assessmentId, "/questions"), onSuccess,
                 HandleErrorFatal("Failed to get assessment questions", ASSESSMENT_API_LOGCONTEXT));
}

void WebAPI::GetDraftAssessmentAnswers(const std::string& assessmentId, On<AssessmentAnswersResponse> onComplete) {
    // A missing draft must not stop the assessment. On failure the error is logged first, then
    // onComplete runs with an empty answer set, so it is called either way and cannot tell a
    // failure from a draft without answers.
    auto log = HandleErrorNonFatal("Failed to get assessment answers", ASSESSMENT_API_LOGCONTEXT);
    NetworkingUtil::Get(Url(assessments, assessmentId, "/answers?user_id=", CurrentUserId()), onComplete,
                        OnError([log, onComplete](int code, const std::string& message) {
                            log(code, message);
                            onComplete({});
                        }),
                        GetAuthenticationHeaders());
}

void WebAPI::SaveDraftAssessmentSubmission(const std::string& assessmentId, const SaveAssessmentRequestBody& body,
                                           OnText onComplete, OnError onError) {
    // Drafts use the short time-out of 3 seconds and leave a failure to the caller; no retry is
    // offered as it is for the final submission.
    NetworkingUtil::Post(Url(assessments, assessmentId, "/drafts"), ToJson(body), onComplete, onError,
                         GetAuthenticationHeadersWithXsrf(), writeTimeout);
}

void WebAPI::SubmitAssessment(const std::string& assessmentId, const SaveAssessmentRequestBody& body,
                              On<AssessmentResults> onSuccess) {
    auto fatal = HandleErrorFatal("Failed to submit assessment", ASSESSMENT_API_LOGCONTEXT);
    // Some answers may be nowhere else yet: a moment without a network must not lose them.
    OnError offerRetry = [=, session = Session()](int code, const std::string& message) {
        // Retrying makes no sense in two cases: with 401 the sign-in is no longer accepted, and
        // with a changed session the answers would be handed in under another child's sign-in.
        // Both go to the fatal handler.
        if (code == 401 || session != Session()) return fatal(code, message);
        auto error = Engine::Format("[{0}]: Failed to submit assessment. code = {1}, message = {2}", {ASSESSMENT_API_LOGCONTEXT, code, message});
        // Retry calls SubmitAssessment afresh, which notes the session and builds the headers
        // again. If that fails too, the same screen returns; there is no limit on the number of
        // tries.
        HumanReadableErrorScreen::DisplayErrorScreen(
            error, ScriptLocalization::Errors::ErrorScreen_Message(),
            {ScriptLocalization::Buttons::Retry(), [=] { SubmitAssessment(assessmentId, body, onSuccess); }},
            {ScriptLocalization::Buttons::Quit(), [] { KelvexCore::Scenes::TransitionToVovez(); }}, true);
    };
    // A slow school must not make it impossible to hand in.
    constexpr int timeout = 10;
    // Results unwraps the reply, so the caller receives the inner results rather than the whole
    // response.
    NetworkingUtil::Post(Url(assessments, assessmentId, "/submissions"), ToJson(body), Results(onSuccess), offerRetry,
                         GetAuthenticationHeadersWithXsrf(), timeout);
}

void WebAPI::GetMtcAssessmentQuestions(const std::string& assessmentId, On<AssessmentQuestionsResponse> onSuccess) {
    GetQuestions(Url(tablesChecks, assessmentId, "/questions"), onSuccess,
                 HandleErrorFatal("Failed to get assessment questions", MTC_ASSESSMENT_API_LOGCONTEXT));
}

void WebAPI::SubmitMtcAssessmentAnswers(const std::string& assessmentId, const SaveAssessmentRequestBody& body,
                                        On<AssessmentResults> onSuccess, OnError onError, int timeout) {
    // The error callback is optional: an empty one is replaced by the fatal handler, while a given
    // one takes over completely. Unlike SubmitAssessment, this offers no retry itself, and the
    // caller also chooses the time-out.
    if (!onError) onError = HandleErrorFatal("Failed to submit assessment", MTC_ASSESSMENT_API_LOGCONTEXT);
    NetworkingUtil::Post(Url(tablesChecks, assessmentId, "/submissions"), ToJson(body), Results(onSuccess), onError,
                         GetAuthenticationHeadersWithXsrf(), timeout);
}

// Past activities

void WebAPI::GetPastActivities(OnList<PastActivitiesData> onSuccess, OnErrorDetailed onError, int pageIndex) {
    auto failed = ThenCheck(onError);
    // The configured address is used as it stands, without Url putting the site's address in
    // front. It must not contain a query yet, since ?page= is appended.
    NetworkingUtilDetailed::Get(GlobalConfiguration::Now().PastActivitiesUrl() + "?page=" + std::to_string(pageIndex),
                                ExtractFromResponse(onSuccess, failed), failed, GetAuthenticationHeaders());
}

void WebAPI::GetPastActivity(OnText onSuccess, OnErrorDetailed onError, const PastActivitiesData& data) {
    // Assessments, challenges and competitions share one address, and contests have their own. For
    // any other type an exception is thrown at once instead of calling onError, so callers must be
    // ready for both.
    switch (data.ActivityType()) {
        case PastActivityType::Assessment:
        case PastActivityType::Challenge:
        case PastActivityType::Competition: return GetPastNonContestActivity(onSuccess, onError, data.id);
        case PastActivityType::Contest: return GetPastContest(onSuccess, onError, data.id);
        default: throw std::invalid_argument("There are no details of a past activity of type " + data.type);
    }
}

void WebAPI::GetPastNonContestActivity(OnText onSuccess, OnErrorDetailed onError, std::int64_t id) {
    GetText(GlobalConfiguration::Now().PastActivitiesUrl() + "/" + std::to_string(id), onSuccess, onError);
}

void WebAPI::GetPastContest(OnText onSuccess, OnErrorDetailed onError, std::int64_t id) {
    // The id follows the configured address directly, so that address has to end in its own
    // separator; GetPastNonContestActivity adds the slash itself.
    GetText(GlobalConfiguration::Now().PastContestUrl() + std::to_string(id), onSuccess, onError);
}

void WebAPI::GetPastAssessmentQuestions(OnText onSuccess, OnErrorDetailed onError, std::int64_t id) {
    auto user = Common::User::Current();
    // Without a user the address cannot be completed: nothing is sent and neither callback runs.
    if (!user) return;
    // The order of arguments matters: the activity's id fills the format's first place and the
    // user's id the second.
    GetText(Utils::SafeString::Format(GlobalConfiguration::Now().PastAssessmentQuestionsUrlFormat(), id, user->Id),
            onSuccess, onError);
}

}
