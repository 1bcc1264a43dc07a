/*
 * Plays matches through a simulated child, by finger, mouse and button, and calls the ball or the
 * game directly where the flight does not matter. Each test signs in, enters through Play, and
 * then looks at objects in the scene, texts on the screen or requests that were sent. The waits
 * belong to what is tested: charging, effects and the match clock need them to move on.
 */
#include <gtest/gtest.h>

#include "avatars/catalogue/AvatarAssetBundleLoader.h"
#include "core/tests/The.h"
#include "engine/input/Input.h"
#include "engine/log/Errors.h"
#include "engine/object/tests/SetFields.h"
#include "engine/physics/Body.h"
#include "games/virav/ViravGame.h"
#include "games/virav/kick/Launcher.h"
#include "games/virav/pitch/Obstacles.h"
#include "tools/look/Answering.h"
#include "tools/look/Child.h"

using namespace Engine;
using namespace Kelvex::Games::Virav;

namespace {

class ViravTest : public testing::Test {
protected:
    // One account has no school code to type, and another sees its buttons in Welsh; hence the two
    // special cases.
    void SignIn(const std::string& who, const std::string& password) {
        child.HaveNothingToTell();
        child.Open();
        child.WaitToSee("Sign in");
        child.Press("Sign in");
        child.Type(who, "User name");
        child.Type(password, "Password");
        if (who != "sa12") child.Type("willow", "School code");
        child.Press("Let's go!");
        child.Wait(3);
        child.Press(who == "gwen" ? "Dim diolch" : "No thanks");
        child.Wait(2);
    }
    /// On the pitch, with three shots.
    void Play(const std::string& whoKicks) {
        child.GoTo("Virav");
        child.Wait(3);
        Answering::Right(child);
        child.Wait(1);
        // This panel does not have to come up, so its absence is no failure.
        child.PressIfThere("Close");
        child.Wait(1);
        child.Press(whoKicks);
        child.Wait(1);
    }
    // Looked up at each call, since every layout makes a new ball and destroys the last.
    static Body& TheBall() { return *The<Ball>().Object().Find<RigidBody>(); }
    /// Holds that place for so long.
    void Kick(const std::string& at, double seconds) {
        child.TheHands().Hold(1, child.PlaceOf(at));
        child.Wait(seconds);
        child.TheHands().LetGo(1);
    }
    // GoogleTest builds a new fixture for each test, so each one begins with a new Child.
    Child child;
};

// First come the touches that must not kick, all on the same ball, then three kicks whose speed or
// direction is measured.
TEST_F(ViravTest, OnlyAPressInTheSceneKicksAsHardAsItsTimeSays) {
    SignIn("sa12", "apple");
    Play("Just the ball");
    auto& hands = child.TheHands();
    auto expectNoKick = [&](const char* what) {
        // Gives a kick that comes late the time to show itself.
        child.Wait(0.2);
        EXPECT_FALSE(The<Ball>().ShotTaken) << what;
        EXPECT_FALSE(The<Launcher>().Charging()) << what;
    };
    hands.Tap(1, child.PlaceOf("Middle"));
    expectNoKick("a tap");
    Kick("Lob", 0.6);
    expectNoKick("a finger on a button");
    // Proves that the finger did reach the button: it changed the mode and still charged nothing.
    EXPECT_EQ(The<Launcher>().Mode(), LaunchMode::Lob);
    // Ends on the pitch but began on a button, so the beginning of a touch matters.
    hands.Hold(1, child.PlaceOf("Lob"));
    hands.Pull(1, child.PlaceOf("Middle"));
    hands.LetGo(1);
    expectNoKick("one that came from a button");
    // The other way round: begun on the pitch, yet let go where no kick may end.
    hands.Hold(1, child.PlaceOf("Middle"));
    hands.Pull(1, child.PlaceOf("Shots"));
    hands.LetGo(1);
    expectNoKick("one that ends in the lower strip");
    for (auto [panel, close] : {std::pair{"Home", "Play on"}, {"Help", "Okay"}}) {
        hands.Hold(1, child.PlaceOf("Middle"));
        child.Wait(0.5);
        // A second finger opens the panel while the first is still charging. The charge must be
        // dropped, so that letting go afterwards does not kick.
        hands.Tap(2, child.PlaceOf(panel));
        child.Wait(0.5);
        hands.LetGo(1);
        expectNoKick(panel);
        child.Press(close);
        child.Wait(0.5);
    }

    // A push of 10 at the top of the swing, of which a lob takes .6; of 1 when the power is back at its least.
    Kick("Middle", 1.5);
    // The figures fit a ball of mass 0.5: 10 * 0.6 / 0.5 = 12.
    EXPECT_NEAR(glm::length(TheBall().Velocity()), 12, 0.6f);
    // The speed alone would not tell a lob from a straight shot; the climb does.
    EXPECT_GT(TheBall().Velocity().y, 5);
    while (!The<Launcher>().Enabled()) child.Wait(0.2);
    // The mode chosen earlier still holds, so it has to be changed back.
    child.Press("Straight");
    // Up in 1.5 seconds and down in as many, so just after 3 the power is near its least: 1 / 0.5
    // = 2.
    Kick("Middle", 3.1);
    EXPECT_NEAR(glm::length(TheBall().Velocity()), 2, 0.6f);

    // With a mouse, to where it points.
    while (!The<Launcher>().Enabled()) child.Wait(0.2);
    Input::FeedPointer(child.PlaceOf("Left post"));
    child.Wait(0.1);
    Input::FeedButton(0, true);
    child.Wait(1);
    Input::FeedButton(0, false);
    child.Wait(0.1);
    // Dividing x by z leaves only the direction over the ground; speed and height drop out.
    Vec3 way = World::Now().Find("Left post")->Position() - TheBall().Object().Position(), flies = TheBall().Velocity();
    EXPECT_NEAR(flies.x / flies.z, way.x / way.z, 0.05f);
}

// Follows a match through a goal, misses, two more answers, a fragile ball and a level with a
// single spot. The steps build on each other: shots, goals and the level carry over from one to
// the next.
TEST_F(ViravTest, ABallCountsOnceAndAMissLeavesTheDummiesAsTheyLie) {
    SignIn("sa12", "apple");
    Play("Just the ball");
    auto& game = The<ViravGame>();
    auto level = [&](const char* name) { child.ExpectToSeeIn(name, "Level"); };
    // Ends the ball the way that was asked for, then reports a goal and a miss on top. Only the
    // first end may count, or score and level would come out wrong.
    auto shoot = [&](void (Ball::*end)()) {
        auto& ball = The<Ball>();
        ball.TakeShot();
        (ball.*end)();
        ball.ScoreShot();
        ball.MissShot();
        child.Wait(2);
    };
    level("Beginner");
    shoot(&Ball::ScoreShot);
    child.ExpectToSeeIn("1", "Score");
    level("Player");

    while (!World::Now().Find<ObstacleFelledDetector>()) The<ConfigurationSpawner>().SpawnConfiguration(*World::Now().Find("Star")->FindBelow<KickConfiguration>());
    child.Wait(0.1);
    Ref<SceneObject> dummy = The<ObstacleFelledDetector>().Object();
    // Pushed well above its own position, so that it tips over instead of just sliding.
    dummy->Find<RigidBody>()->Push({0, 0, 6}, dummy->Position() + Vec3(0, 1.6f, 0));
    child.Wait(2);
    EXPECT_EQ(The<CollisionManager>().DummiesHit(), 1);
    // The last ball: a goal would have brought another spot.
    shoot(&Ball::MissShot);
    EXPECT_TRUE(dummy);
    // Below 0.5 means tilted by more than 60 degrees, so it was not stood up again.
    EXPECT_LT(dummy->Up().y, 0.5f);
    // A goal and a miss have used two of the three shots.
    EXPECT_FALSE(game.IsQuestionTime());
    shoot(&Ball::MissShot);
    EXPECT_TRUE(game.IsQuestionTime());
    // With no shots left the ball is cleared away and not replaced.
    EXPECT_FALSE(World::Now().Find<Ball>());

    // An answer worth nothing brings one kick, which the next answer pays for.
    game.CorrectAnswerLockoutEnded({.Correct = true, .Value = 0});
    child.Wait(0.5);
    shoot(&Ball::ScoreShot);
    EXPECT_TRUE(game.IsQuestionTime());
    game.CorrectAnswerLockoutEnded({.Correct = true, .Value = 9});
    child.Wait(0.5);
    // 9 less the one kick already had makes 8.
    EXPECT_EQ(The<ShotsAvailableCounter>().Object().FindAllBelow<Image>().size(), 8u);
    // The goal used up the last shot, so the old spot stayed until this answer brought a new
    // layout.
    EXPECT_FALSE(dummy) << "another spot after the goal";

    // An egg waits on the grass, and breaks on whatever it meets.
    auto& spawner = The<ConfigurationSpawner>();
    // With both at 0 the draw falls through to the rare balls. Retries then go on until it is an
    // egg.
    SetFields(spawner, {{"_weightCommon", 0}, {"_weightUncommon", 0}});
    do spawner.RetryConfiguration(), child.Wait(0.1);
    while (!The<Ball>().Object().Name().starts_with("Egg"));
    child.Wait(1);
    Ref<SceneObject> egg = The<Ball>().Object();
    Kick("Keeper", 1);
    child.Wait(0.2);
    // Still whole after lying there, being charged and just having left; a second later it must
    // have met something.
    EXPECT_TRUE(egg);
    child.Wait(1);
    EXPECT_FALSE(egg);

    // Beginner takes one goal and Player two, so the next goal, the third, leads to Striker. The
    // goal after that asks for a different spot where there is just one, and the error is logged.
    SetFields(*World::Now().Find("Striker")->Find<DifficultyLevel>(), {{"_kickConfigurations", {"Spot 1"}}});
    shoot(&Ball::ScoreShot);
    Log::ExpectError("Could not select different configuration");
    shoot(&Ball::ScoreShot);
}

// Reports goals straight to the game, without any flight, to get through all the levels.
TEST_F(ViravTest, FifteenGoalsMakeALegendInWelshToo) {
    SignIn("gwen", "draig");
    Play("No");
    auto& game = The<ViravGame>();
    auto goal = [&] { game.ShotTaken(), game.ShotScored(The<Ball>()); };
    // Each level takes one goal more than the last: 1 + 2 + 3 + 4 = 10 lead to the fifth, which
    // takes 5 itself.
    for (auto [goals, name] : {std::pair{1, "Chwaraewr"}, {2, "Ymosodwr"}, {3, "Seren"}, {4, "Pencampwr"}}) {
        for (int i = 0; i < goals; ++i) goal();
        child.ExpectToSeeIn(name, "Level");
    }
    for (int i = 0; i < 4; ++i) goal();
    child.Wait(1);
    // After 14 goals the badge must not have been asked for yet.
    EXPECT_FALSE(child.FindRequest("PUT /api/v2/badges/ViravBadge"));
    goal();
    child.Wait(1);
    child.ExpectToSeeIn("Chwedlonol", "Level");
    child.ExpectRequest("PUT /api/v2/badges/ViravBadge", {{"achieved", true}});
}

// One goal before the end counts and one after it does not, so the score must stay at 1 on the
// screen and in the request.
TEST_F(ViravTest, AfterTheWhistleNothingCounts) {
    SignIn("sa12", "apple");
    Play("My avatar");
    The<Ball>().TakeShot();
    The<Ball>().ScoreShot();
    child.Wait(2);
    // The clock stands while the child is asked something, and while it is asked whether to leave.
    child.Press("Home");
    child.Wait(100);
    child.Press("Play on");
    // Had the 100 seconds in the panel counted, 230 would be gone by now. The whistle is due
    // between 130 and 150 seconds after the return.
    child.Wait(130);
    EXPECT_FALSE(child.Sees("Time's up!"));
    child.WaitToSee("Time's up!", 20);
    The<Ball>().TakeShot();
    The<Ball>().ScoreShot();
    child.Wait(1);
    child.ExpectToSeeIn("1", "Score");
    child.WaitToSee("Well played!");
    child.ExpectRequest("POST /api/games/virav/best_scores", {{"score", "1"}});
    child.ExpectToSee("Player");
}

// Checks that the shot waits for the avatar's run-up, and that without the avatar it does not.
TEST_F(ViravTest, TheAvatarKicksWhenItsFootIsThereAndAWheelchairRollsUp) {
    SignIn("noah", "rocket");
    Play("My avatar");
    auto child3d = The<Kelvex::Avatar3D::PlacedAvatar>().Avatar();
    // Kept from before the kick, as the ball is gone from there when the avatar's place is
    // compared.
    Vec3 ball = The<Ball>().Object().Position();
    EXPECT_GT(glm::distance(child3d->Object().Position(), ball), 0.8f);
    Kick("Middle", 1);
    child.Wait(0.6);
    // Together with the check 0.3 seconds later, this puts the shot between 0.6 and 0.9 seconds
    // after letting go.
    EXPECT_FALSE(The<Ball>().ShotTaken);
    child.Wait(0.3);
    EXPECT_TRUE(The<Ball>().ShotTaken);
    Vec3 place = child3d->Object().Position();
    // Compared over the ground only, since the height of the two may differ.
    EXPECT_LT(glm::distance(Vec2(place.x, place.z), Vec2(ball.x, ball.z)), 0.1f);
    while (!The<Launcher>().Enabled()) child.Wait(0.2);
    child.Press("WhoKicks");
    Kick("Middle", 1);
    // No wait this time: letting go is enough once the kicker was changed.
    EXPECT_TRUE(The<Ball>().ShotTaken);
}

TEST_F(ViravTest, WithoutAvatarsOnePlaysAllTheSame) {
    SignIn("sa12", "apple");
    Kelvex::Avatar3D::AvatarAssetBundleLoader::Instance()->Collection = nullptr;
    Kelvex::Avatar3D::AvatarAssetBundleLoader::Instance()->Failed = true;
    // Announced before Play, as the error is expected from entering the game without a collection.
    Log::ExpectError("[ViravGame] AvatarAssetBundleLoader.Collection is null.");
    Play("My avatar");
    Kick("Middle", 1);
    child.Wait(0.9);
    EXPECT_TRUE(The<Ball>().ShotTaken);
}

}
