/*
 * Tests the room service through Friends, players who send records over the lines of one Lines
 * object, which also holds the service. Tests send first, let time go by with lines.Pass, and then
 * look at what a Friend Heard or at the Cause for which it was sent away. Players are numbered
 * from 1 in the order in which they join a room, and the first is its master until they leave.
 * Heard hands over what it gives, so a later call shows what has come since.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "rooms/Friend.h"

using namespace Rooms;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

namespace {

// 3 is Tag::Int and the four bytes follow as they lie in memory, low byte first.
std::string Int(std::int32_t value) { return Body().Byte(3).Rest({reinterpret_cast<char*>(&value), 4}).bytes; }
// 6 is Tag::Text. The text has no length of its own, since the table around it gives the value's
// length.
std::string Text(const std::string& text) { return Body().Byte(6).Rest(text).bytes; }

// The body of a Keep record: thing, kind, whether it outlives its maker, and the rest without a
// length. The upper 16 bits of a made thing's number are the number of its maker, so 1 << 16 | 2
// is the second thing of player 1.
Body Keep(std::uint32_t thing, Kept kind, const std::string& rest, bool stays = false) {
    return Body().Number(thing).Byte(std::uint8_t(kind)).Byte(stays).Rest(rest);
}
/// What the kept records say, without sender, thing and flags.
std::vector<std::string> Rests(const std::vector<std::string>& records) {
    std::vector<std::string> rests;
    for (auto& record : records) {
        Reader body(record);
        // To clients the service puts the sender's number in front, so there are two numbers here
        // where Keep writes one.
        body.Number(), body.Number(), body.Byte(), body.Byte();
        rests.emplace_back(body.Rest());
    }
    return rests;
}

// A new fixture is made for each test, so each starts with a service without rooms or players.
struct ServiceTest : testing::Test {
    Lines lines;
};

TEST_F(ServiceTest, FourMeetAndAFifthGetsAnotherRoom) {
    std::vector<std::unique_ptr<Friend>> friends;
    for (int i = 0; i < 5; ++i) friends.emplace_back(std::make_unique<Friend>(lines))->Join();
    for (int i = 0; i < 4; ++i) {
        EXPECT_EQ(friends[i]->room, friends[0]->room);
        EXPECT_EQ(friends[i]->number, unsigned(i + 1));
    }
    EXPECT_NE(friends[4]->room, friends[0]->room);
    // One for each of the three who came after the first; the fifth is in a room of its own and is
    // not heard of here.
    EXPECT_THAT(friends[0]->Heard(ToClient::Came), SizeIs(3));
    EXPECT_EQ(lines.service.RoomCount(), 2);
    // Their lines go with them, and after a moment both rooms must be gone too.
    friends.clear();
    lines.Pass(0.1);
    EXPECT_EQ(lines.service.RoomCount(), 0);
    EXPECT_EQ(lines.service.PlayerCount(), 0);
}

TEST_F(ServiceTest, OnlyThoseMeetWhoWantTheSame) {
    Friend ann(lines);
    ann.Make({{"level", Int(2)}});
    // Ben is a new player at each call and gone at its end, so an earlier hit does not fill Ann's
    // room for a later search.
    auto finds = [&](const Table& wanted, std::uint32_t maximum, const char* version, const char* application) {
        Friend ben(lines, "2", application);
        ben.Find(wanted, maximum, version);
        lines.Pass(0.1);
        return ben.Heard(ToClient::Joined).size() == 1;
    };
    EXPECT_TRUE(finds({{"level", Int(2)}}, 4, "1", "game"));
    EXPECT_TRUE(finds({}, 4, "1", "game"));
    // Values are compared with their tags: the text "2" is not the number 2. The next lines change
    // one thing each: an unknown property, the room's size, the version and the application.
    EXPECT_FALSE(finds({{"level", Text("2")}}, 4, "1", "game"));
    EXPECT_FALSE(finds({{"colour", Int(2)}}, 4, "1", "game"));
    EXPECT_FALSE(finds({}, 3, "1", "game"));
    EXPECT_FALSE(finds({}, 4, "2", "game"));
    EXPECT_FALSE(finds({}, 4, "1", "other game"));
    // A zero closes the room to searches; the one below is the same that found it above.
    ann.Send(ToService::Open, Body().Byte(0));
    lines.Pass(0.1);
    EXPECT_FALSE(finds({}, 4, "1", "game"));
}

TEST_F(ServiceTest, NoStrangerMeetsAClass) {
    Table ourClass{{"organisation_id", Int(17)}};
    // What follows the @ in a ticket is the organisation; the last player has none.
    Friend ann(lines, "1@17"), ben(lines, "2@17"), stranger(lines, "3@18"), nobody(lines, "4");
    ann.Join(ourClass);
    ben.Join(ourClass);
    EXPECT_EQ(ben.room, ann.room);
    for (auto* other : {&stranger, &nobody}) {
        // Neither naming the class, nor a search without wishes, nor making a room in its name
        // gets them in: three requests, three refusals.
        other->Find(ourClass);
        other->Find();
        other->Make(ourClass);
        lines.Pass(0.1);
        EXPECT_THAT(other->Heard(ToClient::Refused), SizeIs(3));
        other->Join();
        // Target 0 is the room. Giving one's own room the class afterwards is no mere refusal but
        // ends the connection.
        other->Send(ToService::Set, Body().Number(0).Table(ourClass));
        lines.Pass(0.1);
        EXPECT_EQ(other->Cause(), "OperationNotAllowedInCurrentState");
    }
}

TEST_F(ServiceTest, TheNextMasterIsNamedWithWhoLeft) {
    Friend ann(lines), ben(lines), cat(lines);
    for (auto* one : {&ann, &ben, &cat}) one->Join();
    lines.Of(*ann.line).silent = true;
    // A silent line counts as lost after five seconds: nothing is heard after 4.9, and Ann is gone
    // after 5.1.
    lines.Pass(4.9);
    EXPECT_THAT(ben.Heard(ToClient::Left), IsEmpty());
    lines.Pass(0.2);
    // The record names who left and then the new master: 1 went, 2 follows.
    EXPECT_THAT(ben.Heard(ToClient::Left), ElementsAre(Body().Number(1).Number(2).bytes));
    EXPECT_EQ(ann.line->Ended(), "ClientTimeout");
    // A line that is cut needs no timeout; a hundredth of a second is enough.
    lines.Cut(*ben.line);
    lines.Pass(0.01);
    EXPECT_THAT(cat.Heard(ToClient::Left),
                ElementsAre(Body().Number(1).Number(2).bytes, Body().Number(2).Number(3).bytes));
}

TEST_F(ServiceTest, LateJoinersGetWhatIsKeptAndNothingOfThoseWhoLeft) {
    Friend ann(lines), ben(lines);
    ann.Join(), ben.Join();
    ann.Send(ToService::Keep, Keep(1 << 16 | 1, Kept::Made, "mower"));
    // The flag makes the cake outlive Ann, while mower and ball go when she does.
    ann.Send(ToService::Keep, Keep(1 << 16 | 2, Kept::Made, "cake", true));
    ann.Send(ToService::Keep, Keep(1 << 16 | 3, Kept::Made, "ball"));
    // Nobody made thing 7, yet calls to it and its owner can be kept.
    ann.Send(ToService::Keep, Keep(7, Kept::Called, "paint"));
    ann.Send(ToService::Keep, Keep(7, Kept::Owned, ""));
    // Ann's records have to be there before Ben's, which speak of the same things but come over
    // another line.
    lines.Pass(0.1);
    ben.Send(ToService::Keep, Keep(1 << 16 | 1, Kept::Called, "stop"));
    ben.Send(ToService::Keep, Keep(7, Kept::Called, "draw"));
    // None of this is his to do.
    ben.Send(ToService::Keep, Keep(7, Kept::Owned, "stolen"));
    ben.Send(ToService::Keep, Keep(1 << 16 | 1, Kept::Owned, "stolen"));
    ben.Send(ToService::Forget, Body().Number(1 << 16 | 1));
    ben.Send(ToService::Keep, Keep(1 << 16 | 1, Kept::Made, "forged"));
    // The ball is Ann's own, so this counts, and whoever joins later never hears of it.
    ann.Send(ToService::Forget, Body().Number(1 << 16 | 3));
    lines.Pass(0.1);
    Friend cat(lines);
    cat.Join();
    // What is left comes in the order in which it was sent. The ball is forgotten, and Ben's four
    // attempts have left no trace.
    EXPECT_THAT(Rests(cat.Heard(ToClient::Keep)), ElementsAre("mower", "cake", "paint", "", "stop", "draw"));
    ann.Send(ToService::Bye);
    lines.Pass(0.1);
    Friend dan(lines);
    dan.Join();
    // With Ann went her mower, her call "paint" and her ownership of 7. Ben's "stop" went as well,
    // since it was a call to the mower; his "draw" to thing 7 stays.
    EXPECT_THAT(Rests(dan.Heard(ToClient::Keep)), ElementsAre("cake", "draw"));
    // Everybody else saw all of it in the same order.
    EXPECT_THAT(Rests(ben.Heard(ToClient::Keep)),
                ElementsAre("mower", "cake", "ball", "paint", "", "stop", "draw"));
}

TEST_F(ServiceTest, WhatIsTakenAndDestroyedAtOnceIsGoneForAll) {
    // Cat joins first here, so she is master with number 1 and Ann, as number 2, makes thing 2 <<
    // 16 | 1.
    Friend cat(lines), ann(lines), ben(lines);
    cat.Join(), ann.Join(), ben.Join();
    ann.Send(ToService::Keep, Keep(2 << 16 | 1, Kept::Made, "ball"));
    lines.Pass(0.1);
    cat.Send(ToService::Keep, Keep(2 << 16 | 1, Kept::Owned, ""));
    // Sent before Ann can know that Cat has taken the ball. The service must still pass it on, or
    // the ball would be gone for Ann and stay with the others.
    ann.Send(ToService::Forget, Body().Number(2 << 16 | 1));
    lines.Pass(0.1);
    EXPECT_THAT(ben.Heard(ToClient::Forget), SizeIs(1));
}

TEST_F(ServiceTest, OnlyTheMasterSpeaksForOthersAndForTheRoom) {
    Friend ann(lines), ben(lines), cat(lines);
    for (auto* one : {&ann, &ben, &cat}) one->Join();
    auto sets = [&](Friend& one, std::uint32_t target) {
        // Empties what Cat has heard so far, so that an earlier change is not taken for this one.
        cat.Heard(ToClient::Set);
        one.Send(ToService::Set, Body().Number(target).Table({{"slot", Int(0)}}));
        lines.Pass(0.1);
        return !cat.Heard(ToClient::Set).empty();
    };
    // Target 0 is the room, 1 to 3 are the players. Ann, the master, may change all four, Ben only
    // himself.
    for (std::uint32_t target : {0, 1, 2, 3}) {
        EXPECT_TRUE(sets(ann, target)) << target;
        EXPECT_EQ(sets(ben, target), target == 2) << target;
    }
}

TEST_F(ServiceTest, WhoeverBreaksARuleIsSentAwayWithTheCause) {
    // Gives the cause for which a new player with this ticket is sent away after the act; empty
    // means that they are still connected.
    auto cause = [&](const std::string& ticket, const auto& act) {
        Friend one(lines, ticket);
        act(one);
        lines.Pass(0.1);
        return one.Cause();
    };
    auto nothing = [](Friend&) {};
    EXPECT_EQ(cause("1", nothing), "");
    EXPECT_EQ(cause("", nothing), "InvalidAuthentication");
    EXPECT_EQ(cause("1", [](Friend& one) { one.Join(), one.Find(); }), "OperationNotAllowedInCurrentState");
    // A Find record that announces 127 bytes and ends there.
    EXPECT_EQ(cause("1", [](Friend& one) { one.line->Send("\x02\x7f"); }), "DisconnectByServerLogic");
    // These bytes would read as 8192 whole Say records of eight bytes each, but 65536 bytes are
    // more than the 65520 that roomForSender leaves to a message for the service.
    EXPECT_EQ(cause("1", [](Friend& one) { one.line->Send(std::string(Rooms::largestMessage, '\x06')); }),
              "DisconnectByServerLogic");
    auto saysOften = [](int times) {
        return [=](Friend& one) {
            one.Join();
            for (int i = 0; i < times; ++i) one.Send(ToService::Say, Body().Rest("hello"));
        };
    };
    // 450 records at once are let through and 600 are not, so the limit lies between the two.
    EXPECT_EQ(cause("1", saysOften(450)), "");
    EXPECT_EQ(cause("1", saysOften(600)), "DisconnectByOperationLimit");
    EXPECT_EQ(cause("1", [](Friend& one) { one.line->Send(""); }), "DisconnectByServerLogic");
    // Only 20 records, but 1.2 million bytes: size is limited as well as number.
    EXPECT_EQ(cause("1", [](Friend& one) {
                  one.Join();
                  for (int i = 0; i < 20; ++i) one.Send(ToService::Say, Body().Rest(std::string(60'000, 'x')));
              }),
              "DisconnectByOperationLimit");
    EXPECT_EQ(cause("1", [](Friend& one) {
                  one.Join();
                  for (int i = 0; i < 5; ++i)
                      one.Send(ToService::Keep, Keep(7, Kept::Called, std::string(60'000, 'x')));
              }),
              "DisconnectByOperationLimit");
    // Who fills the room's store goes, and not whoever writes next
    Friend ann(lines), ben(lines);
    ann.Join(), ben.Join();
    // 240,000 bytes from Ann still fit. Ben's 30,000 are what overfills the store, yet Ann goes,
    // as most of it is hers.
    for (int i = 0; i < 4; ++i) ann.Send(ToService::Keep, Keep(7, Kept::Called, std::string(60'000, 'x')));
    lines.Pass(0.1);
    ben.Send(ToService::Keep, Keep(8, Kept::Called, std::string(30'000, 'x')));
    lines.Pass(0.1);
    EXPECT_EQ(ann.Cause(), "DisconnectByOperationLimit");
    EXPECT_EQ(ben.Cause(), "");
    // Stays last, since from here on the service takes nobody new, not even with a good ticket.
    lines.service.Retire();
    EXPECT_EQ(cause("1", nothing), "DisconnectByServerReasonUnknown");
}

TEST_F(ServiceTest, WhoDoesNotReadIsLetGo) {
    Friend ann(lines), ben(lines), cat(lines), dan(lines);
    for (auto* one : {&ann, &ben, &cat, &dan}) one->Join();
    lines.Of(*ben.line).down = 3;
    // Dan, Cat and Ann take turns with seven messages each, 420,000 bytes a head, because one
    // player sending all 21 would be sent away for it. Ben's line has to carry all of them.
    for (int i = 0; i < 21; ++i) (i % 3 ? i % 3 > 1 ? ann : cat : dan).Send(ToService::Say, Body().Rest(std::string(60'000, 'x')));
    lines.Pass(0.1);
    EXPECT_THAT(ann.Heard(ToClient::Left), SizeIs(1));
}

TEST_F(ServiceTest, RandomRecordsLeaveNothingBehind) {
    // A fixed seed, so that a failure comes back at the next run.
    std::mt19937 random(7);
    // From 0 to most, both included.
    auto upTo = [&](int most) { return std::uint32_t(random() % unsigned(most + 1)); };
    auto text = [&] { return std::string(upTo(3), char('a' + upTo(2))); };
    auto table = [&] {
        // Three of four tables are empty, so that many searches fit many rooms. The others name an
        // organisation, half of them the one on the tickets.
        return upTo(3) ? Table{} : Table{{text(), text()}, {"organisation_id", upTo(1) ? Int(1) : Text("")}};
    };
    std::vector<std::unique_ptr<Friend>> friends(40);
    for (int i = 0; i < 30'000; ++i) {
        auto& one = friends[upTo(39)];
        // Whoever was sent away is replaced, and now and then somebody who was not, which drops a
        // line in the middle of things.
        if (!one || upTo(200) == 0 || !one->line->Ended().empty()) one = std::make_unique<Friend>(lines, "1@1");
        Body body;
        // 0 and 11 are no types of ToService, so unknown records are sent too.
        switch (auto type = ToService(upTo(11))) {
            case ToService::Find: one->Find(table(), upTo(2) + 1); break;
            case ToService::Make: one->Make(table(), upTo(1), upTo(2) + 1); break;
            default:
                body.Number(upTo(5));
                // Half of the bodies are laid out like a Set, the others like a Keep, whatever the
                // type says.
                if (upTo(1)) body.Table(table());
                else body.Byte(std::uint8_t(upTo(3))).Byte(std::uint8_t(upTo(1))).Rest(text());
                one->Send(type, body);
        }
        if (upTo(9) == 0) lines.Pass(0.01);
    }
    // Without rooms at this point the zeros below would prove nothing.
    EXPECT_GT(lines.service.RoomCount(), 0);
    friends.clear();
    lines.Pass(0.1);
    EXPECT_EQ(lines.service.PlayerCount(), 0);
    EXPECT_EQ(lines.service.RoomCount(), 0);
}

}
