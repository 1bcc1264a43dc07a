/*
 * Tests avatars from the catalogue's data to finished portraits, with the real content. The
 * fixture runs a Machine by hand in an empty scene, so time passes only when a test calls Wait, at
 * a thirtieth of a second for each frame. Tests of clothes dress a copy of the catalogue's body
 * with a model from Wearing and read back what is worn with Seen. Tests of portraits ask the
 * scene's rig and wait for its callbacks, which come while frames run.
 */
#include <gtest/gtest.h>
#include <malloc.h>

#include <filesystem>
#include <fstream>

#include "avatars/catalogue/AvatarAssetBundleLoader.h"
#include "avatars/editor/AvatarColourPicker.h"
#include "avatars/editor/AvatarServerController.h"
#include "avatars/gifts/GiftingManager.h"
#include "avatars/look/AvatarEyesRig.h"
#include "avatars/look/AvatarLimbs.h"
#include "avatars/look/BodypartAnimation.h"
#include "avatars/look/PlacedAvatar.h"
#include "avatars/portraits/AvatarRig.h"
#include "avatars/portraits/AvatarThumbnailsRig.h"
#include "engine/camera/Camera.h"
#include "engine/content/Assets.h"
#include "engine/drawing/LiveTexture.h"
#include "engine/frame/Machine.h"
#include "engine/log/Errors.h"
#include "engine/maths/Colours.h"
#include "engine/object/World.h"
#include "engine/scenes/Scenes.h"
#include "engine/time/Time.h"
#include "online/records/AvatarDefaultModels.h"
#include "online/records/IGameSession.h"
#include "school/Looks.h"

using namespace Engine;
using namespace Kelvex::Avatar3D;
using Kelvex::Gifting::GiftingManager;

/// There in builds that watch over memory, which keep their own accounts.
extern "C" [[gnu::weak]] std::size_t __sanitizer_get_current_allocated_bytes();

namespace {

/// What is allocated now. The process keeps more than that for later.
double BytesAlive() {
    // A weak function that nothing defines has a null address, so it has to be tested before it is
    // called.
    if (__sanitizer_get_current_allocated_bytes) return double(__sanitizer_get_current_allocated_bytes());
    auto heap = mallinfo2();
    // Large blocks are mapped by themselves and are missing from the first number; the second one
    // adds them.
    return double(heap.uordblks) + double(heap.hblkhd);
}

/// The real catalogue, and a scene to stand in.
struct AvatarsTest : testing::Test {
    // Declared before the catalogue and so destroyed after it: the reference to the content is let
    // go while the machine still stands.
    std::unique_ptr<Machine> machine;
    AssetRef<AvatarItemsCollection> catalogue;

    void SetUp() override {
        // The scene has to be known by name before a machine is made that begins with it.
        Scenes::Provide("empty", [] { return std::vector<std::unique_ptr<SceneObject>>(); });
        machine = std::make_unique<Machine>(Engine::Setup{
            .firstScene = "empty", .contentFolder = Assets::BesideProgram(), .dataFolder = testing::TempDir() + "/avatars-test", .driven = true});
        machine->Frame(1.0 / 30);
        catalogue = AvatarAssetBundleLoader::Instance()->Collection;
        // When this fails, the body of the test isn't run, so tests may use the catalogue without
        // asking again.
        ASSERT_TRUE(catalogue);
    }
    // Wait(30) is one second of the machine's time, and Wait(15) half a second.
    void Wait(int frames) { while (frames-- > 0) machine->Frame(1.0 / 30); }

    // Makes a new avatar at each call, so a test keeps the reference instead of calling again for
    // the same one.
    AvatarVisualiser& Child() { return *Copy(*catalogue->body).Find<AvatarVisualiser>(); }
    // Pairs of category and code, each with two white colours. The features are there even when
    // the list is empty, which is not the same as a model without features.
    static AvatarModel Wearing(std::vector<std::pair<std::string, std::string>> things) {
        AvatarModel model;
        model.features.emplace();
        for (auto& [category, code] : things) (*model.features)[category] = {code, {"FFFFFF", "FFFFFF"}};
        return model;
    }
    /// What is to be seen of a category.
    static std::string Seen(const AvatarVisualiser& child, AvatarItemCategory category) {
        // Gives the name of the look that is drawn, not of the item: "Plaits" may be seen as
        // "PlaitsHatHair". Nothing worn, or an item without an instance, gives an empty text.
        auto* worn = child.AvatarItemReferences().Find(category);
        return worn && worn->instance ? worn->shown->Name() : "";
    }
};

}

