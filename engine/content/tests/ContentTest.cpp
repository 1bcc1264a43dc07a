/*
 * Packs a small bundle called kitchen, opens it and checks what comes out: scenes with their
 * references, assets found by name and type, and what remains after unloading. Kitchen writes the
 * bundle with deliberate mistakes in it, and the fixture opens it anew for each test, so expected
 * errors must be announced before the step that meets the mistake. Further tests damage the packed
 * bytes, and one that needs no bundle checks how layer names share a limited set of numbers.
 */
#include <gtest/gtest.h>

#include <random>

#include "engine/content/Library.h"
#include "engine/describe/Type.h"
#include "engine/log/Errors.h"
#include "engine/object/Layers.h"
#include "engine/object/World.h"
#include "engine/scenes/Scenes.h"

namespace Engine {
namespace {

// In the test bundle, Soup names itself as its next recipe. It then holds a shared pointer to
// itself and would never be freed, which is why Forget exists.
class Recipe : public DataAsset {
public:
    std::string title;
    Ref<SceneObject> dish;
    AssetRef<Recipe> next;
    DESCRIBE(Recipe, (DataAsset), title, dish, next)
};
REGISTER_TYPE(Recipe)

class Cook : public Component {
public:
    int hats = 1;
    AssetRef<Recipe> recipe;
    Ref<Cook> helper;
    Ref<SceneObject> plate;
    DESCRIBE(Cook, (Component), hats, recipe, helper, plate)
};
REGISTER_TYPE(Cook)

class Drawing : public Asset {
public:
    std::string colours;
};
REGISTER_LOADER(Drawing, "drawing", [](const AssetFile& file) -> std::shared_ptr<Asset> {
    // The thing called blank has no bytes and ends here, so that a failing loader is tested too.
    if (file.bytes.empty()) throw ReadError("no colours");
    auto made = std::make_shared<Drawing>();
    made->colours.assign(file.bytes.begin(), file.bytes.end());
    return made;
})

std::string Kitchen() {
    using Thing = BundleFile::Thing;
    auto plate = Json::parse(R"({"types": [], "objects": [["Plate", 0, [], {"off": true}]]})");
    auto soup = Json::parse(
        R"({"type": "Recipe", "fields": {"title": "Soup", "dish": "Plate", "next": "kitchen/Soup"},
            "refs": {"Plate": "kitchen/Plate"}})");
    // Each object is its name, its number of children and its components, so Bob, who follows Ann
    // with her count of 1, is her child. A component starts with an index into the types: 0 is
    // Cook and 1 is Baker. Its references come after its fields, where a number is an object's
    // place in the scene (Bob is 1) and a text names a template. Bob's hats, his recipe and the
    // class Baker are wrong on purpose.
    auto scene = Json::parse(R"({"types": ["Cook", "Baker"], "objects": [
        ["Ann", 1, [[0, {"hats": 3, "helper": "Bob", "plate": "Plate", "recipe": "kitchen/Soup"},
                     {"Bob": 1, "Plate": "kitchen/Plate"}]], {"at": [1, 2, 3], "layer": "Cooks"}],
        ["Bob", 0, [[0, {"hats": "many", "recipe": "kitchen/Stew"}, null, false], [1, {}]]]]})");
    return BundleFile::Write({Thing::Of("Plate", "template", plate), Thing::Of("Soup", "data", soup),
                              Thing::Of("kitchen", "scene", scene), {"menu", "drawing", nullptr, "rg"},
                              {"blank", "drawing", nullptr, ""}});
}

struct ContentTest : testing::Test {
    ~ContentTest() override {
        // After an Unload this finds nothing, and the test itself must have called Forget if it
        // wants the recipe freed.
        if (auto soup = bundle->Find<Recipe>("Soup")) Forget(*soup);
        World::Now().CloseAll();
        ProcessWideValues::EmptyAll();
    }
    // Assets are shared as const, so the cast is needed to break the ring of a recipe that holds
    // itself. Clearing the dish also lets go of the template.
    static void Forget(const Recipe& recipe) {
        const_cast<Recipe&>(recipe).dish = nullptr;
        const_cast<Recipe&>(recipe).next = nullptr;
    }
    std::shared_ptr<OpenBundle> bundle = Library::Now().Open("kitchen", BundleFile::Read(Kitchen()));
};

TEST_F(ContentTest, MakesASceneWithItsReferences) {
    Log::ExpectError("scene kitchen: this app has no component Baker");
    Log::ExpectError("scene kitchen: Ann/Bob: Cook.hats: expected whole number, found \"many\"");
    Log::ExpectError("There is no Recipe called kitchen/Stew");
    Scenes::OpenFirst("kitchen");
    auto ann = World::Now().Find<Cook>();
    ASSERT_TRUE(ann);
    EXPECT_EQ(ann->hats, 3);
    EXPECT_EQ(ann->Object().Position(), Vec3(1, 2, 3));
    EXPECT_EQ(ann->recipe->title, "Soup");
    // The recipe names itself, and both must be one and the same asset, not a second one read from
    // the same data.
    EXPECT_EQ(ann->recipe->next, ann->recipe);
    EXPECT_EQ(ann->recipe->dish, ann->plate);
    EXPECT_EQ(ann->plate->Name(), "Plate");
    EXPECT_EQ(ann->helper->Object().Name(), "Bob");
    EXPECT_FALSE(ann->helper->IsOn());
    // What can't be read, or does not exist in this app, is left out.
    EXPECT_EQ(ann->helper->hats, 1);
    EXPECT_FALSE(ann->helper->recipe);
    // Only the Cook is there: the Baker was left out, without costing Bob his other component.
    EXPECT_EQ(ann->helper->Object().ComponentCount(), 1);
}

