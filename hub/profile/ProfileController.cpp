/*
 * Fills the profile from three requests and sets up the world buttons. LoadProfileData sends the
 * requests together; each answer is stored and calls TryToShow, which does nothing until the set
 * is complete. Then the texts are written, ShowRanks picks the two ranks to show, and ShowPair
 * adds their pictures once those are loaded. A failure puts the error in place of the data. The
 * buttons wait separately, for the answer that OpenResponseChecker holds.
 */
#include "hub/profile/ProfileController.h"

#include "core/collections/EnumUtil.h"
#include "core/tasks/PersistentTaskRunner.h"
#include "core/text/SafeString.h"
#include "engine/language/Culture.h"
#include "engine/log/Log.h"
#include "hub/shell/OpenResponseChecker.h"
#include "online/api/WebAPI.h"
#include "online/user/User.h"

namespace Kelvex::Vovez {

using ::Common::User;
using ::Common::UserType;
using ::Synchronisation::WebAPI;

void ProfileController::OnCreated() {
    auto user = User::Current();
    _profileButtonText->SetText(user ? user->DisplayName : "");
    if (user) LoadProfileData();
}

void ProfileController::SetUpWorldButtons() { Core::Tasks::PersistentTaskRunner::RunTask(WaitForWorld(this)); }

Routine ProfileController::WaitForWorld(Ref<ProfileController> me) {
    auto hasAnswer = [] {
        auto checker = OpenResponseChecker::Instance();
        return checker && checker->OpenResponse;
    };
    auto setUp = [&] {
        bool isOpen = hasAnswer() && OpenResponseChecker::Instance()->OpenResponse->open;
        if (me)
            for (auto& button : {me->_gardenButton, me->_houseButton, me->_avatarButton, me->_friendsButton}) button->EnableButton(isOpen);
    };
    // Ten waits of 0.2 seconds make about two seconds. If there is still no answer, setUp disables
    // the buttons once, and the loop goes on; the call after it decides again when the answer has
    // come.
    for (int checks = 0; me && !hasAnswer(); ++checks) {
        // A slow school shuts nobody out for good.
        if (checks == 10) setUp();
        co_await Seconds(0.2f);
    }
    setUp();
}

void ProfileController::LoadProfileData() {
    _errorMessage->SetActive(false);
    _profileDataContainer->SetActive(false);
    _loadingSpinner->SetActive(true);
    // The three requests share this handler, so one failure is enough to show the error.
    WebAPI::OnError failed{this, &ProfileController::ShowFailure};
    WebAPI::GetRank({this, &ProfileController::TakeRank}, failed);
    WebAPI::GetCurrentCoins({this, [this](const ::Synchronisation::CoinsResponse& answer) {
                                 _profileNetworkRequests.CoinsRequest = answer;
                                 TryToShow();
                             }},
                            failed);
    WebAPI::GetProfileData({this, [this](const ::Synchronisation::Requests::ProfileResponse& answer) {
                                _profileNetworkRequests.ProfileRequest = answer;
                                TryToShow();
                            }},
                           failed);
}

void ProfileController::TakeRank(const ::Synchronisation::Requests::UserRank& answer) {
    _profileNetworkRequests.RankRequest = answer;
    // ShowRanks reads the stored answer, not the user, so it can run before the user's rank is
    // brought up to date below.
    TryToShow();
    auto user = User::Current();
    if (!user || (user->RankCode == answer.rank && user->RankDisplayName() == answer.rank_name)) return;
    user->RankCode = answer.rank;
    user->FallbackRankDisplayName = answer.rank_name;
}

void ProfileController::ShowFailure(int code, const std::string& message) {
    _loadingSpinner->SetActive(false);
    _profileDataContainer->SetActive(false);
    _errorMessage->SetActive(true);
    Log::Error(::Utils::SafeString::Format("[Profile] Failed to get profile data: ({0}) {1}", code, message));
}

void ProfileController::TryToShow() {
    if (!_profileNetworkRequests.Complete()) return;
    auto user = User::Current();
    std::string name = user ? user->DisplayName : "";
    _name->SetText(::Utils::SafeString::Format(_nameFormat, name));
    _profileButtonText->SetText(name);
    // The total comes with the rank, what is left to spend with the coins.
    _coinTotal->SetText(Engine::Format("{0:n0}", {_profileNetworkRequests.RankRequest->total_coins}));
    _coinToSpend->SetText(Engine::Format("{0:n0}", {_profileNetworkRequests.CoinsRequest->coins}));
    // YearAndSchool uses User::Current() without a test of its own, so it relies on this one.
    if (user) _yearAndSchoolText->SetText(YearAndSchool());
    ShowRanks();
    if (_textAutoSizeController) _textAutoSizeController->Resize(0.1f);
    _profileDataContainer->SetActive(true);
    _loadingSpinner->SetActive(false);
}

std::string ProfileController::YearAndSchool() const {
    auto& profile = *_profileNetworkRequests.ProfileRequest;
    switch (User::Current()->UserType) {
        // "Year 4" and "Hill School" give "Year 4,  Hill School"; without a school it is just
        // "Year 4".
        case UserType::Student: return profile.year_group + (profile.organisation_name.empty() ? "" : ",  " + profile.organisation_name);
        case UserType::Teacher: return profile.organisation_name;
        default: return "";
    }
}

void ProfileController::ShowRanks() {
    auto& answer = *_profileNetworkRequests.RankRequest;
    auto& all = _rankIconMappingContainer->RankIcons();
    auto known = std::find_if(all.begin(), all.end(), [&](auto& rank) { return Culture::EqualIgnoringCase(rank.Code(), answer.rank); });
    // With the ranks A, B and C, an answer of C shows B and C with a full bar, and an answer of B
    // shows the same two with the bar at the learner's share. A rank that isn't found leaves known
    // at the end, where it must not be read: the name then comes from the answer and the next one
    // stays empty. The last rank needs another before it, so the container must hold at least two.
    bool isKnown = known != all.end(), isLast = isKnown && known + 1 == all.end();
    _currentAndNextRankObject->SetActive(!isLast);
    _finalRankObject->SetActive(isLast);
    _finalRankCircleBackground->SetActive(isLast);
    float part = _profileNetworkRequests.ProfileRequest->percent_to_next_rank / 100;
    if (_rankSlider) _rankSlider->SetProgress(isLast ? 1 : part);
    // Who has come to the last one sees the last two, with a full bar.
    auto first = isLast ? known - 1 : known;
    _animalRank->SetText(isKnown ? first->Name() : answer.rank_name);
    _nextRank->SetText(isKnown ? first[1].Name() : "");
    ShowPair(isKnown ? first->Code() : "", isKnown ? first[1].Code() : "");
}

void ProfileController::ShowPair(const std::string& current, const std::string& next) {
    auto show = [this](bool ready) {
        _currentRankImage->Object().SetActive(ready);
        _nextRankImage->Object().SetActive(ready);
        _currentRankSpinner->SetActive(!ready);
        _nextRankSpinner->SetActive(!ready);
    };
    show(false);
    // The codes are captured as copies, since the pictures may arrive after this call has returned
    // and its references are no longer valid.
    _animalRanksLoader->OnCollectionLoaded({this, [=, this] {
        auto& pictures = *_animalRanksLoader->Collection;
        show(true);
        _currentRankImage->SetSprite(current.empty() ? _unknownRankSprite : pictures.GetSprite(current));
        // Both images have just been switched on, so the second is hidden again when there is no
        // next rank.
        _nextRankImage->Object().SetActive(!next.empty());
        if (!next.empty()) _nextRankImage->SetSprite(pictures.GetSprite(next));
        bool isLast = _finalRankObject->IsActive();
        // On the last rank the learner's own picture is the second of the pair. This relies on
        // ShowRanks having set _finalRankObject before it called ShowPair.
        _profileButtonRank->SetSprite((isLast ? _nextRankImage : _currentRankImage)->GetSprite());
        _profileButtonRank->Object().SetActive(true);
    }});
}

REGISTER_TYPE(ProfileController)

}
