/*
 * Checks the dance game from single parts up to whole games. The first three tests need no game:
 * they try the track generator, the level controller and the state behaviours of an animator by
 * themselves. The others share a fixture that puts a child into the lobby; each calls Begin and,
 * where a dance is needed, brings turns with Bank. Their waits add up, so a changed wait early in
 * a test shifts what is on the bar later.
 */
#include <gtest/gtest.h>

#include "engine/base/ProcessWide.h"
#include "engine/object/tests/SetFields.h"
#include "games/dance/DanceGame.h"
#include "games/dance/dancers/Dancer.h"
#include "games/dance/dancers/DancerAnimationService.h"
#include "games/dance/levels/DancerLevelController.h"
#include "games/dance/track/TrackController.h"
#include "questions/display/IQuestionTypeDisplay.h"
#include "tools/look/Answering.h"
#include "tools/look/Child.h"

using namespace Engine;
using namespace Kelvex::Games::Dance;
using Kelvex::Games::Answer;

namespace {

TEST(DanceTrackTest, EachLevelHasItsTempoAndItsStars) {
    TrackService service;
    struct Case {
        const TrackLevel& level;
        float seconds;
        int beats, stars;
    };
    // Beats are seconds times beats per minute over 60, and stars are that number times the
    // level's ratio, rounded to the nearest: One has 12 beats in 6 seconds and 12 * 5 / 14 = 4.3,
    // so 4 stars; in 12 seconds it is 24 * 5 / 14 = 8.6, so 9.
    for (auto& [level, seconds, beats, stars] : {Case{TrackLevel::One, 6, 12, 4}, {TrackLevel::Two, 6, 14, 6}, {TrackLevel::Three, 6, 14, 8},
                                                 {TrackLevel::Four, 6, 16, 11}, {TrackLevel::Disco, 6, 18, 13}, {TrackLevel::One, 12, 24, 9},
                                                 {TrackLevel::Disco, 12, 36, 26}}) {
        SCOPED_TRACE(level.BeatsPerMinute);
        auto track = service.GetTrackOfLevel(level, seconds);
        EXPECT_EQ(track.Length(), beats);
        EXPECT_EQ(track.VisibleBeats, stars);
        int shown = 0;
        for (int i = 0; i < beats; ++i) {
            shown += track.Beats[std::size_t(i)];
            EXPECT_FALSE(level.IsWithEvenSpacing && track.Beats[std::size_t(i)] && !TrackGenerator::IsEven(i));
        }
        EXPECT_EQ(shown, stars);
    }
    // Five beats have the even places 0, 2 and 4, so five wanted stars become three.
    EXPECT_EQ(TrackGenerator::Generate(5, 5, true).VisibleBeats, 3) << "there are no more even places";
}

TEST(DanceLevelTest, JustEnoughIsNotGoodEnoughButRaisesTheLevel) {
    DancerLevelController levels;
    levels.OnNewTrackCreated(20, 120);
    // 17 of 20 are 0.85, which must not pass as a good dance and still lifts the level each time,
    // until it stays at 4.
    for (int i = 0; i < 17; ++i) levels.IncrementHits(1);
    EXPECT_LE(levels.Accuracy(), DancerFeedbackController::PASSING_ACCURACY);
    for (int level : {2, 3, 4, 4}) {
        levels.SetCurrentLevel();
        EXPECT_EQ(levels.CurrentLevel, level);
    }
}

TEST(DanceStatesTest, StatesChooseSidesAndSayWhichLayersCount) {
    ProcessWideValues::EmptyAll();
    Time::Drive(true);
    World::Now().OpenEmpty("test");
    auto& animator = SceneObject::Create("Dancer").Add<Animator>();
    KindOf<AssetRef<StateMachine>>().Read(Json::parse(R"({"StateMachine": {"layers": [
        {"name": "Base", "states": [{"name": "Stand"}, {"name": "Flip", "behaviours": [{"DanceAnimationFlipper": {"flipChance": 1}}]}]},
        {"name": "Whole", "weight": 0, "states": [{"name": "Rest"}, {"name": "Jump", "behaviours": [{"WholeBodyAnimationHandler": {}}]}]},
        {"name": "Head", "states": [{"name": "Level"}, {"name": "Nod", "behaviours": [
            {"SetAnimationLayerWeights": {"layerWeights": [{"layer": "Whole", "weight": 0.5}]}},
            {"SetAnimationLayerWeights": {"layerWeights": [{"layer": "Whole", "weight": 0.2}], "onExit": true}}]}]}]}})"),
                                          &animator.machine, Reader());
    auto expect = [&](const char* state, int layer, float whole, float head) {
        animator.Play(state, layer);
        EXPECT_FLOAT_EQ(animator.Weight(1), whole) << state;
        EXPECT_FLOAT_EQ(animator.Weight(2), head) << state;
    };
    // Each line starts from the state the one before left behind: Jump gives its layer full weight
    // and takes the head's, Rest undoes both. Nod sets Whole to 0.5 on entering, and only leaving
    // it for Level sets 0.2.
    expect("Jump", 1, 1, 0);
    expect("Rest", 1, 0, 1);
    expect("Nod", 2, .5f, 1);
    expect("Level", 2, .2f, 1);
    animator.Play("Flip");
    EXPECT_TRUE(animator.GetBool("FlipAnimation"));
    animator.Play("Stand");
    EXPECT_FALSE(animator.GetBool("FlipAnimation"));
    World::Now().CloseAll();
}