// Compares three sources that have to agree: the shop, the catalogue and the presets. Colours are
// checked by validating a copy, which changes colours that aren't allowed; a colour that comes
// back unchanged is a good one.
TEST_F(AvatarsTest, ShopPresetsAndCatalogueKnowTheSameThingsAndColours) {
    auto colours = catalogue->body->Find<AvatarVisualiser>()->DefaultColours();
    for (auto& garment : School::Looks::Shop()) {
        auto item = catalogue->GetItem(garment.code);
        ASSERT_TRUE(item) << garment.code;
        EXPECT_EQ(AvatarHelperMethods::ConvertAvatarItemCategory(item->category), garment.category) << garment.code;
        AvatarFeature feature(garment.code, {garment.colour, garment.second});
        auto valid = feature;
        AvatarConfigurator::ValidateFeatureColours(item.get(), valid, colours);
        // A garment may leave a colour empty, and then there is nothing to compare.
        if (!garment.colour.empty()) { EXPECT_EQ(valid.colours[0], feature.colours[0]) << garment.code; }
        if (!garment.second.empty()) { EXPECT_EQ(valid.colours[1], feature.colours[1]) << garment.code; }
    }
    for (auto& item : catalogue->items) {
        // Items that stand for wearing nothing need not be in the shop.
        EXPECT_TRUE(item->NoItemAsset() || School::Looks::Named(item->name)) << item->name << " can't be had";
        EXPECT_FALSE(item->DisplayName().empty()) << item->name;
    }
    auto presets = Assets::Find<AvatarDefaultModels>("Avatar Default Models")->avatarJSONPresets;
    EXPECT_GE(presets.size(), 12u);
    for (auto& [name, preset] : presets) {
        auto valid = AvatarConfigurator::ValidateAvatarModel(preset, *catalogue, colours);
        // Validation may add a category, as it does with "Outfits", so colours are compared only
        // where the preset had the category before.
        for (auto& [category, feature] : *valid.features) {
            ASSERT_TRUE(catalogue->GetItem(feature.code)) << feature.code;
            if (auto* before = preset.features->Find(category)) { EXPECT_EQ(feature.colours, before->colours) << feature.code; }
        }
    }
}

// Counts, for each pair of category and theme, how many things score low, middling and high, and
// wants at least two of each, so that a player can choose well or badly.
TEST_F(AvatarsTest, TheDressUpGameHasGoodAndBadThingsForEveryTheme) {
    auto colours = catalogue->body->Find<AvatarVisualiser>()->DefaultColours();
    std::map<std::pair<AvatarItemCategory, DressUpGameCategory>, std::array<int, 3>> found;
    for (auto& item : catalogue->BestDressedItems()) {
        // Scores below 4 go to place 0, those from 4 up to below 8 to place 1, and from 8 to place
        // 2. A hat with 9 for a theme raises the last count of that pair.
        for (auto& [theme, score] : item->themeScoreDict) ++found[{item->category, theme}][score >= 8 ? 2 : score >= 4 ? 1 : 0];
        for (auto* palette : {&item->restrictedPrimaryColourPalette, &item->restrictedSecondaryColourPalette})
            for (auto colour : *palette) {
                // The colour is put in both places, so colours of either palette have to pass as
                // primary and as secondary.
                AvatarFeature feature(item->name, {ToHex(colour), ToHex(colour)}), valid = feature;
                AvatarConfigurator::ValidateFeatureColours(item.get(), valid, colours);
                EXPECT_EQ(valid.colours, feature.colours) << item->name;
            }
    }
    // A pair gets an entry only when something has a score for it. The size therefore shows a
    // theme without things, which the loop over the counts would pass by.
    EXPECT_EQ(found.size(), 4u * 8) << "tops, bottoms, shoes and hats";
    for (auto& [which, counts] : found) EXPECT_GE(*std::ranges::min_element(counts), 2) << NameOf(which.first) << int(which.second);
}

// Uses an item made by hand for the conversions, then compares the sizes stored in the catalogue
// with newly calculated ones.
TEST_F(AvatarsTest, DesignersTextsBecomeScoresColoursAndSizes) {
    AvatarItemAsset cape;
    cape.name = "Cape";
    cape.dressUpClotheScores = {{DressUpGameCategory::Party, 9}, {DressUpGameCategory::Castle, 10}};
    // The three pieces test a leading hash, a blank after the comma, and a word that is no colour.
    // Two colours are left, and the second is 3CC47C.
    cape.restrictedPrimaryColours = "#F6455D, 3CC47C,blau";
    // Both conversions run twice, since a second run must not double what the first one made.
    for (int i = 0; i < 2; ++i) cape.DressUpClothingItemScoresToDicitonary(), cape.ConvertStringBlockToColourPalette();
    EXPECT_EQ(cape.themeScoreDict.size(), 2u);
    EXPECT_EQ(*cape.themeScoreDict.Find(DressUpGameCategory::Castle), 10);
    ASSERT_EQ(cape.restrictedPrimaryColourPalette.size(), 2u);
    EXPECT_EQ(ToHex(cape.restrictedPrimaryColourPalette[1]), "3CC47C");
    // Party now has two scores, 9 and 1, and that is refused with an exception instead of one of
    // them winning.
    cape.dressUpClotheScores.push_back({DressUpGameCategory::Party, 1});
    EXPECT_ANY_THROW(cape.DressUpClothingItemScoresToDicitonary());
    // The cape has no look, so there is no mesh to measure.
    EXPECT_EQ(cape.CalculateMeshSize(), 0);
    for (auto& hair : catalogue->GetItemsFromCategory("Hair"))
        EXPECT_NEAR(hair->meshSizeMultiplied, hair->CalculateMeshSize(), 1) << hair->name;
    EXPECT_TRUE(catalogue->GetItemsFromCategory("Wigs").empty());
}

