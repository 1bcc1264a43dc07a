/*
 * Loads a haircut into the game, both cutters, the materials and the guides, and later blends from
 * the hair to the finished style. Loading resets the game's list of completed cuts and stops a
 * running fade before anything is painted. Each repaint puts new materials into the renderers, and
 * the fade repaints every frame until it is full.
 */
#include "games/haircut/hair/HaircutDisplay.h"

#include "engine/maths/Vectors.h"
#include "engine/time/Time.h"
#include "framework/game/Kit.h"
#include "games/haircut/HaircutGame.h"
#include "games/haircut/cutting/CuttingController.h"
#include "games/haircut/cutting/OvercuttingController.h"
#include "games/haircut/hair/HairCutData.h"

namespace Kelvex::Games::Haircut {

void HaircutDisplay::OnCreated() {
    for (auto& haircut : importHaircuts) haircut->Initialize();
}

bool HaircutDisplay::MayCome(int index) const {
    return index != previousHaircutIndex && std::find(disabledHaircuts.begin(), disabledHaircuts.end(), index) == disabledHaircuts.end();
}

void HaircutDisplay::LoadRandomHaircut() {
    int index = 0, count = int(importHaircuts.size());
    // A scene with too few of them still gets one.
    for (int draws = 0; draws < 100; ++draws)
        if (index = Random::Int(0, count); MayCome(index)) break;
    // After 100 refused draws the last one is taken, even if it is disabled or came just before.
    previousHaircutIndex = index;
    if (index < count && importHaircuts[std::size_t(index)]) LoadHairCut(importHaircuts[std::size_t(index)]);
}

void HaircutDisplay::LoadHairCut(const Ref<HairCutData>& hairCutToLoad) {
    auto& haircut = *hairCutToLoad;
    haircutGame->currentHairCut = hairCutToLoad;
    // One flag for each guide, none of them cut yet.
    haircutGame->cutsCompleted.assign(haircut.cutPoints.size(), false);
    transitioningToPostHaircut = false;
    hairColour = RandomItem(hairColours);
    // The textures go into copies, so the materials that were assigned stay as they were.
    auto before = std::make_shared<Material>(*hairMaterial), after = std::make_shared<Material>(*hairPostMaterial);
    before->Set("_MainTex", haircut.preCutSprite);
    after->Set("_MainTex", haircut.postCutSprite);
    hairMaterial = before, hairPostMaterial = after;
    Paint(1, 0);
    eyebrowRenderer->colour = hairColour;
    cuttingController->sprite = CreateWholeTextureSprite(haircut.preCutSprite);
    cuttingController->GenerateHairCutMesh();
    cuttingController2->sprite = CreateWholeTextureSprite(haircut.postCutSprite);
    cuttingController2->GenerateHairCutMesh();
    // Half the picture's size in units: 1000 by 800 texels at 100 a unit give 5 by 4, so the mesh
    // reaches from -5 to 5 and from -4 to 4.
    Vec2 half = cuttingController2->sprite->Size() / cuttingController2->sprite->texelsPerUnit / 2.0f;
    postHairCut->mesh = HairOutline::MeshOf({-half, {half.x, -half.y}, half, {-half.x, half.y}}, {0, 0}, {-half.x, -half.y, 2 * half.x, 2 * half.y});
    ShowGuides(haircut);
}

void HaircutDisplay::Paint(float hair, float finished) {
    auto tint = [&](AssetRef<Material>& material, float opacity) {
        auto own = std::make_shared<Material>(*material);
        own->Set("_Color", Colour{hairColour.r, hairColour.g, hairColour.b, opacity});
        material = own;
    };
    tint(hairMaterial, hair), tint(hairPostMaterial, finished);
    // The two extra renderers may be unset, so each is tested before it gets the material.
    for (auto& renderer : {hairCut1, hairCut2, Ref<Renderer>(hairRenderer)})
        if (renderer) renderer->materials = {hairMaterial};
    postHairCut->materials = {hairPostMaterial};
}

AssetRef<Sprite> HaircutDisplay::CreateWholeTextureSprite(const AssetRef<Texture>& texture) const {
    auto sprite = std::make_shared<Sprite>(texture);
    sprite->texelsPerUnit = baselinePixelsPerUnit;
    // A finer picture gets more texels to a unit. With a reference of 1024 and a baseline of 100,
    // a side of 2048 gets 200 a unit and is 10.24 units long, just like one of 1024. A reference
    // of 0 leaves the baseline as it is.
    if (texture && referenceHairTextureMaxSidePixels > 0.01f)
        sprite->texelsPerUnit *= float(std::max(texture->Size().x, texture->Size().y)) / referenceHairTextureMaxSidePixels;
    return sprite;
}

void HaircutDisplay::ShowGuides(const HairCutData& haircut) {
    for (std::size_t i = 0; i < cutLineGuides.size(); ++i) {
        // Hiding comes first, so guides left from a haircut with more of them disappear.
        HideGuide(i);
        if (i >= haircut.cutGuidePoints.size()) continue;
        std::vector<Vec3> points;
        for (Vec2 point : haircut.cutGuidePoints[i]) points.emplace_back(point, 0);
        // The direction is that of the first stretch, so a guide needs at least two points.
        Vec3 along = Normalise(points[1] - points[0]);
        cutLineGuides[i]->points = points;
        cutLineGuides[i]->SetOn(true);
        for (auto [end, point] : {std::pair{0, points.front()}, {1, points.back()}}) {
            // Things 0 and 1 hold the band's two ends; they move to the guide's ends but keep
            // their depth.
            auto& thing = *cutLineBands[i]->things.at(std::size_t(end));
            thing.SetPosition(Vec3(Vec2(point), thing.Position().z));
        }
        cutLineBands[i]->Object().SetActive(true);
        auto& scissors = *cutLineScissors[i];
        scissors.SetActive(true);
        // The scissors wait half a unit before the first point, in line with the cut.
        scissors.SetPosition(Vec3(haircut.cutGuidePoints[i][0], scissors.Position().z) - 0.5f * along);
        scissors.SetLocalEuler(ScissorsAlong(along));
    }
}

void HaircutDisplay::HideGuide(std::size_t guide) {
    cutLineGuides[guide]->SetOn(false);
    cutLineBands[guide]->Object().SetActive(false);
    cutLineScissors[guide]->SetActive(false);
}

void HaircutDisplay::ShowScissors(bool shown) {
    // Scissors come back only where the guide is still on, so a hidden guide's stay away.
    for (std::size_t i = 0; i < cutLineScissors.size(); ++i) cutLineScissors[i]->SetActive(shown && cutLineGuides[i]->IsOn());
}

void HaircutDisplay::FadeToPostHairCut() {
    fadeLerpValue = 0;
    transitioningToPostHaircut = true;
}

void HaircutDisplay::OnFrame() {
    if (!transitioningToPostHaircut) return;
    fadeLerpValue = std::min(1.0f, fadeLerpValue + Time::Step() * lerpSpeed);
    // The flag falls in the frame that reaches 1, and that frame still paints the final state.
    transitioningToPostHaircut = fadeLerpValue < 1;
    // The finished style runs a quarter ahead: at 0.4 the hair has 0.6 and the style 0.65, and
    // from 0.75 on the style is full.
    Paint(1 - fadeLerpValue, std::min(1.0f, fadeLerpValue + 0.25f));
}

REGISTER_TYPE(HaircutDisplay)

}