/// A child on the dance floor, with the computer beside it.
class DanceTest : public testing::Test {
protected:
    DanceTest() {
        child.ComeHome();
        EnterLobby();
    }
    void EnterLobby() {
        child.GoTo("dance");
        child.WaitToSee("Who will play");
        child.Wait(1);
    }
    void Begin() {
        child.Press("Start now");
        child.Wait(2);
    }
    static DanceGame& Game() { return *World::Now().Find<DanceGame>(); }
    static DancerLevelController& Levels() { return *World::Now().Find<DancerLevelController>(); }
    static Ref<Kelvex::Games::Common::IGameLifecycle> Lifecycle() { return World::Now().Find<Kelvex::Games::Common::IGameLifecycle>(); }

    /// Brings so many turns, as an answer does.
    void Bank(int turns) {
        // Calls the game as if a question had been answered, so none has to be solved on the
        // screen; the end of the lockout follows half a second later.
        Answer answer{.Correct = true, .Value = turns};
        Game().QuestionAnsweredCorrectly(answer);
        child.Wait(.5);
        Game().CorrectAnswerLockoutEnded(answer);
        child.Wait(.1);
        child.PressIfThere("Okay");
    }
    /// What is in the ring.
    static std::pair<bool, Ref<Star>> InRing() {
        return World::Now().Find<TrackService>()->CheckIfStarHit(Vec2(World::Now().Find<StarBar>()->TargetStar->Position()));
    }
    /// Taps with a star in the ring, or beside one. The next one may be there by then.
    void Tap(bool star) {
        for (auto& any : World::Now().FindAll<Star>()) any->SetVisible(star);
        child.Tap(child.PlaceAt({900, 250}));
    }
    static Dancer& DancerAt(int place) { return *World::Now().Find("Dancer " + std::to_string(place))->Find<Dancer>(); }
    /// Taps all stars but so many, and waits for the next question.
    void Dance(int missed = 0) {
        Bank(6);
        for (double end = child.Played() + 14.2; child.Played() < end; child.Wait(1 / 30.0)) {
            auto [visible, star] = InRing();
            // A star stays in the ring for several steps. A hit makes it invisible, but one left
            // out on purpose would be met again at the next step and use up another miss.
            if (!visible || star == _passed) continue;
            _passed = star;
            if (missed-- > 0) continue;
            child.PressKey("Space");
        }
        child.Wait(2.5);
    }
    void TakePicture(const char* name) {
        if (auto* folder = std::getenv("DANCE_PICTURES")) child.TakePicture(std::string(folder) + "/" + name + ".png");
    }
    Child child;
    Ref<Star> _passed;
};

