#pragma once
#include "avatars/editor/AvatarLoader.h"
#include "avatars/gifts/GiftingManager.h"
#include "hub/profile/ProfileAvatarThumbnailLoader.h"
#include "hub/profile/ProfileController.h"
#include "hub/shell/PastActivitiesManager.h"
#include "hub/shell/VovezController.h"
#include "hub/tasks/LearningSummaryPanel.h"
#include "hub/shell/TaskListController.h"
#include "online/records/GameMetadata.h"
#include "online/web/WebTransitioner.h"
#include "questions/assessment/AssessmentLoader.h"
#include "questions/tables/MtcAssessmentLoader.h"
#include "world/garden/GardenLoader.h"

namespace Kelvex::Vovez {

/// Finds out what there is to do, offers one task, and leads to wherever the learner wants to go from the home screen.
class LearningSummaryController : public Component {
public:
    using Activity = std::shared_ptr<Activities::Activity>;

    /// This task is the current one from now on.
    void SelectActivity(Activity activity);
    /// Begins the current task; for most of them that is choosing a game.
    void StartActivity();
    /// Whose games are taken away for guessing gets the questions that bring them back.
    void OpenGames();

    void OpenProfile();
    void OpenTaskList();
    // Of two that are touched at once, the first one counts.
    void LoadGarden() { if (Leave()) Copy(_gardenLoaderTemplate).Load(); }
    void LoadHouse() { if (Leave()) Copy(_houseLoaderTemplate).Load(); }
    void LoadAvatar() { if (Leave()) Copy(_avatarLoaderTemplate).Load(); }
    /// The scene's own controller takes the learner there; without one nothing happens.
    static void Open(Core::RewardArea area);
    void LoadPastActivities() { if (Leave()) Copy(_pastActivitiesManager).Load(); }
    void LoadCity() { if (Leave()) _webTransitioner->TransitionToCityPage(); }
    void LoadPets() { if (Leave()) _webTransitioner->TransitionToPetsPage(); }

    void OnCreated() override;
    void OnEnabled() override;
    void OnStarted() override;

private:
    static constexpr float RetryDelay = 1;
    static constexpr int MaxRetryAttempts = 4;

    /// False when another scene is on its way already.
    bool Leave() { return !std::exchange(_isLeaving, true); }
    void RequestActivities();
    void ChooseFrom(const std::vector<Activity>& activities);
    void RequestFailed(int code, const std::string& message);
    void TryAgain();
    Routine RetryLater();
    void ShowFamily();
    void SetUpStartButton(const Activity& activity);
    void SetStartText(const std::string& text);
    /// The school knows that this learner has never saved an avatar.
    bool NeedsAvatar() const;

    Ref<VovezController> _vovezController;
    Ref<ProfileController> _profileController;
    Ref<TaskListController> _taskListController;
    Ref<LearningSummary::LearningSummaryPanel> _learningSummaryPanel;
    Ref<GamesFramework::Manager::WebTransitioner> _webTransitioner;
    // Templates.
    Ref<Games::Garden::GardenLoader> _gardenLoaderTemplate, _houseLoaderTemplate;
    Ref<Avatar3D::AvatarLoader> _avatarLoaderTemplate;
    Ref<PastActivitiesManager> _pastActivitiesManager;
    Ref<Assessments::AssessmentLoader> _assessmentLoaderTemplate;
    Ref<Assessments::MtcAssessmentLoader> _mtcAssessmentLoaderTemplate;
    /// With a text, and maybe a sign that tells of guessing.
    Ref<::Common::Components::KelvexButton> _startButton;
    Ref<SceneObject> familyManagementScreen;
    Ref<ProfileAvatarThumbnailLoader> avatarLoader;
    /// Questions without a game, for who has only been guessing.
    AssetRef<GamesFramework::Common::GameMetadata> _sanctionGame;

    /// What there is to do has come after a silence: others may still lack their answers.
    Event<> onSchoolBack;

    int retryAttemptsMade = 0;
    /// The request has failed and comes again while this screen is shown.
    bool _isRetryDue = false;
    bool _wasSilent = false;
    bool _isLeaving = false;
    Ref<Text> _startButtonText;
    DESCRIBE(LearningSummaryController, (Component), _vovezController, _profileController, _taskListController, _learningSummaryPanel,
             _webTransitioner, _gardenLoaderTemplate, _houseLoaderTemplate, _avatarLoaderTemplate, _pastActivitiesManager,
             _assessmentLoaderTemplate, _mtcAssessmentLoaderTemplate, _startButton, familyManagementScreen, avatarLoader, _sanctionGame,
             onSchoolBack, StartActivity, OpenGames, OpenProfile, OpenTaskList, LoadGarden, LoadHouse, LoadAvatar, LoadPastActivities,
             LoadCity, LoadPets)
};

}
