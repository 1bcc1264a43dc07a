/*
 * Holds the lists of badges and trophies and builds the awards page from them. A list that
 * arrives, fails or is asked for anew goes through Take, which brings the dots up to date at once
 * and schedules a rebuild for the next frame. The rebuild empties the page, stops there while a
 * request is pending, and otherwise fetches the pictures, fills the grids and orders the sections.
 * What is unseen is worked out from the records each time, so a changed flag needs NewsChanged to
 * become visible.
 */
#include "rewards/treasure/awards/AchievementsAwardsController.h"

#include "core/tasks/PersistentTaskRunner.h"
#include "online/api/WebAPI.h"
#include "rewards/badges/AchievementManager.h"
#include "rewards/badges/BadgeLibrary.h"
#include "rewards/treasure/AchievementsScreen.h"

namespace Kelvex::Core::Achievements {

void AchievementsAwardsController::OnCreated() {
    AchievementManager::Instance().OnBadgeAchieved.Add({this, &AchievementsAwardsController::OnBadgeAchieved});
}

void AchievementsAwardsController::OnDestroyed() {
    AchievementManager::Instance().OnBadgeAchieved.Remove({this, &AchievementsAwardsController::OnBadgeAchieved});
    // The routine runs on a persistent runner and uses this object's members, so it must not
    // outlive it.
    _rebuilding.Stop();
}

// The list itself needs no change, as the earned badge is a record it already shares. Only the
// dots and the page have to follow.
void AchievementsAwardsController::OnBadgeAchieved(const BadgeData&) {
    NewsChanged();
    ScheduleAwardsContentRebuild();
}

void AchievementsAwardsController::LoadTrophies(const std::vector<TrophyData>& trophies) {
    std::vector<std::shared_ptr<TrophyData>> list;
    // Each entry on the page shares its record with this list. A trophy that is marked as seen by
    // a tap therefore counts as seen in UnseenTrophies too.
    for (auto& trophy : trophies) list.push_back(std::make_shared<TrophyData>(trophy));
    Take(_trophies, Request::Received, std::move(list));
}

// What is new

std::vector<BadgeData*> AchievementsAwardsController::UnseenBadges() const {
    std::vector<BadgeData*> unseen;
    // Badges without a rule are left out here as in FillBadges, or the dot would be lit for
    // something the page doesn't show.
    for (auto& badge : _badges.list)
        if (badge->achieved && !badge->seen && BadgeLibrary::GetObserverType(badge->code)) unseen.push_back(badge.get());
    return unseen;
}

std::vector<TrophyData*> AchievementsAwardsController::UnseenTrophies() const {
    std::vector<TrophyData*> unseen;
    for (auto& trophy : _trophies.list)
        if (!trophy->seen) unseen.push_back(trophy.get());
    return unseen;
}

void AchievementsAwardsController::NewsChanged() {
    if (auto screen = Object().Find<AchievementsScreen>()) screen->CheckRedDots();
}

void AchievementsAwardsController::ShowNews(bool isTabSelected) {
    awardsArea.redDot->SetActive(HasUnseenAwards());
    awardsArea.trophiesSectionNewNotice->SetActive(!UnseenTrophies().empty());
    awardsArea.badgesSectionNewNotice->SetActive(isTabSelected && !UnseenBadges().empty());
}

void AchievementsAwardsController::DisplayTrophyInfo(TrophyEntry& trophy) {
    awardsArea.trophyInfoDisplay->DisplayForTrophy(trophy);
    NewsChanged();
}

void AchievementsAwardsController::MarkAllBadgesAsSeen() {
    std::vector<std::string> codes;
    // The codes are gathered before the flags change: afterwards UnseenBadges would be empty and
    // nothing would be sent.
    for (auto* badge : UnseenBadges()) codes.push_back(badge->code);
    if (!codes.empty()) ::Synchronisation::WebAPI::MarkBadgesAsSeen(codes, {}, {});
    for (auto& badge : _badges.list)
        if (badge->achieved) badge->seen = true;
    // The entries just lose their dots, without a rebuild. Inactive ones are included, as the page
    // may be hidden by now.
    for (auto& entry : awardsArea.badgeGridContent->FindAllBelow<BadgeEntry>(Also::Inactive)) entry->MarkAsSeen();
    // A new trophy that lay below them comes first from now on.
    OrderSections();
    NewsChanged();
}

// The page

/// Only the latest one runs to its end.
void AchievementsAwardsController::ScheduleAwardsContentRebuild() {
    _rebuilding.Stop();
    _rebuilding = Tasks::PersistentTaskRunner::RunTask(Rebuild());
}

Routine AchievementsAwardsController::Rebuild() {
    // What comes in one frame is shown together.
    co_await NextFrame();
    for (auto& grid : {awardsArea.trophyGridContent, awardsArea.badgeGridContent})
        for (int i = 0; i < grid->ChildCount(); ++i) Destroy(grid->Child(i));
    ShowTrophies(false);
    ShowBadges(false);
    awardsArea.awardsDivider->SetActive(false);
    awardsArea.ShowWaiting();
    // The page is left waiting. When the pending list arrives or fails, Take starts a new rebuild,
    // so nothing has to wait here.
    if (_badges.request == Request::Waiting || _trophies.request == Request::Waiting) co_return;

    // Trophies count by their list, badges by their request: no trophies means no trophy section,
    // while an empty but received list of badges still gets its header.
    bool hasTrophies = !_trophies.list.empty(), hasBadges = _badges.request == Request::Received;
    if (hasTrophies) {
        // If the cups can't be had, the section stays hidden, as it was made above, and the badges
        // are still shown.
        co_await _cups.Fetch();
        if (_cups.IsThere()) FillTrophies();
        else hasTrophies = false;
    }
    if (hasBadges) {
        co_await _medals.Fetch();
        if (_medals.IsThere()) FillBadges();
        else hasBadges = false;
    }
    OrderSections();
    awardsArea.awardsDivider->SetActive(hasTrophies && hasBadges);
    // One failed request just leaves its section out. Failure is shown only when both requests
    // failed, and a missing bundle doesn't count as one.
    if (_badges.request == Request::Failed && _trophies.request == Request::Failed) awardsArea.ShowFailure();
    else awardsArea.ShowContent();
}

void AchievementsAwardsController::ShowTrophies(bool show) {
    awardsArea.trophiesSectionHeaderRow->SetActive(show);
    awardsArea.trophyGridContent->SetActive(show);
}

void AchievementsAwardsController::ShowBadges(bool show) {
    awardsArea.badgesSectionHeaderRow->SetActive(show);
    awardsArea.badgeGridContent->SetActive(show);
}

void AchievementsAwardsController::FillTrophies() {
    ShowTrophies(true);
    // A copy is sorted, so the list keeps the order in which it came, while the records stay
    // shared.
    auto trophies = _trophies.list;
    std::stable_sort(trophies.begin(), trophies.end(), [](auto& a, auto& b) { return a->ReceivedDate() > b->ReceivedDate(); });
    for (auto& trophy : trophies)
        if (auto* cup = _cups.FindTemplate(trophy->title))
            Copy(awardsArea.trophyTemplate, awardsArea.trophyGridContent.Get()).SetUp(trophy, *cup);
}

void AchievementsAwardsController::FillBadges() {
    ShowBadges(true);
    // The newest first, then what there is still to earn.
    struct Place {
        bool isOpen;
        std::int64_t age;
        std::string text;
        BadgeData* badge;
        // false sorts before true, so earned badges lead. Their age is the negated date: ticks of
        // 500 and 300 become -500 and -300, which puts the later one first. Unearned badges all
        // have age 0 and go by their text.
        auto Key() const { return std::tie(isOpen, age, text); }
    };
    std::vector<Place> places;
    for (auto& badge : _badges.list)
        if (BadgeLibrary::GetObserverType(badge->code))
            places.push_back({!badge->achieved, badge->achieved ? -badge->AchievedDate().ticks : 0, badge->DescriptionWithName(), badge.get()});
    std::stable_sort(places.begin(), places.end(), [](auto& a, auto& b) { return a.Key() < b.Key(); });
    std::vector<Ref<Text>> titles;
    for (auto& place : places)
        if (auto* medal = _medals.FindTemplate(place.badge->code)) {
            auto& entry = Copy(awardsArea.badgeTemplate, awardsArea.badgeGridContent.Get());
            entry.SetUp(*place.badge, *medal);
            titles.push_back(entry.Title());
        }
    awardsArea.badgesTextAutoSizeController->SetTexts(titles);
    awardsArea.badgesTextAutoSizeController->Resize(0.1f);
}

/// What is newest comes first.
void AchievementsAwardsController::OrderSections() {
    std::vector<Ref<SceneObject>> trophies = {awardsArea.trophiesSectionHeaderRow, awardsArea.trophyGridContent},
                                  badges = {awardsArea.badgesSectionHeaderRow, awardsArea.badgeGridContent};
    auto& first = ShouldBadgesComeFirst() ? badges : trophies;
    auto& second = &first == &badges ? trophies : badges;
    // The divider goes between the two sections: header, grid, divider, header, grid.
    first.push_back(awardsArea.awardsDivider);
    first.insert(first.end(), second.begin(), second.end());
    // The five objects are numbered upwards from the lowest index that one of them has, so
    // siblings ahead of them stay put. If they hold 2 to 6 and the badges come first, the badges
    // take 2 and 3, the divider 4 and the trophies 5 and 6.
    int from = first.front()->Index();
    for (auto& object : first) from = std::min(from, object->Index());
    for (auto& object : first) object->SetIndex(from++);
}

// Only unseen awards count. With nothing unseen both dates keep their default and are equal, so
// the trophies come first, as they do on any tie.
bool AchievementsAwardsController::ShouldBadgesComeFirst() const {
    DateTime badge, trophy;
    for (auto* unseen : UnseenBadges()) badge = std::max(badge, unseen->AchievedDate());
    for (auto* unseen : UnseenTrophies()) trophy = std::max(trophy, unseen->ReceivedDate());
    return badge > trophy;
}

REGISTER_TYPE(AwardsArea)
REGISTER_TYPE(AchievementsAwardsController)

}