// Gives the validation a model with unknown categories and broken colours and looks at what is
// left.
TEST_F(AvatarsTest, ModelsAreMadeSound) {
    auto colours = catalogue->body->Find<AvatarVisualiser>()->DefaultColours();
    auto model = Wearing({{"Hair", "Bob"}, {"Wig", "Afro"}, {"One", "Star Top"}, {"Two", "Bee Top"}, {"Feet", "Trainers"}});
    (*model.features)["Hair"].colours = {"2b1b12"};
    (*model.features)["Feet"].colours = {"no colour", "3CC47C"};
    auto valid = AvatarConfigurator::ValidateAvatarModel(model, *catalogue, colours);
    // Of five categories "Hair" and "Feet" stay, "Wig", "One" and "Two" go, and "Outfits" is
    // added: three in all.
    ASSERT_EQ(valid.features->size(), 3u);
    EXPECT_EQ(valid.features->Find("Hair")->colours[0], "2b1b12");
    // Only the unreadable colour turns white; the good one beside it keeps its place.
    EXPECT_EQ(valid.features->Find("Feet")->colours, (std::vector<std::string>{"FFFFFF", "3CC47C"}));
    EXPECT_EQ(valid.features->Find("Outfits")->code, "No Outfit");
    EXPECT_EQ(AvatarConfigurator::ValidateAvatarModel({}, *catalogue, colours).features->size(), 1u);
}

// Dresses one avatar several times over, so that each step also shows that the step before leaves
// nothing behind.
TEST_F(AvatarsTest, ThingsThatClashGiveWayAndComeBack) {
    using enum AvatarItemCategory;
    auto& child = Child();
    child.UpdateAvatarVisuals(Wearing({{"Hair", "Plaits"}, {"Tops", "Bee Top"}, {"Headwear", "Bobble Hat"}}));
    // Plaits have a second cut for hats that clash with them, and the bobble hat is one of those.
    EXPECT_EQ(Seen(child, Hair), "PlaitsHatHair");
    EXPECT_EQ(Seen(child, Headwear), "BobbleHat");
    EXPECT_EQ(Seen(child, Ears), "RoundEars") << "nobody is without a face";
    // What would vanish in large hair makes it flatter, and no other.
    for (auto hat : {"Cat Ears", "Bunny Ears", "Hair Bow"}) {
        child.UpdateAvatarVisuals(Wearing({{"Hair", "Afro"}, {"Headwear", hat}}));
        EXPECT_EQ(Seen(child, Hair), "AfroHatHair") << hat;
        child.UpdateAvatarVisuals(Wearing({{"Hair", "Long Hair"}, {"Headwear", hat}}));
        EXPECT_EQ(Seen(child, Hair), "LongCut") << hat;
    }
    child.UpdateAvatarVisuals(Wearing({{"Hair", "Plaits"}, {"Tops", "Bee Top"}, {"Headwear", "Hair Bow"}, {"Outfits", "Dragon Suit"}}));
    // The bow doesn't clash with plaits, so their usual cut is back after the bobble hat.
    EXPECT_EQ(Seen(child, Hair), "PlaitsCut");
    EXPECT_EQ(Seen(child, Tops), "");
    EXPECT_EQ(Seen(child, Outfits), "DragonSuit");
    // A new top takes the outfit off, new hair does not.
    auto dressed = child.CurrentModel();
    // Both calls start from the same model and differ only in the thing named as newly chosen.
    // That alone decides whether the suit stays on.
    child.UpdateAvatarVisuals(dressed, catalogue->GetItem("Bob").get());
    EXPECT_EQ(Seen(child, Outfits), "DragonSuit");
    child.UpdateAvatarVisuals(dressed, catalogue->GetItem("Bee Top").get());
    EXPECT_EQ(Seen(child, Outfits), "");
    EXPECT_EQ(Seen(child, Tops), "BeeTopLook");
    EXPECT_EQ(child.CurrentModel().features->Find("Outfits")->code, "No Outfit");
}

