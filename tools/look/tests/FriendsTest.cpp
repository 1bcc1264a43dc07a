/*
 * Tests play between several pupils in one room. Meeting signs in, connects, looks for a room and
 * makes one if there is none, and writes each event into its text. RunPlay puts the lines of a
 * play into a file and runs it against that scene, so the plays judge the network by what the text
 * shows. The other pupil is either a second process, which enters through FriendApp, or one that
 * the play acts out without an app.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "engine/network/NetworkView.h"
#include "engine/network/Things.h"
#include "engine/scenes/Scenes.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "online/signin/LoginUtility.h"
#include "tools/look/Play.h"

using namespace Engine;
using namespace Engine::Network;

namespace {

/// A scene in which a pupil signs in, opens a room and shows what happens there.
class Meeting : public Component {
public:
    using Needs = Companions<Canvas, Text, NetworkView>;

    void OnStarted() override {
        Object().Find<NetworkView>()->number = 1;
        auto& network = Client::Now();
        // The handlers are in place before the login starts, since its answer leads to Connect and
        // so to all of them.
        network.onConnected.Add({this, [&] { network.FindRoom(2, {}); }});
        network.onNoRoom.Add({this, [&] { network.MakeRoom({.maximum = 2}); }});
        network.onJoined.Add({this, [&] {
                                  Show("Open");
                                  network.Shared().StartMatch();
                                  // Whoever joins second waves to the first, who then shows "101
                                  // waves 1 times to all".
                                  Object().Find<NetworkView>()->Call(To::Others, "Wave", {1, "all"});
                              }});
        network.onCame.Add({this, [this](PlayerRef player) { Show(player->user + " came"); }});
        network.onLeft.Add({this, [this](PlayerRef player) { Show(player->user + " left"); }});
        network.onDisconnected.Add({this, [this](std::string cause) { Show(cause); }});
        Kelvex::Login::Credentials sam;
        sam.username = "sa12";
        sam.password = "apple";
        sam.schoolCode = "willow";
        // A failed login changes nothing here; the play then fails while it waits for "Open".
        Kelvex::Login::LoginUtility::Login(
            sam, Kelvex::Login::LoginType::standard_login,
            [&](auto&) { network.Connect({.application = "meeting", .version = "1"}); }, [](int, auto&) {});
    }
    void Wave(int times, std::string to) {
        auto sender = Object().Find<NetworkView>()->Sender();
        Show(sender->user + " waves " + std::to_string(times) + " times to " + to);
    }

private:
    // The new text replaces the old one, so a play can see just the latest event.
    void Show(const std::string& text) { Object().Find<Text>()->SetText(text); }

    DESCRIBE(Meeting, (Component))
    REMOTE_CALLS(Meeting, Wave)
};
REGISTER_TYPE(Meeting)

void ProvideMeeting() {
    Scenes::Provide("meeting", [] {
        std::vector<std::unique_ptr<SceneObject>> roots;
        roots.push_back(SceneObject::Make("Meeting"));
        roots.back()->Add<Meeting>();
        return roots;
    });
}

void RunPlay(const std::string& lines) {
    // The scene exists in code alone and must be provided before the play opens it.
    ProvideMeeting();
    auto file = testing::TempDir() + "/friends.play";
    // The stream is closed at the end of this statement, so the file is complete when Play reads
    // it.
    std::ofstream(file) << lines;
    try {
        Play::Run(file, testing::TempDir());
    } catch (const PlayError& error) {
        FAIL() << error.what();
    }
}

/// Does nothing but in the process of a friend's app, which runs this test alone.
TEST(FriendApp, Follows) {
    // The friend's process has scenes of its own and must provide this one too.
    ProvideMeeting();
    if (auto leader = Leader::OfThisProcess()) Play::Follow(*leader, testing::TempDir());
}

TEST(FriendsTest, PlayInAppsOfTheirOwn) {
    RunPlay(R"(
open "meeting"
wait to see "Open"
friend: open "meeting"
friend: wait 3 seconds to see "Open"
wait 1 second to see "101 waves 1 times to all"
friend: turn the device
friend: vanish
wait 1 second to see "101 left"
)");
}

// Friend 2 calls Wave with one argument where it takes two. That "104 came" still stands four
// seconds later shows that the call did not reach the text, and that a silent line is not yet
// taken for a departure; within two more seconds it is.
TEST(FriendsTest, PlayAlongWithoutAnApp) {
    RunPlay(R"(
open "meeting"
wait to see "Open"
a friend joins
see "105 came"
the friend calls "Wave" (2, "Sam") on "Meeting"
wait 1 second to see "105 waves 2 times to Sam"
the friend leaves
see "105 left"
friend 2 joins
friend 2 calls "Wave" ("Sam") on "Meeting"
friend 2's line goes silent
wait 4 seconds
see "104 came"
wait 2 seconds to see "104 left"
the child's line breaks
wait 1 second to see "Exception"
)");
}

}
