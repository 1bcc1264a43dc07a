/*
 * Checks flat characters first as plain values, read from description texts and layer tables, and
 * then as pictures. FlatHeadTest starts a Machine on the real content, copies a painter from its
 * template and moves everything on by counted frames. Requests to the painter are answered through
 * callbacks, which add a mark to a story, so one string shows both the order of the answers and
 * which of them never came.
 */
#include <gtest/gtest.h>

#include "avatars/flat/CharacterController.h"
#include "avatars/flat/CharacterLayers.h"
#include "engine/content/Assets.h"
#include "engine/frame/Machine.h"
#include "engine/log/Errors.h"
#include "engine/object/World.h"
#include "engine/scenes/Scenes.h"

using namespace Engine;
using namespace Kelvex::GamesFramework::Characters;

TEST(FlatAvatarTest, IsReadFromItsTexts) {
    // A head number is brought into the range of the gender: 4 becomes 14 for female, 14 becomes 4
    // for male and 21 becomes 11, while a missing or unreadable one gives 11 or 1. A missing hair
    // colour is blonde, but an unreadable one is 0. Hair id 9 gives the short cut 12 even where
    // the text asks for long hair.
    struct Case {
        const char *head, *body;
        bool longHair;
        Gender gender;
        int skin, shape;
        HairStyle style;
        int cut, colour;
    };
    constexpr int white = 0xFBE9DD, blonde = 0xE2AE36;
    for (auto& c : {
             Case{"2=f,skincolour=0xDDBB9D,zentu_head_shape_id=4", "", true, Gender::Female, 0xDDBB9D, 14, HairStyle::Long, 8, blonde},
             {"", "", true, Gender::Male, white, 1, HairStyle::Short, 1, blonde},
             {"2:f,zentu_head_shape_id:21,haircolour:0xgold", "", true, Gender::Female, white, 11, HairStyle::Long, 8, 0},
             {"2=m=f,zentu_hair_length=Short,zentu_head_shape_id=x,nothing", "", true, Gender::Male, white, 1, HairStyle::Long, 1, blonde},
             {"2=m,zentu_hair_id=9,zentu_hair_length=long,zentu_head_shape_id=14,haircolour=0x27211D", "", false, Gender::Male, white, 4, HairStyle::Short, 12, 0x27211D},
             {"2=f,zentu_hair_id=9,skincolour=0x 123456", "zentu_headwear=3", true, Gender::Female, 0x123456, 11, HairStyle::Short, 12, blonde}}) {
        auto skin = Avatar(c.head, c.body, false, c.longHair).Skin;
        EXPECT_TRUE(skin.Gender() == c.gender && int(skin.Colour) == c.skin && skin.HeadShape() == c.shape) << c.head;
        // Hair takes the colour before the cut, the other way round from Case.
        EXPECT_EQ(skin.Hair, (Hair{c.style, c.colour, c.cut})) << c.head;
    }
    // These rounds check relations and not fixed values: heads above NUM_HEADS go with female and
    // with nobody else, and the hair id stays from 1 to 6.
    for (int i = 0; i < 50; ++i) {
        auto skin = Avatar("", "", true, true).Skin;
        EXPECT_EQ(skin.HeadShape() > CharacterSkin::NUM_HEADS, skin.Gender() == Gender::Female);
        EXPECT_TRUE(!skin.HeadFrontPostfix().empty() && skin.Hair.Id >= 1 && skin.Hair.Id <= 6);
    }
}

