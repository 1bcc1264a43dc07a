#pragma once
#include "core/ui/Popup.h"
#include "hub/past/PastActivityPanel.h"
#include "online/records/AchievementRecords.h"

namespace Kelvex::Core::Achievements::Progress {
using Kelvex::Achievements::PastActivitiesData;

/// The details of one past activity. Closing it ends it; the next one is another.
class PastActivitiesDetailsPopup : public Component {
public:
    /// `keepDetails` gets what could be read, so that nobody needs to ask for it again.
    void Show(const PastActivitiesData& activity, Callback<const std::string&> keepDetails);
    void OnErrorPanelButtonPressed();
    Ref<::Common::Components::ShowHide> ShowHide() const { return Object().Find<::Common::Components::ShowHide>(); }

    void OnCreated() override;
    void OnDisabled() override;

private:
    void Show();
    void GetActivityInfo();
    void OnGotActivityInfo(const std::string& text);
    void OnFailedToGetActivityInfo();
    /// False for a text that can't be read.
    bool LoadDetails(const std::string& text);
    void LoadAsContest(const PastActivityModels::Contest& contest);
    void HideAllPanels();

    Ref<SceneObject> loadingSpinner;
    Ref<PastContestPanel> contestPanel;
    Ref<PastChallengePanel> challengePanel;
    Ref<PastAssessmentPanel> assessmentPanel;
    Ref<PastCompetitionPanel> competitionPanel;
    Ref<SceneObject> errorWarningPanel;
    Ref<Button> errorPanelButton;

    Animation _delay;
    PastActivitiesData _activity;
    Callback<const std::string&> _keepDetails;
    DESCRIBE(PastActivitiesDetailsPopup, (Component), loadingSpinner, contestPanel, challengePanel, assessmentPanel, competitionPanel,
             errorWarningPanel, errorPanelButton)
};

}
