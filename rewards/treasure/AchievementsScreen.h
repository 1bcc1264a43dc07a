#pragma once
#include "rewards/treasure/awards/AchievementsAwardsController.h"
#include "rewards/treasure/coins/AchievementsCoinsController.h"
#include "rewards/treasure/progress/AchievementsProgressController.h"

namespace Kelvex::Core::Achievements {

/// The learner's treasure: a panel with three tabs, which the treasure button opens and closes. It stands on an object
/// that is active from the start, so that rules and dots work before the panel is ever opened. Nobody but learners has one.
class AchievementsScreen : public Component {
public:
    static constexpr const char* METRICS_EVENT_CATEGORY = "treasure-interaction";
    static constexpr Vec3 SelectedTabScale{1, 1.1f, 1};

    /// The treasure button was pressed: every second press closes. Showing and hiding the panel is the scene's business.
    void OnTreasureButtonClicked();
    void TabButtonHandler(TreasureTab tab) { Select(tab, true); }
    /// What is new has changed.
    void CheckRedDots();
    /// For looking at the awards: a cup for each place.
    void LoadTestTrophies();

    void OnCreated() override;
    void OnEnabled() override;

private:
    AchievementsArea& AreaOf(TreasureTab tab);
    void Select(TreasureTab tab, bool metricsEnabled);
    void RecordTreasureInteractionEvent(const std::string& event) const;

    Ref<SceneObject> treasureRedDot;
    /// Of the treasure button, which stays above everything while the panel is open.
    Ref<Canvas> toggleButtonCanvas;
    Ref<AchievementsAwardsController> awardsController;
    Ref<AchievementsProgressController> progressController;
    Ref<AchievementsCoinsController> coinsController;
    bool _visible = false;
    TreasureTab _currentArea = TreasureTab::Progress;
    DESCRIBE(AchievementsScreen, (Component), treasureRedDot, toggleButtonCanvas, awardsController, progressController,
             coinsController, OnTreasureButtonClicked, TabButtonHandler, LoadTestTrophies)
};

}
