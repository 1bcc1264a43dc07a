#include <gtest/gtest.h>

#include <fstream>

#include "avatars/catalogue/AvatarAssetBundleLoader.h"
#include "avatars/editor/AvatarColourPicker.h"
#include "avatars/editor/AvatarServerController.h"
#include "avatars/gifts/GiftingManager.h"
#include "avatars/look/AvatarEyesRig.h"
#include "avatars/look/PlacedAvatar.h"
#include "avatars/portraits/AvatarThumbnailsRig.h"
#include "engine/content/Assets.h"
#include "engine/drawing/LiveTexture.h"
#include "engine/frame/Machine.h"
#include "engine/maths/Colours.h"
#include "engine/object/World.h"
#include "engine/scenes/Scenes.h"
#include "online/records/AvatarDefaultModels.h"
#include "school/Looks.h"

using namespace Engine;
using namespace Kelvex::Avatar3D;
using Kelvex::Gifting::GiftingManager;

namespace {

/// The real catalogue, and a scene to stand in.
struct AvatarsTest : testing::Test {
    std::unique_ptr<Machine> machine;
    AssetRef<AvatarItemsCollection> catalogue;

    void SetUp() override {
        Scenes::Provide("empty", [] { return std::vector<std::unique_ptr<SceneObject>>(); });
        machine = std::make_unique<Machine>(Engine::Setup{
            .firstScene = "empty", .contentFolder = Assets::BesideProgram(), .dataFolder = testing::TempDir() + "/avatars-test", .driven = true});
        machine->Frame(1.0 / 30);
        catalogue = AvatarAssetBundleLoader::Instance()->Collection;
        ASSERT_TRUE(catalogue);
    }
    void Wait(int frames) { while (frames-- > 0) machine->Frame(1.0 / 30); }

    AvatarVisualiser& Child() { return *Copy(*catalogue->body).Find<AvatarVisualiser>(); }
    static AvatarModel Wearing(std::vector<std::pair<std::string, std::string>> things) {
        AvatarModel model;
        model.features.emplace();
        for (auto& [category, code] : things) (*model.features)[category] = {code, {"FFFFFF", "FFFFFF"}};
        return model;
    }
    /// What is to be seen of a category.
    static std::string Seen(const AvatarVisualiser& child, AvatarItemCategory category) {
        auto* worn = child.AvatarItemReferences().Find(category);
        return worn && worn->instance ? worn->shown->Name() : "";
    }
};

}

TEST_F(AvatarsTest, ShopPresetsAndCatalogueKnowTheSameThingsAndColours) {
    auto colours = catalogue->body->Find<AvatarVisualiser>()->DefaultColours();
    for (auto& garment : School::Looks::Shop()) {
        auto item = catalogue->GetItem(garment.code);
        ASSERT_TRUE(item) << garment.code;
        EXPECT_EQ(AvatarHelperMethods::ConvertAvatarItemCategory(item->category), garment.category) << garment.code;
        AvatarFeature feature(garment.code, {garment.colour, garment.second});
        auto valid = feature;
        AvatarConfigurator::ValidateFeatureColours(item.get(), valid, colours);
        if (*garment.colour) EXPECT_EQ(valid.colours[0], feature.colours[0]) << garment.code;
        if (*garment.second) EXPECT_EQ(valid.colours[1], feature.colours[1]) << garment.code;
    }
    for (auto& item : catalogue->items) {
        EXPECT_TRUE(item->NoItemAsset() || School::Looks::Named(item->name)) << item->name << " can't be had";
        EXPECT_FALSE(item->DisplayName().empty()) << item->name;
    }
    auto presets = Assets::Find<AvatarDefaultModels>("Avatar Default Models")->presets;
    EXPECT_GE(presets.size(), 12u);
    for (auto& preset : presets) {
        auto valid = AvatarConfigurator::ValidateAvatarModel(preset, *catalogue, colours);
        for (auto& [category, feature] : *valid.features) {
            ASSERT_TRUE(catalogue->GetItem(feature.code)) << feature.code;
            if (auto* before = preset.features->Find(category)) EXPECT_EQ(feature.colours, before->colours) << feature.code;
        }
    }
}

TEST_F(AvatarsTest, ModelsAreMadeSound) {
    auto colours = catalogue->body->Find<AvatarVisualiser>()->DefaultColours();
    auto model = Wearing({{"Hair", "Bob"}, {"Wig", "Afro"}, {"One", "Star Top"}, {"Two", "Bee Top"}, {"Feet", "Trainers"}});
    (*model.features)["Hair"].colours = {"2b1b12"};
    (*model.features)["Feet"].colours = {"no colour", "3CC47C"};
    auto valid = AvatarConfigurator::ValidateAvatarModel(model, *catalogue, colours);
    ASSERT_EQ(valid.features->size(), 3u);
    EXPECT_EQ(valid.features->Find("Hair")->colours[0], "2b1b12");
    EXPECT_EQ(valid.features->Find("Feet")->colours, (std::vector<std::string>{"FFFFFF", "3CC47C"}));
    EXPECT_EQ(valid.features->Find("Outfits")->code, "No Outfit");
    EXPECT_EQ(AvatarConfigurator::ValidateAvatarModel({}, *catalogue, colours).features->size(), 1u);
}

