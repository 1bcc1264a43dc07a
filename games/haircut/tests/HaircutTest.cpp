/*
 * Plays the haircut game through a simulated child and checks what strokes do to the hair, the
 * score and the course of a match. The fixture walks to a fresh match, Bring puts a chosen
 * customer in the chair, and Draw turns points in the world into a finger's path on the screen.
 * Tests then compare the areas of hair and style before and after, and wait for the game to return
 * to its questions. The paper and the outline functions are tested at the end, the latter without
 * a game.
 */
#include <gtest/gtest.h>

#include <random>

#include "core/tests/Ear.h"
#include "core/tests/The.h"
#include "engine/camera/Camera.h"
#include "engine/object/World.h"
#include "games/haircut/HaircutGame.h"
#include "games/haircut/cutting/CuttingController.h"
#include "games/haircut/cutting/LineMaker.h"
#include "games/haircut/cutting/OvercuttingController.h"
#include "games/haircut/hair/HairCutData.h"
#include "games/haircut/hair/HaircutDisplay.h"
#include "games/haircut/players/HairCutBot.h"
#include "tools/look/Child.h"

using namespace Engine;
using namespace Kelvex::Games::Haircut;
using HairOutline::Points;

namespace {

/// A signed-in child in the salon, with a match against the computer that has just begun.
class HaircutTest : public testing::Test {
protected:
    // The steps depend on each other: the match must be running before the computer player can be
    // found and stopped, and the answer has to be given before a haircut can be cut. The message
    // behind "Okay" need not come up, so it is pressed only if it is there.
    HaircutTest() {
        child.ComeHome();
        child.GoTo("haircutgame");
        child.WaitToSee("Who will play");
        child.Press("Start now");
        child.Wait(1);
        The<HairCutBot>().SetPlaying(false);
        Game().CorrectAnswerLockoutEnded({});
        child.Wait(1);
        child.PressIfThere("Okay");
        child.Wait(0.5);
    }
    // Looked up afresh at each call, so no test holds on to an object from an earlier scene.
    static HaircutGame& Game() { return The<HaircutGame>(); }
    // Hair and style are two outlines with areas of their own: a good cut shrinks the first and
    // leaves the second nearly whole.
    static float HairLeft() { return HairOutline::Area(The<CuttingController>().Perimeter()); }
    static float StyleLeft() { return HairOutline::Area(The<OvercuttingController>().Perimeter()); }
    /// After a right answer, a customer who wants that.
    void Bring(const Ref<HairCutData>& haircut) {
        Game().CorrectAnswerLockoutEnded({});
        The<HaircutDisplay>().LoadHairCut(haircut);
        child.Wait(1);
    }
    void Bring(const std::string& name) {
        for (auto& haircut : The<HaircutDisplay>().Haircuts())
            if (haircut->haircutID == name) return Bring(haircut);
        // FAIL leaves only this helper; the calling test goes on with whichever customer was there
        // before.
        FAIL() << name;
    }
    static Vec2 Pixel(Vec2 place) { return Vec2(Camera::Main()->WorldToScreen(Vec3(place, 0))); }
    /// One finger, from place to place, at 10 units a second.
    void Draw(const Points& way, bool lift = true) {
        auto& hands = child.TheHands();
        hands.Hold(1, Pixel(way.front()));
        // Each pull lasts its length divided by 10, so a way of 5 units takes half a second. With
        // lift false the finger stays down, and the test can go on moving it.
        for (std::size_t i = 1; i < way.size(); ++i) hands.Pull(1, Pixel(way[i]), glm::distance(way[i - 1], way[i]) / 10);
        if (lift) hands.LetGo(1);
        child.Wait(0.05);
    }
    /// On the dots, from beside the hair to the other side.
    static Points Along(const HairCutData& haircut, std::size_t guide) {
        auto& line = haircut.cutGuidePoints[guide];
        // The first and last dots are enough for a straight stroke; those between are skipped.
        return {line.front(), line.back()};
    }
    Child child;
};

TEST_F(HaircutTest, EachHaircutSucceedsAlongItsGuides) {
    auto haircuts = The<HaircutDisplay>().Haircuts();
    ASSERT_EQ(haircuts.size(), 12u);
    for (auto& haircut : haircuts) {
        SCOPED_TRACE(haircut->haircutID);
        Bring(haircut);
        float hair = HairLeft(), style = StyleLeft();
        for (std::size_t i = 0; i < haircut->cutPoints.size(); ++i) {
            // Checked before each stroke, so a haircut with two guides must still be open after
            // the first.
            EXPECT_FALSE(Game().isCutComplete);
            Draw(Along(*haircut, i));
        }
        EXPECT_TRUE(Game().isCutComplete);
        // More than 1% of the hair has to go and less than 1% of the style may; what remains of
        // the hair must still be larger than the style, as a cut beside the style leaves a margin.
        EXPECT_LT(HairLeft(), 0.99f * hair);
        EXPECT_GT(StyleLeft(), 0.99f * style);
        EXPECT_GT(HairLeft(), StyleLeft());
        child.Wait(3.2);
        EXPECT_TRUE(Game().IsQuestionTime());
    }
}

/// Fingers stray from the band's middle by .2, up and down along the way. Most haircuts succeed with the first strokes, and
/// each comes to an end.
TEST_F(HaircutTest, StrayingFingersSucceedInTheEnd) {
    // The fixed seed starts the same sequence of random numbers in each run, so a failure can be
    // repeated.
    std::mt19937 chance(1);
    std::normal_distribution<float> stray(0, 0.2f);
    int first = 0, all = 0;
    // Twelve haircuts, four times each, make 48 rounds; the limits at the end ask for 36 done in
    // the first pass and 45 points.
    for (auto& haircut : The<HaircutDisplay>().Haircuts())
        for (int time = 0; time < 4; ++time) {
            Bring(haircut);
            int strokes = 0;
            // The limit of 12 passes keeps a haircut that can't be finished from hanging the test;
            // the check after the loop then reports it.
            while (!Game().isCutComplete && strokes < 12) {
                for (std::size_t i = 0; i < haircut->cutPoints.size(); ++i) {
                    if (Game().cutsCompleted[i]) continue;
                    auto ends = Along(*haircut, i);
                    // Turned by a right angle and brought to length 1: a way of (3, 4) gives
                    // (-0.8, 0.6). The straying is therefore in world units, however long the
                    // guide is.
                    Vec2 way = ends[1] - ends[0], aside = Vec2(-way.y, way.x) / glm::length(way);
                    Points wave;
                    // Seven points, the two ends included, so the stroke may also begin and end
                    // off the guide.
                    for (int k = 0; k <= 6; ++k) wave.push_back(ends[0] + way * (float(k) / 6) + aside * stray(chance));
                    Draw(wave);
                }
                // The left side is evaluated every time, so strokes goes up with each pass, while
                // first grows only if the very first pass finished the haircut.
                first += ++strokes == 1 && Game().isCutComplete;
            }
            EXPECT_TRUE(Game().isCutComplete) << haircut->haircutID;
            // The point is not there yet when the cut completes, so the score is read now and
            // again 1.1 seconds later. The second wait fills up the 3.2 seconds before the next
            // customer.
            int before = Game().Score();
            child.Wait(1.1);
            all += Game().Score() - before;
            child.Wait(2.1);
        }
    EXPECT_GE(first, 36);
    EXPECT_GE(all, 45);
}

TEST_F(HaircutTest, WhoCutsAnythingElseSpoilsIt) {
    // Across the finished style
    Bring("Bob");
    Draw({{-5, 1.9}, {5, 1.9}});
    EXPECT_TRUE(Game().isCutComplete);
    EXPECT_EQ(Game().Score(), 0);
    child.Wait(1.2);
    EXPECT_TRUE(Game().IsQuestionTime());

    // Five strokes beside the guide; a tap is none
    Bring("Bob");
    for (int i = 0; i < 5; ++i) {
        EXPECT_FALSE(Game().isCutComplete) << i;
        // The strokes lie at heights from -4.8 to -4.0, and the fifth ends the cut. If the tap
        // after the third counted as well, the fourth would end it and the check at i = 4 would
        // fail.
        Draw({{2.8, -4.8f + 0.2f * float(i)}, {4.5, -4.8f + 0.2f * float(i)}});
        if (i == 2) child.Tap(Pixel({3, -3.5}));
    }
    EXPECT_TRUE(Game().isCutComplete);
    child.Wait(1.2);
    EXPECT_EQ(Game().Score(), 0);
}

TEST_F(HaircutTest, StrokesEndAnywhere) {
    // In the hair: it is cut all the same, to the nearest edge
    Bring("Ponytail");
    float hair = HairLeft();
    Draw({{2.5, -1.6}, {4, -1.6}});
    EXPECT_LT(HairLeft(), 0.95f * hair);
    EXPECT_TRUE(Game().isCutComplete);
    child.Wait(3.2);

    // A guide in several strokes, the last of which only grazes what is left
    Bring("Plaits");
    Draw({{-4.5, -4.1}, {-2, -4.1}});
    Draw({{1.9, -4.1}, {2.75, -4.1}, {2.75, -6.5}});
    EXPECT_FALSE(Game().isCutComplete);
    // Goes in from 4.4 to 3.5 and out again on the same side, without crossing to the other.
    Draw({{4.4, -4.1}, {3.5, -4.1}, {4.4, -4.2}});
    EXPECT_TRUE(Game().isCutComplete);
    child.Wait(3.2);

    // The child is asked whether to leave: what has been drawn counts, and what the finger does from then on doesn't
    Bring("Tower");
    hair = HairLeft();
    // The finger stays down so that the question comes up in the middle of a stroke; the buttons
    // are therefore tapped with a second finger.
    Draw({{-3, 4.5}, {0, 4.5}}, false);
    child.TheHands().Tap(2, child.PlaceOf("Home"));
    child.Wait(0.5);
    EXPECT_TRUE(child.Sees("Play on"));
    child.TheHands().Pull(1, Pixel({0, 0}));
    EXPECT_LT(HairLeft(), hair);
    hair = HairLeft();
    child.TheHands().Tap(2, child.PlaceOf("Play on"));
    child.Wait(1);
    child.TheHands().Pull(1, Pixel({0, 6}));
    child.TheHands().LetGo(1);
    // Compared exactly, since an outline that nobody touched keeps its area to the last bit.
    EXPECT_EQ(HairLeft(), hair);
}

TEST_F(HaircutTest, TheTwelfthEarnsTheBadgeAndNothingCountsAfterTheEnd) {
    Ear ear("Cut hair 12 times in Ziza Vuzu");
    std::string last;
    for (int i = 1; i <= 13; ++i) {
        // Whatever the answer is worth
        Kelvex::Games::Answer answer;
        // Gives 2, 3, 1 and so on, while the score must still rise by one a round.
        answer.Value = 1 + i % 3;
        Game().CorrectAnswerLockoutEnded(answer);
        EXPECT_NE(Game().currentHairCut->haircutID, last);
        last = Game().currentHairCut->haircutID;
        // Only the first of these three calls may count: the second would add a point too many,
        // and the third comes after the cut is decided.
        Game().OnCorrectCut();
        Game().OnCorrectCut();
        Game().OnIncorrectCut();
        child.Wait(3.1);
        EXPECT_EQ(Game().Score(), i);
        EXPECT_TRUE(Game().IsQuestionTime());
        // Nothing is heard up to round 11, then once by round 12 and twice by round 13.
        EXPECT_EQ(ear.heard, std::max(0, i - 11));
    }
    // The rounds took 13 times 3.1, or 40.3 seconds; waiting another 254.7 leaves about 5 of the
    // 300, less what the fixture used.
    child.Wait(300 - 13 * 3.1 - 5);
    Game().CorrectAnswerLockoutEnded({});
    while (!child.Sees("Time's up!")) {
        // Set again in each turn so that correct cuts keep coming right up to the end. The bound
        // on the time played stops the loop if the end never shows.
        Game().cuttingHair = true;
        Game().OnCorrectCut();
        child.Wait(0.05);
        if (child.Played() > 1000) break;
    }
    int score = Game().Score();
    child.Wait(2);
    EXPECT_EQ(Game().Score(), score);
}

TEST_F(HaircutTest, PaperFallsApartWhereItIsCut) {
    // The paper is inactive at first, so the search must include inactive objects.
    auto& paper = *World::Now().Find<LineMaker>(Also::Inactive);
    paper.Object().SetActive(true);
    child.Wait(0.1);
    Draw({{-0.95, 0.1}, {0.95, 0.1}, {1.3, 0.1}});
    // The two areas add up to 4. A sheet of 2 by 2 around the origin, cut at height 0.1, gives 0.9
    // times 2 above and 1.1 times 2 below.
    EXPECT_NEAR(HairOutline::Area(paper.pol->Points()), 1.8, 0.2);
    EXPECT_NEAR(HairOutline::Area(paper.pol2->Points()), 2.2, 0.2);
    child.Wait(0.5);
    EXPECT_GT(World::Now().Find("Falls")->Position().x, 1);
    paper.RemovePoints();
    EXPECT_TRUE(paper.pol->Points().empty());
}

TEST(HairOutlineTest, AScribbleLosesItsLoops) {
    Points square{{0, 0}, {4, 0}, {4, 4}, {0, 4}};
    auto line = HairOutline::WithoutLoops({{0, 2}, {3, 2}, {3, 3}, {2, 3}, {2, 1}, {4, 1}});
    // The stretch from (2, 3) down to (2, 1) crosses the first one at (2, 2), so the three corners
    // between are dropped and the crossing takes their place.
    EXPECT_EQ(line, (Points{{0, 2}, {2, 2}, {2, 1}, {4, 1}}));
    // In and out, from either side, the halves make up the whole
    for (auto cut : {Points{{0.1, 2}, {3, 2}, {3, 3}, {2, 3}, {2, 1}, {3.9, 1}}, Points{{3.9, 1}, {2, 1}, {2, 3}, {3, 3}, {3, 2}, {0.1, 2}}}) {
        auto [inside, outside] = HairOutline::Split(square, cut);
        EXPECT_NEAR(HairOutline::Area(inside) + HairOutline::Area(outside), 16, 1e-4);
        // Exactly one half may hold (1, 1), whichever way the line was drawn.
        EXPECT_NE(HairOutline::Contains(inside, {1, 1}), HairOutline::Contains(outside, {1, 1}));
    }
    // Both ends are nearest to the left edge, so the stroke turns back to where it came from and
    // cuts nothing off.
    EXPECT_TRUE(HairOutline::Split(square, {{0.1, 1}, {2, 2}, {0.1, 3}}).inside.empty());
}

}
