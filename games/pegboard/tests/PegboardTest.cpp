/*
 * Plays the game in its real scene, with answers handed straight to PegboardGame, keys pressed
 * through the child, and contacts made by hand. Answer takes a round through its questions,
 * DropAll lets the marbles fall until the next question or the end, and Touch calls the hook of a
 * bucket or gem directly. The tests build on these to check marbles earned, payouts, the meter, a
 * stuck marble, single scoring and looping sounds.
 */
#include <gtest/gtest.h>

#include "core/tests/The.h"
#include "engine/object/tests/SetFields.h"
#include "engine/physics/Collider.h"
#include "framework/exit/ExitGamePanel.h"
#include "framework/kit/pool/ObjectPool.h"
#include "games/pegboard/PegboardGame.h"
#include "games/pegboard/boards/PegboardBoardChooserManager.h"
#include "games/pegboard/disk/PegboardPlayerManager.h"
#include "games/pegboard/pips/PegboardPipUI.h"
#include "games/pegboard/score/PegboardScoreManager.h"
#include "games/pegboard/score/PegboardTriggers.h"
#include "tools/look/Child.h"

using namespace Engine;
using namespace Kelvex::Games::Pegboard;

namespace {

/// The real scene, with answers that nobody has to type.
struct PegboardTest : testing::Test {
    Child child;
    // The id last given out. It counts up, so that no two questions of a test share one.
    int question = 0;

    PegboardTest() {
        child.ComeHome();
        child.GoTo("Pegboard");
        child.Wait(2);
    }
    static FlatBody& Marble() { return *The<PegboardDiskTrigger>().Object().Find<FlatBody>(); }
    static bool IsAsked() { return The<PegboardGame>().IsQuestionTime(); }