// Tries all pairs of hair and hat, and of top and outfit, without and with a wheelchair. What
// should be seen is worked out from the items themselves, so new content is tested without a
// change here.
TEST_F(AvatarsTest, EveryHatGoesWithEveryHairAndEveryOutfitOverEveryTop) {
    using enum AvatarItemCategory;
    auto& child = Child();
    for (const char* wheelchair : {"No Wheelchair", "wheelchair1"}) {
        for (auto& hair : catalogue->GetItemsFromCategory(Hair))
            for (auto& hat : catalogue->GetItemsFromCategory(Headwear)) {
                child.UpdateAvatarVisuals(Wearing({{"Hair", hair->name}, {"Headwear", hat->name}, {"Wheelchair", wheelchair}}));
                // Two things clash when their conflicts have at least one in common.
                bool isTight = hat->Conflicts() & hair->Conflicts();
                // Hair without a look shows nothing, whatever the hat. Hair that has a look and
                // clashes with a hat needs an alternate look, whose name is read here.
                auto cut = !hair->look ? "" : (isTight ? hair->look_alternate : hair->look)->Name();
                EXPECT_EQ(Seen(child, Hair), cut) << hat->name << " on " << hair->name;
                EXPECT_EQ(Seen(child, Headwear).empty(), hat->NoItemAsset()) << hat->name << " on " << hair->name;
            }
        // Frames run only after all pairs are checked: what was looked at above has to be right as
        // soon as UpdateAvatarVisuals returns.
        Wait(1);
        for (auto& top : catalogue->GetItemsFromCategory(Tops))
            for (auto& outfit : catalogue->GetItemsFromCategory(Outfits)) {
                child.UpdateAvatarVisuals(Wearing({{"Tops", top->name}, {"Outfits", outfit->name}, {"Wheelchair", wheelchair}}));
                EXPECT_EQ(Seen(child, Tops).empty(), !outfit->NoItemAsset()) << outfit->name << " over " << top->name;
                EXPECT_EQ(Seen(child, Outfits).empty(), outfit->NoItemAsset()) << outfit->name << " over " << top->name;
            }
        Wait(1);
    }
}

TEST_F(AvatarsTest, HatsSitCloserOnABaldHead) {
    using enum AvatarItemCategory;
    auto& child = Child();
    // Looks the hat up anew each time, as a change of clothes may make another instance. Its
    // parent is the socket it sits in.
    auto place = [&] { return child.AvatarItemReferences().Find(Headwear)->instance->Parent()->Name(); };
    child.UpdateAvatarVisuals(Wearing({{"Hair", "Bald"}, {"Headwear", "Cap"}}));
    EXPECT_EQ(place(), "CloseHatSocket");
    child.UpdateAvatarVisuals(Wearing({{"Hair", "Bob"}, {"Headwear", "Cap"}}));
    EXPECT_EQ(place(), "HatSocket");
}

// Follows the gaze through stopping, new eyes, focusing and blinking, first with eyes that turn or
// shrink as a whole, then with eyes whose parts move.
TEST_F(AvatarsTest, EyesLookAboutAndStayWhereTheyWereStopped) {
    auto& child = Child();
    child.UpdateAvatarVisuals(Wearing({{"Eyes", "Round Eyes"}}));
    auto rig = child.Object().Find<AvatarEyesRig>();
    Wait(15);
    // After half a second the eyes have to be on their way, or the check for standing still would
    // prove nothing.
    auto midway = rig->Look();
    EXPECT_NE(midway, Vec2(0));
    // Stop holds the gaze where it is, whereas Focused further down takes it back to the middle.
    rig->SetEyeMovementBehaviour(AvatarEyeMovementState::Stop);
    Wait(40);
    EXPECT_EQ(rig->Look(), midway);
    // New eyes look where the old ones did.
    child.UpdateAvatarVisuals(Wearing({{"Eyes", "Big Eyes"}}));
    EXPECT_NE(child.AvatarItemReferences().Find(AvatarItemCategory::Eyes)->instance->LocalRotation(), Quat(1, 0, 0, 0));
    rig->SetEyeMovementBehaviour(AvatarEyeMovementState::Focused);
    Wait(40);
    EXPECT_EQ(rig->Look(), Vec2(0));
    // Opened in the middle of a blink, they stay open.
    rig->SetBlinkingBehaviour(AvatarBlinkingState::Closed);
    auto& eyes = *child.AvatarItemReferences().Find(AvatarItemCategory::Eyes)->instance;
    // These eyes close by becoming flat. Opening them restores the full height at once, with no
    // frame between.
    EXPECT_LT(eyes.LocalScale().y, 0.5f);
    rig->SetBlinkingBehaviour(AvatarBlinkingState::Open);
    EXPECT_EQ(eyes.LocalScale().y, 1);
    // Eyes with whites keep their place: the irises move, and lids close over them.
    child.UpdateAvatarVisuals(Wearing({{"Eyes", "Bright Eyes"}}));
    // Fetched again after the change, since `eyes` belongs to the pair worn before.
    auto& bright = *child.AvatarItemReferences().Find(AvatarItemCategory::Eyes)->instance;
    rig->SetLook({0.2f, 0});
    EXPECT_GT(bright.Child("Open")->Child("Left")->Child("Iris")->LocalPosition().x, 0);
    EXPECT_EQ(bright.LocalRotation(), Quat(1, 0, 0, 0));
    rig->CloseEyes();
    EXPECT_TRUE(bright.Child("Closed")->IsActive() && !bright.Child("Open")->IsActive());
}

