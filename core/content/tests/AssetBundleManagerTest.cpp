/*
 * Runs the manager against a local content server and checks sharing, failure, cancelling and the
 * handing on of single objects. Loads move only while frames pass, so each test starts them and
 * then calls PassUntil before it looks at the outcome.
 */
#include "core/content/AssetBundleManager.h"

#include "core/content/tests/ContentServer.h"
#include "engine/log/Errors.h"
#include "engine/object/World.h"

using namespace Kelvex::GamesFramework::Assets;

namespace {

using Manager = AssetBundleManager;
using Names = std::vector<std::string>;
using AssetBundleManagerTest = ContentServer;

TEST_F(AssetBundleManagerTest, LoadsABundleWithWhatIsListedForItOnce) {
    EXPECT_EQ(Manager::GetAllRequiredBundles("cups"), (Names{"plates", "cups"}));
    EXPECT_EQ(Manager::GetAllRequiredBundles("tea"), (Names{"cups", "tea"}));
    // An empty name gives an empty batch, which is done without a frame passing.
    EXPECT_TRUE(Manager::LoadAllRequiredBundles("").IsDone());
    EXPECT_EQ(Manager::GetBundleUrl("unlisted"), "https://content.example/Android/Bundles/unlisted");

    auto batch = Manager::LoadAllRequiredBundles("tea");
    // The batch already started this bundle, so the same load comes back, as the comparison below
    // confirms.
    auto tea = Manager::LoadSingleBundle("tea");
    EXPECT_EQ(batch.Name(), "cups-tea");
    EXPECT_EQ(batch.GetAssetBundles().at("tea"), tea);
    EXPECT_FALSE(tea->GetTemplate("tea"));
    ASSERT_TRUE(PassUntil([&] { return batch.IsDone(); }));
    EXPECT_FALSE(batch.Failed());
    EXPECT_EQ(batch.Progress(), 1);
    EXPECT_TRUE(Manager::IsBundleLoaded("tea"));
    auto thing = tea->GetTemplate("tea");
    ASSERT_TRUE(thing);
    EXPECT_FALSE(tea->GetTemplate("milk"));
    // One request each for cups and tea: the second call for tea added none, and plates, which
    // only cups lists, was not fetched.
    EXPECT_EQ(requests.size(), 2u);

    Manager::UnloadAllBundles();
    EXPECT_FALSE(Manager::IsBundleLoaded("tea"));
    // The old load has let go of its bundle, while the object taken from it earlier still works.
    EXPECT_FALSE(tea->GetTemplate("tea"));
    EXPECT_EQ(std::dynamic_pointer_cast<const Template>(thing)->Object().Name(), "Thing");
    auto again = Manager::LoadSingleBundle("tea");
    ASSERT_TRUE(PassUntil([&] { return again->IsDone(); }));
    EXPECT_TRUE(again->GetTemplate("tea"));
    EXPECT_EQ(requests.size(), 2u) << "the device keeps it";
}

TEST_F(AssetBundleManagerTest, ADamagedBundleFailsAndIsFetchedAnew) {
    // The record's checksums were computed in SetUp, so the bytes of plates under the address of
    // cups no longer match.
    std::swap(files["cups-1"], files["plates-1"]);
    auto load = Manager::LoadSingleBundle("cups");
    // Not in the record, so it is requested under its own name, and the server answers 404.
    auto missing = Manager::LoadSingleBundle("missing");
    ASSERT_TRUE(PassUntil([&] { return load->IsDone() && missing->IsDone(); }));
    EXPECT_TRUE(load->Failed() && missing->Failed());
    EXPECT_EQ(load->Progress(), 1);
    EXPECT_FALSE(Manager::IsBundleLoaded("cups"));
    std::swap(files["cups-1"], files["plates-1"]);
    // The failed load has left the manager's maps, so this is a new load rather than the old
    // result.
    auto again = Manager::LoadSingleBundle("cups");
    ASSERT_TRUE(PassUntil([&] { return again->IsDone(); }));
    EXPECT_FALSE(again->Failed());
}

TEST_F(AssetBundleManagerTest, CancellingEndsDownloadsAndUnloads) {
    auto done = Manager::LoadBundle("plates", false);
    ASSERT_TRUE(PassUntil([&] { return done.IsDone(); }));
    auto running = Manager::LoadSingleBundle("tea");
    // This batch is already loaded, so the call takes plates from the loaded bundles and leaves
    // the download of tea running.
    Manager::CancelBatch(done);
    EXPECT_FALSE(Manager::IsBundleLoaded("plates"));
    Manager::CancelAllActiveLoads();
    PassUntil([] { return Engine::Http::Outstanding() == 0; });
    // Six more frames, in which a late answer would show if it could still complete the cancelled
    // load.
    Pass(0.2f);
    EXPECT_FALSE(running->IsDone());
    EXPECT_EQ(running->Progress(), 0);
    EXPECT_NE(Manager::LoadSingleBundle("tea"), running);
}

TEST_F(AssetBundleManagerTest, HandsOnOneObjectOrSaysWhyNot) {
    Engine::Log::ExpectError("Was not able to load object with name: saucer from bundle: cups");
    // The only load of this batch is done and failed at once, so the message is about the object,
    // not about the load operation.
    Engine::Log::ExpectError("Was not able to load object with name: cups from bundle: missing");
    struct Owner : Component {};
    auto& owner = SceneObject::Create("Owner").Add<Owner>();
    std::string story;
    auto ask = [&](std::string bundle, std::string name) {
        // Either callback lengthens the story, so a change means the routine has answered. Waiting
        // here also keeps the captured story alive for the callbacks.
        auto before = story;
        StartRoutine(owner, Manager::LoadObjectFromBundle(
                                bundle, name, [&](std::shared_ptr<const Asset> found) { story += found->name + " "; },
                                [&] { story += "none "; }));
        EXPECT_TRUE(PassUntil([&] { return story != before; }));
    };
    ask("cups", "cups");
    ask("cups", "saucer");
    ask("missing", "cups");
    EXPECT_EQ(story, "cups none none ");
}

}
