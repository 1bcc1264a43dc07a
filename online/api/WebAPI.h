/*
 * Declares the calls to the learning server as static functions; the class holds no data apart
 * from its version constant. A call builds its address and headers, starts the request and
 * returns, and the answer later reaches the callbacks handed over. What the calls share is the
 * signed-in user and the anti-forgery token, both read when the headers are built, so a change
 * counts for later requests only. A few calls can answer before they return, such as
 * `GetSkillsDescriptions` with nothing to look up and `GetProgressionStatus` with a URL it
 * refuses.
 */
#pragma once
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/describe/Kind.h"
#include "online/requests/Callbacks.h"

namespace Activities { class Activity; }
namespace Assessments { struct AssessmentAnswersResponse; struct AssessmentQuestionsResponse; struct AssessmentResults; struct SaveAssessmentRequestBody; }
namespace Common { struct MetricsPayload; struct MetricsPacketAWS; struct MetricsEventSentry; }
namespace Kelvex::Achievements { struct BadgeData; struct CoinLedgerData; struct GiftAmountsResponse; struct GiftsResponse; struct PastActivitiesData; struct ProgressLogData; struct ReceiveMultipleGiftsResponse; struct ReceiveSingleGiftResponse; struct TrophyData; }
namespace Kelvex::Avatar3D { struct AvatarItemsResponse; struct AvatarModelAndVersion; struct Version; }
namespace Kelvex::Core { struct FeatureFlagResponse; struct UserData; }
namespace Kelvex::Games::Garden { struct BasicPurchaseData; struct Catalog; struct InventoryItemModel; struct ItemLayoutModel; struct PurchaseData; struct SpaceContentModel; struct SpaceModel; }
namespace Kelvex::GamesFramework::Comms { struct Answer; }
namespace Kelvex::Questions { struct PreviewQuestion; }
namespace Kelvex::Synchronisation { struct CompetitionLeaderboardResponse; struct LeaderboardResponse; }
namespace Kelvex::Synchronisation::Contest { enum class ContestLeaderboardType; enum class ContestScope; struct ContestLeaderboardResponse; }
namespace Networking { class IRequest; }
namespace Networking::Responses { struct UnclaimedPetRewardsResponse; }

namespace Synchronisation {

// Declaring the records is enough to name them in the callback types. A change to a record's
// fields then doesn't touch this header, but code that reads one needs its full definition.
struct ClientConfiguration;
struct CoinsResponse;
struct Friendship;
struct FriendshipDetails;
struct GameSessionResponse;
struct GameStatisticsResponse;
struct GamesSettingsResponse;
struct LearnerStatusResponse;
struct OpenResponse;
struct PlayerDetailsWrapper;
struct ProgressionStatus;
struct ProgressionStatusUrl;
struct Reward;
struct RewardResponse;
struct SkillInformation;
struct TeacherParentRewardResponse;
// An enum class declared without a type is based on int. The definition must keep that, or the two
// declarations clash.
enum class SortOrder;
namespace Requests {
struct AvailableGames;
struct FamilyCredentials;
struct Features;
struct ProfileResponse;
struct Settings;
struct UserRank;
struct WebUser;
}

/// Every call of the learning server, one operation each. Nothing waits for an answer; it arrives on the main
/// thread in one of the two callbacks, either of which may be left out.
///
///     WebAPI::GetCurrentCoins({this, &Purse::Show}, {this, &Purse::ShowFault});
///
/// A 401 sends the user back to sign-in, except for the calls marked "caller only". Records are declared in
/// online/records/; include the one you receive. Calls about "the current user" need somebody signed in.
class WebAPI {
public:
    using Headers = Networking::Headers;
    using OnText = Networking::OnText;
    using OnError = Networking::OnError;
    using OnErrorDetailed = Networking::OnErrorDetailed;
    using Request = std::shared_ptr<Networking::IRequest>;
    // `T` is the record that the answer is read into, so the type of the callback decides how the
    // body is understood.
    template <class T>
    using On = Networking::OnSuccess<T>;
    // For answers that are a list: `OnList<Friendship>` is the same as
    // `On<std::vector<Friendship>>`.
    template <class T>
    using OnList = Networking::OnSuccess<std::vector<T>>;
    using OnDone = Engine::Callback<>;

