/*
 * Tests minigolf from single functions up to a whole game. The first tests call static functions
 * with plain numbers; the fixture then opens the practice scene and plays there with a pretended
 * child's finger and keys, letting game time pass between steps. Tests that need a certain hole
 * lay out a copy of it, put the ball on its tee and wait for it to settle before they shoot. The
 * last two tests open the program themselves, because they need a signed-in learner or the
 * questions.
 */
#include <gtest/gtest.h>

#include "core/messaging/MessageBroker.h"
#include "engine/maths/Vectors.h"
#include "engine/object/World.h"
#include "engine/scenes/Scenes.h"
#include "engine/scenes/Spline.h"
#include "engine/ui/Slider.h"
#include "games/minigolf/ball/MiniGolfBallController.h"
#include "games/minigolf/courses/MiniGolfCourseManager.h"
#include "games/minigolf/courses/MiniGolfHole.h"
#include "games/minigolf/score/MiniGolfScoreManager.h"
#include "games/minigolf/show/DecorativeKelvex.h"
#include "games/minigolf/view/MiniGolfCameraController.h"
#include "tools/look/Answering.h"
#include "tools/look/Child.h"

using namespace Engine;
using namespace Kelvex::Games::MiniGolf;

namespace {

TEST(MiniGolfScoreTest, PointsFollowThePar) {
    // On par 3 the points fall from 5 at par to 3, 2 and 1 at one, two and five shots over. A
    // first shot into the hole rises from 12 at par 2 to 20 at par 5, yet gives 6 at par 6. A ball
    // that never got in gives 0, even with 2 shots on par 2.
    struct {
        int shots, par;
        bool reached;
        int points;
    } cases[] = {{1, 2, true, 12}, {1, 3, true, 15}, {3, 3, true, 5}, {8, 3, true, 1}, {1, 6, true, 6},
                 {1, 5, true, 20}, {4, 3, true, 3},  {5, 3, true, 2}, {2, 5, true, 13}, {2, 2, false, 0}};
    for (auto& c : cases)
        EXPECT_EQ(MiniGolfScoreManager::GetCourseScore(c.shots, c.par, c.reached), c.points) << c.shots << " shots, par " << c.par;
}

TEST(MiniGolfCameraTest, ItTurnsTheShorterWay) {
    using Camera = MiniGolfCameraController;
    // Across zero the way from 350 to 10 is 20 degrees forwards, not 340 back. A plain comparison
    // of the two numbers would get this wrong.
    EXPECT_EQ(Camera::GetShortestRotationDirection(350, 10), Camera::RotationDirection::Clockwise);
    EXPECT_EQ(Camera::GetShortestRotationDirection(10, 350), Camera::RotationDirection::CounterClockwise);
    // At exactly half a turn both ways are equally long; this pins the tie to clockwise.
    EXPECT_EQ(Camera::GetShortestRotationDirection(0, 180), Camera::RotationDirection::Clockwise);
}

/// Plays on the course without questions.
class MiniGolfPlayTest : public testing::Test {
protected:
    // The fixture is built anew for each test, so no test inherits the ball or course of another.
    // The wait gives the scene time to start before anything is looked up in it.
    MiniGolfPlayTest() {
        child.Open("minigolf-practice");
        child.Wait(1);
    }
    /// In place of the hole that the game began with.
    static MiniGolfCourse& LayOut(const MiniGolfCourseModel& model) {
        // The old courses must go first, or searches by type could find their hole or waypoints
        // instead of the new ones.
        for (auto& course : World::Now().FindAll<MiniGolfCourse>()) Destroy(course->Object());
        return Copy(model.Template, Vec3(0), Quat(1, 0, 0, 0));
    }
    static MiniGolfBallController& Ball() { return *MiniGolfBallController::Instance(); }
    static Vec2 Pixel(Vec3 place) { return Vec2(Camera::Main()->WorldToScreen(place)); }

