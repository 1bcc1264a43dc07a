#include "core/ui/Presenters.h"

#include "core/ui/ButtonObjects.h"
#include "core/ui/Cursors.h"
#include "core/ui/UIMeshRenderer.h"
#include "core/ui/WorldLook.h"
#include "engine/device/Device.h"
#include "engine/drawing/Drawing.h"
#include "engine/log/Errors.h"
#include "engine/ui/tests/UiFixture.h"

namespace {

using namespace Common::Components;

struct PresentersTest : UiTest {
    Camera& Eye() {
        auto& eye = SceneObject::Create("eye");
        eye.SetPosition({0, 0, -10});
        auto& camera = eye.Add<Camera>();
        camera.orthographic = true;
        return camera;
    }
    static AssetRef<Sprite> HalfOfAPicture() {
        Picture picture({100, 100}, {1, 1, 1, 1});
        for (int y = 0; y < 100; ++y)
            for (int x = 0; x < 50; ++x) picture.Set(x, y, {1, 1, 1, 0.5f});
        return std::make_shared<Sprite>(Texture::Make(picture));
    }
};

TEST_F(PresentersTest, PressesCountOnlyWhereAPictureIsOpaque) {
    auto& rect = Element("button", *canvas, {200, 200});
    rect.Object().Add<Image>().SetSprite(HalfOfAPicture());
    rect.Object().Add<Kelvex::Utils::ButtonWithAlpha>();
    int clicks = 0;
    rect.Object().Add<Button>().onClick.Add([&] { ++clicks; });
    Frame();
    Tap({600, 360});
    EXPECT_EQ(clicks, 0);
    Tap({680, 360});
    EXPECT_EQ(clicks, 1);
}

TEST_F(PresentersTest, ShadowsAndMeshesArePainted) {
    auto& card = Element("card", *canvas, {100, 100});
    card.SetAnchoredPosition({-200, 0});
    card.Object().Add<Image>();
    card.Object().Add<DropShadow>().SetOffset({0, -30});
    auto& toy = Element("toy", *canvas, {100, 200});
    toy.SetAnchoredPosition({200, 0});
    MeshData data;
    for (Vec3 corner : {Vec3(-0.5f, -0.5f, 0), Vec3(0.5f, -0.5f, 0), Vec3(0.5f, 0.5f, 0)}) data.vertices.push_back({corner, {0, 0, 1}});
    data.triangles = {0, 1, 2};
    auto& mesh = toy.Object().Add<UIMeshRenderer>();
    mesh.SetColour({1, 0, 0, 1});
    Frame();
    Drawing::RenderFrame();
    auto before = Screen::Now().Capture();
    mesh.SetMesh(std::make_shared<Mesh>(std::move(data)));
    Drawing::RenderFrame();
    auto picture = Screen::Now().Capture();
    EXPECT_EQ(picture.At(440, 360), (Colour{1, 1, 1, 1}));
    EXPECT_LT(picture.At(440, 300).r, 0.9f * before.At(440, 200).r + 0.1f);
    EXPECT_NE(picture.At(440, 300), picture.At(440, 200));
    EXPECT_EQ(picture.At(880, 300), (Colour{1, 0, 0, 1}));
    EXPECT_EQ(picture.At(800, 440), before.At(800, 440));
    EXPECT_NE(before.At(880, 300), (Colour{1, 0, 0, 1}));
    // It looks away from the light.
    auto solid = std::make_shared<Material>();
    solid->Set("_Lighting", 1.0f);
    mesh.SetMaterial(solid);
    Drawing::RenderFrame();
    EXPECT_NEAR(Screen::Now().Capture().At(880, 300).r, 0.61f, 0.03f);
}

TEST_F(PresentersTest, TextsShareTheSizeAtWhichTheWidestFits) {
    std::vector<Ref<Text>> texts;
    for (std::string word : {"one", "seventeen thousand", "two"}) {
        auto& text = With<Text>("text", *canvas, {200, 60}, {{"text", word}, {"wrap", false}, {"size", 50}});
        texts.push_back(text);
    }
    auto& controller = SceneObject::Create("sizes").Add<Kelvex::Common::Utilities::TextAutoSizeController>();
    controller.SetTexts(texts);
    controller.Resize();
    EXPECT_EQ(texts[0]->Size(), texts[1]->Size());
    EXPECT_EQ(texts[2]->Size(), texts[1]->Size());
    EXPECT_LE(texts[1]->PreferredWidth(), 200.1f);
    EXPECT_GT(texts[1]->PreferredWidth(), 190);
}

TEST_F(PresentersTest, ARectanglePopsOpenToItsFirstSize) {
    auto& rect = Element("panel", *canvas, {10, 10});
    rect.Object().SetLocalScale(2);
    rect.Object().Add<ExpandRectTransformOnEnable>();
    for (float after : {0.1f, 0.3f}) {
        EXPECT_EQ(rect.Object().LocalScale(), Vec3(0));
        Pass(after);
        if (after > 0.2f) break;
        rect.Object().SetActive(false);
        rect.Object().SetActive(true);
    }
    EXPECT_EQ(rect.Object().LocalScale(), Vec3(2));
}

TEST_F(PresentersTest, ThingsOfTheWorldKeepToTheScreen) {
    auto& camera = Eye();
    auto& marker = Add<MaintainDistanceFromScreenEdge>(SceneObject::Create("marker"), {{"mainCamera", "eye"}, {"screenEdge", "Right"}});
    marker.Object().SetPosition({1, 2, 3});
    marker.UpdatePosition();
    EXPECT_NEAR(camera.WorldToScreen(marker.Object().Position()).x, 1265, 0.01f);
    EXPECT_EQ(marker.Object().Position().y, 2);
    for (bool keeps : {false, true}) {
        auto& object = SceneObject::Create("sky");
        object.Add<SpriteRenderer>().sprite = HalfOfAPicture();
        Add<SpriteRendererScaler>(object, {{"KeepAspectRatio", keeps}});
        Frame();
        EXPECT_NEAR(object.LocalScale().x, 160 / 9.0f, 0.01f);
        EXPECT_NEAR(object.LocalScale().y, keeps ? 160 / 9.0f : 10, 0.01f);
    }
}

TEST_F(PresentersTest, LinksOpenInTheBrowser) {
    struct Browser : Device {
        std::string& opened;
        explicit Browser(std::string& to) : opened(to) {}
        void OpenAddress(const std::string& address) override { opened += address + " "; }
    };
    std::string opened;
    Device::Use(std::make_unique<Browser>(opened));
    auto& text = With<Text>("text", *canvas, {400, 60}, {{"text", "read <link=\"https://a.example\">this</link> now"}, {"size", 40}});
    text.Object().Add<OpenHyperlinks>();
    Frame();
    Tap({640, 360});
    Tap({560, 360});
    EXPECT_EQ(opened, "https://a.example ");
}

TEST_F(PresentersTest, ThePointerHasOneModeForAll) {
    Engine::Log::ExpectError("There is no pointer mode 7");
    using Kelvex::GamesFramework::Utils::CursorController;
    auto& current = CursorController::CurrentCursorType();
    Add<CursorController>(SceneObject::Create("world"), {{"useThisInStart", "Custom"}});
    Frame();
    EXPECT_EQ(current, CursorController::CursorType::Custom);
    Add<CursorController>(SceneObject::Create("broken"), {{"useThisInStart", 7}});
    Frame();
    EXPECT_EQ(current, CursorController::CursorType::Custom);
    CursorController::ResetToDefaultCursor();
    EXPECT_EQ(current, CursorController::CursorType::Default);
}

}