    // Goes out as a header with each request that uses `GetAuthenticationHeaders`, so changing it
    // affects all of those calls at once.
    static constexpr const char* API_VERSION = "0.2.0";

    // What all calls share
    /// The anti-forgery token, taken from the newest answer that carried one.
    static const std::string& XsrfToken();
    // Replaces the old token as a whole. Headers that were built before keep the old one, so set
    // it before the next changing request is put together.
    static void SetXsrfToken(std::string token);
    // Can be used with nobody signed in: the three version headers are there in any case, and the
    // cookie is added only for a user who has both its name and its value. Each call builds a new
    // list, so build it anew for each request rather than keep it across a change of user.
    static Headers GetAuthenticationHeaders();
    // Meant for requests that change something: the calls that mark notifications and rewards as
    // seen use it. The token header is added whatever the token holds.
    static Headers GetAuthenticationHeadersWithXsrf();
    // Writes an error line for any code and acts on 401 only. `ThenCheck` runs it after the
    // caller's own callback, so a callback wrapped that way must not call it again, or the failure
    // is logged twice.
    static void CheckErrorCode(int code, const std::string& message);
    // Does the same for detailed callbacks and adds their third text to the log line.
    static void CheckErrorCodeDetailed(int code, const std::string& message, const std::string& text);
    static std::string ComputeSha256Hash(const std::string& rawData);
    /// An error callback that shows the fatal error screen, whose button leads to the hub or to sign-in.
    static OnError HandleErrorFatal(std::string description, std::string logContext);
    /// One that only writes a log line.
    static OnError HandleErrorNonFatal(std::string description, std::string logContext);

    // Before anybody signs in
    static void GetClientConfiguration(On<ClientConfiguration> onSuccess, OnError onError);
    static void VerifyLocation(const std::string& eventName, OnText onSuccess, OnError onError);
    static void GetFeatureFlag(const std::string& name, On<Kelvex::Core::FeatureFlagResponse> onSuccess,
                               OnErrorDetailed onError);
    /// The newest table of texts and its file name. When that is the name given, which the device has already,
    /// the error callback gets the code -1. Caller only.
    using OnCsv = Engine::Callback<const std::string&, const std::string&>;
    // The error callback must tell -1 from a real failure: it means that the table on the device
    // is still the newest and can be used.
    static void GetLocalizationCSV(const std::optional<std::string>& cachedFileName, OnCsv onSuccess,
                                   OnErrorDetailed onError);
    static void GetLocalizationCSVFileName(OnText onSuccess, OnErrorDetailed onError);
    // The table and its file name have the same type in `OnCsv`, so the compiler doesn't notice
    // when a callback takes them in the wrong order.
    static void GetLocalizationCSVUsingFileName(const std::string& fileName, OnCsv onSuccess,
                                                OnErrorDetailed onError);
    static std::string GetLocalizationEnvironment();
    // The headers come from the caller here, as in `ParentSignUp`, and the request is handed back
    // as a shared pointer.
    static Request CheckIfUserExists(const std::string& email, OnText onComplete, OnError onError, Headers headers);
    // Five texts and two flags follow one another, and a swapped pair still compiles. Mind that
    // the repeated password comes after the names, not next to the password.
    static Request ParentSignUp(const std::string& email, const std::string& password, const std::string& firstName,
                                const std::string& lastName, const std::string& passwordConfirmation,
                                bool termsOfUse, bool privacyPolicy, OnText onComplete, OnError onError,
                                Headers headers);