    /// Draws the ball back with a finger, so that it rolls about as far as that place.
    void ShootAt(Vec3 place, float strength = 1) {
        // The speed is the root of (distance + 0.3) squared plus 28 times the climb, so a target 1
        // m away on the level gives 1.3, and one that also lies 0.1 m higher about 2.12. A target
        // below the ball counts as level.
        Vec3 at = Ball().Object().Position(), way = place - at;
        float climb = std::max(0.0f, way.y);
        way.y = 0;
        float speed = std::sqrt(std::pow(glm::length(way) + 0.3f, 2.0f) + 28 * climb) * strength;
        // Solves speed = 25 * pull * pull for the pull: a speed of 1.3 needs about 0.23. From a
        // speed of 9 on, the pull stays at 0.6.
        float pull = std::min(0.6f, std::sqrt(speed * 0.6f / 15));
        // Both ends of the drag are taken at this one height below the ball's centre, so that on
        // the screen it stands for a level pull.
        Vec3 foot = at - Vec3(0, 0.0341f, 0);
        child.TheHands().Hold(1, Pixel(foot));
        // The finger moves away from the target, since the ball rolls opposite to the pull.
        child.TheHands().Pull(1, Pixel(foot - Normalise(way) * pull));
        child.TheHands().LetGo(1);
    }
    /// Where the camera looks; or the nearest point of the way while a corner is between.
    static Vec3 NextPlace(const MiniGolfWaypointsController& way) {
        Vec3 next = *way.ReturnNextWaypointPosition(), from = Ball().Object().Position(), line = next - from;
        line.y = 0;
        // A ball of radius 0.03 is swept level along the line, rather than a thin ray, so that a
        // gap too narrow for rolling through counts as blocked. The real ball is left out, or the
        // sweep would start inside it.
        auto hit = Solid::Ball(from, 0.03f, Normalise(line), glm::length(line), {.layers = 1u << Layers::Use("Rims"), .except = &Ball().Object()});
        // A normal that points up by a half or more belongs to a slope of 60 degrees or less,
        // which does not count as a corner. Otherwise the nearest knot is the target, and from
        // there the next one may come into view.
        if (hit && hit->normal.y < 0.5f)
            return way.Object().PointToWorld(way.Object().Find<Spline>()->knots[std::size_t(*way.ReturnClosestPointIndex())].position);
        return next;
    }
    void WaitForBall() {
        // Waits at most 30 seconds for the ball to stop. It then goes on without failing, so
        // callers check the outcome themselves.
        for (int i = 0; i < 60 && Ball().IsBallMoving(); ++i) child.Wait(0.5);
        child.Wait(1.5);
    }
    Child child;
};

TEST_F(MiniGolfPlayTest, EveryHoleIsReachedWithinParAndOneByShotsAlongItsWay) {
    auto models = World::Now().Find<MiniGolfCourseManager>()->AllCourses();
    // Pins the number of courses, so that a shorter list cannot let the loop pass with holes
    // untried.
    ASSERT_EQ(models.size(), 12u);
    for (auto& model : models) {
        auto& course = LayOut(*model);
        SCOPED_TRACE(course.Object().Name());
        auto hole = course.Object().FindBelow<MiniGolfHole>();
        auto way = course.Object().FindBelow<MiniGolfWaypointsController>();
        Ball().Initialise(*course.Object().Below("Tee"), hole, 8);
        child.Wait(1.5);
        int shots = 0;
        std::string lay;
        // On par 3 this allows four shots. The loop ends early once the hole is reached.
        while (!hole->Reached && shots < model->Par + 1) {
            // Now a little softer, now a little harder, as children do who missed.
            constexpr float strengths[] = {1, 0.92f, 1.06f};
            // The factor scales the speed, and the pull only by its root: 0.92 shortens the pull
            // by about 4 percent. The fourth shot starts again at full strength.
            ShootAt(NextPlace(*way), strengths[shots % 3]);
            ++shots;
            WaitForBall();
            // Places are noted relative to the course, so that a failure can be compared with the
            // course's own layout.
            Vec3 at = course.Object().PointToLocal(Ball().Object().Position());
            lay += " (" + std::to_string(at.x) + ", " + std::to_string(at.y) + ", " + std::to_string(at.z) + ")";
        }
        EXPECT_TRUE(hole->Reached) << "the ball lay at" << lay;
    }
}

TEST_F(MiniGolfPlayTest, HardShotsStayBetweenTheRims) {
    auto body = Ball().Object().Find<RigidBody>();
    for (auto& model : World::Now().Find<MiniGolfCourseManager>()->AllCourses()) {
        auto& course = LayOut(*model);
        // Its way has no rims.
        if (course.Object().Name() == "IslandHole") continue;
        // Counted rather than checked shot by shot, so that a failure tells how many of the 30
        // directions let the ball out.
        int out = 0;
        for (int shot = 0; shot < 30; ++shot) {
            Ball().TeleportToPosition(course.Object().Below("Tee")->Position());
            // 0.2094 radians are 12 degrees, so 30 shots go once round the circle.
            float angle = float(shot) * 0.2094f;
            // Set straight on the body, without a finger. 9 is also the speed at which the pull in
            // ShootAt reaches its limit.
            body->SetVelocity(Vec3(std::cos(angle), 0, std::sin(angle)) * 9.0f);
            child.Wait(2);
            out += !Ball().IsWithinBounds();
        }
        EXPECT_EQ(out, 0) << course.Object().Name();
    }
}

TEST_F(MiniGolfPlayTest, ABallOutOfBoundsComesBackAndEightShotsEndAHole) {
    Vec3 tee = Ball().Object().Position();
    auto manager = World::Now().Find<MiniGolfCourseManager>();
    int hole = manager->CurrentCourse()->CourseNumber;
    for (int shot = 0; shot < 8; ++shot) {
        EXPECT_FALSE(Ball().OutOfShots());
        // Touches the ball without drawing it back. If that counted as a shot, the shots would run
        // out before the eighth round.
        child.Tap(child.PlaceOf("Ball"));
        EXPECT_FALSE(Ball().IsBallMoving()) << "after a mere tap";
        // Turns about on each shot, so that the ball stays near the tee and does not reach the
        // hole by chance.
        ShootAt(Ball().Object().Position() + Vec3(0, 0, shot % 2 ? -0.2f : 0.2f));
        EXPECT_TRUE(Ball().IsBallMoving());
        // Puts the rolling ball 1.5 m beside the tee, so that leaving the course does not depend
        // on how a shot rolls. It must then be back within a centimetre.
        if (shot == 0) Ball().Object().SetPosition(tee + Vec3(-1.5f, 0.1f, 0));
        WaitForBall();
        if (shot == 0) {
            EXPECT_LT(glm::distance(Ball().Object().Position(), tee), 0.01f);
        }
    }
    EXPECT_TRUE(Ball().OutOfShots());
    EXPECT_EQ(World::Now().Find<MiniGolfScoreManager>()->ResultsContainer().TotalScore(), 0);
    // Nothing is pressed here: the next hole has to come by itself and bring fresh shots.
    child.Wait(6);
    EXPECT_EQ(manager->CurrentCourse()->CourseNumber, hole + 1);
    EXPECT_FALSE(Ball().OutOfShots());
}

TEST_F(MiniGolfPlayTest, ABallThatASailTouchesCanBeShot) {
    auto models = World::Now().Find<MiniGolfCourseManager>()->AllCourses();
    auto mill = std::find_if(models.begin(), models.end(), [](auto& model) { return model->Template->Object().Name() == "WindmillHole"; });
    // Stops the test before the end iterator could be dereferenced.
    ASSERT_NE(mill, models.end());
    auto& course = LayOut(**mill);
    Ball().Initialise(*course.Object().Below("Tee"), course.Object().FindBelow<MiniGolfHole>(), 8);
    child.Wait(1.5);
    Vec3 tee = Ball().Object().Position();
    for (float ahead : {1.1f, 1.26f, 1.4f, 1.54f}) {
        Ball().TeleportToPosition(tee + Vec3(0, 0, ahead));
        child.TheHands().PressKey("Space");
        child.Wait(22);
        EXPECT_FALSE(Ball().IsBallMoving());
        // Looks 20 times over two seconds, so that a sail that touches the ball now and then
        // cannot block the shot for a moment unnoticed.
        for (int i = 0; i < 20; ++i) {
            child.Wait(0.1);
            EXPECT_TRUE(Ball().CanTakeShot()) << ahead << " m from the tee";
        }
    }
}

TEST_F(MiniGolfPlayTest, TwoHolesInOneBringTheBadgeOnceAndOnlyInTheGame) {
    struct Listener : Kelvex::Core::Messaging::ISubscriber {
        void Receive(const Kelvex::Core::Messaging::Message&) override { ++heard; }
        int heard = 0;
    } listener;
    Kelvex::Core::Messaging::MessageBroker::Instance().SubscribeForMessage("Got 2 holes in one in a game of Minigolf", listener);
    // Raises the events directly instead of playing: one hit between start and completion makes
    // each hole a hole in one. Events and course are looked up on each run, because the scene
    // changes between the two.
    auto playFourHolesInOne = [&] {
        auto model = World::Now().Find<MiniGolfCourseManager>()->AllCourses().front();
        auto events = MiniGolfEvents::Instance();
        // Four in a row hold two pairs, so a badge given for each pair would be heard twice.
        for (int hole = 1; hole <= 4; ++hole) {
            events->onCourseStarted(model, false);
            events->onBallHit({.golfBall = Ball()});
            events->onCourseCompleted(hole, true, false);
        }
        child.Wait(0.1);
    };
    playFourHolesInOne();
    EXPECT_EQ(listener.heard, 0);
    World::Now().OpenEmpty("minigolf");
    playFourHolesInOne();
    EXPECT_EQ(listener.heard, 1);
}

TEST_F(MiniGolfPlayTest, TheDogBarksOnceASecond) {
    auto dog = World::Now().Find<DecorativeKelvex>();
    auto animator = dog->Object().Find<Animator>();
    auto barksWhenHit = [&] {
        dog->OnHitByPlayer();
        child.Wait(0.1);
        return animator->IsIn("Bark", 1);
    };
    EXPECT_TRUE(barksWhenHit());
    // The hits come at about 0, 0.7 and 1.2 seconds. The second is too early, and it must not
    // start the second's wait afresh, or the third would be refused as well.
    child.Wait(0.6);
    EXPECT_FALSE(barksWhenHit());
    child.Wait(0.4);
    EXPECT_TRUE(barksWhenHit());
}

TEST_F(MiniGolfPlayTest, AHeldKeyTurnsTheViewEvenWhileItTurnsByItself) {
    auto camera = World::Now().Find<MiniGolfCameraController>();
    // At 75 degrees a second this turn is still under way when the key goes down after 0.2
    // seconds. The key must win, and the turn must not resume once it is let go.
    camera->RotateToFaceTarget(camera->yaw + 90);
    child.Wait(0.2);
    float begin = camera->yaw;
    child.TheHands().HoldKey("Left");
    child.Wait(0.5);
    child.TheHands().LetKeyGo("Left");
    float held = camera->yaw;
    EXPECT_LT(held, begin - 10);
    child.Wait(1);
    EXPECT_NEAR(camera->yaw, held, 3);

    // Who has turned far to the left is turned back the shorter way.
    camera->yaw = -300;
    // 350 is the same direction as -370, which lies 70 degrees from -300, whereas -10 would be 290
    // degrees away.
    camera->RotateToFaceTarget(350);
    child.Wait(4);
    EXPECT_NEAR(camera->yaw, -370, 1);
}

TEST_F(MiniGolfPlayTest, ABallAtTheNearRimIsInSight) {
    auto& course = LayOut(*World::Now().Find<MiniGolfCourseManager>()->AllCourses()[0]);
    Ball().Initialise(*course.Object().Below("Tee"), course.Object().FindBelow<MiniGolfHole>(), 8);
    // Beside the hole, so that the camera looks across the lane.
    Ball().TeleportToPosition(course.Object().Below("Cup")->Position() + Vec3(-0.265f, 0.035f, 0));
    World::Now().Find<MiniGolfCameraController>()->LookAtNextWaypoint();
    child.Wait(3);
    // At least its upper third.
    Vec3 from = Camera::Main()->Object().Position(), way = Ball().Object().Position() + Vec3(0, 0.01f, 0) - from;
    EXPECT_FALSE(Solid::Ray(from, Normalise(way), glm::length(way), {.layers = 1u << Layers::Use("Rims")}));
}

TEST(MiniGolfZoomTest, EachLearnerFindsTheirZoomAgain) {
    Child child;
    child.Open();
    child.SignIn("patel@willow.example", "blackboard");
    child.WaitToSee("City");
    child.Press("Staff");
    child.Press("minigolf-practice");
    child.Wait(6);
    // Looks the slider up on each call, since the reload below replaces the scene's objects.
    auto zoom = [] { return World::Now().Find("Zoom")->Find<Slider>()->Value(); };
    EXPECT_FLOAT_EQ(zoom(), 0.25f);
    child.Tap(child.PlaceOf("Zoom"));
    float chosen = zoom();
    EXPECT_GT(chosen, 0.4f);
    // The zoom is stored a quarter of a second after its last change, so an earlier reload could
    // come before it.
    child.Wait(0.5);
    Scenes::Reload();
    child.Wait(2);
    EXPECT_FLOAT_EQ(zoom(), chosen);
}

TEST(MiniGolfGameTest, OnlyARightAnswerGivesAShotAndTimeRunsOut) {
    Child child;
    child.ComeHome();
    child.GoTo("minigolf");
    child.Wait(4);
    // Tells a shot by the ball's movement, so the ball must lie still before each call.
    auto isShot = [&] {
        child.TheHands().HoldKey("Space");
        child.Wait(0.5);
        child.TheHands().LetKeyGo("Space");
        child.Wait(0.1);
        return MiniGolfBallController::Instance()->IsBallMoving();
    };
    Answering::Wrong(child);
    EXPECT_FALSE(isShot());
    child.Wait(3);
    EXPECT_FALSE(isShot());
    Answering::Right(child);
    child.Wait(1.5);
    child.PressIfThere("Okay");
    child.Wait(0.5);
    EXPECT_TRUE(isShot());
    // Lets the ball come to rest. The next try must then fail, because one right answer gives one
    // shot.
    child.Wait(5);
    EXPECT_FALSE(isShot());
    // The two waits together place the end of the game between 450 and 480 seconds after the last
    // try. An unfinished game is expected to send a score of -1.
    child.Wait(450);
    child.ExpectNotToSee("Not finished this time");
    child.WaitToSee("Not finished this time", 30);
    child.ExpectRequest("POST /api/games/minigolf/best_scores", {{"score", "-1"}});
}

}