TEST(FlatAvatarTest, LayersLieWhereTheSolidModelTakesThem) {
    auto tops = ClothesLayer::Layers().at(ClothesSubcategory::Tops);
    EXPECT_EQ(tops.Front.Position, Vec2(83, 653));
    // Each order is doubled to make room for two neighbouring places. Order 3 takes 6 and 7 and
    // order 4 begins at 8, so the upper place of the tops must still lie below the jackets.
    EXPECT_LT(2 * tops.Front.LayerOrder + 1, 2 * ClothesLayer::Layers().at(ClothesSubcategory::Jackets).Front.LayerOrder);
    auto& layers = SkinLayer::Layers();
    EXPECT_EQ(layers.size(), 36u);
    CharacterSkin large(SkinColour::White, Gender::Male, 5, FaceExpression::Happy, {});
    // HairCategory turns the general category into the one for this head shape, and that one is
    // looked up in the table.
    EXPECT_EQ(layers.at(large.HairCategory(SkinCategory::HairShortFrontMask)).Position, Vec2(280, 884));
    // These counts cover the whole table, so adding a layer or changing its flags means changing
    // them as well.
    EXPECT_EQ(std::count_if(layers.begin(), layers.end(), [](auto& l) { return l.second.IsFlipped; }), 9);
    EXPECT_EQ(std::count_if(layers.begin(), layers.end(), [](auto& l) { return l.second.IsHairMask; }), 16);
}

namespace {

/// A scene with the real pictures and who draws them.
struct FlatHeadTest : testing::Test {
    // Members are destroyed in reverse order, so the reference to the painter goes before the
    // machine does.
    std::unique_ptr<Machine> machine;
    Ref<AvatarSkinRender> painter;

    void SetUp() override {
        // The machine is given this scene by name as its first, so the scene is provided before
        // the machine is made.
        Scenes::Provide("empty", [] { return std::vector<std::unique_ptr<SceneObject>>(); });
        machine = std::make_unique<Machine>(Engine::Setup{.firstScene = "empty", .contentFolder = Assets::BesideProgram(), .dataFolder = testing::TempDir() + "/flat-test", .driven = true});
        Wait(1);
        painter = Copy(*Assets::FindTemplate("characters/HeadPainter")).Find<AvatarSkinRender>();
    }
    // A frame lasts 1/30 of a second, so 0.2 seconds are 6 frames and half a second is 15.
    void Wait(int frames) {
        while (frames-- > 0) machine->Frame(1.0 / 30);
    }
    /// How much of a picture is opaque.
    static float Filled(const Texture& texture) {
        auto seen = texture.Read();
        int opaque = 0;
        for (int y = 0; y < seen.Size().y; ++y)
            for (int x = 0; x < seen.Size().x; ++x) opaque += seen.At(x, y).a > 0.5f;
        // In a picture of 160 by 160, 10240 opaque pixels out of 25600 give 0.4, the limit used
        // for a drawn head.
        return float(opaque) / float(seen.Size().x * seen.Size().y);
    }
};

}

TEST_F(FlatHeadTest, HeadsComeBeforeWholeCharactersAndNothingHoldsUpTheQueue) {
    std::string story;
    std::vector<AssetRef<Texture>> pictures;
    auto taker = [&](char mark) {
        // The mark is captured by value because it is gone when taker returns, while story and
        // pictures live as long as the test.
        return AvatarSkinRender::OnTexture([&, mark](AssetRef<Texture> picture) { story += mark, pictures.push_back(picture); });
    };
    auto skin = std::make_shared<CharacterSkin>(SkinColour::White, Gender::Male, 1, FaceExpression::Happy, Hair{});
    auto clothes = std::make_shared<CharacterClothes>();
    clothes->Clothes.insert({ClothesCategory::Top, ClothesSubcategory::Tops, 12, false, false, ClothesItemSides::FrontAndBack});
    auto& character = SceneObject::Create("Character").Add<CharacterController>();
    // There are no bodies and no clothes.
    Log::ExpectError("Failed to lookup ");
    Log::ExpectError("Failed to download ");
    for (char mark : {'a', 'b'}) painter->RenderTexture(character, clothes, skin, AvatarQuality::High, nullptr, wholeCharacterBox, taker(mark));
    painter->RenderHeadTexture(Avatar("zentu_hair_id=7", "", false, true), taker('h'));
    painter->RenderHeadTexture(Avatar("zentu_head_shape_id=3", "", false, true), taker('n'));
    Wait(10);
    // Both whole characters were asked for first, yet the heads overtake them, and within each
    // kind the order of asking is kept. The pictures lie in the same order, so 0 and 1 are the
    // heads and 2 and 3 the characters.
    EXPECT_EQ(story, "hnab");
    ASSERT_EQ(pictures.size(), 4u);
    EXPECT_GT(Filled(*pictures[0]), 0.4f);
    // The callback comes even for a head that cannot be drawn, with a fully transparent picture,
    // and so the requests behind it get their turn.
    EXPECT_EQ(Filled(*pictures[1]), 0) << "a head that the app has no picture of";
    EXPECT_EQ(pictures[2], pictures[3]) << "one character, one texture";
    EXPECT_EQ(pictures[0]->Size(), Int2(160));
    // Switched off in the middle, it goes on later.
    painter->RenderHeadTexture(Avatar("", "", false, true), taker('o'));
    World::Now().RunFrames();
    painter->Object().SetActive(false);
    Wait(2);
    painter->Object().SetActive(true);
    Wait(2);
    EXPECT_EQ(story, "hnabo");
    Log::ExpectError("Cannot Render head textures after textures have been unloaded");
    // From here on a request is refused with an error and its callback is not called, so a caller
    // must not wait for it.
    painter->UnloadTextures();
    painter->RenderHeadTexture(Avatar("", "", false, true), taker('x'));
    Wait(2);
    EXPECT_EQ(story, "hnabo");
}