    // The account
    static void GetUser(On<Requests::WebUser> onSuccess, OnError onError);
    // Takes the id of the user to read, where the form without an id leaves the choice to the
    // call.
    static void GetUser(int userId, On<Requests::WebUser> onSuccess, OnError onError);
    /// Tried five times, a second apart. Caller only.
    static void GetUserData(On<Kelvex::Core::UserData> onSuccess, OnError onError);
    static void GetUserSettings(On<Requests::Settings> onSuccess, OnErrorDetailed onError);
    static void UpdateUserSettings(OnText onSuccess, OnErrorDetailed onError);
    static void GetRank(On<Requests::UserRank> onSuccess, OnError onError);
    static void GetProfileData(On<Requests::ProfileResponse> onSuccess, OnError onError);
    static void GetCurrentCoins(On<CoinsResponse> onSuccess, OnError onError);
    static void GetFeatures(On<Requests::Features> onSuccess, OnError onError);
    /// Caller only.
    static void GetFamilyCredentials(On<Requests::FamilyCredentials> onSuccess, OnError onError);
    // The user id is a text here, while `GetUser` and `Get3DAvatar` take a number.
    static void GetPlayerDetails(const std::string& userId, On<PlayerDetailsWrapper> onSuccess,
                                 OnErrorDetailed onError);

    // Games
    static void CreateGameSession(const std::string& gameId, const std::optional<std::string>& activityId,
                                  const std::optional<std::string>& sanctionState, const std::string& scope,
                                  const std::optional<std::string>& selectedCategory,
                                  On<GameSessionResponse> onSuccess, OnError onError);
    /// Caller only, like the next two.
    static void EndGameSession(int rank, const std::string& token, const std::string& endReason, OnText onComplete,
                               OnError onError);
    // Neither callback carries anything, so the caller learns whether the score was taken, but not
    // the code or the reason when it wasn't.
    static void PostScore(const std::string& gameId, int score, OnDone onSuccess, OnDone onError);
    // Takes a token, as `EndGameSession` does, where `PostScore` takes the id of the game.
    static void SetAnswer(const Kelvex::GamesFramework::Comms::Answer& answer, const std::string& token,
                          int guessWarningCount, OnText onComplete, OnError onError);
    static void GetGameStatistics(const std::string& gameId, On<GameStatisticsResponse> onSuccess,
                                  OnErrorDetailed onError);
    static void GetGamesSettings(On<GamesSettingsResponse> onSuccess, OnErrorDetailed onError);
    static void GetAvailableGames(On<Requests::AvailableGames> onSuccess, OnError onError);

    // Avatar and its shop; the last three are caller only
    static void Get3DAvatar(On<Kelvex::Avatar3D::AvatarModelAndVersion> onSuccess, OnErrorDetailed onError);
    // Reads the avatar of the user named by the id; the form above takes no id.
    static void Get3DAvatar(int userId, On<Kelvex::Avatar3D::AvatarModelAndVersion> onSuccess,
                            OnErrorDetailed onError);
    // The avatar is handed over as finished JSON text, so the caller has to write it in the form
    // that the server reads. Success hands back a `Version`, not the avatar.
    static void Set3DAvatar(const std::string& json, On<Kelvex::Avatar3D::Version> onSuccess,
                            OnErrorDetailed onError);
    // The caller supplies the URL, unlike in `GetShopItems`, which takes the kind of shop. The
    // giftee can be left out.
    static void GetAvatarItems(const std::string& url, On<Kelvex::Avatar3D::AvatarItemsResponse> callback,
                               OnErrorDetailed onError, std::optional<int> gifteeId = {});
    using OnBasicPurchase = On<Kelvex::Games::Garden::BasicPurchaseData>;
    using HexColour = std::optional<std::string>;
    // In the shop calls of the avatar the callbacks come before the ids. Both colours are optional
    // and of the same type, primary first, so a swapped pair compiles.
    static void PurchaseAvatarShopItems(OnBasicPurchase onSuccess, OnErrorDetailed onError, int id,
                                        HexColour primary, HexColour secondary);
    static void SellAvatarShopItems(OnBasicPurchase onSuccess, OnErrorDetailed onError, int id, HexColour primary,
                                    HexColour secondary);
    // The item comes first and the receiver second, as in `GiftShopItems`. Both are plain numbers,
    // so the compiler doesn't catch a mix-up.
    static void GiftAvatarShopItems(OnBasicPurchase onSuccess, OnErrorDetailed onError, int itemId, int gifteeId,
                                    HexColour primary, HexColour secondary);

