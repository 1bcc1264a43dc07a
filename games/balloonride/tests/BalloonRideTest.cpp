#include <gtest/gtest.h>

#include "engine/object/World.h"
#include "games/balloonride/BR_Game.h"
#include "games/balloonride/sky/BR_BirdSpawner.h"
#include "tools/look/Answering.h"
#include "tools/look/Child.h"

using namespace Engine;
using namespace Kelvex::Games::BalloonRide;

namespace {

/// In the game, at its first question.
class BalloonRideTest : public testing::Test {
protected:
    BalloonRideTest() {
        child.Open();
        child.SignIn("sa12", "apple");
        child.WaitToSee("No thanks");
        child.Press("No thanks");
        child.WaitToSee("City");
        child.GoTo("balloonride");
        child.Wait(3);
    }
    static BR_HotAirBalloonController& Balloon() { return *World::Now().Find<BR_HotAirBalloonController>(); }
    static int Height() { return World::Now().Find<BR_HeightTracker>()->ConvertedHeight(); }
    static void LiftTo(float metres) { Balloon().Object().SetPosition({0, metres / 10, 0}); }
    /// Until the next question is there.
    void AnswerRight() {
        Answering::Right(child);
        child.Wait(1);
        // How to play is told before the first flight.
        child.PressIfThere("Okay");
        child.Wait(7);
    }
    void AnswerWrong() {
        Answering::Wrong(child);
        child.Wait(3);
    }
    Child child;
};

TEST_F(BalloonRideTest, RightAnswersLiftItAndSlipsLetItSinkButNeverIntoTheGround) {
    AnswerWrong();
    EXPECT_EQ(Height(), 0);
    AnswerRight();
    int first = Height();
    EXPECT_GT(first, 20);
    AnswerWrong();
    EXPECT_NEAR(Height(), first - 10, 1);
    child.ExpectToSee("1/25");
    // The third in a row lifts it higher, and says so.
    AnswerRight();
    AnswerRight();
    int second = Height();
    Answering::Right(child);
    child.Wait(1);
    child.ExpectToSee("3 in a row!");
    child.Wait(7);
    EXPECT_GT(Height() - second, first);
}

TEST_F(BalloonRideTest, NineHundredMetresEarnTheBadgeAndNotOneLess) {
    LiftTo(899.4f);
    child.WaitToSee("Well played!", 490);
    child.ExpectToSee("899 m");
    child.Wait(2);
    EXPECT_FALSE(child.FindRequest("PUT /api/v2/badges/BalloonRideBadge"));
    child.GoTo("balloonride");
    child.Wait(3);
    LiftTo(900);
    child.WaitToSee("Well played!", 490);
    child.Wait(2);
    child.ExpectRequest("PUT /api/v2/badges/BalloonRideBadge", {{"achieved", true}});
    child.ExpectRequest("POST /api/games/balloonride/best_scores", {{"score", "900"}});
}

TEST_F(BalloonRideTest, EachHeightHasItsBirds) {
    auto spawner = World::Now().Find<BR_BirdSpawner>();
    EXPECT_FALSE(spawner->ChooseBird(-1));
    for (int height = 0; height < 1400; height += 10) {
        auto bird = spawner->ChooseBird(height);
        ASSERT_TRUE(bird) << height;
        EXPECT_TRUE(bird->FliesAbove(height) && bird->FliesBelow(height)) << bird->Object().Name() << " at " << height;
    }
}

TEST(BalloonLuckTest, TheChanceGoesByAccuracyAndForgetsWhoOnlyGuesses) {
    BR_LuckyFlameConfig luck;
    auto fields = Json::parse(R"({"hasRushedFlameLikelihood": 0.01,
        "accuracyThresholds": [{"questionAccuracy": 0.9, "flameLikelihood": 0.4}, {"questionAccuracy": 0.5, "flameLikelihood": 0.2}]})");
    Type::Of(typeid(luck))->Read(fields, &luck, Reader());
    struct Case {
        int answered;
        float accuracy;
        bool warned;
        float chance;
    };
    for (auto& [answered, accuracy, warned, chance] : {Case{2, 1, false, 0}, Case{3, 1, false, 0.4f}, Case{3, 0.9f, false, 0.4f},
                                                       Case{9, 0.89f, false, 0.2f}, Case{9, 0.4f, false, 0}, Case{9, 1, true, 0.01f}, Case{2, 1, true, 0}})
        EXPECT_EQ(luck.GetLuckyFlameLikelihood(answered, accuracy, warned), chance) << answered << " " << accuracy << " " << warned;
}

}
