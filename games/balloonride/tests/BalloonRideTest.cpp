/*
 * Plays the balloon game as a child would, through a simulated home screen, answers and waiting,
 * and then checks heights, texts, layout and requests to the server. The fixture opens the game
 * before each test, and its helpers wait long enough for a lift or a slip to be over. Some tests
 * set the balloon or the marker directly, to reach a state without playing up to it. The last test
 * needs no running game and checks the odds of the lucky flame alone.
 */
#include <gtest/gtest.h>

#include "engine/camera/Camera.h"
#include "engine/drawing/Screen.h"
#include "engine/object/World.h"
#include "engine/ui/Image.h"
#include "games/balloonride/BR_Game.h"
#include "games/balloonride/sky/BR_BirdSpawner.h"
#include "questions/display/QuestionDisplay.h"
#include "tools/look/Answering.h"
#include "tools/look/Child.h"

using namespace Engine;
using namespace Kelvex::Games::BalloonRide;

namespace {

/// In the game, at its first question.
class BalloonRideTest : public testing::Test {
protected:
    BalloonRideTest() {
        child.ComeHome();
        child.GoTo("balloonride");
        child.Wait(3);
    }
    static BR_HotAirBalloonController& Balloon() { return *World::Now().Find<BR_HotAirBalloonController>(); }
    static int Height() { return World::Now().Find<BR_HeightTracker>()->ConvertedHeight(); }
    // Ten metres are one unit of the world, so 900 m puts the balloon at y = 90.
    static void LiftTo(float metres) { Balloon().Object().SetPosition({0, metres / 10, 0}); }
    /// Until the next question is there.
    void AnswerRight() {
        Answering::Right(child);
        // The explanation needs this second to appear. The longer wait comes after it is closed,
        // since time stands still while it is open.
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
    // A slip on the ground has nothing to take away, so the height stays 0.
    AnswerWrong();
    EXPECT_EQ(Height(), 0);
    AnswerRight();
    int first = Height();
    EXPECT_GT(first, 20);
    AnswerWrong();
    // A slip costs about 10 m. The tolerance of 1 leaves room for the rounding to whole metres.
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
    // The first lift began at 0, so `first` is what an ordinary right answer brings, and the third
    // in a row must bring more.
    EXPECT_GT(Height() - second, first);
}

TEST_F(BalloonRideTest, NineHundredMetresEarnTheBadgeAndNotOneLess) {
    // 899.4 is shown as 899 and must not be rounded up into the badge.
    LiftTo(899.4f);
    child.WaitToSee("Well played!", 490);
    child.ExpectToSee("899 m");
    child.Wait(2);
    EXPECT_FALSE(child.FindRequest("PUT /api/v2/badges/BalloonRideBadge"));
    // A second game in the same test: the badge was not asked for in the first one, so the request
    // found below belongs to this flight.
    child.GoTo("balloonride");
    child.Wait(3);
    LiftTo(900);
    child.WaitToSee("Well played!", 490);
    child.Wait(2);
    child.ExpectRequest("PUT /api/v2/badges/BalloonRideBadge", {{"achieved", true}});
    child.ExpectRequest("POST /api/games/balloonride/best_scores", {{"score", "900"}});
}

TEST_F(BalloonRideTest, TimeUpInTheAirCountsTheHeightThatIsShown) {
    // How to play is told once, and time stands still meanwhile.
    AnswerRight();
    int before = Height();
    child.Wait(468.5);
    // Answered so late that the time runs out during the lift. The first answer led from 0 to
    // `before`, so a height below twice that shows a lift that was cut short.
    Answering::Right(child);
    child.WaitToSee("Time's up!");
    int height = Height();
    EXPECT_GT(height, before);
    EXPECT_LT(height, 2 * before) << "it was to be still on its way";
    child.WaitToSee("Well played!");
    // The balloon must not drift on between the two messages, or the result would differ from the
    // height seen when time ran out.
    EXPECT_EQ(Height(), height);
    child.ExpectToSee(std::to_string(height) + " m");
}

TEST_F(BalloonRideTest, BalloonButtonsAndCountersAllFindRoomOnEveryScreen) {
    for (Int2 size : {Int2(1280, 720), Int2(1024, 768), Int2(720, 1280)}) {
        Screen::Now().Resize(size);
        child.Wait(2);
        float sheet = 0;
        // Finds the upper edge of the highest panel of the question. The balloon has to stay above
        // it.
        for (auto& plate : World::Now().Find<Kelvex::Questions::QuestionDisplay>()->Object().FindAllBelow<Plate>())
            if (plate->look == PlateLook::Panel) sheet = std::max(sheet, plate->Box().WorldCorners()[1].y);
        EXPECT_GT(sheet, 100);
        // The position is the foot of the balloon, and its top is taken as 5.4 units higher.
        Vec3 foot = Balloon().Object().Position(), top = foot + Vec3(0, 5.4f, 0);
        EXPECT_GT(Camera::Main()->WorldToScreen(foot).y, sheet) << size.x;
        EXPECT_LT(Camera::Main()->WorldToScreen(top).y, size.y) << size.x;
        float right = 0;
        for (auto* name : {"Home", "Height", "Answers"}) {
            auto corners = Rectangle::Of(*World::Now().Find(name))->WorldCorners();
            // From left to right, each one must begin no earlier than the one before it ends, and
            // the last must end within the screen.
            EXPECT_GE(corners[0].x, right) << name << " " << size.x;
            right = corners[2].x;
        }
        EXPECT_LE(right, size.x);
    }
}

TEST_F(BalloonRideTest, TheLastBestIsNeverCutOff) {
    // The marker may be inactive at this point, so the search includes inactive objects and the
    // test switches it on itself.
    auto& line = *World::Now().Find<BR_MilestoneMarker>(Also::Inactive);
    line.SetOn(true);
    line.Object().SetActive(true);
    // The height is in units of the world here, so 3 stands for 30 m.
    line.Initialise(3, "Your best: 30 m");
    auto edge = [&] { return Camera::Main()->WorldToScreen(line.Object().Child("Sign")->Position()).x; };
    // The camera stands farther back while there is a question.
    child.Turn();
    child.Wait(1);
    EXPECT_NEAR(edge(), 30, 1);
    Answering::Right(child);
    child.Wait(1);
    child.PressIfThere("Okay");
    child.Wait(1);
    // The same 30 pixels as before the answer, although the camera has moved meanwhile.
    EXPECT_NEAR(edge(), 30, 1);
}

TEST_F(BalloonRideTest, EachHeightHasItsBirds) {
    auto spawner = World::Now().Find<BR_BirdSpawner>();
    EXPECT_FALSE(spawner->ChooseBird(-1));
    for (int height = 0; height < 1400; height += 10) {
        auto bird = spawner->ChooseBird(height);
        ASSERT_TRUE(bird) << height;
        // Both limits of the chosen bird must include the height, checked in steps of 10 m.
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
    // Two answers are too few for any chance, three are enough. A threshold includes its own
    // value: 0.9 gives 0.4, 0.89 falls to 0.2, and 0.4 is below both and gives 0. A warning
    // overrules even full accuracy with 0.01.
    for (auto& [answered, accuracy, warned, chance] : {Case{2, 1, false, 0}, Case{3, 1, false, 0.4f}, Case{3, 0.9f, false, 0.4f},
                                                       Case{9, 0.89f, false, 0.2f}, Case{9, 0.4f, false, 0}, Case{9, 1, true, 0.01f}, Case{2, 1, true, 0}})
        EXPECT_EQ(luck.GetLuckyFlameLikelihood(answered, accuracy, warned), chance) << answered << " " << accuracy << " " << warned;
}

}
