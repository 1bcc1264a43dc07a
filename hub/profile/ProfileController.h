#pragma once
#include "core/ui/KelvexButton.h"
#include "core/ui/Presenters.h"
#include "core/progress/ProgressBar.h"
#include "hub/profile/AnimalRanks.h"
#include "hub/shell/VovezDrawerSlider.h"

namespace Kelvex::Vovez {

/// The drawer that tells who the learner is: name, class, coins, and the animal on its way to the next one. It also knows
/// whether the learner's world is open, and keeps the ways there shut when it is not.
class ProfileController : public Component {
public:
    void Open() { _drawerSlider->Open(); }
    void LoadProfileData();
    /// Opens or shuts the ways to the learner's world, once it is known whether it is open; without an answer they are shut.
    void SetUpWorldButtons();

    void OnCreated() override;
    void OnStarted() override { SetUpWorldButtons(); }

private:
    struct ProfileNetworkRequests {
        std::optional<::Synchronisation::Requests::UserRank> RankRequest;
        std::optional<::Synchronisation::CoinsResponse> CoinsRequest;
        std::optional<::Synchronisation::Requests::ProfileResponse> ProfileRequest;
        bool Complete() const { return RankRequest && CoinsRequest && ProfileRequest; }
    };

    static Routine WaitForWorld(Ref<ProfileController> me);
    void TakeRank(const ::Synchronisation::Requests::UserRank& answer);
    void ShowFailure(int code, const std::string& message);
    void TryToShow();
    std::string YearAndSchool() const;
    void ShowRanks();
    /// Shows a rank beside the one that comes next; a rank that the app does not know has none.
    void ShowPair(const std::string& current, const std::string& next);

    Ref<VovezDrawerSlider> _drawerSlider;
    Ref<SceneObject> _loadingSpinner, _errorMessage;
    Ref<::Common::Components::KelvexButton> _gardenButton, _houseButton, _avatarButton, _friendsButton;
    /// On the learner's own card, which opens the drawer.
    Ref<Text> _profileButtonText;
    Ref<Image> _profileButtonRank;
    Ref<SceneObject> _profileDataContainer;
    Ref<Text> _name;
    std::string _nameFormat = "{0}!";
    AssetRef<RankIconMappingContainer> _rankIconMappingContainer;
    Ref<Text> _animalRank, _nextRank;
    Ref<Common::Utilities::TextAutoSizeController> _textAutoSizeController;
    Ref<Text> _coinTotal, _coinToSpend, _yearAndSchoolText;
    Ref<Games::Loading::ProgressBar> _rankSlider;
    Ref<Image> _currentRankImage, _nextRankImage;
    Ref<SceneObject> _currentAndNextRankObject, _finalRankObject, _finalRankCircleBackground, _currentRankSpinner, _nextRankSpinner;
    Ref<SpriteCollectionLoader> _animalRanksLoader;
    /// For a rank that the app does not know yet.
    AssetRef<Sprite> _unknownRankSprite;
    ProfileNetworkRequests _profileNetworkRequests;
    DESCRIBE(ProfileController, (Component), _drawerSlider, _loadingSpinner, _errorMessage, _gardenButton, _houseButton, _avatarButton,
             _friendsButton, _profileButtonText, _profileButtonRank, _profileDataContainer, _name, _nameFormat, _rankIconMappingContainer,
             _animalRank, _nextRank, _textAutoSizeController, _coinTotal, _coinToSpend, _yearAndSchoolText, _rankSlider, _currentRankImage,
             _nextRankImage, _currentAndNextRankObject, _finalRankObject, _finalRankCircleBackground, _currentRankSpinner,
             _nextRankSpinner, _animalRanksLoader, _unknownRankSprite, Open, LoadProfileData,
             SetUpWorldButtons)
};

}