TEST_F(DanceTest, WhoKeepsTheBeatReachesTheDiscoAndMayLoseItAgain) {
    Begin();
    int score = 0;
    for (int level = 1; level <= 4; ++level) {
        SCOPED_TRACE(level);
        EXPECT_EQ(Levels().CurrentLevel, level);
        // Odd levels miss one star, which is still good enough to go up: level One has 9 stars in
        // a dance of six turns, so 8 are scored; Two then adds all its 12.
        Dance(level % 2);
        score += Levels().VisibleBeats - level % 2;
        EXPECT_EQ(Levels().AllTimeHits, score);
        EXPECT_EQ(Game().InDiscoMode(), level == 4);
    }
    child.ExpectRequest("PUT /api/v2/badges/DanceBadge", {{"achieved", true}});
    TakePicture("disco-question");
    Bank(6);
    // 9 / 8 is the 180 beats a minute of Disco over the 160 of Four.
    EXPECT_FLOAT_EQ(World::Now().Find("Music")->Find<AudioSource>()->pitch, 9 / 8.0f) << "the tune keeps up with the stars";
    child.Wait(3);
    TakePicture("disco");
    child.Wait(14.5);
    EXPECT_FALSE(Game().InDiscoMode()) << "nothing was hit";
    TakePicture("disco-lost");
    Dance();
    EXPECT_TRUE(Game().InDiscoMode());
    EXPECT_EQ(Levels().AllTimeHits, score += Levels().VisibleBeats);
    Dance();
    EXPECT_EQ(Levels().VisibleBeats, 26);
    // In disco mode each hit counts twice.
    EXPECT_EQ(Levels().AllTimeHits, score + 2 * 26);
    TakePicture("disco-again");
}

TEST_F(DanceTest, TurnsAreSavedUpAndOneAnswerStartsOneDance) {
    Begin();
    auto& track = *World::Now().Find<TrackController>();
    auto& saved = World::Now().Find("Power")->Find<Kelvex::Games::ProgressBar>()->Progress;
    for (int turns : {1, 2}) Bank(turns);
    EXPECT_FALSE(track.IsPlayTime());
    // Turns 1 and 2 make half of the six that a dance costs. With 12 more there are 15, and one
    // dance leaves 9, which starts no second dance by itself.
    EXPECT_FLOAT_EQ(saved, 3 / 6.0f);
    Bank(12);
    EXPECT_TRUE(track.IsPlayTime());
    child.Wait(14.2);
    TakePicture("judged");
    child.Wait(2.3);
    EXPECT_FALSE(track.IsPlayTime());
    EXPECT_FLOAT_EQ(saved, 9 / 6.0f);
}

TEST_F(DanceTest, WhoTapsBesideAStarWaitsASecond) {
    Begin();
    Bank(6);
    child.Wait(3);
    Tap(false);
    child.Wait(.4);
    Tap(true);
    EXPECT_EQ(Levels().AllTimeHits, 0) << "it is too early";
    child.Wait(.6);
    Tap(true);
    EXPECT_EQ(Levels().AllTimeHits, 1);
    // Neither buttons nor what they open have to do with stars
    int hits = 1;
    for (auto [opens, closes] : {std::pair{"Home", "Play on"}, {"Help", "Okay"}}) {
        child.Press(opens);
        child.Wait(1);
        // Taps the floor while a window is open. If this or one of the buttons counted as a miss,
        // the next tap would be blocked.
        child.Tap(child.PlaceAt({900, 250}));
        child.Press(closes);
        Tap(true);
        EXPECT_EQ(Levels().AllTimeHits, ++hits) << opens;
    }
    // Two fingers are one tap, but no star counts twice
    child.Wait(.2);
    // The last hit may have emptied this place. A second finger taken as a tap of its own would
    // find it empty again, and that miss would end the streak.
    InRing().second->SetVisible(true);
    for (int finger : {1, 2}) child.TheHands().Hold(finger, child.PlaceAt({900.0f + 60 * finger, 250}));
    for (int finger : {1, 2}) child.TheHands().LetGo(finger);
    child.Wait(.1);
    EXPECT_TRUE(DancerAt(0).IsInSuccessStreak());
    EXPECT_EQ(Levels().AllTimeHits, ++hits);
    Tap(false);
    EXPECT_FALSE(DancerAt(0).IsInSuccessStreak());
}

