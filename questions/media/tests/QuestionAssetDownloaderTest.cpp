/*
 * Runs the downloader against a local HTTP server that knows a single picture and answers
 * everything else with 404. SetUp starts the server and the machine and leads all asset addresses
 * there. Preload adds "+" or "-" to story on success or failure, and Wait runs frames by hand so
 * that replies get through. The count in asked tells what came from the server and what from the
 * cache.
 */
#include "questions/media/QuestionAssetDownloader.h"

#include <gtest/gtest.h>
#include <httplib.h>

#include <thread>

#include "engine/drawing/Picture.h"
#include "engine/frame/Machine.h"
#include "engine/scenes/Scenes.h"
#include "online/config/GlobalConfiguration.h"
#include "questions/media/QuestionMediaCache.h"

namespace {

using namespace Kelvex::Questions;
using namespace Kelvex::Questions::Assets;
using Kelvex::GamesFramework::App::GlobalConfiguration;

/// A server with one picture and no voices.
struct QuestionAssetDownloaderTest : testing::Test {
    httplib::Server server;
    std::thread thread;
    // Atomic because the server's threads raise it while the test reads it.
    std::atomic<int> asked = 0;
    std::unique_ptr<Engine::Machine> machine;
    std::string story;

    void SetUp() override {
        auto png = Engine::Picture({3, 2}, {1, 0, 0, 1}).EncodePng();
        server.Get(".*", [this, png](const httplib::Request& request, httplib::Response& response) {
            // The app asks for its texts too.
            asked += request.path.starts_with("/pictures/") || request.path.starts_with("/voices/");
            if (request.path == "/pictures/cat.png") response.set_content(std::string(png.begin(), png.end()), "image/png");
            else response.status = 404;
        });
        // The port is bound before the thread listens, as MapHost below needs its number.
        int port = server.bind_to_any_port("127.0.0.1");
        thread = std::thread([this] { server.listen_after_bind(); });
        Engine::Scenes::Provide("empty", [] { return std::vector<std::unique_ptr<Engine::SceneObject>>(); });
        machine = std::make_unique<Engine::Machine>(Engine::Setup{.firstScene = "empty", .driven = true});
        Engine::Http::MapHost("*", "127.0.0.1:" + std::to_string(port));
        GlobalConfiguration::Now().QuestionImageAssets = "https://x.example/pictures";
        GlobalConfiguration::Now().QuestionAudioAssets = "https://x.example/voices";
    }
    void TearDown() override {
        machine.reset();
        while (!server.is_running()) std::this_thread::yield();
        // stop() does nothing on a server that is not listening yet, and join() would then wait
        // forever; hence the loop before it.
        server.stop();
        thread.join();
    }
    void Preload(const Kelvex::GamesFramework::Comms::Question& question) {
        QuestionAssetDownloader::GetDownloader()->PreloadAssets(
            question, [this] { story += "+"; }, [this](const Engine::HttpReply&) { story += "-"; });
    }
    void Wait() {
        // Each round waits up to 400 * 5 ms = 2 s for open requests and then runs one frame, so a
        // request that hangs can't block the test for good.
        for (int i = 0; i < 3; ++i) {
            for (int wait = 0; wait < 400 && Engine::Http::Outstanding(); ++wait)
                std::this_thread::sleep_for(std::chrono::milliseconds(5));
            machine->Frame(0.1);
        }
    }
};

TEST_F(QuestionAssetDownloaderTest, FetchesEachPictureOnceAndFailsOnce) {
    Preload({.textNoAnswer = "plain"});
    EXPECT_EQ(story, "+");
    Preload({.textNoAnswer = "image(cat.png)", .answers = {{"image(cat.png)", true}}});
    EXPECT_EQ(story, "+");
    Wait();
    EXPECT_EQ(story, "++");
    EXPECT_EQ(asked, 1);
    // From now on it is there.
    Preload({.textNoAnswer = "a image(cat.png)"});
    EXPECT_EQ(story, "+++");
    Preload({.textNoAnswer = "image(dog.png) image(owl.png) image(cat.png)", .audioPath = "dog.ogg"});
    Wait();
    EXPECT_EQ(story, "+++-");
    // One request for the cat before, then dog, owl and the voice: 1 + 3 = 4. Their three failures
    // still give a single "-".
    EXPECT_EQ(asked, 4);
}

}
