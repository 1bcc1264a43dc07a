#include "core/scenes/RenderPipelineOverrider.h"
#include "core/ui/GraphicsTinter.h"
#include "engine/ui/tests/UiFixture.h"

namespace {

using namespace Common::Components;

struct TintingTest : UiTest {};

TEST_F(TintingTest, LooksAddUpAndTextsDarkenOnce) {
    auto& tile = Element("tile", *canvas, {100, 100});
    auto& picture = tile.Object().Add<Image>();
    auto& label = Element("label", tile.Object(), {50, 50}).Object().Add<Text>();
    label.SetColour({1, 0.5f, 1, 0.8f});
    label.Object().SetActive(false);
    auto& tinter = Add<GraphicsTinter>(tile.Object(), {{"tintableMat", {{"Material", Json::object()}}}, {"includeText", true}});
    tinter.ChangeBrightness(0.5f);
    tinter.ChangeBrightness(0.5f);
    tinter.ChangeTint({1, 0, 0, 1});
    for (Graphic* graphic : {static_cast<Graphic*>(&picture), static_cast<Graphic*>(&label)}) {
        EXPECT_EQ(graphic->GetMaterial()->Number("_BrightnessAmount"), 0.5f);
        EXPECT_EQ(graphic->GetMaterial()->ColourOf("_Color"), (Colour{1, 0, 0, 1}));
    }
    EXPECT_EQ(label.GetColour(), (Colour{0.5f, 0.25f, 0.5f, 0.8f}));
}

TEST_F(TintingTest, GreyGivesTheFirstLookBack) {
    auto& own = Element("own", *canvas, {100, 100}).Object().Add<Image>();
    auto material = std::make_shared<Material>();
    material->Set("_BrightnessAmount", 0.7f);
    own.SetMaterial(material);
    auto& plain = Element("plain", own.Object(), {100, 100}).Object().Add<Image>();
    auto& grey = own.Object().Add<GraphicsGrayscaler>();
    grey.RevertFromGrayscale();
    grey.SetToGrayscale();
    EXPECT_EQ(own.GetMaterial(), material);
    auto shader = std::make_shared<Shader>();
    grey.SetShader(shader);
    grey.SetToGrayscale();
    grey.SetToGrayscale();
    EXPECT_EQ(plain.GetMaterial()->shader, shader);
    grey.RevertFromGrayscale();
    EXPECT_EQ(own.GetMaterial()->Number("_BrightnessAmount"), 0.7f);
    EXPECT_FALSE(plain.GetMaterial());
}

TEST_F(TintingTest, OnlyOneSceneChangesHowThingsAreDrawn) {
    auto& settings = Drawing::CurrentSettings();
    float distance = settings.shadowDistance;
    auto& first = SceneObject::Create("first");
    Add<RenderPipelineOverrider>(first, {{"overrideShadowMaxDistance", true}, {"shadowMaxDistance", -5}});
    auto& second = SceneObject::Create("second");
    Add<RenderPipelineOverrider>(second, {{"overrideShadowMaxDistance", true}, {"overrideAdditionalLightsPerObjectLimit", true},
                                          {"useDecalRenderer", true}});
    Frame();
    EXPECT_EQ(settings.shadowDistance, 0);
    EXPECT_EQ(settings.lightsPerObject, 4);
    Destroy(second);
    Frame();
    EXPECT_EQ(settings.shadowDistance, 0);
    Destroy(first);
    Frame();
    EXPECT_EQ(settings.shadowDistance, distance);
}

}