    // House and garden; the shop is caller only
    using OnPurchase = On<Kelvex::Games::Garden::PurchaseData>;
    using OnVersion = Engine::Callback<int>;
    // The giftee comes last and can be left out, so a call that names nobody needs no extra
    // argument.
    static void GetShopItems(On<Kelvex::Games::Garden::Catalog> onSuccess, OnError onError,
                             const std::string& shopType, std::optional<int> gifteeId = {});
    // Takes the plain error callback, while selling and giving take the detailed one with a third
    // text. One handler can't simply be passed to all three.
    static void PurchaseShopItems(OnPurchase onSuccess, OnError onError, int itemId);
    static void SellShopItems(OnPurchase onSuccess, OnErrorDetailed onError, int itemId);
    static void GiftShopItems(OnPurchase onSuccess, OnErrorDetailed onError, int itemId, int gifteeId);
    static void GetInventoryItems(const std::string& location,
                                  OnList<Kelvex::Games::Garden::InventoryItemModel> callback, OnError onError);
    static void GetSpaces(OnList<Kelvex::Games::Garden::SpaceModel> callback, OnError onError);
    static void GetSpaceData(int spaceId, On<Kelvex::Games::Garden::SpaceContentModel> onSuccess, OnError onError);
    /// Changes send the whole layout as it is handed over, with the version that it was made from, and hand on the new
    /// version. When one fails, a screen offers to read the space again, if it is still open, and `onFailed` gets the
    /// status.
    using OnChangeFailed = Engine::Callback<int>;
    // `spaceId` and `lastVersion` are neighbours of the same type, so mind their order. After a
    // change, pass the number that `onComplete` received as `lastVersion` of the next one, not the
    // number that the first change was made from.
    static void PlaceItems(const std::vector<std::string>& itemCodes, const Kelvex::Games::Garden::ItemLayoutModel& layout,
                           int spaceId, int lastVersion, OnVersion onComplete, OnChangeFailed onFailed = {});
    // Takes the same arguments as `PlaceItems`. `itemCodes` names the items concerned, while
    // `layout` still describes the whole place.
    static void MoveItems(const std::vector<std::string>& itemCodes, const Kelvex::Games::Garden::ItemLayoutModel& layout,
                          int spaceId, int lastVersion, OnVersion onComplete, OnChangeFailed onFailed = {});
    // Since the whole layout is sent, hand over the one that results from the removal.
    static void RemoveItems(const std::vector<std::string>& itemCodes, const Kelvex::Games::Garden::ItemLayoutModel& layout,
                            int spaceId, int lastVersion, OnVersion onComplete, OnChangeFailed onFailed = {});
    /// One texture code a wall, the empty text for a bare one; none when the scene has no walls.
    static void UpdateWallTexture(const std::string& placedItem, const std::string& removedItem,
                                  const std::optional<std::vector<std::string>>& walls, int spaceId, int lastVersion,
                                  OnVersion onComplete, OnChangeFailed onFailed = {});
    static void GetGardenOpen(On<OpenResponse> onSuccess, OnError onError);

