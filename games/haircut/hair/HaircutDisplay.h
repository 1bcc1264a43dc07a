#pragma once
#include "engine/drawing/Renderer.h"
#include "engine/drawing/Ribbon.h"

namespace Kelvex::Games::Haircut {
using namespace Engine;

class CuttingController;
class HairCutData;
class HaircutGame;
class OvercuttingController;

/// Picks haircuts, colours them, draws their guides, and fades to the finished style.
class HaircutDisplay : public Component {
public:
    /// The current haircut's.
    Colour hairColour;

    /// Another one than the last time.
    void LoadRandomHaircut();
    void LoadHairCut(const Ref<HairCutData>& hairCutToLoad);
    void FadeToPostHairCut();
    void HideGuide(std::size_t guide);
    /// Those that wait where guides begin.
    void ShowScissors(bool shown);
    /// How scissors lie that cut this way.
    static Vec3 ScissorsAlong(Vec2 way) { return {0, 0, glm::degrees(std::atan2(way.y, way.x)) - 180}; }
    const std::vector<Ref<HairCutData>>& Haircuts() const { return importHaircuts; }

    void OnCreated() override;
    void OnFrame() override;

private:
    bool MayCome(int index) const;
    /// As large on the screen as all others, whatever its resolution.
    AssetRef<Sprite> CreateWholeTextureSprite(const AssetRef<Texture>& texture) const;
    void ShowGuides(const HairCutData& haircut);
    /// Both materials, with that much of each to be seen.
    void Paint(float hair, float finished);

    /// More of the hair, if the scene has any, and what shows the finished style.
    Ref<Renderer> hairCut1, hairCut2;
    Ref<MeshRenderer> postHairCut, hairRenderer;
    AssetRef<Material> hairMaterial, hairPostMaterial;
    Ref<HaircutGame> haircutGame;
    Ref<CuttingController> cuttingController;
    Ref<OvercuttingController> cuttingController2;
    std::vector<Ref<HairCutData>> importHaircuts;
    /// A picture's longer side, in pixels, that `baselinePixelsPerUnit` is meant for.
    float referenceHairTextureMaxSidePixels = 0, baselinePixelsPerUnit = 100;
    /// These never come.
    std::vector<int> disabledHaircuts{12, 13, 16};
    std::vector<Colour> hairColours;
    Ref<SpriteRenderer> eyebrowRenderer;
    /// At least as many as a haircut has guides: dashes, the pale band to stay on, from thing to thing, and
    /// scissors where it begins.
    std::vector<Ref<Line>> cutLineGuides, cutLineBands;
    std::vector<Ref<SceneObject>> cutLineScissors;
    /// Of the whole fade, in a second.
    float lerpSpeed = 1;

    bool transitioningToPostHaircut = false;
    float fadeLerpValue = 0;
    int previousHaircutIndex = -1;
    DESCRIBE(HaircutDisplay, (Component), hairCut1, hairCut2, postHairCut, hairMaterial, hairPostMaterial, haircutGame, hairRenderer,
             cuttingController, cuttingController2, importHaircuts, referenceHairTextureMaxSidePixels, baselinePixelsPerUnit, disabledHaircuts,
             hairColours, eyebrowRenderer, cutLineGuides, cutLineBands, cutLineScissors, lerpSpeed)
};

}
