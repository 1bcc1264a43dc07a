/*
 * Checks animations, sequences and curves by running frames of a tenth of a second and comparing
 * where one object stands. Callbacks append words to a shared story, so a single comparison shows
 * both which of them ran and in what order. Each test starts with an empty world holding one
 * object, and the process-wide values are emptied before and after it.
 */
#include "engine/animation/Animate.h"

#include <gtest/gtest.h>

#include "engine/base/ProcessWide.h"
#include "engine/log/Errors.h"
#include "engine/object/World.h"
#include "engine/time/Time.h"

using namespace Engine;

namespace {

struct AnimateTest : testing::Test {
    void SetUp() override {
        ProcessWideValues::EmptyAll();
        Time::Drive(true);
        World::Now().OpenEmpty("test");
        object = SceneObject::Create("Ball");
    }
    void TearDown() override {
        World::Now().CloseAll();
        ProcessWideValues::EmptyAll();
    }
    // Animations run before destruction, so an object destroyed between two calls is still waiting
    // to be removed when the next frame's animations run.
    void Pass(int frames) {
        while (frames-- > 0) {
            Time::BeginFrame(0.1);
            Animate::Run();
            World::Now().RunDestruction();
        }
    }
    Callback<> Note(const char* what) {
        return [this, what] { story += what; };
    }
    float X() { return object->LocalPosition().x; }
    Ref<SceneObject> object;
    std::string story;
    const Motion straight{.easing = Easing::Linear};
};

TEST_F(AnimateTest, LastsItsTimeAndEndsExactlyOnItsEnd) {
    auto move = Animate::Position(*object, {3, 0, 0}, 0.3f, {.easing = Easing::Linear, .onComplete = Note("done ")});
    Pass(1);
    EXPECT_NEAR(X(), 1, 1e-5);
    // Neither switching the object off nor standing time ends the animation: it waits through five
    // frames at scale 0, then needs just the two frames that were left.
    object->SetActive(false);
    Time::SetScale(0);
    Pass(5);
    Time::SetScale(1);
    EXPECT_TRUE(move.IsPlaying());
    Pass(2);
    EXPECT_EQ(X(), 3);
    EXPECT_EQ(story, "done ");
    EXPECT_FALSE(move.IsActive());
    move.Stop();

    // Without a duration everything happens inside the call, before any frame passes, and the
    // callbacks still come in their order.
    Animate::Position(*object, {7, 0, 0}, 0, {.onStart = Note("start "), .onStep = Note("step "), .onComplete = Note("end ")});
    EXPECT_EQ(X(), 7);
    EXPECT_EQ(story, "done start step end ");
}

TEST_F(AnimateTest, GoesThroughPointsAtOnePaceAndTellsOfEach) {
    Log::ExpectError("fails, and is not the end of it");
    object->SetPosition({1, 0, 0});
    std::vector<Vec3> points{{1, 0, 0}, {2, 0, 0}, {2, 0, 3}};
    // The throw at point 1 is logged, and point 2 and the completion must still be told.
    auto tell = [this](int point) {
        story += std::to_string(point);
        if (point == 1) throw std::runtime_error("fails, and is not the end of it");
    };
    Animate::Along(*object, points, 0.4f, {.easing = Easing::Linear, .onComplete = Note(" done")}, tell,
                   Animate::Through::Straight);
    // The way is 1 + 3 = 4 m long, so half the time covers 2 m: the whole first piece and 1 m of
    // the second.
    Pass(2);
    EXPECT_LT(glm::distance(object->Position(), Vec3(2, 0, 1)), 1e-4f);
    EXPECT_EQ(story, "01");
    Pass(2);
    EXPECT_EQ(object->Position(), points.back());
    EXPECT_EQ(story, "012 done");

    // Relative to (2, 0, 3) the points are (2, 0, 5) and (6, 0, 3). With `bySpeed` the 10 is
    // metres per second, so seven frames are enough for up to 7 m.
    Animate::Along(*object, {{0, 0, 2}, {4, 0, 0}}, 10, {.easing = Easing::Linear, .bySpeed = true, .relative = true});
    Pass(7);
    EXPECT_EQ(object->Position(), Vec3(6, 0, 3)) << "a little over 6.4 m at 10 m a second";
}

TEST_F(AnimateTest, JumpsInArcsAndLandsExactly) {
    float highest = 0;
    Vec3 end{3.3f, 1.7f, -0.1f};
    Animate::Jump(*object, end, 2, 2, 1, {.easing = Easing::Linear, .onStep = [&] {
                      highest = std::max(highest, object->Position().y);
                  }});
    Pass(5);
    EXPECT_NEAR(object->Position().y, end.y / 2, 1e-3f) << "between both arcs";
    Pass(5);
    EXPECT_EQ(object->Position(), end);
    // The second arc peaks at three quarters of the way, where the straight line has risen by 0.75
    // * 1.7. Frames fall on 0.7 and 0.8 and miss the peak itself, hence the wide tolerance.
    EXPECT_NEAR(highest, 2 + 0.75f * end.y, 0.2f);
}

TEST_F(AnimateTest, DelaysSpeedsLoopsAndHandles) {
    // 2 m at 10 m a second take 0.2 s after the delay of 0.1 s. The object is moved during the
    // delay, so the goal becomes 1 + 2 = 3.
    Animate::Position(*object, {2, 0, 0}, 10, {.easing = Easing::Linear, .delay = 0.1f, .bySpeed = true, .relative = true});
    object->SetLocalPosition({1, 0, 0});
    Pass(2);
    EXPECT_NEAR(X(), 2, 1e-4) << "starts from where it stands when the delay is over";
    Pass(1);
    EXPECT_EQ(X(), 3);

    object->SetLocalPosition(Vec3(0));
    auto swing = Animate::Position(*object, {1, 0, 0}, 0.2f, {.easing = Easing::Linear, .loops = 0, .loop = Motion::Loop::BackAndForth});
    // Each way takes 0.2 s, so after 0.3 s it is halfway back. The three paused frames don't
    // count, and one more brings it to 0.
    Pass(3);
    EXPECT_NEAR(X(), 0.5f, 1e-5);
    swing.Pause();
    Pass(3);
    EXPECT_FALSE(swing.IsPlaying());
    swing.Resume();
    Pass(1);
    EXPECT_NEAR(X(), 0, 1e-5);
    swing.OnComplete(Note("never "));
    // Stopping is not completing: the callback added just before must stay silent.
    swing.Stop();
    Pass(3);
    EXPECT_EQ(story, "");

    // Each round goes on from the end of the last: 5 * 90 = 450 degrees, which is 90 again.
    Animate::LocalEuler(*object, {0, 90, 0}, 0.1f, {.loops = 5, .loop = Motion::Loop::Onward});
    Pass(5);
    EXPECT_NEAR(object->LocalEuler().y, 90, 1e-3);
}

TEST_F(AnimateTest, DiesQuietlyWithItsTargetAndItsErrorsAreCaught) {
    Log::ExpectError("exception: no ");
    Animate::Position(*object, {1, 0, 0}, 0.3f, {.onComplete = Note("never ")});
    Animate::Call(*object, 0.3f, Note("never "));
    Animate::Call(0.2f, Note("call "));
    Animate::Call(0.1f, [] { throw std::runtime_error("no"); });
    Pass(1);
    // 0.1 s have passed, so the animation and the call bound to the object are still pending and
    // go with it. The call without an object is due at 0.2 s and still comes.
    Destroy(*object);
    Pass(4);
    EXPECT_EQ(story, "call ");
}

TEST_F(AnimateTest, AFailingCallbackKeepsNothingElseBack) {
    Log::ExpectError("callback of an animation");
    Log::ExpectError("step of a sequence");
    Log::ExpectError("(animation of Ball)");
    auto fail = [] { throw std::runtime_error("no"); };
    Animate::LocalPosition(*object, {1, 0, 0}, 0.2f, {.onStart = fail, .onStep = fail, .onComplete = Note("there ")});
    // Here the setter itself throws; the animation's completion is expected all the same.
    Animate::Value(*object, [] { return 0.0f; }, [=](float) { fail(); }, 1, 0.2f, {.onComplete = Note("given up ")});
    Sequence()
        .Call(fail)
        .Append([=]() -> Animation { throw std::runtime_error("no"); })
        .Call(Note("next "))
        .Start(*object, {.onStep = fail, .onComplete = Note("end ")});
    Pass(4);
    EXPECT_EQ(X(), 1);
    // The order between the three animations is left open, but "next " and "end " belong to one
    // sequence and must follow each other.
    for (auto* part : {"there ", "given up ", "next end "}) EXPECT_NE(story.find(part), story.npos) << part;
}

TEST_F(AnimateTest, PunchesAndShakesNeverMakeAnObjectDrift) {
    object->SetLocalPosition({5, 5, 0});
    auto first = Animate::Shake(*object, Animate::Of::LocalPosition, Vec3(1), 1);
    Pass(2);
    EXPECT_NE(object->LocalPosition(), Vec3(5, 5, 0));
    // The punch begins while the shake has the object displaced. If it took that place for its
    // base, the object would end beside (5, 5, 0).
    Animate::Punch(*object, Animate::Of::LocalPosition, {1, 0, 0}, 0.5f);
    Pass(1);
    first.Stop();
    Pass(5);
    EXPECT_EQ(object->LocalPosition(), Vec3(5, 5, 0));
    auto stopped = Animate::Punch(*object, Animate::Of::Scale, Vec3(0.4f), 0.3f, 1);
    Pass(1);
    EXPECT_GT(object->LocalScale().x, 1.2f);
    stopped.Stop();
    // The same for an animation stopped in the middle: the second punch must end on scale 1, not
    // on the enlarged scale at which the first was cut off.
    Animate::Punch(*object, Animate::Of::Scale, Vec3(0.4f), 0.3f, 1);
    Pass(3);
    EXPECT_EQ(object->LocalScale(), Vec3(1));
}

TEST_F(AnimateTest, SequencesKeepTimeToTheInstant) {
    // Gives a function that makes the animation rather than the animation itself, so that the
    // sequence can make it when its turn comes, starting from where the object is then.
    auto to = [this](float x) {
        return [this, x] { return Animate::Position(*object, {x, 0, 0}, 0.25f, straight); };
    };
    // The pieces lie at 0 to 0.25, a pause to 0.35, then up to 0.6 s; the scaling is laid over
    // them from 0.5 to 0.8 s. Their ends fall between frames, and no time may be lost there: at
    // 0.4 s the second move is 0.05 s old, which is a fifth of its way.
    auto row = Sequence()
                   .Append(to(1))
                   .Call(Note("one "))
                   .Interval(0.1f)
                   .Append(to(2))
                   .Insert(0.5f, [this] { return Animate::Scale(*object, Vec3(2), 0.3f, straight); })
                   .Start(*object, {.onComplete = Note("end ")});
    Pass(3);
    EXPECT_EQ(X(), 1);
    EXPECT_EQ(story, "one ");
    Pass(1);
    EXPECT_NEAR(X(), 1.2f, 1e-4);
    Pass(3);
    EXPECT_EQ(X(), 2);
    // At 0.7 s the scaling has run 0.2 of its 0.3 s. It outlasts the row of moves and so decides
    // when the sequence ends.
    EXPECT_NEAR(object->LocalScale().x, 1.6667f, 1e-3);
    EXPECT_TRUE(row.IsPlaying());
    Pass(1);
    EXPECT_EQ(story, "one end ");

    auto endless = Sequence().Append(to(0)).Append(to(1)).Start(*object, {.loops = 0});
    Pass(10);
    EXPECT_NEAR(X(), 1, 1e-4) << "after two rounds of half a second";
    endless.Stop();
    Pass(1);
    EXPECT_NEAR(X(), 1, 1e-4);
    // A round that takes no time, repeated without end, must not trap a frame: the test passes if
    // `Pass` returns.
    auto hasty = Sequence().Call(Note("!")).Start(*object, {.loops = 0});
    Pass(2);
    hasty.Stop();
    Pass(2);
}

TEST(Curve, HoldsItsEndsAndIsFlatOrStraightAtItsKeys) {
    auto read = [](const char* text) {
        Curve curve;
        KindOf<Curve>().Read(Json::parse(text), &curve, Reader());
        return curve;
    };
    EXPECT_FLOAT_EQ(read(R"("linear")").At(0.25f), 0.25f);
    auto smooth = read("[[0, 0], [1, 1], [3, 0]]");
    // Flat at its keys, the curve follows 3t² - 2t³ between 0 and 1: 0.1875 - 0.03125. Outside the
    // keys the end values hold, and keys out of order are refused.
    EXPECT_FLOAT_EQ(smooth.At(0.25f), 0.15625f);
    EXPECT_EQ(smooth.At(-1) + smooth.At(4), 0);
    EXPECT_FLOAT_EQ(read(R"(["linear", [0, 0], [2, 4]])").At(0.5f), 1);
    EXPECT_THROW(read("[[1, 0], [0, 1]]"), ReadError);

    Gradient gradient;
    KindOf<Gradient>().Read(Json::parse(R"({"colours": [[0, "#000000"], [1, "#FFFFFF"]], "alphas": [[0.5, 1], [1, 0]]})"), &gradient, Reader());
    EXPECT_NEAR(gradient.At(0.75f).r, 0.75f, 1e-5);
    EXPECT_NEAR(gradient.At(0.75f).a, 0.5f, 1e-5);
    // Just before the end each easing must already be close to 1, or the last step would be a
    // visible jump.
    for (int easing = 0; easing <= int(Easing::Flash); ++easing)
        EXPECT_NEAR(Ease(Easing(easing), 0.9999f), 1, 0.02f) << easing;
}

}