    // Activities, skills and progress
    using OnActivity = Engine::Callback<std::shared_ptr<Activities::Activity>>;
    using OnActivities = Engine::Callback<const std::vector<std::shared_ptr<Activities::Activity>>&>;
    // The activity handed to `onSuccess` is never null, so it can be used without a test. A body
    // that holds no activity doesn't get there.
    static void GetActivity(const std::string& id, OnActivity onSuccess, OnError onError);
    /// Caller only, like the next three.
    static void GetAvailableActivities(int userId, OnActivities onSuccess, OnError onError);
    // The question is optional, so `onSuccess` must be ready for an empty one. No user is needed,
    // as the request carries no user headers.
    static void GetQuestionWithID(int questionId, On<std::optional<Kelvex::Questions::PreviewQuestion>> onSuccess, OnError onError);
    // Works with nobody signed in; the texts are then asked for in British English.
    static Request GetSkillInformation(const std::string& curriculumRef, const std::string& skill,
                                       On<SkillInformation> onSuccess, OnError onError);
    // Empty, blank and repeated references are allowed and dropped. Look references up in the map
    // instead of relying on each being there: when the server knows none of them, the map is empty
    // and `onError` isn't called.
    static void GetSkillsDescriptions(const std::vector<std::optional<std::string>>& skillRefs,
                                      On<std::map<std::string, std::string>> onSuccess, OnError onError);
    // Throws `std::logic_error` when nobody is signed in, instead of calling `onError`; this holds
    // for the next one too.
    static void GetProgressionStatusUrl(On<ProgressionStatusUrl> onSuccess, OnError onError);
    static void GetProgressionStatusUrl(const std::string& activityId, On<ProgressionStatusUrl> onSuccess,
                                        OnError onError);
    // Returns null for a URL that `IsValidProgressionUrl` refuses, and has then already called
    // `onError` with code 0.
    static Request GetProgressionStatus(const std::string& url, On<ProgressionStatus> onSuccess, OnError onError);
    // Makes no request and needs no user, so a URL can be tested before it is used.
    static bool IsValidProgressionUrl(const std::string& url);
    // A 401 reaches `onError` alone, as this call doesn't wrap it.
    static void GetLearnerStatus(On<LearnerStatusResponse> onSuccess, OnError onError);

    // Notifications; see Notifications for the names
    static void GetNotifications(On<Engine::Json> onSuccess, OnErrorDetailed onError);
    // Hands on whether the notification has been seen; false also stands for a reply that doesn't
    // say.
    static void GetNotification(const std::string& name, Engine::Callback<bool> onSuccess, OnErrorDetailed onError);
    // Gives the whole record, for callers that need more than the seen flag. `GetNotification` is
    // built on it.
    static void GetNotificationJsonObject(const std::string& name, On<Engine::Json> onSuccess,
                                          OnErrorDetailed onError);
    // Needs a token as well as the cookie, since it changes something on the server.
    static void MarkNotificationAsSeen(const std::string& name, OnText onSuccess, OnErrorDetailed onError);

    // Rewards: caller only, but for those of teachers and parents
    static void GetLearnerRewardReminder(On<Reward> callback, OnErrorDetailed onError);
    static void GetLearnerRewardEarned(On<RewardResponse> onSuccess, OnError onError);
    // There is no callback for success, so nothing can wait for the mark to be stored.
    // `MarkPetRewardAsSeen` works the same way.
    static void MarkLearnerRewardEarnedAsSeen(int rewardId, OnError onError);
    static void GetUnclaimedPetRewards(On<Networking::Responses::UnclaimedPetRewardsResponse> onSuccess,
                                       OnError onError);
    static void MarkPetRewardAsSeen(int rewardId, OnError onError);
    // Doesn't throw without a user, unlike the calls that put the current user's id in their
    // address; it asks with the id -1.
    static void GetTeacherParentRewards(On<TeacherParentRewardResponse> onSuccess, OnError onError);
    // Nothing comes back, so the caller can't tell whether the mark was stored.
    static void MarkTeacherParentRewardAsSeen(int rewardId);