TEST_F(FlatHeadTest, TheSolidModelShowsTheCharactersPictureOnBodyAndHair) {
    auto view = Copy(*Assets::FindTemplate("characters/SolidModel")).Find<CharacterView>();
    Wait(2);
    ASSERT_TRUE(view && view->Hair && view->Animator);
    EXPECT_FALSE(view->Animator->IsOn());
    auto above = view->Object().Below("Head");
    // Each bone has to be a direct child of the one before, beginning at the head. The assertion
    // stops the test before a missing bone is used as the next parent.
    for (auto bone : {"hairRoot", "hairBase", "hairMid1", "hairMid2", "hairEnd"}) {
        auto next = view->Object().Below(bone);
        ASSERT_TRUE(next && next->Parent() == above) << bone;
        above = next;
    }
    // Only the handle is compared below, so the size and content of this texture do not matter.
    AssetRef<Texture> picture = LiveTexture::Make(Int2(8));
    view->SetCharacterTexture(picture);
    for (auto part : {"avatarGirl_GEO", "avatarGirl_hair_GEO"}) {
        auto mesh = view->Object().Below(part)->Find<MeshRenderer>();
        for (int slot = 0; slot < mesh->DrawnMesh()->SlotCount(); ++slot) EXPECT_EQ(mesh->OwnMaterial(slot).MainTexture(), picture) << part;
    }
}

TEST_F(FlatHeadTest, FacesChangeOverTheOneInBetween) {
    auto& character = SceneObject::Create("Character").Add<CharacterController>();
    auto skin = std::make_shared<CharacterSkin>(SkinColour::White, Gender::Male, 1, FaceExpression::Happy, Hair{});
    // The controller shares this skin with the test, so the expression can be read from the skin
    // while the controller changes it.
    character.SetCharacterSkin(std::make_unique<CharacterSkinController>(character, *painter, skin));
    using enum FaceExpression;
    auto faceAfter = [&](int frames) { return Wait(frames), skin->Expression; };
    // Counted from here, the face is still Happy after 2 frames, GrumpyNeutral after 4 and Grumpy
    // after 8. It stays so at frame 33, is HappyNeutral at 37 and Happy again at 41.
    character.CharacterSkin()->MorphFaceExpression({Happy, Grumpy, Happy}, 0.2f, 1);
    EXPECT_EQ(faceAfter(2), Happy);
    EXPECT_EQ(faceAfter(2), GrumpyNeutral);
    EXPECT_EQ(faceAfter(4), Grumpy);
    EXPECT_EQ(faceAfter(25), Grumpy);
    EXPECT_EQ(faceAfter(4), HappyNeutral);
    EXPECT_EQ(faceAfter(4), Happy);
    // After 13 frames, about 0.43 seconds, the half second has not passed and the face is
    // unchanged. After 17, about 0.57 seconds, it is Neutral.
    character.CharacterSkin()->MorphFaceExpression({Neutral}, 0.2f, 0.5f);
    EXPECT_EQ(faceAfter(13), Happy);
    EXPECT_EQ(faceAfter(4), Neutral);
}
