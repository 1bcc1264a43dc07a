/*
 * Turns requests into pictures by dressing one shared set of sprites and drawing it with a camera
 * of its own. Requests wait in two queues until OnFrame takes one; Start then finds a texture for
 * it, puts up its texts, asks for the textures of clothes and skin, and starts Snapshot, which
 * draws at the end of the frame and hands the texture over. Because the requests share their
 * sprites, the next one may begin only after Snapshot has emptied _isRendering. OnCreated must
 * have built the sprites before that, and UnloadTextures ends it all.
 */
#include "avatars/flat/AvatarSkinRender.h"

#include "avatars/flat/CharacterController.h"
#include "avatars/flat/CharacterLayers.h"
#include "core/collections/EnumUtil.h"
#include "engine/log/Log.h"
#include "engine/maths/Colours.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"

namespace Kelvex::GamesFramework::Characters {

using namespace Engine;
using Utils::EnumUtil::NameOf;

REGISTER_TYPE(CharacterRenderSystem)
REGISTER_TYPE(AvatarSkinRender)

namespace {

/// Pictures of medium quality have half the size.
float Scale(float scale, AvatarQuality quality) { return (quality == AvatarQuality::Medium ? 2 : 1) / scale; }

// A missing texture must still reach the renderer as an empty sprite, or the character before
// would leave its things on this one.
void Show(SpriteRenderer& renderer, const TextureRef& texture, float scale) {
    std::shared_ptr<Sprite> sprite;
    if (texture) {
        sprite = std::make_shared<Sprite>(texture);
        sprite->pivot = Vec2(0), sprite->texelsPerUnit = 1;
    }
    renderer.sprite = sprite;
    // A texel is one unit before scaling. With a box scale of 2, a high picture of 1024 texels is
    // scaled by 0.5 to 512 units, and its medium one of 512 texels by 2 / 2 = 1, again to 512.
    renderer.Object().SetLocalScale(scale);
}

}

// The stage

Ref<SpriteRenderer> AvatarSkinRender::AddSprite(const std::string& name, Vec2 place, int order) {
    auto& object = SceneObject::Create(name, _characterRenderSystem->Child.Get());
    object.SetLocalPosition(Vec3(place, 0));
    object.SetLayer(Layers::Use(CHARACTER_LAYER));
    auto& sprite = object.Add<SpriteRenderer>();
    sprite.drawOrder = order;
    return sprite;
}

void AvatarSkinRender::OnCreated() {
    // It is there only while it is drawn: other cameras never see it.
    _characterRenderSystem->Child->SetActive(false);
    _characterRenderSystem->RenderCamera->SetOn(false);
    for (auto& [layer, box] : SkinLayer::Layers()) {
        auto sprite = _skinSprites[layer] = AddSprite(NameOf(layer), box.Position, -box.Order);
        if (box.IsFlipped) sprite->Object().SetLocalEuler({0, 0, 180});
    }
    for (auto& [kind, layer] : ClothesLayer::Layers()) {
        auto add = [&](const std::string& side, const ClothesLayerSide& box) {
            auto name = NameOf(kind);
            // Two numbers for each layer keep a mask and its overlay together: layer 3 takes 6 and
            // 7, layer 4 begins at 8.
            return ClothesSideSprites{AddSprite(side + "Mask" + name, box.Position, 2 * box.LayerOrder),
                                      AddSprite(side + "Overlay" + name, box.Position, 2 * box.LayerOrder + 1)};
        };
        _clothesSprites[kind] = {add("Front", layer.Front), add("Back", layer.Back)};
    }
}

void AvatarSkinRender::UnloadTextures() {
    // The flag is never taken back, so a second call, such as the one when the scene's controller
    // is destroyed, does nothing.
    if (std::exchange(_texturesUnloaded, true)) return;
    _renderRequests.clear(), _headRenderRequests.clear();
    // An empty _isRendering tells a Snapshot that is still waiting to give up.
    _isRendering.reset();
    _renderTextureDetails.clear(), _textDecals.clear();
    _skinSprites.clear(), _clothesSprites.clear();
    if (_characterRenderSystem) Destroy(_characterRenderSystem->Object());
}

// Requests

void AvatarSkinRender::RenderTexture(Ref<CharacterController> controller, std::shared_ptr<const CharacterClothes> clothes,
                                     std::shared_ptr<const CharacterSkin> skin, AvatarQuality quality,
                                     std::shared_ptr<const CharacterDecals> decals, SnapshotBox snapshotBox,
                                     OnTexture action) {
    if (_texturesUnloaded) return Log::Error("Cannot Render textures after they have been unloaded");
    // Missing decals mark a head, so a whole character without texts needs an empty set; otherwise
    // it would get head textures and a head's square target.
    if (!decals) decals = std::make_shared<CharacterDecals>();
    _renderRequests.push_back({clothes, skin, std::move(action), quality, controller, decals, snapshotBox});
}

void AvatarSkinRender::RenderHeadTexture(const Avatar& avatar, OnTexture action) {
    if (_texturesUnloaded) return Log::Error("Cannot Render head textures after textures have been unloaded");
    _headRenderRequests.push_back(
        {std::make_shared<CharacterClothes>(), std::make_shared<CharacterSkin>(avatar.Skin), std::move(action)});
}

void AvatarSkinRender::OnFrame() {
    if (_texturesUnloaded || _isRendering || !_characterDownload) return;
    auto& queue = _headRenderRequests.empty() ? _renderRequests : _headRenderRequests;
    if (queue.empty()) return;
    _isRendering = std::move(queue.front());
    queue.pop_front();
    Start();
}

void AvatarSkinRender::OnEnabled() {
    // Switched off in the middle of it, it begins anew.
    if (_isRendering) Start();
}

std::shared_ptr<LiveTexture> AvatarSkinRender::TargetFor(const RenderRequest& request) {
    if (request.IsHead()) return LiveTexture::Make(Int2(int(request.SnapshotBox.Size.x)));
    // Only requests with a controller are entered, so an empty one here means that the character
    // is gone and its texture need not be kept.
    std::erase_if(_renderTextureDetails, [](auto& details) { return !details.Controller; });
    for (auto& details : _renderTextureDetails)
        if (details.Controller == request.Controller && details.SnapshotBox == request.SnapshotBox) return details.Texture;
    auto texture = LiveTexture::Make(Int2(request.Quality == AvatarQuality::High ? 1024 : 512));
    if (request.Controller) _renderTextureDetails.push_back({request.Controller, request.SnapshotBox, texture});
    return texture;
}

void AvatarSkinRender::Start() {
    auto& request = *_isRendering;
    auto quality = request.Quality;
    auto skin = *request.Skin;
    auto texture = TargetFor(request);
    if (request.Decals) Place(*request.Decals);
    // The functions passed here and below refer to locals of this method, so the download must
    // call them before Start returns.
    _characterDownload->RetrieveAllClothing(
        *request.Clothes, quality, [&](const std::vector<ClothesTextures>& clothes) { Wear(clothes, quality); },
        [&] {
            Log::Error("Failed to download all the character clothing!");
            Wear({}, quality);
        });
    bool isMissing = false;
    auto wear = [&](const SkinTextures& textures) { Wear(textures, skin, quality); };
    auto fail = [&] {
        // Should failure be told more than once for a skin, only the first time logs and strips
        // the sprites.
        if (std::exchange(isMissing, true)) return;
        Log::Error("Failed to download the character Skin - wearing only clothes");
        wear({});
    };
    if (request.IsHead()) _characterDownload->RetrieveHeadTextures(skin, quality, wear, fail);
    else _characterDownload->RetrieveAllSkinTextures(skin, quality, wear, fail);
    StartRoutine(*this, Snapshot(texture));
}

// Dressing

void AvatarSkinRender::Place(const CharacterDecals& decals) {
    for (auto& old : std::exchange(_textDecals, {})) Destroy(old);
    for (auto& decal : decals.TextDecals) {
        auto& object = SceneObject::Create("Decal " + decal->Text, _characterRenderSystem->Child.Get());
        object.SetLayer(Layers::Use(CHARACTER_LAYER));
        auto& canvas = object.Add<Canvas>();
        canvas.place = CanvasPlace::World, canvas.camera = _characterRenderSystem->RenderCamera;
        canvas.SetSortingOrder(999);
        Rectangle::Of(object)->SetSize({1024, 1024});
        object.SetLocalPosition(decal->Position);
        object.SetLocalEuler(decal->Rotation);
        auto& text = object.Add<Text>();
        text.SetTypeface(decal->Font);
        text.SetSize(float(decal->CharacterSize));
        text.SetText(decal->Text);
        text.SetColour(decal->Colour);
        _textDecals.push_back(object);
    }
}

void AvatarSkinRender::Wear(const std::vector<ClothesTextures>& clothes, AvatarQuality quality) {
    std::map<ClothesSubcategory, const ClothesTextures*> worn;
    // Of two things of one subcategory the later one in the list wins.
    for (auto& textures : clothes) worn[textures.ClothesItem.Subcategory] = &textures;
    for (auto& [kind, sprites] : _clothesSprites) {
        // Kinds that are not worn go through the same steps with this: its textures are missing,
        // which clears the sprites. Its category and subcategory are not looked at.
        static const ClothesTextures nothing{{ClothesCategory::Belt, ClothesSubcategory::Belts, 0, false, false, {}}};
        auto& textures = worn[kind] ? *worn[kind] : nothing;
        auto& layer = ClothesLayer::Layers().at(kind);
        auto show = [&](ClothesSideSprites& side, const TextureRef& mask, const TextureRef& overlay, float scale) {
            Show(*side.Mask, mask, Scale(scale, quality)), Show(*side.Overlay, overlay, Scale(scale, quality));
            side.Mask->colour = textures.ClothesItem.Colour;
        };
        show(sprites.Front, textures.FrontMask, textures.FrontOverlay, layer.Front.Scale);
        show(sprites.Back, textures.BackMask, textures.BackOverlay, layer.Back.Scale);
    }
}

void AvatarSkinRender::Wear(const SkinTextures& textures, const CharacterSkin& skin, AvatarQuality quality) {
    for (auto& [layer, sprite] : _skinSprites) {
        auto& box = SkinLayer::Layers().at(layer);
        auto found = textures.find(layer);
        Show(*sprite, found == textures.end() ? nullptr : found->second, Scale(box.Scale, quality));
        if (box.IsHairMask) sprite->colour = HexColour(unsigned(skin.Hair.Colour));
    }
}

Routine AvatarSkinRender::Snapshot(std::shared_ptr<LiveTexture> texture) {
    co_await EndOfFrame();
    // While this waited, UnloadTextures may have dropped the request and destroyed the stage.
    if (!_isRendering || !_characterRenderSystem) co_return;
    // The request is taken out before its action runs, so OnFrame is free to begin the next one,
    // and the action may even unload everything.
    auto request = *std::exchange(_isRendering, {});
    auto& stage = *_characterRenderSystem->Child;
    auto& camera = *_characterRenderSystem->RenderCamera;
    // The texture is square, so half the width serves as half the height: 1024 gives 512, a head's
    // 160 gives 80.
    camera.halfHeight = request.SnapshotBox.Size.x / 2;
    camera.target = texture;
    // The camera stays where it is and the stage moves: for a head by (667, 67).
    stage.SetLocalPosition(Vec3(request.SnapshotBox.Position, 0));
    stage.SetActive(true);
    for (auto& decal : _textDecals)
        for (auto& board : decal->FindAll<Renderer>()) board->drawOrder = 999;
    camera.DrawNow();
    stage.SetActive(false);
    camera.target.reset();
    // The texture is filled by now, and whoever asked gets it before the event tells others.
    request.Action(texture);
    TextureRendered(request.Controller);
}

}
