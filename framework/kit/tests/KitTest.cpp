/*
 * The kit's parts are tried here in a small scene that runs without a real clock. The fixture
 * opens an empty scene for each test and clears it afterwards, and Frame moves time on by hand
 * through the phases of a frame. A test usually builds its objects with Make, fills private fields
 * with Set as scene data would, and then runs frames until an effect must show. Expected numbers
 * mostly follow from the frame length of 0.1 seconds.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/base/ProcessWide.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/Screen.h"
#include "engine/log/Errors.h"
#include "engine/maths/Rotation.h"
#include "engine/maths/Vectors.h"
#include "engine/object/World.h"
#include "engine/physics/SolidColliders.h"
#include "engine/random/Random.h"
#include "engine/time/Time.h"
#include "framework/exit/ExitGamePanel.h"
#include "framework/game/MovesForQuestions.h"
#include "framework/kit/buildings/BuildingBuilder.h"
#include "framework/kit/hex/HexGridBuilder.h"
#include "framework/kit/input/DragInput.h"
#include "framework/kit/input/LeftOrRightInputHandler.h"
#include "framework/kit/objects/CastleChicken.h"
#include "framework/kit/objects/Objects.h"
#include "framework/kit/objects/TriggerResetter.h"
#include "framework/kit/path/DollyController.h"
#include "framework/kit/plants/PlantGenerator.h"
#include "framework/kit/pool/ObjectPool.h"
#include "framework/kit/stage/KelvexCamera.h"
#include "framework/practice/PracticeRound.h"

using namespace Engine;
using namespace Kelvex::GamesFramework;
using namespace Kelvex::GamesFramework::Generators;
using testing::ElementsAre;

namespace {

class KitTest : public testing::Test {
protected:
    KitTest() {
        Time::Drive(true);
        Time::SetScale(1);
        World::Now().OpenEmpty("kit");
    }
    // Scenes close before the process-wide values are emptied, so that objects on their way out
    // still find them.
    ~KitTest() override {
        World::Now().CloseAll();
        ProcessWideValues::EmptyAll();
    }
    // The order matters to the tests: components start before their first frame, the camera
    // follows in the late part, and what was destroyed goes at the end. So one Frame after Destroy
    // is enough for an object to be gone.
    void Frame(float seconds = 0.1f) {
        Time::BeginFrame(seconds);
        World::Now().RunStarts();
        World::Now().RunFrames();
        World::Now().RunLateFrames();
        World::Now().RunDestruction();
    }
    template <class T>
    T& Make(const std::string& name) { return SceneObject::Create(name).Add<T>(); }
    /// Sets fields as a scene does.
    template <class T>
    static void Set(T& component, const Json& fields) { Type::Of(typeid(T))->Read(fields, &component, Reader()); }
};

using Kelvex::Games::CannonBall::ObjectPool;
using Kelvex::Games::CannonBall::Poolable;

TEST_F(KitTest, APoolLendsWhatLayLongestAndPassesOverWhatIsGone) {
    Ref<Poolable> block = Make<Poolable>("Block");
    auto& pool = Make<ObjectPool>("Pool");
    auto& a = pool.InstantiateTemplate(block);
    auto& b = pool.InstantiateTemplate(block);
    EXPECT_NE(&a, &b);
    // The second release of the first object must do nothing, or it would lie on the shelf twice.
    a.Release(), a.Release(), b.Release();
    EXPECT_FALSE(a.Object().IsActive());
    // The first object was released before the second, so it is at the front of the shelf.
    EXPECT_EQ(&pool.InstantiateTemplate(block), &a);
    EXPECT_TRUE(a.Object().IsActive());
    // The second object is now the only one on the shelf. Once it is destroyed, the pool has to
    // pass over it and make a copy.
    Destroy(b.Object());
    Frame();
    auto& fresh = pool.InstantiateTemplate(block);
    EXPECT_TRUE(fresh.IsTaken());
    EXPECT_NE(&fresh, &a);
}

TEST_F(KitTest, AFreedChickenTurnsOnItsFlightAndIsLentAgain) {
    using Kelvex::Games::Common::CastleChicken;
    Ref<CastleChicken> original = Make<CastleChicken>("Chicken");
    // The lifespan lies between two frames, so rounding in the sum of the steps cannot change the
    // frame in which it ends.
    Set(*original, {{"_flightSpeed", 2}, {"_flightAccelerationFactor", 10}, {"_flightTurnRate", 90}, {"_lifespan", 2.95}});
    auto& pool = Make<ObjectPool>("Pool");
    auto& chicken = pool.InstantiateTemplate(original);
    auto& bird = chicken.Object();
    bird.SetParent(&SceneObject::Create("Cage"));
    // Five seconds are longer than the lifespan, which shows that it does not run before the
    // chicken is freed.
    for (int i = 0; i < 50; ++i) Frame();
    EXPECT_EQ(bird.Position(), Vec3(0));

    chicken.FlyFreeChicken({1, 0, 0});
    EXPECT_FALSE(bird.Parent());
    // One second at 90 degrees a second completes the quarter turn towards x.
    for (int i = 0; i < 10; ++i) Frame();
    EXPECT_NEAR(bird.Euler().y, 90, 0.1f);
    float x = bird.Position().x;
    Frame();
    // At full speed a frame covers 2 * 0.1 = 0.2.
    EXPECT_NEAR(bird.Position().x - x, 0.2f, 1e-3f);
    EXPECT_TRUE(chicken.IsTaken());
    // With the 11 frames before, this makes 30 frames or 3 seconds, just past the lifespan of
    // 2.95. The chicken must then have gone back to the pool by itself.
    for (int i = 0; i < 19; ++i) Frame();
    EXPECT_FALSE(chicken.IsTaken());
    EXPECT_EQ(&pool.InstantiateTemplate(original), &chicken);
}

TEST_F(KitTest, APathTellsOfItsFinishLineOnceAndRestsAtItsEnd) {
    std::vector<Vec3> points;
    // The points are 1 apart along z, so an index on the path is also a distance.
    for (int i = 0; i < 1000; ++i) points.emplace_back(0, 0, i);
    std::vector<Manager::CoordinateSystem> frames(1000, {Vec3(1, 0, 0), {0, 1, 0}, {0, 0, 1}});
    auto& dolly = Make<Stage::DollyController>("Dolly");
    dolly.CreatePath(Stage::PathSystem(points, frames, 0.003f, 1));
    EXPECT_EQ(dolly.FinishLinePathIndex(), 667);
    int finishes = 0;
    float ridden = 0;
    dolly.CrossedFinishLine.Add([&] { ++finishes; });
    dolly.DollyTransformChange.Add([&](const Stage::TransformSystem& at) { ridden += at.PositionDelta.z; });
    dolly.StartMoving();
    // At 0.003 seconds a point this is one and a half points, so the place must lie between two of
    // them.
    Frame(0.0045f);
    EXPECT_NEAR(dolly.Transform().Position.z, 1.5f, 1e-4f);
    EXPECT_NEAR(Angle(dolly.Transform().Rotation, Quat(1, 0, 0, 0)), 0, 0.1f);
    // Four seconds are more than the 999 steps of 0.003 need, about 3 seconds, so the ride ends at
    // the last point.
    for (int i = 0; i < 40; ++i) Frame();
    EXPECT_EQ(finishes, 1);
    EXPECT_FLOAT_EQ(dolly.Transform().Position.z, 999);
    // The single moves must add up to the whole path, with none lost or told twice at the end.
    EXPECT_NEAR(ridden, 999, 0.01f);
    EXPECT_EQ(dolly.GetPoint(-10).Position, points.back()) << "before the start";

    // The error is announced before the path is made, because a thousand points with no frames are
    // refused there.
    Log::ExpectError("same amount of path points");
    Stage::PathSystem broken(points, {}, 0.003f, 1);
    broken.Tick();
    EXPECT_EQ(broken.FutureTransform(0).Position, Vec3(0));
}

TEST_F(KitTest, BoardsHaveTheTilesOfTheirShapes) {
    auto& tile = Make<HexGridTile>("Tile");
    // The builders share no template argument here, so the lambda takes any of them and gives it
    // back with its board laid.
    auto lay = [&]<class T>(T& builder, int width, int height) -> T& {
        builder.SetTemplate(tile);
        builder.SetOptions(HexMapShape::Rectangle, width, height, HexOrientation::Flat);
        builder.Generate();
        return builder;
    };
    auto& whole = lay(Make<RectangularHexGridBuilder>("Whole"), 8, 8);
    EXPECT_EQ(whole.Tiles<HexGridTile>().size(), 64u);
    auto second = whole.TileAt<HexGridTile>(CubeIndex(1, 0));
    EXPECT_EQ(second->Object().Name(), "HexTile[1,0,-1]");
    // The place fits flat tiles with a corner radius of 0.6: 1.5 * 0.6 = 0.9 one way, and half of
    // 0.6 times the root of 3, about 0.52, the other.
    EXPECT_NEAR(glm::distance(second->Object().Position(), Vec3(0.9f, 0, 0.51961525f)), 0, 1e-5f);

    auto& round = lay(Make<HexagonalHexGridBuilder>("Round"), 5, 3);
    // The middle and two rings round it make 1 + 6 + 12 = 19.
    EXPECT_EQ(round.Tiles<HexGridTile>().size(), 19u);
    std::vector<std::string> around;
    for (auto& next : round.Neighbours<HexGridTile>(CubeIndex(0, 0))) around.push_back(next->Index.ToString());
    EXPECT_THAT(around, ElementsAre("[1,-1,0]", "[1,0,-1]", "[0,1,-1]", "[-1,1,0]", "[-1,0,1]", "[0,-1,1]"));
    // A corner tile of the board has three of its six neighbours missing.
    EXPECT_EQ(round.Neighbours<HexGridTile>(CubeIndex(2, 0)).size(), 3u);
    EXPECT_EQ(round.TilesInRange(CubeIndex(0, 0), 1).size(), 7u);
    EXPECT_EQ(round.TilesInRange(CubeIndex(0, 0), -1).size(), 0u);
    // By this measure tiles side by side are 2 apart, so it is not a count of steps.
    EXPECT_EQ(HexGridBuilder::Distance(CubeIndex(0, 0), CubeIndex(1, 0)), 2);
    EXPECT_EQ(lay(Make<RhomboidHexGridBuilder>("Slanted"), 3, 4).Tiles<HexGridTile>().size(), 12u);
    // Rows of 4, 3, 2 and 1 make 10.
    EXPECT_EQ(lay(Make<TriangularHexGridBuilder>("Corner"), 3, 4).Tiles<HexGridTile>().size(), 10u);
    // The three coordinates of a tile must add up to 0, and these make 3.
    EXPECT_THROW(CubeIndex(1, 1, 1), std::out_of_range);
}

TEST_F(KitTest, PlantsEndWhateverTheirCurvesSay) {
    auto& node = Make<PlantNode>("Node");
    auto& params = node.Object().Add<NodeParams>();
    // One key makes a curve the same at all depths. Without a SplitQuantity there are no branches,
    // so the plant is its root alone.
    Set(params, {{"LengthCurve", {{0, 1}}}, {"ThicknessCurve", {{0, 0.1}}}});
    auto& generator = Make<PlantGenerator>("Gardener");
    Frame();
    auto& stick = node.Object().Find<MeshRenderer>()->mesh->Data();
    // Six corners at the ground and six at the end make 12. Six sides of two triangles with three
    // corners each make 36.
    EXPECT_EQ(stick.vertices.size(), 12u);
    EXPECT_EQ(stick.triangles.size(), 36u);

    auto& wild = Make<PlantNode>("Wild");
    // Three branches at each depth would pass 2,000 stems by depth 7, since 1 + 3 + 9 and so on to
    // 2187 make 3280. So the limit on stems ends this plant, not the one on depth.
    Set(wild.Object().Add<NodeParams>(), {{"LengthCurve", {{0, 1}}}, {"ThicknessCurve", {{0, 0.1}}}, {"SplitQuantity", {{0, 3}}}});
    // The generator has already started, so this later node is planted by a direct call.
    generator.CreatePlant(wild);
    // A lambda cannot name itself, so it is handed to itself as the first argument.
    auto count = [](auto& self, const PlantStem& stem) -> int {
        int all = 1;
        for (auto& child : stem.Children) all += self(self, *child);
        return all;
    };
    EXPECT_EQ(count(count, *wild.Stem), PlantGenerator::mostStems);
}

TEST_F(KitTest, BuildingsStackStoreysUpToTheirRoof) {
    using namespace Kelvex::Games::Drive;
    auto part = [&](const char* name, float height, bool stackable = true) {
        auto& made = Make<BuildingPart>(name);
        made.Height = height, made.Stackable = stackable;
        return Ref<BuildingPart>(made);
    };
    auto& style = Make<Building>("Style");
    style.GroundFloors = {part("Ground", 4)}, style.MiddleFloors = {part("Middle", 4)}, style.TopFloors = {part("Top", 3)};
    auto& builder = Make<BuildingBuilder>("Builder");
    builder.Floors = {part("Plot", 1)}, builder.Buildings = {style};
    // The heights are those of the pieces' feet, in the order in which they are found.
    auto heights = [&](float most) {
        std::vector<float> all;
        for (auto& piece : builder.Build({5, 0, 5}, most, true).FindAllBelow<BuildingPart>())
            all.push_back(piece->Object().Position().y);
        return all;
    };
    // The plot and the ground floor both stand at 0. Storeys of 4 then follow, and the last piece
    // stands at 20, so the height asked for limits where a piece may begin and not where it ends.
    EXPECT_THAT(heights(20), ElementsAre(0, 0, 4, 8, 12, 16, 20));
    // Even when the ground floor is already higher than asked, one piece still goes on top of it.
    EXPECT_THAT(heights(2), ElementsAre(0, 0, 4));
    // Nothing may be put on a part that is not stackable, so the building ends with its ground
    // floor.
    style.GroundFloors = {part("Kiosk", 4, false)};
    EXPECT_THAT(heights(20), ElementsAre(0, 0));
}

TEST_F(KitTest, ADragCountsOnceItHasComeFarEnough) {
    auto& camera = Make<Camera>("Camera");
    camera.Object().SetPosition({0, 0, -10});
    camera.Object().SetTag("MainCamera");
    auto& drag = Make<Manager::DragInput>("Gum");
    std::string heard;
    drag.DragStart.Add([&](Vec3) { heard += "start "; });
    drag.DragUpdate.Add([&](Vec3) { heard += "update "; });
    drag.DragSuccessful.Add([&](Vec3) { heard += "counts "; });
    drag.DragFailed.Add([&](Vec3) { heard += "failed "; });
    drag.DragEnd.Add([&](Vec3) { heard += "end "; });
    // The finger is placed through the camera, so that the drag is measured in the scene and does
    // not depend on the screen's size.
    PointerEvent finger{.pointer = 1, .position = Vec2(camera.WorldToScreen({0, 0, 0}))};
    // Reading empties the record, so each check sees just what was told since the one before.
    auto told = [&] { return std::exchange(heard, ""); };
    Frame();

    drag.OnPointerDown(finger), drag.OnPointerUp(finger);
    EXPECT_EQ(told(), "start failed ");
    drag.OnPointerDown(finger);
    // A second finger goes down, stays and lifts during the drag, and none of it may reach the
    // listeners.
    PointerEvent other{.pointer = 2};
    drag.OnPointerDown(other), drag.OnPointerHeld(other), drag.OnPointerUp(other);
    finger.position = Vec2(camera.WorldToScreen({1.5f, 0, 0}));
    // Success is told once, before the first update, although the finger is held for two frames.
    drag.OnPointerHeld(finger), drag.OnPointerHeld(finger), drag.OnPointerUp(finger);
    EXPECT_EQ(told(), "start counts update update end ") << "another finger changes nothing";
    drag.OnPointerDown(finger);
    // The panel opens in the middle of a drag. That drag fails once, and neither the lifting nor a
    // new press tells anything more.
    ExitGamePanel::SetVisible(true);
    drag.OnPointerHeld(finger), drag.OnPointerUp(finger), drag.OnPointerDown(finger);
    EXPECT_EQ(told(), "start failed ") << "the child is asked whether to leave";
}

// Keeps the last order to turn, so a test can read what the handler decided.
class Skier : public Kelvex::Games::Common::LeftOrRightInputHandler {
public:
    std::string way;

private:
    void TurnLeft() override { way = "left"; }
    void TurnRight() override { way = "right"; }
    void StopTurning() override { way = "on"; }
};

TEST_F(KitTest, APhoneSteersOnlyWhileItIsTouched) {
    Screen::Now().Open({.size = {1280, 720}});
    Input::SetTouchOnly(true);
    Skier skier;
    // Touches fed before this call are taken in by BeginFrame, so the handler must be asked after
    // it.
    auto way = [&] {
        Frame();
        Input::BeginFrame();
        skier.HandleLeftOrRightInput();
        return skier.way;
    };
    EXPECT_EQ(way(), "on");
    // The screen is 1280 wide with its middle at 640, so 900 is on the right and 200 below is on
    // the left.
    Input::FeedTouch({0, TouchPhase::Began, {900, 300}});
    EXPECT_EQ(way(), "right");
    Input::FeedTouch({0, TouchPhase::Moved, {200, 300}});
    EXPECT_EQ(way(), "left");
    Input::FeedTouch({0, TouchPhase::Ended, {200, 300}});
    // One frame passes after the finger lifts before the way is expected to be straight.
    way();
    EXPECT_EQ(way(), "on");
}

TEST_F(KitTest, ACameraStaysBehindAndComesCloserBeforeAWall) {
    auto& target = SceneObject::Create("Target");
    auto& follower = Make<KelvexCamera>("Follower");
    SceneObject::Create("Eye", &follower.Object()).Add<Camera>();
    // Make added the follower before its child existed, so this is called again by hand to find
    // the camera.
    follower.OnCreated();
    follower.Follow(target);
    Frame();
    // The camera looks at a point 1 above the target and stands 5 behind it.
    EXPECT_NEAR(glm::distance(follower.Object().Position(), Vec3(0, 1, -5)), 0, 1e-4f);
    // It swings round as far in the same time, however many frames that takes.
    auto swung = [&](int frames) {
        target.SetEuler({0, 0, 0});
        // Twenty seconds bring the camera back behind the target, so each measurement starts from
        // the same place.
        for (int i = 0; i < 200; ++i) Frame();
        target.SetEuler({0, 90, 0});
        for (int i = 0; i < frames; ++i) Frame(0.2f / float(frames));
        return Angle(follower.Object().Position() - Vec3(0, 1, 0), Vec3(0, 0, -1));
    };
    float usual = swung(6);
    // Six steps of 10 degrees times the sine of the angle left give about 52.8 of the 90, less
    // than 60 because the swing slows as it comes near.
    EXPECT_NEAR(usual, 50, 3);
    // Two frames of 0.1 seconds hold three whole steps each, the same six as before.
    EXPECT_NEAR(swung(2), usual, 0.1f);
    // Twelve frames make half steps, which take the sine anew twice as often. The sum differs a
    // little, so more is allowed.
    EXPECT_NEAR(swung(12), usual, 2);
    target.SetEuler({0, 0, 0});
    for (int i = 0; i < 200; ++i) Frame();
    auto& wall = Make<BoxCollider>("Wall");
    Set(wall, {{"size", {20, 20, 1}}});
    wall.Object().SetPosition({0, 0, -2.5f});
    Frame();
    // The wall is 1 thick round -2.5, so its near face is at -2. The camera stops 0.1 before that.
    EXPECT_NEAR(follower.Object().Position().z, -1.9f, 0.11f);
}

TEST_F(KitTest, AJumpAskedForWhileJumpingIsForgotten) {
    using Kelvex::GamesFramework::Utils::TriggerResetter;
    auto jumpsOnce = [&](const char* mode) {
        auto& animator = Make<Animator>("Frog");
        // The resetter sits on the Jump state, so its mode says whether it works on coming into
        // the jump or on leaving it.
        Json resetter = {{"TriggerResetter", {{"triggerName", "Jump"}, {"mode", mode}}}};
        Json states = {{{"name", "Sit"}, {"transitions", {{{"to", "Jump"}, {"when", {"Jump"}}}}}},
                       {{"name", "Jump"}, {"transitions", {{{"to", "Sit"}, {"when", {"Land"}}}}}, {"behaviours", {resetter}}}};
        KindOf<AssetRef<StateMachine>>().Read(Json{{"StateMachine", {{"layers", {{{"states", states}}}}}}}, &animator.machine, Reader());
        Frame();
        animator.SetTrigger("Jump");
        Frame();
        EXPECT_TRUE(animator.IsIn("Jump"));
        // No transition out of Jump uses this trigger, so it stays set unless the resetter clears
        // it.
        animator.SetTrigger("Jump");
        animator.SetTrigger("Land");
        // The first frame lands. In the second, a Jump trigger still set would send the frog up
        // again.
        Frame(), Frame();
        return animator.IsIn("Sit");
    };
    EXPECT_TRUE(jumpsOnce("OnStateExit"));
    EXPECT_TRUE(jumpsOnce("Both"));
    // Clearing on entry comes before the second request, so that one survives and the frog jumps
    // again.
    EXPECT_FALSE(jumpsOnce("OnStateEnter"));
}

TEST_F(KitTest, WhatGoesAsideForQuestionsIsOtherwiseMovedByTheGame) {
    using namespace Kelvex::Games::Common;
    auto& round = Make<PracticeRound>("Round");
    auto& aside = Make<MovesForQuestions>("Eye");
    Set(aside, {{"by", {0, 2, 0}}});
    auto placeAfter = [&](int frames) {
        while (frames-- > 0) Frame();
        return aside.Object().LocalPosition();
    };
    // The second round starts from another place, which shows that the shift is added to where the
    // game last put the object and not to where it first stood.
    for (float x : {5.0f, 7.0f}) {
        round.HideQuestions();
        // Thirty frames let the object come back from its shift before the game places it.
        placeAfter(30);
        aside.Object().SetLocalPosition({x, 0, 0});
        EXPECT_EQ(placeAfter(2), Vec3(x, 0, 0));
        round.ShowQuestions();
        EXPECT_NEAR(glm::distance(placeAfter(30), Vec3(x, 2, 0)), 0, 0.01f);
    }
    // Nor through the floor
    Set(aside, {{"by", {0, -3, 0}}, {"lowest", -1}});
    // From 0 the shift would lead to -3, but `lowest` stops it at -1.
    EXPECT_NEAR(placeAfter(30).y, -1, 0.01f);
}

TEST_F(KitTest, APictureKeepsItsShapeWhenTheDeviceIsTurned) {
    Screen::Now().Open({.size = {1280, 720}});
    auto& frame = Make<Kelvex::Games::Common::FixedAspectRatio>("Frame");
    auto& camera = SceneObject::Create("Eye", &frame.Object()).Add<Camera>();
    frame.SetAspectRatio(3, 4);
    // This holds without a frame in between, so setting the ratio works at once.
    EXPECT_NEAR(camera.Aspect(), 0.75f, 1e-3f);
    Screen::Now().Resize({720, 1280});
    // A turned screen is noticed in a frame. Without the correction the ratio would be 720 / 1280,
    // about 0.56.
    Frame();
    EXPECT_NEAR(camera.Aspect(), 0.75f, 1e-3f);
}

TEST_F(KitTest, ThingsPopUpAndAway) {
    auto& scaler = Make<Kelvex::Games::Common::ObjectScaler>("Sign");
    // The sign hides itself as soon as it is made, before any frame.
    EXPECT_FALSE(scaler.Object().IsActive());
    int appeared = 0;
    scaler.FinishedAppearing.Add([&] { ++appeared; });
    scaler.Appear();
    Frame();
    EXPECT_GT(scaler.Object().LocalScale().x, 0);
    // With the frame above this is half a second, enough to reach full size, and the end is told
    // once.
    for (int i = 0; i < 4; ++i) Frame();
    EXPECT_EQ(scaler.Object().LocalScale(), Vec3(1));
    EXPECT_EQ(appeared, 1);
    scaler.Disappear();
    for (int i = 0; i < 5; ++i) Frame();
    EXPECT_FALSE(scaler.Object().IsActive());
}

}