TEST_F(ContentTest, FindsAssetsByNameAndType) {
    Log::ExpectError("no colours");
    EXPECT_EQ(bundle->Find<Drawing>("menu")->colours, "rg");
    EXPECT_EQ(bundle->Find<Drawing>("menu"), bundle->Find("menu"));
    EXPECT_FALSE(bundle->Find<Recipe>("menu"));
    EXPECT_FALSE(bundle->Find<Drawing>("Soup"));
    EXPECT_FALSE(bundle->Find("blank"));
    // The scene is in the bundle, but it is no asset and is opened through Scenes instead.
    EXPECT_FALSE(bundle->Find("kitchen"));
    EXPECT_FALSE(Assets::Find<Drawing>("menu"));  // not built in
}

TEST_F(ContentTest, WhatWasTakenOutlivesTheBundle) {
    auto soup = bundle->Find<Recipe>("Soup");
    Ref<SceneObject> plate = bundle->Find<Template>("Plate")->Object();
    bundle->Unload();
    // A second Unload must do no harm.
    bundle->Unload();
    EXPECT_FALSE(bundle->Find("Soup"));
    EXPECT_FALSE(Scenes::Has("kitchen"));
    FreeUnusedTemplates();
    // The template is still referred to, by the recipe and by the test, so freeing the unused ones
    // has to spare it.
    EXPECT_EQ(soup->dish, plate);
    EXPECT_EQ(Copy(*plate).Name(), "Plate");

    auto again = Library::Now().Open("kitchen", BundleFile::Read(Kitchen()));
    EXPECT_NE(again->Find<Recipe>("Soup"), soup);
    // Kept only to compare addresses: after the template is freed, this pointer must not be
    // followed.
    auto* gone = plate.Get();
    plate = nullptr;
    Forget(*soup);
    FreeUnusedTemplates();
    for (auto& cook : World::Now().FindInMemory<Cook>()) EXPECT_NE(cook->plate.Get(), gone);
}

TEST(Layers, NamesGetNumbersAndGiveThemBack) {
    EXPECT_EQ(Layers::Find("Balls"), -1);
    int balls = Layers::Use("Balls");
    EXPECT_EQ(Layers::Find("Balls"), balls);
    EXPECT_EQ(Layers::Use("Interface"), 5);
    struct Ball : Component {};
    auto& ball = SceneObject::Create("Ball");
    ball.Add<Ball>();
    // An object in the layer keeps its number taken, while the 60 names below compete for the
    // others.
    ball.SetLayer(balls);
    // More names than there are layers: those that no object has any more are used anew, the oldest first.
    for (int i = 0; i < 60; ++i) {
        int number = Layers::Use("Game " + std::to_string(i));
        EXPECT_TRUE(number != balls && number != 0 && number != 2 && number != 5 && number < 31) << number;
    }
    EXPECT_EQ(Layers::Find("Balls"), balls);
    // With numbers below 31 only, 60 names can't all keep one: an early name has lost its number,
    // and the latest still has it.
    EXPECT_EQ(Layers::Find("Game 1"), -1);
    EXPECT_GE(Layers::Find("Game 59"), 0);

    LayerMask mask;
    KindOf<LayerMask>().Read(Json::parse(R"({"allBut": ["Balls"]})"), &mask, Reader());
    EXPECT_TRUE(mask.Has(0) && !mask.Has(balls));
    World::Now().CloseAll();
    ProcessWideValues::EmptyAll();
}

TEST_F(ContentTest, ADamagedBundleIsRefused) {
    Log::ExpectError("damaged");
    auto whole = Kitchen();
    EXPECT_THROW(BundleFile::Read(""), ReadError);
    for (std::size_t length : {std::size_t(7), std::size_t(20), whole.size() - 1})
        EXPECT_THROW(BundleFile::Read(whole.substr(0, length)), ReadError) << length;
    // Damage inside a thing costs that thing.
    auto spoilt = whole;
    // Changes 50 bytes near the end but leaves the last 10 alone, so the bundle as a whole can
    // still be read and only things in it are lost.
    for (std::size_t i = whole.size() - 60; i < whole.size() - 10; ++i) spoilt[i] ^= 0x5a;
    bundle = Library::Now().Open("kitchen", BundleFile::Read(spoilt));
    Scenes::OpenFirst("kitchen");
    EXPECT_FALSE(World::Now().Find<Cook>());
}

TEST_F(ContentTest, NoDamageEndsTheApp) {
    auto whole = Kitchen();
    // A fixed seed gives the same damage in each run, so a failure can be repeated.
    std::minstd_rand dice(7);
    for (int round = 0; round < 300; ++round) {
        auto spoilt = whole;
        for (int bytes = 1 + int(dice() % 4); bytes > 0; --bytes) spoilt[dice() % spoilt.size()] = char(dice());
        // Damage may be refused with a ReadError or cost only some things. Any other exception
        // leaves the loop and fails the test.
        try {
            auto opened = Library::Now().Open("kitchen", BundleFile::Read(spoilt));
            Scenes::OpenFirst("kitchen");
            opened->Unload();
        } catch (const ReadError&) {
        }
        // Which errors are logged depends on the damage, so they are taken away after each round
        // instead of being expected one by one.
        Log::TakeErrors();
    }
}

}
}