TEST_F(AvatarsTest, ThingsThatClashGiveWayAndComeBack) {
    using enum AvatarItemCategory;
    auto& child = Child();
    child.UpdateAvatarVisuals(Wearing({{"Hair", "Plaits"}, {"Tops", "Bee Top"}, {"Headwear", "Bobble Hat"}}));
    EXPECT_EQ(Seen(child, Hair), "HatHair");
    EXPECT_EQ(Seen(child, Headwear), "BobbleHat");
    EXPECT_EQ(Seen(child, Ears), "RoundEars") << "nobody is without a face";
    child.UpdateAvatarVisuals(Wearing({{"Hair", "Plaits"}, {"Tops", "Bee Top"}, {"Headwear", "Hair Bow"}, {"Outfits", "Dragon Suit"}}));
    EXPECT_EQ(Seen(child, Hair), "PlaitsCut");
    EXPECT_EQ(Seen(child, Tops), "");
    EXPECT_EQ(Seen(child, Outfits), "Suit");
    // A new top takes the outfit off, new hair does not.
    auto dressed = child.CurrentModel();
    child.UpdateAvatarVisuals(dressed, catalogue->GetItem("Bob").get());
    EXPECT_EQ(Seen(child, Outfits), "Suit");
    child.UpdateAvatarVisuals(dressed, catalogue->GetItem("Bee Top").get());
    EXPECT_EQ(Seen(child, Outfits), "");
    EXPECT_EQ(Seen(child, Tops), "BeeTopLook");
    EXPECT_EQ(child.CurrentModel().features->Find("Outfits")->code, "No Outfit");
}

TEST_F(AvatarsTest, PlacedAvatarsUseTheScenesSeatAndStandUpFromIt) {
    auto& placed = SceneObject::Create("Rival").Add<PlacedAvatar>();
    placed.pose = AvatarPose::Sit;
    placed.mood = AvatarMood::Cheer;
    Wait(5);
    ASSERT_TRUE(placed.Avatar());
    auto animator = placed.Avatar()->Object().Find<Animator>();
    EXPECT_TRUE(animator->IsIn("Sit") && animator->IsIn("Cheer", 1));
    EXPECT_FALSE(placed.Avatar()->Object().FindBelow<Wheelchair>()) << "on the seat, not in a wheelchair";
    placed.pose = AvatarPose::Run;
    placed.mood = AvatarMood::Calm;
    Wait(3);
    EXPECT_TRUE(animator->IsIn("Run") && animator->IsIn("Calm", 1));
    EXPECT_FALSE(placed.Avatar()->HasWheelchair());
    placed.pose = AvatarPose::Stand;
    placed.mood = AvatarMood::Cheer;
    for (int i = 0; i < 4; ++i) {
        Wait(i ? 1 : 10);
        EXPECT_TRUE(animator->IsIn("Hop")) << "it goes on cheering";
    }
}

TEST_F(AvatarsTest, ChangingClothesAgainAndAgainTakesNoMemory) {
    auto& child = Child();
    auto pages = [] {
        long all = 0, used = 0;
        std::ifstream("/proc/self/statm") >> all >> used;
        return double(used);
    };
    double early = 0;
    const char* hats[] = {"Cap", "Crown", "Cat Ears", "No Headwear"};
    for (int i = 0; i < 200; ++i) {
        child.UpdateAvatarVisuals(Wearing({{"Headwear", hats[i % 4]},
                                           {"Hair", i % 3 ? "Plaits" : "Afro"},
                                           {i % 5 ? "Tops" : "Outfits", i % 5 ? "Bee Top" : "Dragon Suit"}}));
        Wait(1);
        if (i == 20) early = pages();
    }
    EXPECT_LT(pages(), early * 1.02);
}

TEST_F(AvatarsTest, PortraitsAreTheSameByDayAndByNight) {
    auto rig = AvatarThumbnailsRig::OfScene();
    ASSERT_TRUE(rig);
    auto& sky = SceneObject::Create("Sky").Add<Sky>();
    std::vector<std::vector<std::uint8_t>> pictures;
    for (auto mood : {Mood::Day, Mood::Night}) {
        sky.mood = mood;
        AssetRef<Sprite> face;
        rig->GetPortrait({}, 7, [&](AssetRef<Sprite> sprite) { face = sprite; });
        Wait(8);
        ASSERT_TRUE(face);
        auto picture = face->texture->Read();
        EXPECT_EQ(picture.At(2, 250).a, 0);
        EXPECT_EQ(picture.At(128, 128).a, 1);
        pictures.push_back(picture.EncodePng());
    }
    EXPECT_EQ(pictures[0], pictures[1]);
}

TEST_F(AvatarsTest, NewerRequestsOfACellReplaceOlderOnes) {
    auto rig = AvatarThumbnailsRig::OfScene();
    auto& cell = SceneObject::Create("Cell").Add<AvatarServerController>();
    std::vector<std::string> told;
    auto ask = [&](const char* name, Component* by) {
        rig->GetPortrait({}, 1, [&told, name](AssetRef<Sprite>) { told.push_back(name); }, by);
    };
    ask("first", nullptr);
    ask("old", &cell);
    ask("new", &cell);
    Wait(15);
    // The first one of a burst comes twice.
    EXPECT_EQ(told, (std::vector<std::string>{"first", "first", "new"}));
}

TEST_F(AvatarsTest, OnlyOneGiftIsChosenAtATime) {
    using Kelvex::Core::RewardArea;
    EXPECT_FALSE(GiftingManager::HasGiftingContext());
    GiftingManager::StartGifting(RewardArea::House, {.friend_id = 5});
    GiftingManager::StartGifting(RewardArea::Avatar, {.friend_id = 6});
    EXPECT_EQ(GiftingManager::Context()->friendship.friend_id, 6);
    GiftingManager::ClearGiftingContext();
    EXPECT_FALSE(GiftingManager::HasGiftingContext());
}
