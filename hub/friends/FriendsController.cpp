/*
 * Runs the friends' page: it loads the list of the chosen tab, opens one row in a large view and
 * sends the learner's answers to the server. Setting up happens once and fetches the first list
 * when the avatar catalogue is ready; changing tabs, deleting and answering requests lead back to
 * the same fetch. Replies can come long after the click that caused them, so lists are checked
 * against viewingRequestsTab, and a friend's details, rank picture and avatar against _opened.
 * Closing the view empties _opened, which turns such late replies away.
 */
#include "hub/friends/FriendsController.h"

#include "avatars/catalogue/AvatarAssetBundleLoader.h"
#include "core/errors/HumanReadableErrorScreen.h"
#include "core/language/KelvexLocalizationHelpers.h"
#include "core/language/ScriptLocalization.h"
#include "core/text/SafeString.h"
#include "core/text/StringExtension.h"
#include "engine/json/JsonText.h"
#include "engine/language/Format.h"
#include "engine/log/Log.h"
#include "engine/object/World.h"
#include "hub/profile/ProfileAvatarThumbnailLoader.h"
#include "hub/shell/VovezDrawerSlider.h"
#include "online/api/WebAPI.h"
#include "online/user/User.h"

namespace Kelvex::Vovez::Friends {

using ::Common::Components::HumanReadableErrorScreen;
using ::Common::User;
using ::Synchronisation::Friendship;
using ::Synchronisation::FriendshipDetails;
using ::Synchronisation::WebAPI;
using Gifting::GiftingManager;
namespace SafeString = ::Utils::SafeString;

namespace {

// Ends up in logs only: 404, "Not Found" and "{}" become "(404 , Not Found, {})".
std::string Details(int code, const std::string& message, const std::string& body) {
    return "(" + std::to_string(code) + " , " + message + ", " + body + ")";
}

/// What the server's refusal says about itself.
std::map<std::string, std::string> ReadRefusal(const std::string& body) {
    // A body that can't be read gives an empty map rather than an error, so callers can look up a
    // key with [] and get an empty string when it is missing.
    return TolerantJson::Read<std::map<std::string, std::string>>(body).value_or(std::map<std::string, std::string>());
}

/// The rank's translated name, or else its code made readable.
std::string RankName(const std::string& code) {
    auto name = Localization::KelvexLocalizationHelpers::GetLocalizedRankName(code);
    // An empty code has nothing to make readable, so it returns here with whatever the translation
    // gave; ShowRank relies on this for pending friends, who come with no rank.
    if (!name.empty() || code.empty()) return name;
    name = code;
    std::replace(name.begin(), name.end(), '_', ' ');
    return GamesFramework::Utils::StringExtension::Capitalize(name, false);
}

// Copies each entry to the heap so that rows, callbacks and the opened view can point to one
// object. IsOpen compares these pointers, not ids, so the same friend fetched twice counts as two
// friendships.
std::vector<FriendshipRef> Shared(const std::vector<Friendship>& received) {
    std::vector<FriendshipRef> shared;
    for (auto& friendship : received) shared.push_back(std::make_shared<Friendship>(friendship));
    return shared;
}

/// Only this happens on its next click.
void SetAction(const Ref<Button>& button, Callback<> action) {
    // One button serves every friend in turn. Turning it on undoes what Answer or SetGiftAction
    // did for the last friend, and without RemoveAll a click would act on earlier friends as well.
    button->SetInteractable(true);
    button->onClick.RemoveAll();
    button->onClick.Add(std::move(action));
}

}

// Setting up

void FriendsController::OnStarted() {
    if (!profileAvatarThumbnailLoader) profileAvatarThumbnailLoader = World::Now().Find<ProfileAvatarThumbnailLoader>(Also::Inactive);
    if (!GiftingManager::HasGiftingContext()) return;
    // The context is kept here and cleared at its source, so it is taken up once and a later start
    // of the page doesn't find it again. SetUp then runs without waiting for a click on the drawer
    // button.
    returnFromGiftingContext = GiftingManager::Context();
    GiftingManager::ClearGiftingContext();
    SetUp();
}

void FriendsController::OnFriendsDrawerButtonClicked() { SetUp(); }

void FriendsController::SetUp() {
    // Both OnStarted and the drawer button lead here; a second run would add the tab handlers
    // twice, and each click would then fetch twice.
    if (std::exchange(_setUp, true)) return;
    acceptedFriendsListButton->onClick.Add({this, [this] { ShowTab(false); }});
    pendingFriendsListButton->onClick.Add({this, [this] { ShowTab(true); }});
    for (auto* part : {&friendViewPopup, &addFriendView, &waitingForResponseView}) (*part)->SetActive(false);
    auto loader = Avatar3D::AvatarAssetBundleLoader::Instance();
    // While the catalogue is missing, the tabs are hidden behind the loading screen, so no list
    // can be chosen before OnCatalogueReady brings them back.
    if (!loader->Collection) {
        avatarBundleNeededToBeLoaded = true;
        avatarBundleLoadingScreen->SetActive(true);
        for (auto* tab : {&acceptedFriendsListButton, &pendingFriendsListButton}) (*tab)->Object().SetActive(false);
    }
    loader->OnCollectionLoaded({this, [this](const Avatar3D::AvatarItemsCollection&) { OnCatalogueReady(); }});
}

void FriendsController::OnCatalogueReady() {
    avatarBundleLoadingScreen->SetActive(false);
    for (auto* tab : {&acceptedFriendsListButton, &pendingFriendsListButton}) (*tab)->Object().SetActive(true);
    FetchList();
    auto user = User::Current();
    // The list is already being fetched at this point, so leaving early skips nothing but the
    // learner's own code.
    if (!user || !yourFriendCodeText) return;
    yourFriendCodeText->SetText(user->FriendCode);
    if (!user->FriendCode.empty()) return;
    Log::Warning("User's User.Current.FriendCode is null or empty");
    // A guest has none to tell others.
    yourFriendCodeText->Object().SetActive(false);
    if (auto words = noFriendsHint->FindBelow<Text>(Also::Inactive)) words->SetTerm("Friends/NoneForGuests");
}

// The two lists

void FriendsController::ShowTab(bool requests) {
    // Nobody is to take friends for requests while these are on their way.
    if (std::exchange(viewingRequestsTab, requests) != requests) friendsListAdapter->SetItems({});
    CloseFriend();
    FetchList();
}

/// Of the tab that is shown. What comes after the other one was chosen is dropped.
void FriendsController::FetchList() {
    // Kept by value, because viewingRequestsTab may have changed when the reply comes. If the
    // learner goes from friends to requests meanwhile, the friends' reply finds false against true
    // and is dropped.
    bool requests = viewingRequestsTab;
    // The spinner shows only when there are no rows; a refresh of a filled list leaves the old
    // rows in view until the new ones arrive.
    if (friendsListAdapter->Data.IsEmpty()) ShowInstead(friendsListLoadingSpinner);
    Callback<const Friendships&> show{this, [this, requests](const Friendships& received) {
                                          if (requests != viewingRequestsTab) return;
                                          requests ? ShowPending(received) : ShowAccepted(received);
                                      }};
    WebAPI::OnErrorDetailed failed{this, [this, requests](int code, const std::string& message, const std::string& body) {
        // Rows that are already there stay after a failed refresh, and the failure is then only
        // logged. The hint is for an empty list of the tab that asked.
        if (requests == viewingRequestsTab && friendsListAdapter->Data.IsEmpty()) ShowInstead(listFailedHint);
        Log::Error(std::string("Error while getting a list of ") + (requests ? "pending " : "") + "friends. " + Details(code, message, body));
    }};
    requests ? WebAPI::GetPendingFriendships(show, failed) : WebAPI::GetFriendships(show, failed);
}

// At most one of the four is left on, and passing null turns them all off.
void FriendsController::ShowInstead(const Ref<SceneObject>& shown) {
    for (auto* each : {&friendsListLoadingSpinner, &noFriendsHint, &noRequestsHint, &listFailedHint}) (*each)->SetActive(*each == shown);
}

void FriendsController::ShowRows(std::vector<FriendshipRef> rows) {
    // Has to be decided before the rows are moved into the adapter, as they can't be asked about
    // afterwards.
    ShowInstead(!rows.empty() ? nullptr : viewingRequestsTab ? noRequestsHint : noFriendsHint);
    friendsListAdapter->SetItems(std::move(rows));
    // Comes after SetItems because it walks the adapter's own data, not the rows passed in.
    PreloadAvatars(0);
}

void FriendsController::ShowAccepted(const Friendships& received) {
    ShowRows(Shared(received));
    if (!returnFromGiftingContext || avatarBundleNeededToBeLoaded) return;
    // Reopening is an extra on top of a list that is already shown, so an exception from it is
    // logged and the list stays usable.
    try {
        ReopenAfterGifting();
    } catch (const std::exception& error) {
        Log::Error("An exception occurred in FriendsController.OpenFriendsScreenAfterGifting: " + std::string(error.what()));
    }
}

void FriendsController::ShowPending(const Friendships& received) {
    auto requests = Shared(received);
    // Set before the rows are shown, since OnFriendEntryClicked picks the view by this flag and
    // PreloadAvatars uses it to pass over sent requests.
    for (auto& request : requests) request->pending = true;
    // Received requests come first and sent ones after them, each group in the order the server
    // gave.
    auto sent = std::stable_partition(requests.begin(), requests.end(), [](auto& r) { return !r->requested_by_current_user; });
    // An empty entry divides the groups, but only when both exist: two received and three sent
    // give six entries with null at index 2. Code that walks the list therefore has to check for
    // null.
    if (sent != requests.begin() && sent != requests.end()) requests.insert(sent, nullptr);
    ShowRows(requests);
}

/// One after the other, so that nothing else waits behind 500 of them, until the list is another one.
void FriendsController::PreloadAvatars(int from) {
    auto& items = friendsListAdapter->Data;
    // Passes over the dividing entry, avatars that are already there and sent requests, whose view
    // shows no avatar. With a loaded friend, the divider, a sent request and a friend without a
    // model, the search from 0 stops at index 3.
    auto isWanted = [](auto& item) { return item && !item->avatarModel && !(item->pending && item->requested_by_current_user); };
    while (from < items.Count() && !isWanted(items[from])) ++from;
    if (from == items.Count()) return;
    // The index and the object are both remembered. If another object is in that place when the
    // fetch is done, or the list has become shorter, this chain ends here; ShowRows has begun a
    // new one for the new list.
    FetchAvatar(items[from], {this, [this, from, friendship = items[from]] {
                                  auto& now = friendsListAdapter->Data;
                                  if (from < now.Count() && now[from] == friendship) PreloadAvatars(from + 1);
                              }});
}

/// Back from choosing a present: the friend is still the one that it is about.
void FriendsController::ReopenAfterGifting() {
    // Needs a context to be present, which ShowAccepted checks. Taking it out makes this happen
    // once, so later refreshes of the list don't open the friend again.
    int id = std::exchange(returnFromGiftingContext, {})->friendship.friendship_id;
    for (auto& drawer : profileAndFriendsDrawerSliders) drawer->OpenInstantly();
    auto& items = friendsListAdapter->Data;
    auto found = std::find_if(items.begin(), items.end(), [&](auto& item) { return item && item->friendship_id == id; });
    // The friend may be gone from the list by now; the drawers are then open, but no friend's view
    // is.
    if (found == items.end()) return;
    int index = int(found - items.begin());
    // Scrolling comes before the lookup so that the entry can have a row at all. RowOf may still
    // give null, and then nothing is opened.
    friendsListAdapter->ScrollTo(index);
    auto* row = friendsListAdapter->RowOf(index);
    if (auto entry = row ? row->Object().Find<FriendsListEntry>() : nullptr) OnFriendEntryClicked(*entry);
}

// One friend

void FriendsController::OnFriendEntryClicked(FriendsListEntry& entry) {
    auto friendship = entry.Friendship();
    // Has to be set before anything is requested below, as the replies are compared with it.
    _opened = friendship;
    friendNameText->SetText("");
    friendViewPopup->SetActive(true);
    // All parts stay hidden until FillFriendView turns on the right ones, so an accepted friend's
    // view doesn't show the last friend's data while the details are on their way.
    for (auto* part : {&avatarAndCloseButtonParent, &acceptedFriendView, &addFriendView, &waitingForResponseView})
        (*part)->SetActive(false);
    for (auto& other : friendsListAdapter->Object().FindAllBelow<FriendsListEntry>()) {
        other->SetHighlighted(other == &entry);
        other->SetOverrideSorting(other == &entry);
    }
    friendship->pending ? ShowPendingFriend(friendship) : ShowAcceptedFriend(friendship);
}

void FriendsController::ShowAcceptedFriend(const FriendshipRef& friendship) {
    // The callbacks carry the friendship they were asked for, so that OnDetails and OnDetailsError
    // can tell whether it is still the opened one.
    WebAPI::GetFriendshipDetails(friendship->friendship_id,
                                 {this, [this, friendship](const FriendshipDetails& details) { OnDetails(friendship, details); }},
                                 {this, [this, friendship](int code, const std::string& message, const std::string& body) {
                                      OnDetailsError(friendship, code, message, body);
                                  }});
}

void FriendsController::OnDetails(const FriendshipRef& friendship, const FriendshipDetails& details) {
    if (!IsOpen(friendship)) return;
    // The routine for the friend before must end first, or two of them would switch the same
    // picture on and off.
    _stage.Stop();
    _stage = StartRoutine(*this, ShowOnStage(friendship));
    FillFriendView(details.screen_name, details.rank, details.coins, Section::Accepted);
    SetAction(deleteFriendshipButton, {this, [this, friendship] { AskToDelete(friendship, deleteFriendshipConfirmationFormat); }});
    if (sendGiftRequestButton) SetGiftAction(friendship, details.gift_status);
}

void FriendsController::OnDetailsError(const FriendshipRef& friendship, int code, const std::string& message, const std::string& body) {
    Log::Error(SafeString::Format("Error getting friend info for: {0}({1}, {2}, {3})", friendship->friend_id, code, message, body));
    // The failure is logged in any case, but the learner hears of it only while that friend's view
    // is still open.
    if (!IsOpen(friendship)) return;
    CloseFriend();
    if (!viewingRequestsTab) FetchList();
    // Matched by the server's exact English sentence; if its wording changes, the case falls
    // through to the general error screen.
    auto error = ReadRefusal(body)["error"];
    if (error == "No friendship with specified ID found for current user") {
        auto format = ScriptLocalization::Errors::FriendsController_OnFriendSelected_NoFriendship_MessageFormat();
        Show(errorPopup).Initialise(SafeString::Format(format, friendship->screen_name), [error](bool) { Log::Error(error); });
    } else {
        HumanReadableErrorScreen::DisplayErrorScreen(
            message, ScriptLocalization::Errors::FriendsController_OnFriendSelected_DefaultCase_Message(),
            ScriptLocalization::Buttons::Okay(), [] {}, false);
    }
}

void FriendsController::ShowPendingFriend(const FriendshipRef& friendship) {
    bool isSent = friendship->requested_by_current_user;
    // A pending friendship is shown without asking for details, so rank and coins are passed as
    // empty and 0, and ShowRank then leaves the picture and its spinner off.
    FillFriendView(friendship->screen_name, "", 0, isSent ? Section::Sent : Section::Received);
    _stage.Stop();
    if (isSent) {
        friendAvatarRawImage->Object().SetActive(false);
        // Taking back a sent request goes the same way as deleting a friendship, with other words
        // in the popup.
        SetAction(cancelFriendRequestButton, {this, [this, friendship] { AskToDelete(friendship, declineRequestConfirmationFormat); }});
        waitingForResponseText->SetText(SafeString::Format(waitingForResponseTextFormat, friendship->screen_name));
    } else {
        _stage = StartRoutine(*this, ShowOnStage(friendship));
        SetAction(acceptFriendRequestButton, {this, [this, friendship] { Answer(friendship, true); }});
        SetAction(declineFriendRequestButton, {this, [this, friendship] { Answer(friendship, false); }});
    }
    Log::Info("A pending friend request for " + friendship->screen_name + " was pressed");
}

void FriendsController::FillFriendView(const std::string& screenName, const std::string& rank, int coins, Section section) {
    ShowRank(rank);
    friendNameText->SetText(screenName);
    friendCoinsText->SetText(Format("{0:n0}", {coins}));
    // The texts are filled in for any section; which of them can be seen is settled by the three
    // SetActive calls below, where exactly one is true.
    addFriendText->SetText(SafeString::Format(addFriendTextFormat, screenName));
    avatarAndCloseButtonParent->SetActive(true);
    acceptedFriendView->SetActive(section == Section::Accepted);
    addFriendView->SetActive(section == Section::Received);
    waitingForResponseView->SetActive(section == Section::Sent);
}

void FriendsController::ShowRank(const std::string& rank) {
    friendRankText->SetText(RankName(rank));
    friendRankImage->Object().SetActive(false);
    friendRankImageSpinner->SetActive(!rank.empty());
    if (rank.empty()) return;
    // The opened friendship is captured now and compared when the collection is there, so a slow
    // load can't put one friend's rank picture into another friend's view. A rank without a sprite
    // gets unknownRankSprite.
    animalRanksLoader->OnCollectionLoaded({this, [this, rank, friendship = _opened] {
                                               if (!IsOpen(friendship)) return;
                                               friendRankImageSpinner->SetActive(false);
                                               auto picture = animalRanksLoader->Collection->GetSprite(rank);
                                               friendRankImage->SetSprite(picture ? picture : unknownRankSprite);
                                               friendRankImage->Object().SetActive(true);
                                           }});
}

// Takes the friendship by value, because the routine outlives the call and a reference could
// dangle at the first wait. It looks for the model every 0.2 seconds for as long as it runs: one
// that arrives after 0.5 seconds is found at about 0.6 and seen at about 0.8. Stopping _stage ends
// a wait for a model that never comes.
Routine FriendsController::ShowOnStage(FriendshipRef friendship) {
    constexpr float untilDressed = 0.2f;
    friendAvatarRawImage->Object().SetActive(false);
    while (!friendship->avatarModel) co_await Seconds(0.2f);
    auto stage = World::Now().Find<Avatar3D::SimpleAvatarRigSetup>(Also::Inactive);
    if (!stage) {
        Log::Info("Avatar Rig Setup object not found!");
        co_return;
    }
    // Checked after each wait, since the learner may have closed the view or opened another friend
    // meanwhile.
    if (!IsOpen(friendship)) co_return;
    stage->SetupAndDisplayModel(*friendship->avatarModel);
    // The picture stays hidden a little longer after the model is set up, so the change itself
    // isn't seen.
    co_await Seconds(untilDressed);
    if (IsOpen(friendship)) friendAvatarRawImage->Object().SetActive(true);
}

void FriendsController::CloseFriend() {
    // Makes closing twice harmless, so callers needn't know whether a view is open.
    if (!_opened) return;
    friendViewPopup->SetActive(false);
    OnFriendPopupClosed();
}

void FriendsController::ClosePage() {
    CloseFriend();
    for (auto& drawer : profileAndFriendsDrawerSliders) drawer->Close();
}

void FriendsController::OnFriendPopupClosed() {
    // Emptied before the rest so that replies still on their way no longer pass IsOpen, which is
    // false for null on either side.
    _opened.reset();
    _stage.Stop();
    // Inactive rows are included, or one that is hidden now could come back still highlighted.
    for (auto& entry : friendsListAdapter->Object().FindAllBelow<FriendsListEntry>(Also::Inactive)) {
        entry->SetOverrideSorting(false);
        entry->SetHighlighted(false);
    }
    if (profileAvatarThumbnailLoader) profileAvatarThumbnailLoader->GetModel();
}

// What can be done with a friendship

template <class Popup>
Popup& FriendsController::Show(const Ref<Popup>& original) {
    // Works on a copy, so handlers that a popup adds in Initialise, and flags such as
    // giftingContextSelected, don't pile up from one showing to the next.
    auto& popup = Copy(original);
    popup.Object().SetActive(true);
    return popup;
}

// Serves both accepted friends and sent requests. The popup gets the id and this class makes no
// delete call of its own; it only reacts to the result, and a false one leaves the view open.
void FriendsController::AskToDelete(const FriendshipRef& friendship, const LocalisedText& format) {
    Show(deleteFriendshipConfirmationPopup)
        .Initialise(friendship->screen_name, format, friendship->friendship_id, {this, [this](bool result) {
                        Log::Info(std::string("Delete friendship callback result: ") + (result ? "True" : "False"));
                        if (!result) return;
                        CloseFriend();
                        FetchList();
                    }});
}

void FriendsController::Answer(const FriendshipRef& friendship, bool accept) {
    // Both are turned off so that a request can't be accepted and declined, or answered twice,
    // while the server is busy. SetAction turns them on again when the next received request is
    // opened.
    for (auto* button : {&acceptFriendRequestButton, &declineFriendRequestButton}) (*button)->SetInteractable(false);
    auto answered = [this](const std::string&) { OnAnswered(); };
    if (accept)
        WebAPI::AcceptFriendRequest(friendship->friendship_id, {this, answered},
                                    {this, [this](int code, const std::string& message, const std::string& body) {
                                         // A refused answer also closes the view and fetches the
                                         // list, so the learner sees what the server holds now,
                                         // with the popup on top.
                                         OnAnswered();
                                         DisplayErrorPopup(code, message, body);
                                     }});
    else
        WebAPI::DeclineFriendRequest(friendship->friendship_id, {this, answered}, {this, [this](int code, const std::string& message) {
                                         OnAnswered();
                                         // This callback gets no body, so one is made up in the
                                         // server's form. DisplayErrorPopup finds no error_code in
                                         // it and shows the sentence under "error".
                                         DisplayErrorPopup(code, message, R"({"error": "There was a problem processing your request"})");
                                     }});
}

void FriendsController::OnAnswered() {
    CloseFriend();
    for (auto& icon : friendNotificationIcons) icon->Refresh();
    // On the friends' tab nothing is fetched; ShowTab does that when the learner goes back to the
    // requests.
    if (viewingRequestsTab) FetchList();
}

void FriendsController::SetGiftAction(const FriendshipRef& friendship, const std::string& giftStatus) {
    if (sendGiftRequestKelvexButton) sendGiftRequestKelvexButton->EnableButton(giftStatus == GiftStatus::CAN_GIFT);
    // The avatar's picture is hidden while a gifting popup is open, and any answer, yes or no,
    // brings it back.
    auto comeBack = FriendsConfirmationPopup::OnAnswer{this, [this](bool) { friendAvatarRawImage->Object().SetActive(true); }};
    Callback<> action;
    if (giftStatus == GiftStatus::CAN_GIFT)
        action = {this, [this, friendship, comeBack] {
                      friendAvatarRawImage->Object().SetActive(false);
                      Show(chooseGiftingContextPopup).Initialise(*friendship, comeBack);
                  }};
    else if (giftStatus == GiftStatus::ALREADY_GIFTED)
        action = {this, [this, friendship, comeBack] {
                      friendAvatarRawImage->Object().SetActive(false);
                      Show(giftingErrorPopup).Initialise(SafeString::Format(giftingErrorFormat, friendship->screen_name), comeBack);
                  }};
    // The order matters: SetAction always turns the button on, and the line after it turns it off
    // again for any other status, where action has stayed empty.
    SetAction(sendGiftRequestButton, action);
    // Where the school allows no presents there is nothing to tell.
    sendGiftRequestButton->SetInteractable(bool(action));
}

// Finding new friends

std::string FriendsController::InputCode_Trimmed() const {
    // A missing input field counts as an empty code, which SendRequestButtonHandler turns down.
    return friendCodeInputField ? GamesFramework::Utils::StringExtension::Trim(friendCodeInputField->GetText()) : "";
}

void FriendsController::SendRequestButtonHandler() {
    auto code = InputCode_Trimmed();
    if (code.empty()) return Log::Warning("Friend code was empty!");
    // Three quick taps send one question. Both callbacks have to reset the flag, or the button
    // would do nothing from then on.
    if (std::exchange(_isValidating, true)) return;
    WebAPI::ValidateFriendRequest(
        code, {this, [this, code](const std::string& answer) {
                   _isValidating = false;
                   auto found = TolerantJson::Read<::Synchronisation::UnconfirmedFriendship>(answer);
                   auto name = found ? found->screen_name : "";
                   // The call itself succeeded, hence the 200, but without a name there is nobody
                   // to ask the learner about. An unreadable answer ends here too.
                   if (name.empty()) return DisplayErrorPopup(200, "Nobody is named in the answer", answer);
                   Log::Info("Request validated. Your friend's screen name is " + name);
                   Show(sendFriendRequestConfirmationPopup).Initialise(name, code, friendCodeInputField, {this, [this](bool sent) {
                       Log::Info(sent ? "Friend request sent!" : "Friend request not sent");
                       // A new request belongs to the requests' tab, so only that list is out of
                       // date.
                       if (sent && viewingRequestsTab) FetchList();
                   }});
               }},
        {this, [this](int status, const std::string& message, const std::string& body) {
             _isValidating = false;
             DisplayErrorPopup(status, message, body);
         }});
}

void FriendsController::DisplayErrorPopup(int code, const std::string& message, const std::string& body) {
    auto log = "Full error details: " + Details(code, message, body);
    // The words are chosen in three steps: the translation for the server's error_code, then the
    // server's own "error" text, then a general message. A code of "7" looks for
    // "Errors/FriendsController_Error_7"; if that has no text, "error" is shown as it came.
    auto refusal = ReadRefusal(body);
    auto known = GamesFramework::Utils::StringExtension::Trim(refusal["error_code"]);
    auto text = known.empty() ? "" : Language::Now().Text("Errors/FriendsController_Error_" + known);
    if (text.empty()) text = refusal["error"];
    if (text.empty())
        return HumanReadableErrorScreen::DisplayErrorScreen(
            message, ScriptLocalization::Errors::FriendsController_DisplayErrorPopup_Generic_Message(),
            ScriptLocalization::Buttons::Okay(), [log] { Log::Error(log); }, false);
    // The details are logged and the list is fetched again only when the popup is answered, since
    // a refusal may mean that the rows are out of date.
    Show(errorPopup).Initialise(text, {this, [this, log](bool) {
                                           Log::Error(log);
                                           FetchList();
                                       }});
}

REGISTER_TYPE(FriendsController)

}
