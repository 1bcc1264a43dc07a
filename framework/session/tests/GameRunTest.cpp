/*
 * Plays through the app with a simulated child and checks three things: the memory held after
 * repeated games, the own best on launch screens, and the way home from a scene that doesn't
 * exist. The fixture calls ComeHome before each test, so none depends on where another ended.
 */
#include <gtest/gtest.h>

#include "core/language/KelvexLocalizationHelpers.h"
#include "engine/content/Assets.h"
#include "engine/log/Errors.h"
#include "framework/launch/LaunchScreen.h"
#include "framework/session/BuildGameList.h"
#include "framework/session/GameSession.h"
#include "tools/look/Answering.h"
#include "tools/look/Child.h"
#include "tools/look/Cost.h"

namespace {

using Kelvex::GamesFramework::Manager::GameSession;

struct GameRunTest : testing::Test {
    Child child;
    void SetUp() override {
        child.ComeHome();
    }
};

TEST_F(GameRunTest, GamesLeaveLittleBehind) {
    auto game = Kelvex::GamesFramework::BuildGameList::Find("practice");
    auto play = [&] {
        GameSession::LoadGame(game, "maths", GameSession::SCOPE_SINGLEPLAYER);
        Answering::Right(child);
        child.Press("Home");
        child.Press("Leave");
        // Memory is read at the same point of each round, once the way home is over.
        child.WaitToSee("City");
        return double(BytesInUse());
    };
    // The first round also pays for what is loaded once, so it serves as the base. The five after
    // it may add less than 24 million bytes together, about 4.8 million each.
    double first = play(), last = 0;
    for (int i = 0; i < 5; ++i) last = play();
    // Questions' pictures and voices are kept, and so is what the school in this process was sent.
    EXPECT_LT(last, first + 24e6);
}

/// A word before it would be all that its small label shows.
TEST_F(GameRunTest, EachLaunchScreenTellsTheOwnBestAsANumber) {
    auto list = Engine::Assets::Find<Kelvex::GamesFramework::BuildGameList>("BuildGameList");
    for (auto* language : {"en-GB", "cy"}) {
        Kelvex::Localization::KelvexLocalizationHelpers::SetLanguageAndCode(language, true, {});
        // Just the first character counts: for a score of 12, "12 points" would pass and "Best 12"
        // would fail.
        for (auto& game : list->Games)
            EXPECT_TRUE(std::isdigit(Kelvex::GameLaunchScreen::GLS_Manager::ReturnFormattedScoreForGame(*game, 12).front()))
                << game->GameId << " " << language;
    }
}

TEST_F(GameRunTest, AGameWithoutItsSceneLeadsHome) {
    // Has to be announced before the load that logs it.
    Engine::Log::ExpectError("There is no scene called 'nowhere'");
    Kelvex::Games::Loading::SceneSession::LoadScene("Nowhere", "nowhere", "");
    child.WaitToSee("Leave");
    child.Press("Leave");
    child.WaitToSee("City");
}

}
