/*
 * Tests the lookup by code on a collection made in memory, then the loaders against a content
 * server that plays its files from a map and notes each request. Waiting is done by letting frames
 * pass until a condition holds, so the order of setting up, activating and asking matters.
 */
#include "core/collections/SpriteCollection.h"

#include "core/collections/CollectionLoader.h"
#include "core/content/tests/ContentServer.h"
#include "engine/log/Errors.h"
#include "engine/object/tests/SetFields.h"
#include "engine/log/Log.h"

using namespace Engine;
using Kelvex::SpriteCollection::SpriteCollection;

namespace {

TEST(SpriteCollections, FindSpritesByTheirLastCode) {
    std::vector<std::string> warnings;
    Log::Tap([&](const Log::Entry& entry) { warnings.push_back(entry.message); });
    auto sprite = [](const char* name) {
        auto made = std::make_shared<Sprite>();
        made->name = name;
        return made;
    };
    auto hat = sprite("hat"), cap = sprite("cap"), wig = sprite("wig");
    SpriteCollection collection;
    collection.name = "Heads";
    // The hat is filed under its own name, the cap under "x" only, and the wig takes the place of
    // the hat as the later entry with that code.
    collection.spriteInfos = {{hat, ""}, {cap, "x"}, {wig, "hat"}};
    EXPECT_EQ(collection.GetSprite("hat"), wig);
    EXPECT_EQ(collection.GetSprite("x"), cap);
    EXPECT_EQ(collection.GetSprite("cap"), nullptr);
    EXPECT_EQ(warnings, std::vector<std::string>{"SpriteCollection (Heads does not contain a texture for cap)"});
    // The tap writes into a list local to this test and must not outlive it.
    ProcessWideValues::EmptyAll();
}

using CollectionLoaderTest = ContentServer;

TEST_F(CollectionLoaderTest, WaitersAreToldWhenTheCollectionArrives) {
    // The entry has a code but no sprite, which is enough for it to be found in the dictionary.
    Json collection = {{"type", "Kelvex.SpriteCollection.SpriteCollection"},
                       {"fields", {{"spriteInfos", Json::array({{{"codeOverride", "star"}}})}}}};
    files["plates-1"] = File::Write({File::Thing::Of("Icons", "data", collection)});
    auto& object = SceneObject::Create("Loader");
    // Inactive until the fields are set, as the loader fetches by the bundle name when it starts.
    object.SetActive(false);
    auto& loader = object.Add<SpriteCollectionLoader>();
    SetFields(loader, {{"textureBundleName", "unlisted"}, {"textureCollectionName", "Icons"}});
    files["unlisted"] = files["plates-1"];
    object.SetActive(true);
    int told = 0;
    loader.OnCollectionLoaded([&] { ++told; });
    loader.OnCollectionLoaded([&] { ++told; });
    EXPECT_EQ(told, 0);
    ASSERT_TRUE(PassUntil([&] { return loader.Collection != nullptr; }));
    // Waiters look every 0.2 seconds, so both have noticed the collection after 0.25.
    Pass(0.25f);
    EXPECT_EQ(told, 2);
    // The collection is there, so the callback comes within the call and no time needs to pass.
    loader.OnCollectionLoaded([&] { ++told; });
    EXPECT_EQ(told, 3);
    EXPECT_TRUE(loader.Collection->SpriteDictionary().contains("star"));
    // Three callers shared a single fetch, and no dependencies were asked for.
    EXPECT_EQ(requests, std::vector<std::string>{"unlisted"});
}

TEST_F(CollectionLoaderTest, AFailureIsToldOnce) {
    Log::ExpectError("Was not able to load object with name: saucer from bundle: cups");
    Log::ExpectError("Was not able to load object with name: cups from bundle: missing");
    auto& loader = SceneObject::Create("Loader").Add<Kelvex::CollectionLoaders::CollectionLoader>();
    int failed = 0;
    // The bundle arrives but holds no such object, so the failure comes from taking it out.
    loader.LoadCollectionObject("cups", "saucer", [](auto) { FAIL(); }, [&] { ++failed; });
    ASSERT_TRUE(PassUntil([&] { return failed > 0; }));
    EXPECT_EQ(requests.size(), 2u) << "with what the record lists for it";
    // Here the bundle itself can't be had; the caller is told through the same callback.
    loader.LoadCollectionObject("missing", "cups", [](auto) { FAIL(); }, [&] { ++failed; }, true);
    ASSERT_TRUE(PassUntil([&] { return failed > 1; }));
}

}
