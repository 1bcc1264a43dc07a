/*
 * Switches the treasure between its tabs, keeps the red dots in step with what is unseen, and
 * records interactions while a feature flag allows it. Each change of tab goes through Select,
 * which shows one area, hides the others and ends in CheckRedDots. The unseen state itself lives
 * in the awards and progress controllers, and this code only asks them for it.
 */
#include "rewards/treasure/AchievementsScreen.h"

#include "core/ui/DynamicCanvasManager.h"
#include "engine/language/Culture.h"
#include "online/metrics/Metrics.h"
#include "online/user/User.h"
#include "online/user/UserManagement.h"

namespace Kelvex::Core::Achievements {

namespace {

constexpr TreasureTab tabs[] = {TreasureTab::Progress, TreasureTab::Awards, TreasureTab::Coins};

const char* SelectionEvent(TreasureTab tab) {
    return tab == TreasureTab::Progress ? "select-progress" : tab == TreasureTab::Awards ? "select-awards" : "select-coins";
}

}

AchievementsArea& AchievementsScreen::AreaOf(TreasureTab tab) {
    switch (tab) {
        case TreasureTab::Awards: return awardsController->awardsArea;
        case TreasureTab::Coins: return coinsController->coinsArea;
        default: return progressController->progressArea;
    }
}

// _currentArea already is Progress here, so Select skips the change of tab and only brings tabs,
// buttons and dots into line with it.
void AchievementsScreen::OnCreated() { Select(TreasureTab::Progress, false); }

// Without a user, or with one who isn't a student, the whole object is switched off.
void AchievementsScreen::OnEnabled() {
    auto user = ::Common::User::Current();
    if (!user || user->UserType != ::Common::UserType::Student) Object().SetActive(false);
}

// metricsEnabled is false where the code itself picks the tab, so only a learner's own choice is
// recorded. Choosing the current tab again records nothing, but still sets the tabs and dots
// afresh.
void AchievementsScreen::Select(TreasureTab tab, bool metricsEnabled) {
    if (tab != _currentArea) {
        // The coins lie above all other panels.
        auto above = DynamicCanvasManager::Instance();
        auto& coins = *Rectangle::Of(*coinsController->coinsArea.tab);
        // This has to come before _currentArea is overwritten, since it asks which tab is being
        // left. The matching Parent comes after, for the tab being entered.
        if (above && _currentArea == TreasureTab::Coins) above->Unparent(coins);
        _currentArea = tab;
        if (metricsEnabled) RecordTreasureInteractionEvent(SelectionEvent(tab));
        if (above && tab == TreasureTab::Coins) above->Parent(coins);
    }
    for (auto other : tabs) {
        auto& area = AreaOf(other);
        area.tab->SetActive(other == tab);
        area.tabButton->SetLocalScale(other == tab ? SelectedTabScale : Vec3(1));
        // A button with a canvas of its own lies above the others while it is selected.
        if (auto canvas = area.tabButton->Find<Canvas>()) {
            canvas->overridesSorting = other == tab;
            canvas->SetSortingOrder(1);
        }
    }
    CheckRedDots();
}

void AchievementsScreen::CheckRedDots() {
    // The awards page needs to know whether it is selected, because its notice for badges shows
    // only then.
    awardsController->ShowNews(_currentArea == TreasureTab::Awards);
    progressController->progressArea.redDot->SetActive(progressController->HasUnseenProgress());
    // Coins have no part in this dot: only awards and progress can be unseen.
    treasureRedDot->SetActive(awardsController->HasUnseenAwards() || progressController->HasUnseenProgress());
}

void AchievementsScreen::OnTreasureButtonClicked() {
    _visible = !_visible;
    if (_visible) {
        RecordTreasureInteractionEvent("open-treasure");
        if (auto above = DynamicCanvasManager::Instance(); above && toggleButtonCanvas) {
            toggleButtonCanvas->overridesSorting = true;
            // One more than the manager's own order, so that the button also stays above the
            // coins, which are lifted to that manager.
            toggleButtonCanvas->SetSortingOrder(above->SortingOrder() + 1);
        }
        return;
    }
    // Seen marks come before Select, whose CheckRedDots then already finds the badges and the
    // progress seen. Trophies aren't marked here and can keep the dot lit.
    awardsController->MarkAllBadgesAsSeen();
    progressController->MarkAllProgressAsSeen();
    Select(TreasureTab::Progress, false);
    // Select doesn't touch this colour, so going back to the progress tab has to start its matcher
    // by hand.
    if (auto& matcher = progressController->progressArea.colorMatcher) matcher->ButtonHandler();
    RecordTreasureInteractionEvent("close-treasure");
    if (toggleButtonCanvas) toggleButtonCanvas->overridesSorting = false;
}

void AchievementsScreen::RecordTreasureInteractionEvent(const std::string& event) const {
    if (UserManagement::GetFlag(FeatureFlags::TREASURE_INTERACTION_METRICS))
        ::Common::Metrics::RecordEventAWS({{METRICS_EVENT_CATEGORY, 1, event, nullptr}}, false);
}

void AchievementsScreen::LoadTestTrophies() {
    std::vector<TrophyData> trophies;
    for (int place = 1; place <= 9; ++place) {
        // Each place is a day older than the one before: place 1 dates from yesterday, place 9
        // from nine days ago. As the awards page sorts by date, newest first, the cups stand in
        // the order of their places.
        auto day = DateTime::UniversalNow() - TimeSpan::FromSeconds(86400.0 * place);
        TrophyData trophy;
        trophy.title = "Test Trophy " + std::to_string(place);
        trophy.date = Engine::Culture::Current().Date(day, "yyyy-MM-dd'T'HH:mm:ss");
        trophy.place = place;
        trophy.contest_name = "Rivermead Maths Contest";
        trophies.push_back(trophy);
    }
    // This replaces the list of trophies held so far, it doesn't add to it.
    awardsController->LoadTrophies(trophies);
}

REGISTER_TYPE(AchievementsArea)
REGISTER_TYPE(AchievementsScreen)

}
