/*
 * Runs a real Host and SocketLines against each other on this machine, in real time. Enter opens a
 * line and says hello; Wait and WaitForEnd then poll it until a record or the end has come. The
 * tests cover message sizes, the causes given for an end, and encryption.
 */
#include <gtest/gtest.h>

#include <chrono>
#include <thread>

#include "engine/base/ProcessWide.h"
#include "engine/network/SocketLine.h"
#include "rooms/Host.h"
#include "rooms/Wire.h"

using namespace Engine::Network;
using namespace Rooms;

namespace {

/// Real sockets on this machine.
struct SocketTest : testing::Test {
    void TearDown() override { Engine::ProcessWideValues::EmptyAll(); }
    // Takes the ticket's text as the user's name, so tests need no signed tickets.
    static Ticket Believe(std::string_view text) { return {.user = std::string(text)}; }

    /// The next record of that type; fails after some seconds.
    std::string Wait(Line& line, ToClient wanted) {
        // 5000 rounds of at least a millisecond, so about 5 seconds or more. Records of other
        // types that come first are dropped, as is the rest of the message that holds the wanted
        // one; wait for things in the order they arrive.
        for (int i = 0; i < 5000; ++i) {
            while (auto arrival = line.Take())
                for (Reader in(arrival->message); !in.AtEnd();) {
                    auto [type, body] = in.Record();
                    if (ToClient(type) == wanted) return std::string(body.Rest());
                }
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        ADD_FAILURE() << "nothing came";
        return "";
    }
    std::string WaitForEnd(Line& line) {
        for (int i = 0; i < 5000 && line.Ended().empty(); ++i)
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        return line.Ended();
    }
    std::unique_ptr<SocketLine> Enter(const Host& host, const std::string& user) {
        auto line = std::make_unique<SocketLine>("ws://127.0.0.1:" + std::to_string(host.Port()));
        line->Send(Record(ToService::Hello, Body().Number(1).Text("game").Text("eu").Text(user)));
        // Returns after the welcome, so that callers can send requests at once.
        Wait(*line, ToClient::Welcome);
        return line;
    }
};

TEST_F(SocketTest, MessagesOfAnySizeTravelOverAWebSocket) {
    Host host(Believe, {.threads = 2});
    auto ann = Enter(host, "1"), ben = Enter(host, "2");
    ann->Send(Record(ToService::Make, Body().Text("1").Number(4).Table({}).Table({}).Number(0).Byte(true)));
    Wait(*ann, ToClient::Joined);
    ben->Send(Record(ToService::Find, Body().Text("1").Number(4).Table({}).Table({})));
    Wait(*ben, ToClient::Joined);
    // 120 and 130 lie on either side of 125, the longest payload whose length fits a WebSocket
    // frame's first length field.
    for (std::size_t size : {0, 1, 120, 130, 5'000, 65'000}) {
        ann->Send(Record(ToService::Say, Body().Rest(std::string(size, 'x'))));
        EXPECT_EQ(Wait(*ben, ToClient::Say), Body().Number(1).Rest(std::string(size, 'x')).bytes);
    }
    EXPECT_FALSE(Wait(*ben, ToClient::Pong).empty());
    ann.reset();
    // Player 1 has left, and player 2 is the master now.
    EXPECT_EQ(Wait(*ben, ToClient::Left), Body().Number(1).Number(2).bytes);
}

TEST_F(SocketTest, TheCauseOfAnEndIsKnown) {
    auto host = std::make_unique<Host>(Believe);
    auto port = std::to_string(host->Port());
    auto ann = Enter(*host, "1");
    // Turns new lines away while ann's goes on, until the host itself is gone. Her end reads
    // "Exception" because she had been connected.
    host->Retire();
    SocketLine late("ws://127.0.0.1:" + port);
    EXPECT_EQ(WaitForEnd(late), "ExceptionOnConnect");
    host.reset();
    EXPECT_EQ(WaitForEnd(*ann), "Exception");
    SocketLine nobody("ws://127.0.0.1:" + port);
    EXPECT_EQ(WaitForEnd(nobody), "ExceptionOnConnect");
}

TEST_F(SocketTest, ACertificateThatNobodyVouchesForIsRefused) {
    auto folder = testing::TempDir();
    // The certificate is signed with its own key; the test needs the openssl program.
    auto make = "openssl req -x509 -newkey ec -pkeyopt ec_paramgen_curve:P-256 -nodes -days 2 -subj /CN=127.0.0.1" +
                (" -keyout " + folder) + "/key.pem -out " + folder + "/certificate.pem 2>/dev/null";
    ASSERT_EQ(std::system(make.c_str()), 0);
    Host host(Believe, {.certificate = folder + "/certificate.pem", .key = folder + "/key.pem"});
    SocketLine line("wss://127.0.0.1:" + std::to_string(host.Port()));
    EXPECT_EQ(WaitForEnd(line), "SecurityExceptionOnConnect");
}

}
