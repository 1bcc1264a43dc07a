/*
 * Draws avatars and single items into sprites, one after another, with one body that is dressed
 * anew for each. GetThumbnail puts a request into _queue, Dequeue makes it _current, and Render
 * dresses the body, takes the picture, hands it to onComplete and calls Dequeue for the next.
 * Nothing else starts while _current is set, because body, camera and lamps are shared. A rig that
 * is not active keeps its queue until OnEnabled.
 */
#include "avatars/portraits/AvatarThumbnailsRig.h"

#include "avatars/catalogue/AvatarAssetBundleLoader.h"
#include "avatars/look/AvatarEyesRig.h"
#include "avatars/portraits/RenderTextureExtension.h"
#include "engine/content/Assets.h"
#include "engine/drawing/Drawing.h"
#include "engine/drawing/SceneView.h"
#include "engine/log/Log.h"
#include "engine/maths/Colours.h"
#include "engine/object/Guard.h"
#include "engine/object/World.h"
#include "online/records/AvatarDefaultModels.h"
#include "online/user/User.h"

namespace Kelvex::Avatar3D {

using namespace Engine;
using Category = AvatarItemCategory;

const Ref<SceneObject>& AvatarThumbnailsRig::CameraPositions::For(Category category) const {
    switch (category) {
        case Category::Nose: return camPosNose;
        case Category::Eyes:
        case Category::Eyebrows:
        case Category::Eyewear: return camPosEyebrowsAndEyes;
        case Category::Hair: return camPosHair;
        case Category::Ears: return camPosEars;
        case Category::Mouth: return camPosMouth;
        case Category::Tops: return camPosTop;
        case Category::Bottoms: return camPosBottom;
        case Category::Feet: return camPosFeet;
        case Category::Headwear: return camPosHead;
        case Category::Outfits:
        case Category::Wheelchair: return camPosFullBody;
        // Skin, SkinDetails and Earwear come here.
        default: return camPosFace;
    }
}

Ref<AvatarThumbnailsRig> AvatarThumbnailsRig::OfScene() {
    // Callers share the rig that is in the world, and the template is copied only where there is
    // none. Without a template the result is null, so callers have to check it.
    if (auto found = World::Now().Find<AvatarThumbnailsRig>()) return found;
    auto rig = Assets::FindTemplate("avatar-3d/PortraitRig");
    return rig ? Copy(*rig).Find<AvatarThumbnailsRig>() : nullptr;
}

void AvatarThumbnailsRig::GetPortrait(const std::optional<AvatarModel>& model, int seed, OnPicture onComplete,
                                      const Ref<Component>& requester) {
    // A model without a feature map gives way to the preset for the seed. If there is no preset
    // either, nothing is queued and onComplete is not called.
    auto shown = model && model->features ? model : AvatarDefaultModels::ReturnRandomAvatarModelPreset(seed);
    if (shown) GetThumbnail({*shown, Category::Headwear, std::move(onComplete), requester});
}

void AvatarThumbnailsRig::GetIsolatedItemThumbnail(const AvatarItemModelAndAsset& item, OnPicture onComplete, bool hq) {
    if (!item.asset) return;
    AvatarFeature feature{item.asset->name, {item.model.primary_colour_hex, item.model.secondary_colour_hex}};
    // DefaultColours runs Setup and gives null as long as the catalogue isn't there.
    AvatarConfigurator::ValidateFeatureColours(item.asset.get(), feature, DefaultColours());
    AvatarModel model;
    model.features.emplace()[NameOf(item.asset->category)] = std::move(feature);
    // The requester is left empty, so this never takes over the place of a waiting request.
    GetThumbnail({model, item.asset->category, std::move(onComplete), {}, true, hq, item.asset});
}

const AvatarDefaultColours* AvatarThumbnailsRig::DefaultColours() {
    return Setup() ? _visualiser->DefaultColours() : nullptr;
}

void AvatarThumbnailsRig::GetThumbnail(ModelAndCallback request) {
    if (request.onComplete) {
        // A request that finds the queue empty is drawn twice: Dequeue first copies it and leaves
        // it at the front, and takes it off only the next time. Its onComplete has to bear a
        // second call.
        if (_queue.empty()) _shouldPeekOnce = true;
        auto same = std::find_if(_queue.begin(), _queue.end(), [&](auto& waiting) {
            return request.requester && waiting.requester == request.requester;
        });
        if (same == _queue.end()) {
            _queue.push_back(std::move(request));
        } else {
            // A new wish of the same requester takes over the place of the waiting one instead of
            // lengthening the queue. A picture already begun goes on unchanged, as _current is a
            // copy.
            same->model = std::move(request.model);
            same->category = request.category;
            same->onComplete = std::move(request.onComplete);
            same->asset = std::move(request.asset);
        }
    }
    // Also reached without an onComplete: such a call adds nothing, but sets a waiting queue
    // going.
    Dequeue();
}

bool AvatarThumbnailsRig::Setup() {
    // May be called again and again: the body is made once, and until the catalogue is there the
    // answer is false.
    if (_visualiser) return true;
    auto catalogue = AvatarAssetBundleLoader::Instance()->Collection;
    if (!catalogue || !catalogue->body) return false;
    auto& avatar = Copy(*catalogue->body, avatarSpawnPos.Get());
    _visualiser = avatar.Find<AvatarVisualiser>();
    if (_visualiser) _visualiser->IsThumbnailsInstance = true;
    // It stands still.
    if (auto animator = avatar.Find<Animator>()) animator->machine = catalogue->thumbnailsRigController, animator->speed = 0;
    if (auto eyes = avatar.Find<AvatarEyesRig>()) {
        // Eyes held open and still, so that no picture catches a blink or a glance aside.
        eyes->SetEyeMovementBehaviour(AvatarEyeMovementState::Stop);
        eyes->SetBlinkingBehaviour(AvatarBlinkingState::Open);
    }
    return bool(_visualiser);
}

void AvatarThumbnailsRig::OnCreated() {
    // Multiplies the lamps' own intensity in place, so it may run only once for each rig; a second
    // time would compensate twice.
    if (!dontChangePortraitLightsIntensity && !useFixedPortraitLighting)
        for (auto& lamp : portraitLights) lamp->intensity *= AmbientCompensation();
    if (callSetupInAwake) Setup();
}

float AvatarThumbnailsRig::AmbientCompensation() {
    constexpr float DEFAULT_INTENSITY_TRILIGHT = 0.55f, TRILIGHT_MULTIPLIER = 0.9f;
    auto largest = [](Vec3 colour) { return std::max({colour.r, colour.g, colour.b}); };
    auto sky = Sky::Shown();
    // The brighter the sky, the weaker the lamps. Largest parts that add up to 1.375 give exactly
    // 1; a white sky with 1 + 1 gives (0.55 - 0.8) * 0.9 + 1 = 0.775.
    return (DEFAULT_INTENSITY_TRILIGHT - (largest(sky.top) + largest(sky.horizon)) / 2.5f) * TRILIGHT_MULTIPLIER + 1;
}

void AvatarThumbnailsRig::OnEnabled() {
    // A request still in _current was begun but not finished when the rig was switched off. It is
    // started afresh, since Dequeue would return at once because of it.
    if (_current) StartRoutine(*this, Render());
    else Dequeue();
}

void AvatarThumbnailsRig::Dequeue() {
    if (_current || _queue.empty() || !Object().IsActiveInScene()) return;
    _current = _queue.front();
    if (!std::exchange(_shouldPeekOnce, false)) _queue.pop_front();
    StartRoutine(*this, Render());
}

void AvatarThumbnailsRig::Dress(const ModelAndCallback& request) {
    // Render switches the body off after each picture, so it has to come on again first.
    _visualiser->Object().SetActive(true);
    _visualiser->ValidateAndFullyLoadAvatarVisuals(request.model, request.asset.get(), !request.isolated);
    if (request.isolated) _visualiser->ApplyIsolatedThumbnailTreatment(request.category);
    // Last, so that the parts just loaded are on the portrait layer as well.
    _visualiser->ApplyLayerToVisualiserAndChildren(Layers::Use(AvatarForPortraitsLayerName));
}

/// Whatever goes wrong with a picture, the next one has its turn.
Routine AvatarThumbnailsRig::Render() {
    while (!Setup()) co_await NextFrame();
    Guard("dressing for a portrait", this, [&] { Dress(*_current); });
    // Dressing and drawing in two frames: neither is long. By the end of the second one its limbs are in their places.
    co_await NextFrame();
    co_await EndOfFrame();
    AssetRef<Sprite> picture;
    Guard("taking a portrait", this, [&] { picture = TakePicture(*_current); });
    _visualiser->Object().SetActive(false);
    // Emptied before the callback, so that a GetThumbnail from inside onComplete can start the
    // next picture at once. The local copy keeps the request alive meanwhile.
    auto request = *std::exchange(_current, {});
    // If the taking failed, the picture is still empty when it is handed on.
    Guard("showing a portrait", this, [&] { request.onComplete(picture); });
    Dequeue();
}

void AvatarThumbnailsRig::SetPortraitLight() {
    auto light = [&](std::size_t index, const char* way, const char* colour) {
        // A missing lamp is written as no direction and black, because shared values would
        // otherwise keep what was set last.
        auto lamp = index < portraitLights.size() ? portraitLights[index] : nullptr;
        Colour c = lamp ? lamp->colour : Colour{0, 0, 0, 1};
        Drawing::SetShared(way, lamp ? Vec4(-lamp->Object().Forward(), 0) : Vec4(0));
        Drawing::SetShared(colour, lamp ? Vec4(c.r, c.g, c.b, c.a) * lamp->intensity : Vec4(0, 0, 0, 1));
    };
    auto& ambient = portraitFixedAmbient;
    Drawing::SetShared("_PortraitFixedAmbient", {ambient.r, ambient.g, ambient.b, ambient.a});
    light(0, "_PortraitKeyLightDirection", "_PortraitKeyLightColor");
    light(1, "_PortraitFillLightDirection", "_PortraitFillLightColor");
}

// Moves the camera so that the item's meshes fill the picture, leaving out a mesh on the body
// object itself. It measures in the camera's own space, so the camera must have its final rotation
// before this is called.
void AvatarThumbnailsRig::FillPicture() {
    auto& camera = thumbnailsRenderCamera->Object();
    std::vector<Vec3> points;
    for (auto& renderer : _visualiser->Object().FindAllBelow<MeshRenderer>())
        if (auto* mesh = &renderer->Object() == &_visualiser->Object() ? nullptr : renderer->DrawnMesh())
            for (auto& vertex : mesh->Data().vertices) points.push_back(camera.PointToLocal(renderer->Object().PointToWorld(vertex.position)));
    constexpr float air = 1.06f;
    auto thing = Bounds::Around(points);
    float half = std::max(thing.size.x, thing.size.y) / 2 * air;
    // The larger side has to fit. An item 2 wide and 1 high gives half = 1.06; with a field of
    // view of 90 degrees the tangent is 1, so the camera stands 1.06 away.
    float away = half / std::tan(glm::radians(thumbnailsRenderCamera->fieldOfView / 2));
    // Counted from the smallest z, the side nearest the camera, so that the front of a deep item
    // fits too.
    camera.SetPosition(camera.PointToWorld({thing.centre.x, thing.centre.y, thing.Min().z - away}));
}

AssetRef<Sprite> AvatarThumbnailsRig::TakePicture(const ModelAndCallback& request) {
    auto& positions = request.isolated                ? itemCameraPositions
                      : request.model.HasWheelchair() ? wheelchairCameraPositions
                                                      : noWheelchairCameraPositions;
    auto& camera = *thumbnailsRenderCamera;
    // Where no place is set for the category, the camera stays where the last picture left it.
    if (auto& place = positions.For(request.category)) {
        camera.Object().SetPosition(place->Position());
        camera.Object().SetRotation(place->Rotation());
    }
    if (request.isolated) FillPicture();
    // The materials are its own, and nobody else draws them.
    for (auto& renderer : _visualiser->Object().FindAllBelow<MeshRenderer>())
        if (auto* mesh = renderer->DrawnMesh())
            for (int slot = 0; slot < mesh->SlotCount(); ++slot)
                renderer->OwnMaterial(slot).Set(portraitLight, useFixedPortraitLighting ? 1.0f : 0.0f);
    // Light comes either from the shared values or from the lamps. The lamps are on only while the
    // picture is drawn.
    if (useFixedPortraitLighting) SetPortraitLight();
    else for (auto& lamp : portraitLights) lamp->SetOn(true);
    auto picture = RenderTextureExtension::ToSprite(camera, request.hq ? sizeHq : size);
    if (!useFixedPortraitLighting)
        for (auto& lamp : portraitLights) lamp->SetOn(false);
    return picture;
}

REGISTER_TYPE(AvatarThumbnailsRig::CameraPositions)
REGISTER_TYPE(AvatarThumbnailsRig)

}