// Checks both ways for feet and hands: they go to a target while there is one, and leave it when
// it is switched off or taken away.
TEST_F(AvatarsTest, HandsAndFeetGoToTheirPlaces) {
    auto& child = Child();
    auto model = Wearing({{"Wheelchair", "wheelchair1"}});
    child.UpdateAvatarVisuals(model);
    Wait(20);
    // Reads the place anew at each call, so one name serves before and after the frames.
    auto at = [&](const char* limb) { return child.Object().Below(limb)->Position(); };
    auto rest = child.WheelchairScript()->rightFootObj;
    EXPECT_LT(glm::distance(at("RightFoot"), rest->Position()), 0.02f);
    rest->SetActive(false);
    // Where the foot is at the moment its rest goes. Twenty frames later it has to be more than
    // 0.005 away from there.
    auto free = at("RightFoot");
    Wait(20);
    EXPECT_GT(glm::distance(at("RightFoot"), free), 0.005f) << "it dangles again";

    auto& gift = SceneObject::Create("Gift");
    gift.SetPosition({0.1f, 0.35f, 0.18f});
    auto& hands = child.Object().Add<AvatarHandsIK>();
    hands.RightHandTarget = gift;
    Wait(3);
    EXPECT_LT(glm::distance(at("RightHand"), gift.Position()), 0.01f);
    // An empty target lets go of the hand, which has to move at least 0.05 away from the gift
    // within three frames.
    hands.RightHandTarget = nullptr;
    Wait(3);
    EXPECT_GT(glm::distance(at("RightHand"), gift.Position()), 0.05f);
}

// Dresses an avatar that has not been active yet, and switches it on only afterwards.
TEST_F(AvatarsTest, WhoIsDressedUnseenIsAllInPlaceAndSits) {
    auto& stage = SceneObject::Create("Stage");
    // The stage is switched off before the body is made below it, so that the body is inactive
    // from the start.
    stage.SetActive(false);
    auto& body = Copy(*catalogue->body, &stage);
    body.Find<Animator>()->machine = catalogue->avatarEditorController;
    auto child = body.Find<AvatarVisualiser>();
    child->UpdateAvatarVisuals(Wearing({{"Wheelchair", "wheelchair1"}}));
    // Checked while all is still switched off: hair must not wait for a frame to find its socket.
    EXPECT_EQ(child->AvatarItemReferences().Find(AvatarItemCategory::Hair)->instance->Parent()->Name(), "HairSocket");
    stage.SetActive(true);
    Wait(3);
    // The wheelchair was put on before the animator ran, and sitting has to follow from it all the
    // same.
    EXPECT_TRUE(body.Find<Animator>()->IsIn("Sit"));
}

TEST_F(AvatarsTest, TheBodyLeansAfterWhatTheArmsAreTooShortFor) {
    auto& child = Child();
    child.UpdateAvatarVisuals(Wearing({}));
    auto& hands = child.Object().Add<AvatarHandsIK>();
    // The handles lie 0.25 ahead, farther than the gift at 0.18 in HandsAndFeetGoToTheirPlaces,
    // and both hands have to get there at the same time.
    for (auto [target, x] : {std::pair{&hands.RightHandTarget, .1f}, {&hands.LeftHandTarget, -.1f}}) {
        auto& handle = SceneObject::Create("Handle");
        handle.SetPosition({x, 0.4f, 0.25f});
        *target = handle;
    }
    Wait(5);
    for (auto& [hand, target] : {std::pair{"RightHand", hands.RightHandTarget}, {"LeftHand", hands.LeftHandTarget}})
        EXPECT_LT(glm::distance(child.Object().Below(hand)->Position(), target->Position()), 0.02f) << hand;
}

// Moves the avatar sideways and measures two things on the right plait: how far its direction
// turns, and how near its end comes to the middle of the hair.
TEST_F(AvatarsTest, PlaitsSwingAndStayOutOfTheHead) {
    auto& child = Child();
    child.UpdateAvatarVisuals(Wearing({{"Hair", "Plaits"}}));
    Wait(30);
    auto& plait = *child.Object().Below("RightPlait");
    // The plait's own downward direction, seen in the world. Its length is 1, so distances between
    // two of them measure only the turn.
    auto way = [&] { return plait.Rotation() * Vec3(0, -1, 0); };
    auto hanging = way();
    // To the right: both lag behind, the right one until it meets the head.
    float farthest = 0, nearest = 1;
    for (int i = 0; i < 20; ++i) {
        // A tenth in each frame is a speed of 3 in a second, from 0 to 1.9.
        child.Object().SetPosition({0.1f * float(i), 0, 0});
        Wait(1);
        farthest = std::max(farthest, glm::distance(way(), hanging));
        // The point is given in the plait's own space, 0.29 down from its origin, and turned into
        // a place in the world.
        Vec3 tip = plait.PointToWorld({0, -0.29f, 0.016f}), middle = child.Object().Below("HairSocket")->Position();
        nearest = std::min(nearest, glm::distance(tip, middle));
    }
    EXPECT_GT(farthest, 0.05f);
    EXPECT_GT(nearest, 0.18f);
    // In a pause it keeps still in the middle of its swing.
    Time::SetScale(0);
    auto still = way();
    Wait(10);
    EXPECT_EQ(way(), still);
    // Time has to run again first: the three seconds that follow let the plait come to rest.
    Time::SetScale(1);
    Wait(90);
    EXPECT_LT(glm::distance(way(), hanging), 0.02f);
}