    // Friends
    static void GetFriendships(OnList<Friendship> onComplete, OnErrorDetailed onError);
    static void GetPendingFriendships(OnList<Friendship> onComplete, OnErrorDetailed onError);
    // The number is the id of the friendship, not of the friend. Accepting and declining take the
    // same kind of id, while a new request goes by the friend code.
    static void GetFriendshipDetails(int friendshipId, On<FriendshipDetails> onComplete, OnErrorDetailed onError);
    static void ValidateFriendRequest(const std::string& friendCode, OnText onComplete, OnErrorDetailed onError);
    static void SubmitFriendRequest(const std::string& friendCode, OnText onComplete, OnErrorDetailed onError);
    static void AcceptFriendRequest(int friendshipId, OnText onComplete, OnErrorDetailed onError);
    /// Also ends an accepted friendship.
    static void DeclineFriendRequest(int friendshipId, OnText onComplete, OnError onError);

    // Badges, trophies, ledgers and gifts: caller only, but for reading and receiving gifts
    static void GetBadges(OnList<Kelvex::Achievements::BadgeData> onSuccess, OnError onError);
    // The badge comes last, after the callbacks, while the calls that mark badges or trophies as
    // seen begin with what they mark.
    static void UpdateBadge(OnText onSuccess, OnError onError, const Kelvex::Achievements::BadgeData& badge);
    // Takes several badges in one call; trophies are marked one at a time.
    static void MarkBadgesAsSeen(const std::vector<std::string>& codes, OnText onSuccess, OnError onError);
    static void GetTrophies(OnList<Kelvex::Achievements::TrophyData> onSuccess, OnError onError);
    static void MarkTrophyAsSeen(const std::string& id, OnText onSuccess, OnError onError);
    // One call reads one page, so a longer ledger takes several calls, each with its own index.
    // `GetProgressLog` is paged in the same way.
    static void GetCoinLedger(OnList<Kelvex::Achievements::CoinLedgerData> onSuccess, OnError onError, int pageIndex);
    static void GetProgressLog(OnList<Kelvex::Achievements::ProgressLogData> onSuccess, OnError onError,
                               int pageIndex);
    // The id has 64 bits, unlike most ids here. Keeping it in an int on the way could cut it off.
    static void MarkSkillImprovementAsSeen(std::int64_t id, OnText onSuccess, OnError onError);
    static void GetGiftAmounts(On<Kelvex::Achievements::GiftAmountsResponse> onSuccess, OnError onError);
    /// The shop is "avatar", "house" or "garden".
    static void GetGifts(const std::string& shopType, On<Kelvex::Achievements::GiftsResponse> onSuccess,
                         OnError onError);
    static void ReceiveSingleGift(int giftId, On<Kelvex::Achievements::ReceiveSingleGiftResponse> onSuccess,
                                  OnErrorDetailed onError);
    static void ReceiveMultipleGifts(const std::vector<int>& giftIds,
                                     On<Kelvex::Achievements::ReceiveMultipleGiftsResponse> onSuccess,
                                     OnErrorDetailed onError);

    // Leaderboards; those of games are caller only
    using OnLeaderboard = On<Kelvex::Synchronisation::LeaderboardResponse>;
    // Differs from the next two in one point that matters to callers: it needs no signed-in user,
    // while those throw `std::logic_error` without one.
    static void GetWorldLeaderboard(const std::string& gameId, int limit, SortOrder order, OnLeaderboard onSuccess,
                                    OnError onError);
    static void GetSchoolLeaderboard(const std::string& gameId, int limit, SortOrder order, OnLeaderboard onSuccess,
                                     OnError onError);
    static void GetFriendsLeaderboard(const std::string& gameId, int limit, SortOrder order, OnLeaderboard onSuccess,
                                      OnError onError);
    // Public because the function behind the three tables of games is no member of this class and
    // calls it. `GetAuthenticationHeaders` must stay public for the same reason.
    static std::string OrderString(SortOrder order);
    static void GetCompetitionLeaderboard(const std::string& competitionId,
                                          On<Kelvex::Synchronisation::CompetitionLeaderboardResponse> onSuccess,
                                          OnError onError);
    // Without a contest id the request simply has no "id" part, and the choice of contest is left
    // to the server.
    static void GetContestLeaderboard(Kelvex::Synchronisation::Contest::ContestLeaderboardType type,
                                      Kelvex::Synchronisation::Contest::ContestScope scope,
                                      On<Kelvex::Synchronisation::Contest::ContestLeaderboardResponse> onSuccess,
                                      OnError onError, std::optional<int> contestId = {});
    // A 401 reaches `onError` alone, although reading the contest table does lead to sign-in.
    static void MarkContestRewardAsSeen(int rewardId, OnText onSuccess, OnError onError);

