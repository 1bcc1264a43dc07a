/*
 * Runs bundle requests against an HTTP server in the same process, to check when a bundle is
 * downloaded, when a kept copy serves instead and how failures show. The fixture maps every host
 * name to a local port, so the requests can name a host that need not exist. Fetch starts a
 * request and delivers the inbox until it has finished; the server thread counts the downloads,
 * and the tests compare that count after each step.
 */
#include "engine/content/Bundles.h"

#include <gtest/gtest.h>
#include <httplib.h>

#include <filesystem>
#include <thread>

#include "engine/base/ProcessWide.h"
#include "engine/content/BundleFile.h"
#include "engine/content/Library.h"
#include "engine/frame/Inbox.h"
#include "engine/http/Http.h"
#include "engine/log/Errors.h"
#include "engine/random/Digest.h"
#include "engine/storage/Files.h"

namespace Engine {
namespace {

struct BundlesTest : testing::Test {
    std::string folder = std::filesystem::temp_directory_path() / ("bundles" + std::to_string(getpid()));
    std::string content = BundleFile::Write(
        {BundleFile::Thing::Of("Cup", "template", Json::parse(R"({"types": [], "objects": [["Cup", 0, []]]})"))});
    std::string hash = std::string(31, '0') + "1";
    std::uint32_t crc = Crc32(content);
    // Atomic because the server's thread counts up while the test's thread reads.
    std::atomic<int> downloads = 0;
    httplib::Server server;
    std::thread thread;

    void SetUp() override {
        Files::SetDataFolder(folder);
        server.Get("/cups", [this](auto&, auto& response) {
            ++downloads;
            response.set_content(content, "application/octet-stream");
        });
        // The port is bound before the thread starts, so its number is known and mapped before the
        // first request.
        int port = server.bind_to_any_port("127.0.0.1");
        thread = std::thread([this] { server.listen_after_bind(); });
        Http::MapHost("*", "127.0.0.1:" + std::to_string(port));
    }
    void TearDown() override {
        ProcessWideValues::EmptyAll();
        // A server that has not begun to listen would not hear the stop.
        while (!server.is_running()) std::this_thread::yield();
        server.stop();
        thread.join();
        std::filesystem::remove_all(folder);
    }
    std::shared_ptr<BundleRequest> Fetch(const std::string& file, const std::string& wantedHash, std::uint32_t wanted) {
        auto request = Bundles::Request("cups", "https://content.example/" + file, wantedHash, wanted);
        // Even a kept bundle is not ready at once: its result too arrives through Inbox::Deliver,
        // which the loop below calls for two seconds or more before it gives up.
        EXPECT_FALSE(request->IsFinished());
        for (int i = 0; i < 1000 && !request->IsFinished(); ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
            Inbox::Deliver();
        }
        EXPECT_EQ(request->Progress(), 1);
        return request;
    }
};

TEST_F(BundlesTest, KeepsABundleByItsHash) {
    ASSERT_TRUE(Fetch("cups", hash, crc)->Result());
    auto again = Fetch("cups", hash, crc)->Result();
    ASSERT_TRUE(again);
    EXPECT_TRUE(again->Find<Template>("Cup"));
    EXPECT_EQ(downloads, 1);
    // The server sends the same content, so the checksum fits; the other hash alone makes this a
    // second download.
    Fetch("cups", std::string(31, '0') + "2", crc);
    EXPECT_EQ(downloads, 2);
    // What is kept may be spoilt; then it is fetched anew.
    Files::Write("bundles/cups/" + std::string(31, '0') + "2", "spoilt");
    EXPECT_TRUE(Fetch("cups", std::string(31, '0') + "2", crc)->Result());
    EXPECT_EQ(downloads, 3);
    Bundles::DeleteKept("cups");
    Fetch("cups", hash, crc);
    EXPECT_EQ(downloads, 4);
}

TEST_F(BundlesTest, AnUnlistedBundleIsNeitherKeptNorChecked) {
    EXPECT_TRUE(Fetch("cups", std::string(32, '0'), 0)->Result());
    EXPECT_TRUE(Fetch("cups", std::string(32, '0'), 0)->Result());
    EXPECT_EQ(downloads, 2);
}

TEST_F(BundlesTest, TellsAnErrorFromDamagedContent) {
    Log::ExpectError("The bundle cups can't be used: this is no bundle");
    auto missing = Fetch("plates", hash, crc);
    EXPECT_EQ(missing->ErrorKind(), BundleRequest::Error::Protocol);
    EXPECT_EQ(missing->ErrorText(), "HTTP/1.1 404 Not Found");
    auto damaged = Fetch("cups", hash, crc + 1);
    EXPECT_EQ(damaged->ErrorKind(), BundleRequest::Error::None);
    EXPECT_FALSE(damaged->Result());
    // From here the server sends bytes that are no bundle at all; this is what the error expected
    // above speaks of.
    content = "no bundle";
    EXPECT_FALSE(Fetch("cups", hash, 0)->Result());

    auto aborted = Bundles::Request("cups", "https://content.example/cups", hash, crc);
    aborted->Abort();
    while (Http::Outstanding() > 0) std::this_thread::yield();
    // Nothing is outstanding any more, so this would deliver a late answer; the aborted request
    // must not take it.
    Inbox::Deliver();
    EXPECT_FALSE(aborted->IsFinished() || aborted->Result());
}

}
}