// Plays movements of single layers and asks after each step whether the layer is started or
// paused. Then it tests a call in the middle of an animation, and an animation that doesn't exist.
TEST_F(AvatarsTest, PartsOfTheBodyStopHalfWayUntilTheyAreSentBack) {
    using namespace Kelvex::GamesFramework::Characters;
    auto& child = Child();
    auto animator = child.Object().Find<Animator>();
    animator->machine = Assets::Find<StateMachine>("avatar-3d/Leaning");
    BodypartAnimationController body(*animator);
    // Brings the angle between -180 and 180, so that 359 becomes -1 and a head that looks ahead is
    // near 0 from both sides.
    auto turned = [&] { return std::remainder(child.Object().Below("Head")->LocalEuler().y, 360.0f); };
    // Errors that a test provokes are announced before the call that logs them.
    Log::ExpectError("Playing ToIdle animation too soon!");
    body.Animate(HeadAnimation::ToIdle);
    body.Animate(HeadAnimation::Right);
    Wait(5);
    EXPECT_TRUE(body.IsLayerStarted(AnimationLayer::Head) && !body.IsLayerPaused(AnimationLayer::Head));
    // The layer has been started, so this is ignored, and the head still ends at the angle of the
    // turn to the right.
    body.AnimateIfNotPausedOrStarted(AnimationLayer::Head, HeadAnimation::Left);
    Wait(40);
    EXPECT_TRUE(body.IsLayerPaused(AnimationLayer::Head));
    EXPECT_NEAR(turned(), 24, 4);
    // Sending the head back clears both states at once, while the movement itself takes more
    // frames.
    body.Animate(HeadAnimation::ToIdle);
    EXPECT_FALSE(body.IsLayerPaused(AnimationLayer::Head) || body.IsLayerStarted(AnimationLayer::Head));
    Wait(25);
    EXPECT_NEAR(turned(), 0, 1);

    int calls = 0;
    // After 13 frames, or 0.43 seconds, the function has not been called; after 18, or 0.6
    // seconds, it has been called exactly once.
    StartRoutine(child, AnimationUtil::RunDuringAnimationAtTime([&] { ++calls; }, animator, "head_w", 0.5f));
    Wait(13);
    EXPECT_EQ(calls, 0);
    Wait(5);
    EXPECT_EQ(calls, 1);
    Log::ExpectError("Animation length not found for tail_wag");
    body.Animate({AnimationLayer::Body, "tail_wag", 1});
    Wait(1);
    // A movement of unknown length doesn't leave its layer running: it counts as paused after one
    // frame.
    EXPECT_TRUE(body.IsLayerPaused(AnimationLayer::Body));
}

// Sends the documents to a folder of the test by changing HOME, takes one screenshot through a rig
// and reads the file back.
TEST_F(AvatarsTest, TheRigKeepsScreenshotsInTheDocuments) {
    auto home = testing::TempDir() + "/avatars-home";
    // Files of an earlier run would be looked at too, so the folder goes first.
    std::filesystem::remove_all(home);
    // Copied to a string, because the pointer from getenv may no longer hold after setenv.
    std::string before = std::getenv("HOME") ? std::getenv("HOME") : "";
    setenv("HOME", home.c_str(), 1);
    auto& rig = SceneObject::Create("Rig").Add<AvatarRig>();
    // The rig's camera is set by the name of its field through the type's description. The cast
    // has to name the field's exact type, a reference to an object and not to the camera itself.
    auto& type = *Type::Of(rig);
    auto& camera = SceneObject::Create("Camera", &rig.Object()).Add<Camera>();
    *static_cast<Ref<SceneObject>*>(type.FindField("rigCamera")->at(type.FromTracked(rig))) = camera.Object();
    rig.TakeScreenshot();
    // Comes ahead of the ASSERT, which leaves the test at once when it fails.
    setenv("HOME", before.c_str(), 1);
    auto folder = home + "/Documents/kelvex-screenshots";
    ASSERT_TRUE(std::filesystem::is_directory(folder));
    for (auto& file : std::filesystem::directory_iterator(folder)) {
        // "screenshot", the time to a thousandth of a second, and ".png".
        EXPECT_EQ(file.path().filename().string().size(), 31u);
        std::ifstream saved(file.path(), std::ios::binary);
        std::vector<std::uint8_t> bytes{std::istreambuf_iterator<char>(saved), {}};
        // The size that SaveScreenshot falls back on for a camera without a target.
        EXPECT_EQ(Picture::Decode(bytes).Size(), Int2(512));
    }
}

// Changes pose and mood as plain fields and gives the avatar a few frames to follow. The mood
// plays on the animator's layer 1 while the pose has layer 0.
TEST_F(AvatarsTest, PlacedAvatarsUseTheScenesSeatAndStandUpFromIt) {
    auto& placed = SceneObject::Create("Rival").Add<PlacedAvatar>();
    placed.seed = 0;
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
    // Standing and cheering together are a pose of their own, "Hop". It is looked for after 10,
    // 11, 12 and 13 frames, so that one which is left again at once is noticed.
    for (int i = 0; i < 4; ++i) {
        Wait(i ? 1 : 10);
        EXPECT_TRUE(animator->IsIn("Hop")) << "it goes on cheering";
    }
}