TEST_F(DanceTest, ADanceIsDancedToItsEndAndNoQuestionComesBack) {
    auto isAsked = [] { return bool(World::Now().Find<Kelvex::Questions::IQuestionTypeDisplay>()); };
    struct Case {
        const char* when;
        int duration;
        bool dances, slips;
        double ends;
    };
    // The end comes 2.1 seconds after the time is up: 4 + 2.1 = 6.1. A dance that has begun is
    // finished first, so both last rows end after 2.1 before the dance, 14.1 of dancing and 2.1
    // more, at 18.3, though their time is up at 8 and 17.
    for (auto& [when, duration, dances, slips, ends] : {Case{"while a question is up", 4, false, false, 6.1}, {"after a mistake", 4, false, true, 6.1},
                                                        {"in a dance", 8, true, false, 2.1 + 14.1 + 2.1}, {"after a dance", 17, true, false, 2.1 + 14.1 + 2.1}}) {
        SCOPED_TRACE(when);
        SetFields(Game(), {{"gameDuration", duration}});
        Begin();
        double begun = child.Played() - 2;
        if (dances) Bank(6);
        if (slips) child.Wait(.8), Answering::Wrong(child);
        while (child.Played() < begun + duration + .2) child.Wait(.1);
        // Stops half a second early, so that the end may come a little sooner or later than
        // reckoned.
        for (; child.Played() < begun + ends - .5; child.Wait(.1)) EXPECT_FALSE(isAsked());
        EXPECT_FALSE(child.Sees("Well played!"));
        child.Wait(2);
        EXPECT_TRUE(child.Sees("Well played!"));
        EnterLobby();
    }
}

TEST_F(DanceTest, FriendsAreSeenDancingAndNobodyElseMovesThem) {
    // Who has left the lobby before her avatar came is not there
    child.TheSchool().Obey({.which = "GET /api/v2/users/*", .delay = 2});
    child.TheFriends().Join(1);
    child.Wait(.5);
    child.TheFriends().Leave(1);
    child.Wait(2.5);
    // The avatar arrives after two seconds, when its friend has been gone for one and a half; it
    // must not be put on the floor.
    EXPECT_FALSE(DancerAt(1).Animator());
    child.TheSchool().ForgetOrders();
    child.TheFriends().Join(1);
    child.TheFriends().Join(2);
    child.Wait(1);
    Begin();
    auto call = [this](int who, const char* what, const char* dancer) {
        child.TheFriends().Call(who, what, Json::array(), dancer);
        child.Wait(.2);
    };
    // A friend may move only her own dancer: calls of friend 1 for places 0 and 2 go unheard, and
    // so does the miss that friend 2 reports for place 1.
    call(1, "OnSuccessfulHit", "Dancer 0");
    call(1, "OnSuccessfulHit", "Dancer 2");
    for (int place : {0, 1, 2}) EXPECT_FALSE(DancerAt(place).IsInSuccessStreak()) << place;
    call(1, "OnSuccessfulHit", "Dancer 1");
    call(2, "OnMissHit", "Dancer 1");
    EXPECT_TRUE(DancerAt(1).IsInSuccessStreak());
    EXPECT_EQ(Levels().AllTimeHits, 0);
    TakePicture("friends");
    // Until the last hit is two seconds old
    child.Wait(1.4);
    call(1, "OnSuccessfulHit", "Dancer 1");
    child.Wait(1.7);
    // The second hit came about 1.8 seconds after the first, and now 0.2 + 1.7 = 1.9 have passed
    // since it, so only the newer one can still hold the streak. With 0.3 more it is 2.2 and over.
    EXPECT_TRUE(DancerAt(1).IsInSuccessStreak());
    child.Wait(.3);
    EXPECT_FALSE(DancerAt(1).IsInSuccessStreak());
    child.TheFriends().Leave(1);
    child.Wait(.5);
    EXPECT_FALSE(DancerAt(1).Animator());
    EXPECT_TRUE(DancerAt(2).Animator());
}

TEST_F(DanceTest, WhoSitsDancesWithTheArmsAndNeverTheSameTwiceInARow) {
    Begin();
    auto& dancer = DancerAt(0);
    auto placed = dancer.Object().Find<Kelvex::Avatar3D::PlacedAvatar>();
    auto model = placed->Model();
    model.EnforceWheelchair();
    placed->Show(model);
    child.Wait(.5);
    ASSERT_TRUE(dancer.HasWheelchair());
    auto service = World::Now().Find<DancerAnimationService>();
    // Counts with the controller's own level, so the service draws 20 times at each of the four. A
    // draw is random, hence the many tries.
    for (Levels().CurrentLevel = 1; Levels().CurrentLevel <= 4; ++Levels().CurrentLevel)
        for (int i = 0; i < 20; ++i) {
            auto before = dancer.PreviousDance;
            dancer.NextDanceQueued = false;
            service->SetRandomDanceAnimation(dancer, true);
            EXPECT_TRUE(dancer.PreviousDance.wheelchairFriendly);
            EXPECT_NE(dancer.PreviousDance.danceStateName, before.danceStateName);
        }
}

}
