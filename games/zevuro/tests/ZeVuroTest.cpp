#include <gtest/gtest.h>

#include "core/tests/SetFields.h"
#include "engine/drawing/Screen.h"
#include "engine/maths/Vectors.h"
#include "engine/object/World.h"
#include "games/zevuro/ZeVuroGame.h"
#include "games/zevuro/ZeVuroMultiplayer.h"
#include "games/zevuro/things/CollectablesController.h"
#include "tools/look/Child.h"

using namespace Engine;
using namespace Kelvex::Games::ZeVuro;

namespace {

/// A race alone.
class ZeVuroTest : public testing::Test {
protected:
    ZeVuroTest() {
        child.Open();
        child.WaitToSee("Sign in");
        child.SignIn("sa12", "apple");
        child.WaitToSee("Yes please!");
        child.Press("Yes please!");
        child.WaitToSee("City");
    }
    void Begin() {
        child.GoTo("zevuro-scene");
        child.WaitToSee("Who will play");
        child.Wait(1);
        child.Press("Start now");
        child.Wait(0.5);
        game = World::Now().Find<ZeVuroGame>();
        things = World::Now().Find<CollectablesController>();
        trolley = World::Now().Find<ZeVuroMultiplayer>()->MyCart;
    }
    /// As if a question worth so much had been answered.
    void Answer(int value) {
        game->CorrectAnswerLockoutEnded({.Correct = true, .Value = value});
        child.Wait(0.1);
        child.PressIfThere("Okay");
    }
    /// Steers with one thumb until it is there or past it; false when it takes too long.
    bool DriveTo(Vec3 place, double atMost = 8) {
        Vec3 ahead = Normalise(place - std::exchange(_last, place));
        auto& hands = child.TheHands();
        int held = 0;
        auto hold = [&](int side) {
            if (side == held) return;
            if (held) hands.LetGo(1);
            if (side) hands.Hold(1, child.PlaceAt({side > 0 ? 1000.f : 280.f, 400}));
            held = side;
        };
        for (double waited = 0; waited < atMost; waited += 0.1) {
            if (game->IsQuestionTime()) hold(0), Answer(5), ++batches;
            Vec3 way = place - trolley->Object().Position();
            way.y = 0;
            if (glm::length(way) < 0.6f || glm::dot(way, ahead) < 0 || trolley->finished) return hold(0), true;
            float off = SignedAngle(-trolley->Object().Forward(), way, {0, 1, 0});
            hold(off > 8 ? 1 : off < -8 ? -1 : 0);
            child.Wait(0.1);
        }
        hold(0);
        return false;
    }

    Vec3 _last{0, 0, 4};
    int batches = 0;
    Child child;
    Ref<ZeVuroGame> game;
    Ref<CollectablesController> things;
    Ref<CartObject> trolley;
};

TEST_F(ZeVuroTest, AThumbSteersThroughTheWholeShop) {
    for (float inertia : {0.0f}) {
    Begin();
    _last = {0, 0, 4};
    if (inertia) trolley->Object().Find<RigidBody>()->inertia = Vec3(inertia);
    double start = Time::Seconds();
    int missed = 0; batches = 0;
    for (int i = 1; i <= 48; ++i) {
        auto spot = World::Now().Find("Spot " + std::to_string(i));
        if (!spot->ChildCount()) continue;
        if (!DriveTo(spot->Position(), 5)) ++missed;
        if (i % 3 == 0) child.TakePicture("build/pictures/way-" + std::string(i < 10 ? "0" : "") + std::to_string(i) + (getenv("TAG") ? getenv("TAG") : "") + ".png");
    }
    for (int i = 0; i < 5 && !trolley->finished; ++i) { DriveTo({21.6f, 0, -25 -3*i}, 5);
        child.TakePicture("build/pictures/way-x" + std::to_string(i) + (getenv("TAG") ? getenv("TAG") : "") + ".png"); }

    std::printf("inertia %.0f: missed %d things %d %.1f s finished %d, %d batches at %.1f %.1f\n", inertia, missed, things->TotalCollected(), Time::Seconds() - start, trolley->finished, batches, trolley->Object().Position().x, trolley->Object().Position().z);
    }
}

}