    // Assessments: what can't go on without an answer shows the fatal error screen itself
    static void GetAssessmentQuestions(const std::string& assessmentId,
                                       On<Assessments::AssessmentQuestionsResponse> onSuccess);
    /// Without drafts, or after a failure, the callback gets an empty record.
    static void GetDraftAssessmentAnswers(const std::string& assessmentId,
                                          On<Assessments::AssessmentAnswersResponse> onComplete);
    // Reports failures to the caller, unlike `SubmitAssessment`, which has no error callback.
    static void SaveDraftAssessmentSubmission(const std::string& assessmentId,
                                              const Assessments::SaveAssessmentRequestBody& body, OnText onComplete,
                                              OnError onError);
    // Has no way to tell the caller of a failure, so a screen that waits for the results must not
    // count on `onSuccess` being called.
    static void SubmitAssessment(const std::string& assessmentId, const Assessments::SaveAssessmentRequestBody& body,
                                 On<Assessments::AssessmentResults> onSuccess);
    static void GetMtcAssessmentQuestions(const std::string& assessmentId,
                                          On<Assessments::AssessmentQuestionsResponse> onSuccess);
    // Unlike `SubmitAssessment`, this leaves both the handling of failures and the time limit to
    // the caller.
    static void SubmitMtcAssessmentAnswers(const std::string& assessmentId,
                                           const Assessments::SaveAssessmentRequestBody& body,
                                           On<Assessments::AssessmentResults> onSuccess, OnError onError, int timeout);

    // Past activities; the texts are read by their screens
    static void GetPastActivities(OnList<Kelvex::Achievements::PastActivitiesData> onSuccess, OnErrorDetailed onError,
                                  int pageIndex);
    // Takes the whole entry of the list and not its id alone, while the private calls for contests
    // and for other activities take only an id.
    static void GetPastActivity(OnText onSuccess, OnErrorDetailed onError,
                                const Kelvex::Achievements::PastActivitiesData& data);
    static void GetPastAssessmentQuestions(OnText onSuccess, OnErrorDetailed onError, std::int64_t id);

    // Usage metrics: sent and forgotten
    static void PostEventMetricNR(const std::string& eventName, const Common::MetricsPayload& payload, bool permanent);
    static void PostEventMetricAWS(const Common::MetricsPacketAWS& packet);
    static void PostEventMetricSentry(const Common::MetricsEventSentry& packet);

private:
    // Has the arguments of `PlaceItems`, `MoveItems` and `RemoveItems` plus the action as a text.
    // `onFailed` has no default here, so it must be passed on even when it is empty.
    static void SubmitItemAction(const std::vector<std::string>& itemCodes,
                                 const Kelvex::Games::Garden::ItemLayoutModel& layout, int spaceId, int lastVersion,
                                 const std::string& action, OnVersion onComplete, OnChangeFailed onFailed);
    // Private like `GetPastContest`: outside code goes through `GetPastActivity` and needn't know
    // which of the two applies.
    static void GetPastNonContestActivity(OnText onSuccess, OnErrorDetailed onError, std::int64_t id);
    static void GetPastContest(OnText onSuccess, OnErrorDetailed onError, std::int64_t id);
};

}