// Adds up the triangles of all drawn parts at the detail for a given height on the screen: first
// for the presets at two heights, then for each item of the catalogue on the first preset.
TEST_F(AvatarsTest, NobodyHasMoreTrianglesThanCheapPhonesDraw) {
    auto all = Assets::Find<AvatarDefaultModels>("Avatar Default Models");
    auto& child = Child();
    auto expectAtMost = [&](std::size_t most, float pixelsHigh, const AvatarModel& model, const std::string& who) {
        child.UpdateAvatarVisuals(model);
        std::size_t triangles = 0;
        std::string parts;
        for (auto& part : child.Object().FindAllBelow<MeshRenderer>())
            if (auto* mesh = part->DrawnMesh()) {
                // What is small on the screen is drawn more simply.
                auto size = part->WorldBounds().size;
                // At 180 pixels a part 0.2 large gives 180 * 0.2 / 60 = 0.6 and is drawn as if for
                // 108 pixels. From a third upwards it gets full detail, and very small parts get
                // no less than half.
                float fine = glm::clamp(pixelsHigh * std::max({size.x, size.y, size.z}) / 60, 0.5f, 1.0f);
                // Three corners make one triangle.
                auto own = mesh->AtDetail(pixelsHigh * fine).Data().triangles.size() / 3;
                triangles += own;
                // Kept only for the message, where it shows which part is the heavy one.
                parts += " " + part->Object().Name() + " " + std::to_string(own);
            }
        EXPECT_LE(triangles, most) << who << ":" << parts;
    };
    constexpr float inGames = 180, inTheStudio = 350;
    for (auto& [name, preset] : all->avatarJSONPresets) {
        auto& hair = preset.features->Find("Hair")->code;
        expectAtMost(5000, inGames, preset, hair);
        expectAtMost(12000, inTheStudio, preset, hair);
    }
    for (auto& item : catalogue->items) {
        // A copy of the preset, so that each item is tried on the same clothes and none piles up
        // on the one before.
        auto model = all->avatarJSONPresets[0].json;
        (*model.features)[NameOf(item->category)] = {item->name, {"FFFFFF", "FFFFFF"}};
        expectAtMost(5000, inGames, model, item->name);
    }
}

// Compares memory early and late in a long row of changes, then measures what four more avatars
// take.
TEST_F(AvatarsTest, ChangingClothesAgainAndAgainTakesNoMemory) {
    auto& child = Child();
    double early = 0;
    const char* hats[] = {"Cap", "Crown", "Cat Ears", "No Headwear"};
    for (int i = 0; i < 200; ++i) {
        // Hats repeat after 4 rounds, hair after 3 and outfits after 5, so the whole pattern
        // repeats after 60 and runs through more than three times.
        child.UpdateAvatarVisuals(Wearing({{"Headwear", hats[i % 4]},
                                           {"Hair", i % 3 ? "Plaits" : "Afro"},
                                           {i % 5 ? "Tops" : "Outfits", i % 5 ? "Bee Top" : "Dragon Suit"}}));
        Wait(1);
        // By round 20 each of these things has been worn, so what is loaded on first use is in the
        // number already.
        if (i == 20) early = BytesAlive();
    }
    EXPECT_LT(BytesAlive(), early * 1.02);

    double before = BytesAlive();
    // Each call of Child makes another avatar, and all four are still there when memory is
    // measured.
    for (int seed = 0; seed < 4; ++seed) Child().UpdateAvatarVisuals(*AvatarDefaultModels::ReturnRandomAvatarModelPreset(seed));
    Wait(5);
    std::printf("four avatars take %.1f MB\n", (BytesAlive() - before) / 1e6);
    EXPECT_LT(BytesAlive() - before, 40e6);
}

// Takes the same face under two skies and compares the encoded files byte by byte, which only
// works if the picture doesn't depend on the scene's light at all.
TEST_F(AvatarsTest, PortraitsAreTheSameByDayAndByNight) {
    auto rig = AvatarThumbnailsRig::OfScene();
    ASSERT_TRUE(rig);
    auto& sky = SceneObject::Create("Sky").Add<Sky>();
    std::vector<std::vector<std::uint8_t>> pictures;
    for (auto mood : {Mood::Day, Mood::Night}) {
        sky.mood = mood;
        AssetRef<Sprite> face;
        rig->GetPortrait({}, 7, [&](AssetRef<Sprite> sprite) { face = sprite; });
        // The callback writes to `face`, which lives for one round of the loop, so the pictures
        // have to be done within these frames.
        Wait(8);
        ASSERT_TRUE(face);
        auto picture = face->texture->Read();
        // A point at the edge has to be clear and the middle of the 256 wide picture solid, so two
        // empty pictures can't pass as equal.
        EXPECT_EQ(picture.At(2, 250).a, 0);
        EXPECT_EQ(picture.At(128, 128).a, 1);
        pictures.push_back(picture.EncodePng());
    }
    EXPECT_EQ(pictures[0], pictures[1]);
}

