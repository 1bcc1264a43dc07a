/*
 * Checks the track and the ride on it. The track tests measure single sections, the joints between
 * them and a whole built road, without running the game. The ride tests open a scene through
 * Child, let time pass in small waits and steer by feeding the pointer, as a player would. They
 * read the results from the Chair in the scene.
 */
#include <gtest/gtest.h>

#include <ctime>

#include "engine/maths/Vectors.h"
#include "engine/object/World.h"
#include "engine/random/Random.h"
#include "engine/time/Time.h"
#include "games/rollercoaster/RollerCoasterGame.h"
#include "games/rollercoaster/ride/Chair.h"
#include "games/rollercoaster/targets/Target.h"
#include "games/rollercoaster/track/RoadBuilder.h"
#include "tools/look/Answering.h"
#include "tools/look/Child.h"

using namespace Engine;
using namespace Kelvex::Games::RollerCoaster;
using Piece = RollercoasterType;

namespace {

const RollercoasterGenerator& Generator() {
    // Built at first use and shared by the tests, which only read from it.
    static RollercoasterGenerator generator;
    return generator;
}
// These seven share the same entry and exit, which is what makes them interchangeable.
constexpr Piece wild[] = {Piece::LoopTheLoop, Piece::Snake, Piece::InvertedLoopTheLoop, Piece::Corkscrew,
                         Piece::Whirlpool, Piece::BackAndForth, Piece::CornerDrop};

TEST(RollerCoasterTrackTest, AnySectionMayFollowAnyOther) {
    // The number of places sets how long a section takes to ride, so a changed count changes the
    // ride.
    std::pair<Piece, std::size_t> counts[] = {{Piece::Acceleration, 799}, {Piece::Start, 6056}, {Piece::Corner, 315}, {Piece::CornerDrop, 2714},
                                             {Piece::Snake, 2714}, {Piece::Whirlpool, 5714}, {Piece::End, 2350}, {Piece::BackAndForth, 4771},
                                             {Piece::Corkscrew, 2715}, {Piece::LoopTheLoop, 6526}, {Piece::InvertedLoopTheLoop, 6526}};
    for (auto [type, count] : counts) {
        EXPECT_EQ(Generator().Section(type).GetPath().size(), count) << int(type);
        EXPECT_EQ(Generator().Section(type).GetBases().size(), count) << int(type);
    }
    for (auto type : wild) {
        auto& path = Generator().Section(type).GetPath();
        // A section starts 30 above its base and leaves at its base height, 70 further along both
        // level axes.
        EXPECT_LT(glm::length(path.front() - Vec3(0, 30, 0)), 0.1f) << int(type);
        EXPECT_LT(glm::length(path.back() - Vec3(70, 0, 70)), 0.1f) << int(type);
    }
}

TEST(RollerCoasterTrackTest, TheRiderIsNeverJerkedRound) {
    for (auto type : wild) {
        auto& bases = Generator().Section(type).GetBases();
        for (std::size_t i = 1; i < bases.size(); ++i)
            for (int way : {0, 1})
                ASSERT_LT(Angle(bases[i][std::size_t(way)], bases[i - 1][std::size_t(way)]), 12) << int(type) << " at " << i << " way " << way;
    }
}

TEST(RollerCoasterTrackTest, AThousandTracksHaveNoGap) {
    // A fixed seed repeats the same tracks, so a failure can be found again.
    Random::Seed(5);
    // Each section is made once per rotation, 14 in all; the thousand tracks then only compare
    // their ends.
    std::map<std::pair<Piece, bool>, RollercoasterTools> placed;
    for (auto type : wild)
        for (bool rotate : {false, true}) placed.emplace(std::pair(type, rotate), Generator().GenerateRollercoaster(type, rotate, 0));
    auto links = std::pair(Generator().GenerateRollercoaster(Piece::Corner, false, 0), Generator().GenerateRollercoaster(Piece::Corner, true, 0));
    for (int track = 0; track < 1000; ++track)
        for (int i = 0; i < 10; ++i) {
            bool odd = i % 2;
            auto& section = placed.at({RollercoasterGenerator::RandomType(), odd});
            // Corners alternate along with the sections: the one after section 0 is the one before
            // section 1, so the chain closes.
            auto& before = odd ? links.first : links.second;
            auto& after = odd ? links.second : links.first;
            // Everything was generated at height 0, so the 30 that the section starts above its
            // base is taken off before comparing.
            ASSERT_LT(glm::length(before.Path().back() - (section.Path().front() - Vec3(0, 30, 0))), 0.051f);
            ASSERT_LT(glm::length(section.Path().back() - after.Path().front()), 0.051f);
        }
}

TEST(RollerCoasterTrackTest, TheRailIsFourMetresWideAndReachesBothEnds) {
    for (auto type : {Piece::Acceleration, Piece::Corner, Piece::LoopTheLoop}) {
        auto section = Generator().GenerateRollercoaster(type, false, 100);
        auto squares = section.GetSquares();
        for (auto& square : squares) {
            EXPECT_NEAR(glm::distance(square.TopLeft, square.TopRight), 4, 0.01f) << int(type);
            // Squares follow each other at a quarter of a metre along the rail.
            EXPECT_NEAR(glm::distance(square.TopLeft, square.BotLeft), 0.25f, 0.001f) << int(type);
        }
        // The rail must begin and end where the path does, or a gap would show between sections.
        EXPECT_LT(glm::distance(squares.front().Middle(), section.Path().front()), 0.001f) << int(type);
        EXPECT_LT(glm::distance(squares.back().Middle(), section.Path().back()), 0.001f) << int(type);
    }
}

TEST(RollerCoasterTrackTest, ATrackIsBuiltInNoTime) {
    World::Now().OpenEmpty("track");
    // The builder needs no game round it, so the time measured is its own.
    auto& builder = SceneObject::Create("Builder").Add<RoadBuilder>();
    // This clock counts processor time, so waiting for other programs hardly matters.
    auto begin = std::clock();
    builder.BuildRoad();
#ifdef __SANITIZE_ADDRESS__
    // The address sanitizer slows the code down, hence five times the limit.
    constexpr double most = 1.5;
#else
    constexpr double most = 0.3;
#endif
    EXPECT_LT(double(std::clock() - begin) / CLOCKS_PER_SEC, most);
    auto& way = builder.GetDollyPos();
    ASSERT_GT(way.size(), 30000u);
    // A gap at a joint would show here as a long step between two neighbours.
    for (std::size_t i = 1; i < way.size(); ++i) ASSERT_LT(glm::length(way[i] - way[i - 1]), 0.5f) << i;
    // From front to back the road descends by 400.
    EXPECT_NEAR(way.front().y, 443.2f, 0.1f);
    EXPECT_NEAR(way.back().y, 43.2f, 0.1f);
    World::Now().CloseAll();
}

/// Rides without questions, and without anybody signed in: the school gives no avatar.
class RollerCoasterRideTest : public testing::Test {
protected:
    using Dolly = Kelvex::GamesFramework::Stage::DollyController;
    RollerCoasterRideTest() {
        child.Open("rollercoaster-practice");
        // Slightly more than the game's default warm-up of 3 seconds, so that the car is already
        // moving.
        child.Wait(3.2);
    }
    static Chair& Seat() { return *World::Now().Find<Chair>(); }
    static int Place() { return World::Now().Find<Dolly>()->CurrentPathPointIndex(); }
    /// To the side of the track on which the next target stands, as the mouse does it.
    static void SteerAtNextTarget() {
        auto dolly = World::Now().Find<Dolly>();
        auto targets = World::Now().FindAll<Target>();
        // Begins just beyond the seat, which itself rides 0.1 seconds ahead of the dolly by
        // default, and takes the nearest target first.
        for (float ahead = 0.12f; ahead < 1; ahead += 0.02f) {
            auto place = dolly->GetPoint(ahead);
            for (auto& target : targets) {
                // In the track's own frame x is sideways, y is height and z is along the way,
                // whatever loop the track is in.
                Vec3 at = glm::inverse(place.Rotation) * (target->Object().Position() - place.Position);
                // The pointer fed here undoes Chair's steering for a screen 1280 wide and a
                // sensitivity of 2: x = 0.5 gives 960, which steers to 0.5. If nothing is found,
                // the pointer stays where it was.
                if (std::abs(at.z) < 0.2f && std::abs(at.x) < 1.5f && std::abs(at.y) < 0.5f)
                    return Input::FeedPointer({(at.x + 1) * 640, 300});
            }
        }
    }
    Child child;
};

TEST_F(RollerCoasterRideTest, WhoSteersWellHitsEveryTarget) {
    EXPECT_TRUE(Seat().AvatarLoaded());
    EXPECT_TRUE(Seat().Object().FindBelow<Kelvex::Avatar3D::AvatarVisualiser>());
    // 13 seconds in all, aiming anew every 0.05.
    for (int i = 0; i < 260; ++i) {
        SteerAtNextTarget();
        child.Wait(0.05);
    }
    int hits = Seat().Score();
    EXPECT_GT(hits, 30);
    EXPECT_EQ(Seat().Misses(), 0);
    // Without a miss all hits form one streak.
    EXPECT_EQ(Seat().MaxCombo(), hits);

    // Hands off at the very edge: what stands on the other side is missed, and the best row stays.
    Input::FeedPointer({0, 300});
    child.Wait(12);
    EXPECT_GT(Seat().Misses(), 5);
    // The streak may still grow before the first miss, so more than before is fine too.
    EXPECT_GE(Seat().MaxCombo(), hits);

    // Pointer steering moves the seat by the frame and not by the time step, so a step of zero
    // alone would not hold it still. Both the car and the seat are checked.
    Time::SetScale(0);
    int place = Place();
    float side = Seat().Object().LocalPosition().x;
    Input::FeedPointer({1200, 300});
    child.Wait(1);
    EXPECT_EQ(Place(), place);
    EXPECT_EQ(Seat().Object().LocalPosition().x, side);
    // The scale is global and would stop the tests that follow.
    Time::SetScale(1);
}

TEST_F(RollerCoasterRideTest, NothingIsPlacedNearTheEnd) {
    auto placer = World::Now().Find<TargetPlacer>();
    auto placed = [&](float duration) {
        // Targets already on the track are counted first, so that only the new ones remain.
        auto before = World::Now().FindAll<Target>().size();
        placer->ScatterTargetsForPeriod(duration);
        return World::Now().FindAll<Target>().size() - before;
    };
    // The first target would stand at 1 second, which is not before the end of a period of 1.
    EXPECT_EQ(placed(1), 0u);
    EXPECT_EQ(placed(2), 4u);
    auto dolly = World::Now().Find<Dolly>();
    while (float(dolly->FinishLinePathIndex() - Place()) * RollerCoasterGame::TIME_PER_SEGMENT > 11) child.Wait(0.5);
    // With 11 seconds or less to go, even the first target, 1 second away, falls within the
    // default buffer of 10 before the finish.
    EXPECT_EQ(placed(14), 0u);
}

TEST_F(RollerCoasterRideTest, AHundredHitsInARowBringTheBadgeOnce) {
    child.ComeHome();
    // Chair publishes the streak only in this scene, so the practice ride opened by the fixture
    // will not do.
    child.GoTo("rollercoaster-scene");
    child.Wait(6);
    auto badges = [&] {
        auto log = child.TheSchool().Log();
        // Counts what reached the school and not what Chair published, as the message may come
        // several times.
        return std::count_if(log.begin(), log.end(), [](auto& entry) {
            return School::IsMeant("PUT /api/v2/badges/RollercoasterBadge", entry.method + " " + entry.path);
        });
    };
    // A bound of 500 seconds of waiting, in case the end screen never comes.
    constexpr int atMost = 10000;
    for (int i = 0; i < atMost && !child.Sees("Well played!"); ++i) {
        child.PressIfThere("Okay");
        if (!RollerCoasterGame::PlayTime) Answering::RightIfAsked(child);
        // The best streak is read, as the current one falls back to 0 with a miss.
        if (Seat().MaxCombo() < 100) {
            ASSERT_EQ(badges(), 0);
        }
        SteerAtNextTarget();
        child.Wait(0.05);
    }
    // By 110 the streak has been published twice with the default gap of 10, which gives the
    // single badge below its meaning.
    EXPECT_GE(Seat().MaxCombo(), 110);
    EXPECT_EQ(badges(), 1);
}

}
