/*
 * Sets up a whole app for each test, with a local HTTP server in place of the content host. SetUp
 * makes the bundle files, starts the server, writes a build record that matches the files, and
 * only then creates the app. Tests drive the frames themselves through Pass and PassUntil, and can
 * change the files or count the requests to see what the app fetched.
 */
#pragma once
#include <gtest/gtest.h>
#include <httplib.h>

#include <filesystem>
#include <mutex>
#include <thread>

#include "engine/base/ProcessWide.h"
#include "engine/content/BundleFile.h"
#include "engine/content/Library.h"
#include "engine/frame/Machine.h"
#include "engine/http/Http.h"
#include "engine/random/Digest.h"
#include "engine/scenes/Scenes.h"

/// The app with a build record and a server that has the bundles listed in it.
struct ContentServer : testing::Test {
    using File = Engine::BundleFile;

    void SetUp() override {
        for (auto name : {"cups", "plates", "tea"})
            files[std::string(name) + "-1"] = File::Write({File::Thing::Of(
                name, "template", Engine::Json::parse(R"({"types": [], "objects": [["Thing", 0, []]]})"))});
        files["party-1"] = File::Write(
            {File::Thing::Of("party", "scene", Engine::Json::parse(R"({"types": [], "objects": [["Guest", 0, []]]})"))});
        server.Get("/Android/Bundles/(.*)", [this](const httplib::Request& request, httplib::Response& response) {
            {
                // The server answers several at a time.
                std::lock_guard lock(mutex);
                // The lock covers only the list of requests. The files are read without it, so a
                // test should change them only while no request is being answered.
                requests.push_back(request.matches[1]);
            }
            auto found = files.find(request.matches[1]);
            if (found == files.end()) response.status = 404;
            else response.set_content(found->second, "application/octet-stream");
        });
        // Binding comes before the thread starts, because the port it picks is needed for the host
        // mapping below.
        int port = server.bind_to_any_port("127.0.0.1");
        thread = std::thread([this] { server.listen_after_bind(); });
        while (!server.is_running()) std::this_thread::yield();
        // Sends the record's content.example addresses to the local server.
        Engine::Http::MapHost("*", "127.0.0.1:" + std::to_string(port));

        Engine::Json bundles = Engine::Json::array();
        // The checksum is decimal text and the hash has 32 digits, the forms that BuildManifest
        // can read. The hash comes from the name, so it stays the same when a file's bytes change.
        auto list = [&](std::string name, Engine::Json needs) {
            bundles.push_back({{"Name", name},
                               {"FingerprintedName", name + "-1"},
                               {"CRC", std::to_string(Engine::Crc32(files[name + "-1"]))},
                               {"Hash", Engine::Sha256(name).substr(0, 32)},
                               {"Dependencies", needs}});
        };
        // Names plates twice and cups itself, which GetAllRequiredBundles has to reduce to plates,
        // cups.
        list("cups", {"plates", "plates", "cups"});
        list("plates", Engine::Json::array());
        list("tea", {"cups"});
        list("party", {"tea"});
        Engine::Json record = {{"type", "BuildData"},
                               {"fields", {{"AssetBucket", "https://content.example"}, {"BundleMetadata", bundles}}}};
        // The record has to be open before the app runs, since the manager's OnCreated reads it
        // just once.
        Engine::Library::Now().Open("build", File::Read(File::Write({File::Thing::Of("BuildData", "data", record)})), true);
        Engine::Scenes::Provide("empty", [] { return std::vector<std::unique_ptr<Engine::SceneObject>>(); });
        app.emplace(Engine::Setup{.firstScene = "empty", .dataFolder = folder, .driven = true});
    }
    void TearDown() override {
        // The app goes first, so it no longer uses the server or its folder when they are taken
        // away.
        app.reset();
        // A server that has not begun to listen would not hear the stop.
        while (!server.is_running()) std::this_thread::yield();
        server.stop();
        // The thread ends only when listening does, so joining before the stop would block.
        thread.join();
        std::filesystem::remove_all(folder);
    }

    // Thirty frames a second, rounded to whole frames: 0.2 seconds gives 6.
    void Pass(float seconds) {
        for (int frames = int(std::lround(seconds * 30)); frames-- > 0;) app->Frame(1.0 / 30);
    }
    /// Frames until the condition holds, while answers are on their way.
    template <class Condition>
    bool PassUntil(Condition condition) {
        // Gives up after 2000 frames, about 67 seconds of app time. The short sleep gives the
        // server real time to answer, as frames alone could pass faster than that.
        for (int i = 0; i < 2000 && !condition(); ++i) {
            if (Engine::Http::Outstanding()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
            app->Frame(1.0 / 30);
        }
        return condition();
    }

    // The process id keeps test runs side by side out of each other's folder.
    std::string folder = std::filesystem::temp_directory_path() / ("content" + std::to_string(getpid()));
    std::map<std::string, std::string> files;
    /// The files asked for, in order.
    std::vector<std::string> requests;
    std::mutex mutex;
    httplib::Server server;
    std::thread thread;
    // Optional, so that SetUp and TearDown decide when the app begins and ends.
    std::optional<Engine::Machine> app;
};