TEST_F(AvatarsTest, PortraitsCanBeTakenInTheScenesOwnLight) {
    auto rig = AvatarThumbnailsRig::OfScene();
    auto& type = *Type::Of(*rig);
    // The field is private, but the rig's description lists it, so it can be reached by name. The
    // reference changes the rig itself, between two pictures.
    auto& isFixed = *static_cast<bool*>(type.FindField("useFixedPortraitLighting")->at(type.FromTracked(*rig)));
    std::vector<Colour> cheeks;
    for (bool fixed : {true, false}) {
        isFixed = fixed;
        AssetRef<Sprite> face;
        rig->GetPortrait({}, 7, [&](AssetRef<Sprite> sprite) { face = sprite; });
        Wait(8);
        ASSERT_TRUE(face);
        cheeks.push_back(face->texture->Read().At(128, 128));
    }
    // The second colour is the one in the scene's light: it must not be dark, and it has to differ
    // from the one with fixed light.
    EXPECT_GT(cheeks[1].r, 0.2f);
    EXPECT_FALSE(cheeks[0] == cheeks[1]);
}

// Each callback adds its letter to one text, which then shows the order of the pictures and how
// often each came.
TEST_F(AvatarsTest, PortraitsGoOnAfterARigWasSwitchedOffAndWhateverGoesWrongWithOne) {
    auto rig = AvatarThumbnailsRig::OfScene();
    std::string told;
    // The letter is also the seed of the face, as a character turns into a number: 'a' is 97.
    auto ask = [&](char name) { rig->GetPortrait({}, name, [&told, name](AssetRef<Sprite>) { told += name; }); };
    ask('a');
    ask('b');
    rig->Object().SetActive(false);
    Wait(5);
    EXPECT_EQ(told, "");
    rig->Object().SetActive(true);
    Wait(10);
    // Both requests outlive the time switched off. The first of the burst comes twice, and then
    // the second once.
    EXPECT_EQ(told, "aab");
    Log::ExpectError("no room for a face");
    // An exception from a callback is logged, and the queue goes on. This request is the first of
    // its burst, so 'c' comes only once.
    rig->GetPortrait({}, 1, [](AssetRef<Sprite>) { throw std::runtime_error("no room for a face"); });
    ask('c');
    Wait(10);
    EXPECT_EQ(told, "aabc");
}

TEST_F(AvatarsTest, NewerRequestsOfACellReplaceOlderOnes) {
    auto rig = AvatarThumbnailsRig::OfScene();
    // Serves just as somebody who asks; the rig compares requesters and needs nothing else of the
    // cell.
    auto& cell = SceneObject::Create("Cell").Add<AvatarServerController>();
    std::vector<std::string> told;
    auto ask = [&](const char* name, Component* by) {
        rig->GetPortrait({}, 1, [&told, name](AssetRef<Sprite>) { told.push_back(name); }, by);
    };
    ask("first", nullptr);
    ask("old", &cell);
    ask("new", &cell);
    // Of the two requests by the cell only the newer is answered, while the one without a
    // requester is left alone.
    Wait(15);
    // The first one of a burst comes twice.
    EXPECT_EQ(told, (std::vector<std::string>{"first", "first", "new"}));
}

namespace {

/// The game that everybody in a room plays.
class PlayedGame : public Component, public Kelvex::GamesFramework::IGameSession {
public:
    // The getters hand out references to these, so a test begins another game by giving `token` a
    // new value.
    std::string id = "golf", token, service;
    const std::string& GameId() const override { return id; }
    const std::string& GameToken() const override { return token; }
    Kelvex::GamesFramework::Manager::Subject GameSubject() const override { return {}; }
    const std::string& GameServiceUrl() const override { return service; }
    DESCRIBE(PlayedGame, (Component))
};

}

// Compares the hair of nine presets at a time, joined to one text. Negative seeds follow the
// game's token, and positive ones don't.
TEST_F(AvatarsTest, ComputerOpponentsLookOtherwiseInTheNextGame) {
    auto hairs = [](int sign) {
        std::string all;
        for (int i = 1; i <= 9; ++i) all += AvatarDefaultModels::ReturnRandomAvatarModelPreset(sign * i)->features->Find("Hair")->code + " ";
        return all;
    };
    // Both are taken before there is a game, as a measure for what the game changes.
    auto alone = hairs(-1), people = hairs(1);
    auto& game = SceneObject::Create("Game").Add<PlayedGame>();
    game.token = "one";
    auto first = hairs(-1);
    // Within one game the same opponents keep their looks.
    EXPECT_EQ(hairs(-1), first);
    game.token = "two";
    EXPECT_NE(hairs(-1), first);
    EXPECT_NE(first, alone);
    EXPECT_EQ(hairs(1), people);
}

// A second start takes the place of the first without clearing it, so friend 6 is the one that
// counts and not friend 5.
TEST_F(AvatarsTest, OnlyOneGiftIsChosenAtATime) {
    using Kelvex::Core::RewardArea;
    EXPECT_FALSE(GiftingManager::HasGiftingContext());
    GiftingManager::StartGifting(RewardArea::House, {.friend_id = 5});
    GiftingManager::StartGifting(RewardArea::Avatar, {.friend_id = 6});
    EXPECT_EQ(GiftingManager::Context()->friendship.friend_id, 6);
    GiftingManager::ClearGiftingContext();
    EXPECT_FALSE(GiftingManager::HasGiftingContext());
}
