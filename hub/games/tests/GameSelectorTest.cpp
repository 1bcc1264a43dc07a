/*
 * Plays a child who signs in, opens the game selector and presses or pulls what is on the screen,
 * against a school whose answers the tests set themselves. OpenGames scripts the list of games
 * before the app opens and then puts the hub into its selector state. Shown reads back the ids of
 * the tiles in order, which the first two tests compare with whole strings. The last test goes
 * without that list and measures where the scroll view comes to rest.
 */
#include <gtest/gtest.h>

#include "engine/object/World.h"
#include "engine/ui/Layout.h"
#include "hub/games/GameSelector.h"
#include "hub/games/OnlyInSight.h"
#include "hub/shell/VovezController.h"
#include "tools/look/Child.h"

using namespace Engine;
using namespace Kelvex::Vovez;

namespace {

/// A school that offers five games, one of which this app does not know.
struct GameSelectorTest : testing::Test {
    Child child;

    void OpenGames() {
        child.TheSchool().Obey({.which = "GET /api/v2/games", .body = R"({"games": [
            {"code": "minigolf", "category": "sport", "personal_rank": 3, "school_rank": 1},
            {"code": "JUNKPILE", "category": "puzzle", "personal_rank": 1, "school_rank": null},
            {"code": "meadow-race", "category": "race", "personal_rank": null, "school_rank": 2},
            {"code": "rollercoaster", "category": "of next year", "personal_rank": null, "school_rank": null},
            {"code": "submarine", "category": "race", "personal_rank": 2, "school_rank": 3}]})"});
        child.Open();
        child.SignIn("sa12", "apple");
        child.WaitToSee("Yes please!");
        child.GoTo("vovez");
        child.Wait(1);
        World::Now().Find<VovezController>()->SetState(VovezControllerState::GameSelector);
        child.Wait(3);
    }
    /// The games on the screen, in their order.
    static std::string Shown() {
        std::string names;
        for (auto& item : World::Now().FindAll<GameSelectorItem>()) names += item->GameMetadata()->GameId + " ";
        return names;
    }
};

TEST_F(GameSelectorTest, EachCategoryShowsItsGamesBestLikedFirst) {
    OpenGames();
    // Under Mine the personal ranks decide: junkpile has 1 and minigolf 3, while submarine with
    // its 2 is the game the app does not know and appears nowhere. A rank of null keeps a game out
    // of Mine or School. The category "of next year" leaves rollercoaster under All alone.
    const std::pair<const char*, const char*> expected[] = {
        {"Mine", "junkpile minigolf "}, {"School", "minigolf meadow-race "}, {"Together", "meadow-race "}, {"Race", "meadow-race "},
        {"Puzzle", "junkpile "}, {"Life", ""}, {"All", "meadow-race junkpile minigolf rollercoaster "}};
    for (auto [category, games] : expected) {
        child.Press(category);
        child.Wait(0.6);
        EXPECT_EQ(Shown(), games) << category;
        EXPECT_EQ(child.Sees("There are no games here yet."), std::string(games).empty()) << category;
    }
}

TEST_F(GameSelectorTest, WhereOthersMayNoLongerJoinTheirGamesAreLockedAndComeLast) {
    OpenGames();
    child.Press("Together");
    // The answer changes while the selector is open, so the test leaves it and comes back before
    // looking again.
    child.TheSchool().Obey({.which = "GET /api/v2/games/settings", .body = R"({"multiplayer_enabled": false})"});
    child.Press("Back");
    child.Wait(1);
    child.Press("ToGames");
    child.Wait(1);
    // Only meadow-race moves, from the first place to the last; the other three keep their order.
    EXPECT_EQ(Shown(), "junkpile minigolf rollercoaster meadow-race ");
    for (auto* locked : {"Flower Race", "Together"}) {
        child.Press(locked);
        child.Wait(0.5);
        child.ExpectToSee("Not now");
        child.Press("Okay");
    }
    // Together had been chosen before it was locked, so the preferred category must have fallen
    // back to All.
    EXPECT_EQ(Kelvex::Games::PreferredCategory(), Kelvex::Games::GameCategory::All);
    EXPECT_EQ(child.SceneName(), "vovez");
}

TEST_F(GameSelectorTest, TilesThatAFingerHasLetGoRestInWholeRows) {
    child.Open();
    child.SignIn("sa12", "apple");
    child.WaitToSee("Yes please!");
    child.GoTo("vovez");
    child.WaitToSee("City");
    child.Press("ToGames");
    child.WaitToSee("BALLOON TRIP");
    auto tiles = World::Now().Find<OnlyInSight>()->Object().Find<ScrollView>()->Content();
    float row = tiles->Object().Find<GridGroup>()->CellSize().y + tiles->Object().Find<GridGroup>()->spacing.y;
    auto pull = [&](float way) {
        auto& hands = child.TheHands();
        hands.Hold(1, child.PlaceAt({800, 400}));
        hands.Pull(1, child.PlaceAt({800, 400 + way}), 0.5);
        hands.LetGo(1);
        // Longer than the 1.2 seconds that RestsAtRows allows a glide at most.
        child.Wait(1.5);
        // Counted in rows, so a whole number means that a row begins at the upper edge.
        return tiles->AnchoredPosition().y / row;
    };
    // Each pull starts where the last one ended: up to row 1, a short way back that returns to row
    // 1, then far enough to reach row 0.
    EXPECT_FLOAT_EQ(pull(-170), 1);
    EXPECT_FLOAT_EQ(pull(60), 1);
    EXPECT_FLOAT_EQ(pull(200), 0);
}

}
