/*
 * Tests the ship's flight, the tweens and the glow in an empty scene, without the rest of the
 * game. The fixture drives the clock itself, and Pass runs frames of a hundredth of a second, so
 * that a test can look at a movement at a known moment. Objects are created before the components
 * whose fields refer to them by name.
 */
#include <gtest/gtest.h>

#include "engine/base/ProcessWide.h"
#include "engine/object/tests/SetFields.h"
#include "games/pegboard/scenery/AlienPath.h"
#include "games/pegboard/sound/PegboardAudioManager.h"
#include "games/pegboard/tweens/BaseTween.h"

using namespace Engine;
using namespace Kelvex::Games::Pegboard;

namespace {

/// Single things of the game in an otherwise empty scene.
struct PegboardThingsTest : testing::Test {
    PegboardThingsTest() {
        Time::Drive(true);
        Time::SetScale(1);
        World::Now().OpenEmpty("things");
    }
    ~PegboardThingsTest() override {
        World::Now().CloseAll();
        ProcessWideValues::EmptyAll();
    }
    static void Pass(float seconds) {
        // Half a second makes 50 frames. Rounding keeps a product just below a whole number from
        // losing one.
        for (int frames = int(std::round(seconds * 100)); frames > 0; --frames) {
            Time::BeginFrame(0.01);
            // Starts come before frames and animations, so a component added since the last call
            // already takes part in the first frame.
            World::Now().RunStarts();
            World::Now().RunFrames();
            Routines::RunDue();
            Animate::Run();
            World::Now().RunDestruction();
        }
    }
};

TEST_F(PegboardThingsTest, AFlightHoversBeforeItGoesOnAndIsNotCalledBack) {
    auto& ship = SceneObject::Create("Ship");
    for (int i = 0; i < 3; ++i) SceneObject::Create("P" + std::to_string(i)).SetPosition({float(i), 0, 0});
    auto& path = AddWith<AlienPath>(SceneObject::Create("Path"),
                                    {{"alienShip", "Ship"}, {"pathPoints", {"P0", "P1", "P2"}}, {"waitTime", {0, 0, 1}}, {"speed", 1}, {"amountMove", 0.5}});
    Pass(0.5f);
    path.StartAlienMovement();
    Pass(1.5f);
    EXPECT_NEAR(ship.Position().x, 1, 1e-3f);
    // Off the straight line between the points, which all lie at height 0: it hovers at the second
    // one.
    EXPECT_GT(ship.Position().y, 0.1f);
    // Called in mid-flight, this must change nothing: the ship goes on beyond 1.3 instead of
    // returning to the first point.
    path.StartAlienMovement();
    Pass(1);
    EXPECT_GT(ship.Position().x, 1.3f);
    Pass(1);
    EXPECT_NEAR(ship.Position().x, 2, 1e-3f);
    // Once the flight is over, the same call starts it anew and puts the ship at the first point
    // at once.
    path.StartAlienMovement();
    EXPECT_EQ(ship.Position(), Vec3(0));
}

TEST_F(PegboardThingsTest, MovementsThatRepeatAndThatEnd) {
    auto &hops = SceneObject::Create("Hops"), &turns = SceneObject::Create("Turns"), &rocks = SceneObject::Create("Rocks"), &swells = SceneObject::Create("Swells");
    // A tweenTime of 2 gives one second each way: about 1.5 at half a second, and on the way down
    // 3 × 0.69, about 2.1, at 1.31 seconds.
    AddWith<BounceUpDownTween>(hops, {{"amountMove", 3}, {"tweenTime", 2}, {"loopType", "BackAndForth"}});
    int ends = 0;
    AddWith<RotateTween>(turns, {{"endRotationPosition", {0, 0, 450}}, {"rotationSpeed", 1}, {"loopTween", false}}).OnTweenCompleted = [&] { ++ends; };
    AddWith<RotateBackForthTween>(rocks, {{"rotationSpeed", 1}});
    auto& pulse = AddWith<PulseTween>(swells, Json::object());
    Pass(0.51f);
    EXPECT_NEAR(hops.LocalPosition().y, 1.5f, 0.1f);
    // More than half way round already.
    EXPECT_NEAR(turns.LocalEuler().z, 225, 10);
    Pass(0.8f);
    EXPECT_NEAR(hops.LocalPosition().y, 2.1f, 0.1f);
    // 450 degrees are one full turn and 90 more, and the angle reads as 90.
    EXPECT_NEAR(turns.LocalEuler().z, 90, 1e-2f);
    EXPECT_EQ(ends, 1);
    // To the other side by now.
    EXPECT_GT(rocks.LocalEuler().z, 180);
    EXPECT_NE(swells.LocalScale(), Vec3(1));
    pulse.ResetToDefault();
    Pass(0.5f);
    EXPECT_EQ(swells.LocalScale(), Vec3(1));
}

TEST_F(PegboardThingsTest, AGlowLiesBehindWhatItPointsOutAndGoesWithIt) {
    auto &screen = SceneObject::Create("Screen"), &panel = SceneObject::Create("Panel", &screen), &glow = SceneObject::Create("Glow");
    screen.Add<Rectangle>(), panel.Add<Rectangle>(), glow.Add<Image>();
    // The template is hidden, so the copy must be switched on by the tween.
    glow.SetActive(false);
    AddWith<FlashingTween>(panel, {{"glowTemplate", "Glow"}});
    Pass(0.02f);
    ASSERT_EQ(screen.ChildCount(), 2);
    EXPECT_EQ(&screen.Child(1), &panel);
    auto image = screen.Child(0).Find<Image>();
    EXPECT_LT(image->Opacity(), 0.2f);
    // The fade takes 1 second and the rest 0.5: at 1.22 the glow is full, and at 1.62 a new round
    // has brought it back to about 0.2.
    Pass(1.2f);
    EXPECT_EQ(image->Opacity(), 1);
    Pass(0.4f);
    EXPECT_LT(image->Opacity(), 0.5f);
    // The glow is a sibling of the panel and not its child, so it goes only because the tween
    // hides it.
    panel.SetActive(false);
    EXPECT_FALSE(screen.Child(0).IsActive());
}

}
