#pragma once
#include "core/ui/Presenters.h"
#include "online/records/AchievementRecords.h"
#include "rewards/treasure/AchievementsArea.h"
#include "rewards/treasure/Parcel.h"
#include "rewards/treasure/awards/BadgeEntry.h"
#include "rewards/treasure/awards/TrophyEntry.h"
#include "rewards/treasure/awards/TrophyInfoDisplay.h"

namespace Kelvex::Core::Achievements {

struct AwardsArea : AchievementsArea {
    Ref<BadgeEntry> badgeTemplate;
    /// Gives all badges' titles one size.
    Ref<Common::Utilities::TextAutoSizeController> badgesTextAutoSizeController;
    Ref<TrophyEntry> trophyTemplate;
    Ref<TrophyInfoDisplay> trophyInfoDisplay;
    Ref<SceneObject> trophyGridContent, badgeGridContent, trophiesSectionHeaderRow, badgesSectionHeaderRow, awardsDivider;
    Ref<SceneObject> trophiesSectionNewNotice, badgesSectionNewNotice;
    DESCRIBE(AwardsArea, (AchievementsArea), badgeTemplate, badgesTextAutoSizeController, trophyTemplate, trophyInfoDisplay, trophyGridContent,
             badgeGridContent, trophiesSectionHeaderRow, badgesSectionHeaderRow, awardsDivider,
             trophiesSectionNewNotice, badgesSectionNewNotice)
};

/// The learner's trophies and badges, each kind in a grid of its own. The grids are made anew whenever one of the two
/// lists arrives or changes, and show once both are in. Badges that this app has no rule for are passed over.
class AchievementsAwardsController : public Component {
public:
    AwardsArea awardsArea;

    void NotifyAwardsBadgesRequestStarted() { Take(_badges, Request::Waiting); }
    void NotifyAwardsTrophiesRequestStarted() { Take(_trophies, Request::Waiting); }
    void NotifyAwardsBadgesRequestFailed() { Take(_badges, Request::Failed); }
    void NotifyAwardsTrophiesRequestFailed() { Take(_trophies, Request::Failed); }
    void LoadBadges(const std::vector<std::shared_ptr<BadgeData>>& badges) { Take(_badges, Request::Received, badges); }
    void LoadTrophies(const std::vector<TrophyData>& trophies);

    bool HasUnseenAwards() const { return !UnseenBadges().empty() || !UnseenTrophies().empty(); }
    /// Brings the page's dot and notices up to date.
    void ShowNews(bool isTabSelected);
    /// Tells about a trophy, which has been seen from now on.
    void DisplayTrophyInfo(TrophyEntry& trophy);
    /// Those that have been earned: the others still have their day to come.
    void MarkAllBadgesAsSeen();

    void OnCreated() override;
    void OnDestroyed() override;

private:
    enum class Request { Waiting, Received, Failed };
    template <class T>
    struct Awaited {
        Request request = Request::Waiting;
        std::vector<std::shared_ptr<T>> list;
    };
    template <class T>
    void Take(Awaited<T>& awaited, Request request, std::vector<std::shared_ptr<T>> list = {}) {
        awaited = {request, std::move(list)};
        NewsChanged();
        ScheduleAwardsContentRebuild();
    }
    std::vector<BadgeData*> UnseenBadges() const;
    std::vector<TrophyData*> UnseenTrophies() const;
    void NewsChanged();
    void OnBadgeAchieved(const BadgeData&);

    void ScheduleAwardsContentRebuild();
    Routine Rebuild();
    void ShowTrophies(bool show);
    void ShowBadges(bool show);
    void FillTrophies();
    void FillBadges();
    void OrderSections();
    bool ShouldBadgesComeFirst() const;

    Awaited<BadgeData> _badges;
    Awaited<TrophyData> _trophies;
    Parcel _medals{"badges"}, _cups{"trophies"};
    RunningRoutine _rebuilding;
    DESCRIBE(AchievementsAwardsController, (Component), awardsArea)
};

}