    /// "+" is a right answer, "-" a wrong one that the next answer makes good.
    void Answer(const std::string& answers) {
        Kelvex::GamesFramework::Comms::Answer answer;
        for (char c : answers) {
            // Zero means that no question is open. In "+-+" the first answer takes one id; the
            // wrong one takes the next and keeps it, so that the right one after it answers the
            // same question.
            if (!answer.QuestionId) answer.QuestionId = ++question;
            answer.Correct = c == '+';
            if (!answer.Correct) {
                The<PegboardGame>().QuestionAnsweredIncorrectly(answer);
                continue;
            }
            The<PegboardGame>().CorrectAnswerLockoutEnded(answer);
            answer.QuestionId = 0;
            child.Wait(0.8);
        }
        child.Wait(2.5);
        // The instructions do not come up in every round; without them there is nothing to
        // dismiss.
        if (!child.Sees("Okay")) return;
        // How to play is told before the first marble; nothing falls meanwhile.
        child.PressKey("Space");
        child.Press("Okay");
        EXPECT_EQ(Marble().kind, BodyKind::Standing);
    }
    static bool IsOver() { return World::Now().Find<Kelvex::Games::Common::IGameLifecycle>()->FinishedPlaying(); }
    void DropAll() {
        // At most 100 tries of half a second, so a game that gets stuck fails the checks that
        // follow instead of hanging the test.
        for (int i = 0; i < 100 && !IsAsked() && !IsOver(); ++i) {
            child.PressKey("Space");
            child.Wait(0.5);
        }
    }
    static std::vector<Ref<PegboardScoreStateMessage>> OnBoard(PegboardScoreTypeEnum type) {
        // Takes the grandparent of the first score message found as the place to search, so it
        // depends on how deep that thing lies in the scene.
        return FindOnBoard(*World::Now().Find<PegboardScoreStateMessage>()->Object().Parent()->Parent(), type);
    }
    /// As if the marble did.
    static void Touch(PegboardScoreStateMessage& thing) {
        // The two hooks read nothing of a contact but the other collider, so the rest can stay
        // unset.
        Contact contact{.other = Marble().Object().Find<Collider>()};
        if (auto bucket = thing.Object().Find<PegboardPointTrigger>()) bucket->OnContactBegin(contact);
        if (auto gem = thing.Object().Find<PegboardGemTrigger>()) gem->OnTriggerBegin(contact);
    }
};

TEST_F(PegboardTest, RunsOfRightAnswersEarnMoreMarblesAndTheLastRoundPaysMore) {
    auto buckets = OnBoard(PegboardScoreTypeEnum::Slot);
    auto pay = [&] {
        std::vector<int> all;
        for (auto& bucket : buckets) all.push_back(bucket->PointAmount());
        return all;
    };
    auto usual = pay();
    int before = 0;
    struct {
        // Every string holds five questions, as "-+" is one. The longest runs of questions right
        // at the first try are 5, 2, 0 and 3, and they earn 3, 2, 1 and 3 marbles.
        const char* answers;
        int marbles;
    } rounds[] = {{"+++++", 3}, {"+-+-+++", 2}, {"-+-+-+-+-+", 1}, {"+-++++", 3}};
    for (int i = 0; i < 4; ++i) {
        SCOPED_TRACE(rounds[i].answers);
        ASSERT_TRUE(IsAsked());
        child.ExpectToSee(std::to_string(i + 1) + "/4");
        // Holds at the start of the last round too: the higher pay comes only after its questions
        // are answered.
        EXPECT_EQ(pay(), usual);
        Answer(rounds[i].answers);
        EXPECT_FALSE(IsAsked());
        // The exchange yields the total up to the round before and stores the new one, so this
        // checks that the old total plus the round's marbles gives the new total.
        EXPECT_EQ(std::exchange(before, The<PegboardPlayerManager>().TotalMarblesPlayed()) + rounds[i].marbles, before);
        // The last marbles are held back, so that the raised buckets can be looked at before the
        // game ends.
        if (i < 3) DropAll();
    }
    int boosted = 0;
    for (std::size_t i = 0; i < buckets.size(); ++i) {
        int now = buckets[i]->PointAmount();
        boosted += now != usual[i];
        // A bucket keeps its usual pay or gets the raised one: 150 becomes 250, 60 becomes 75, and
        // any other becomes 35. Exactly four must have changed, and the texts on the board must
        // show the new amounts.
        EXPECT_TRUE(now == usual[i] || now == (usual[i] == 150 ? 250 : usual[i] == 60 ? 75 : 35)) << now;
        child.ExpectToSee(std::to_string(now));
    }
    EXPECT_EQ(boosted, 4);
    DropAll();
    EXPECT_TRUE(IsOver());
    child.WaitToSee("Well played!");
}

TEST_F(PegboardTest, TheMeterShowsTheFirstAnswerOfALaterRoundAsOnePip) {
    auto& meter = The<PegboardPipUI>();
    Answer("++");
    EXPECT_EQ(meter.HasBeenTweened().size(), 4u);
    // The first row is full, and its marble lights too.
    Answer("+");
    EXPECT_EQ(meter.HasBeenTweened().size(), 8u);
    Answer("++");
    // The fifth answer ends the round, and nothing of it stays marked. That is why the first
    // answer of the next round counts as one.
    EXPECT_EQ(meter.HasBeenTweened().size(), 0u);
    DropAll();
    Answer("+");
    EXPECT_EQ(meter.HasBeenTweened().size(), 1u);
}

TEST_F(PegboardTest, AMarbleFallsByItselfAndComesBackWhenItIsStuck) {
    Answer("+++++");
    // While this panel is open, the key must not let the marble go.
    Kelvex::GamesFramework::ExitGamePanel::SetVisible(true);
    child.PressKey("Space");
    child.Wait(0.1);
    EXPECT_EQ(Marble().kind, BodyKind::Standing);
    Kelvex::GamesFramework::ExitGamePanel::SetVisible(false);
    // No key is pressed for up to 12 seconds, so the marble has to be let go by itself. Until then
    // it must keep within 2.21 of the middle.
    for (int i = 0; i < 120 && Marble().kind == BodyKind::Standing; ++i) {
        EXPECT_LE(std::abs(Marble().Object().Position().x), 2.21f);
        child.Wait(0.1);
    }
    ASSERT_EQ(Marble().kind, BodyKind::Free);
    // Something holds it in the air.
    Marble().moves = Vec3(0);
    // Still falling after 6.5 seconds and back after 8.1, so the limit for a stuck marble lies in
    // between. Its return must not pay anything.
    child.Wait(6.5);
    EXPECT_EQ(Marble().kind, BodyKind::Free);
    child.Wait(1.6);
    EXPECT_EQ(Marble().kind, BodyKind::Standing);
    EXPECT_EQ(The<PegboardScoreManager>().CurScore(), 0);
    // Lets it move again, or the drops that follow would get stuck as well.
    Marble().moves = Vec3(1);
    DropAll();
    EXPECT_TRUE(IsAsked());
}

TEST_F(PegboardTest, OnlyTheFirstBucketCountsAndOnlyWhileTheMarbleFalls) {
    auto buckets = OnBoard(PegboardScoreTypeEnum::Slot);
    int first = buckets[0]->PointAmount();
    // Five questions, none right at the first try, earn a single marble.
    Answer("-+-+-+-+-+");
    // The marble still stands here, so the touch must not pay.
    Touch(*buckets[0]);
    EXPECT_EQ(The<PegboardScoreManager>().CurScore(), 0);
    child.PressKey("Space");
    child.Wait(0.1);
    // It was the last marble: with two buckets the next question would never come.
    Touch(*buckets[0]);
    Touch(*buckets[1]);
    EXPECT_EQ(The<PegboardScoreManager>().CurScore(), first);
    EXPECT_TRUE(IsAsked());
    // Another full round shows that the count of rounds went up by one and not by two.
    Answer("+++++");
    DropAll();
    EXPECT_TRUE(IsAsked());
    child.ExpectToSee("3/4");
}

TEST_F(PegboardTest, EachGemCountsOnceAndThirteenHundredPointsEarnTheBadge) {
    auto& score = The<PegboardScoreManager>();
    // The second pass must add nothing. The marble stands all the while, which does not matter to
    // a gem as it does to a bucket.
    for (int i = 0; i < 2; ++i)
        for (auto& gem : OnBoard(PegboardScoreTypeEnum::Gem)) Touch(*gem);
    EXPECT_EQ(score.GemsCollected(), 15);
    // 420 and 150, so 570 for the whole set.
    EXPECT_EQ(score.CurScore(), 12 * 35 + 3 * 50);
    // One point short of the badge, to pin down the limit from both sides.
    score.SetCurScore(1299);
    child.Wait(1);
    EXPECT_FALSE(child.FindRequest("PUT /api/v2/badges/VavezaVarudevBadge"));
    score.SetCurScore(1300);
    child.Wait(1);
    EXPECT_TRUE(child.FindRequest("PUT /api/v2/badges/VavezaVarudevBadge"));
}

TEST_F(PegboardTest, ASoundThatGoesOnEndsWhenItIsStoppedEachByItself) {
    auto hums = [] {
        auto sources = World::Now().FindAll<AudioSource>();
        // Only looping sources on a poolable object count, which leaves out one-time sounds and
        // sources that do not come from a pool.
        return std::count_if(sources.begin(), sources.end(), [](auto& source) { return source->Object().template Find<Kelvex::Games::CannonBall::Poolable>() && source->loop && source->IsPlaying(); });
    };
    auto& manager = The<PegboardManager>();
    auto& stop = SceneObject::Create("Stop").Add<PegboardAudioStopStateMessage>();
    SetFields(stop, {{"audioToStop", "UFOMoving"}});
    for (int i = 0; i < 2; ++i) manager.ProcessJob(PegboardInternalAudioStateMessage(PegboardAudioEnums::UFOMoving));
    // A variant that the sound is not expected to have, so it must add no third hum.
    manager.ProcessJob(PegboardInternalAudioStateMessage(PegboardAudioEnums::UFOMoving, 7));
    child.Wait(5);
    EXPECT_EQ(hums(), 2);
    manager.ProcessJob(stop);
    child.Wait(0.1);
    EXPECT_EQ(hums(), 1);
    // The same message again ends the second hum, since one stop ends one source.
    manager.ProcessJob(stop);
    EXPECT_EQ(hums(), 0);
}

}
