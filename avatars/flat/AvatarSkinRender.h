/*
 * Declares the stage for flat characters and the component that draws on it for others. Callers
 * hand in a request with an action and get the texture through that action later, not as a return
 * value. The sprites are made once and dressed anew for each request. Initialise has to bring the
 * downloader before anything is drawn, and after UnloadTextures further requests are refused with
 * an error in the log.
 */
#pragma once
#include <deque>

#include "avatars/flat/Avatar.h"
#include "avatars/flat/CharacterDownload.h"
#include "engine/camera/Camera.h"
#include "engine/drawing/LiveTexture.h"
#include "engine/drawing/Renderer.h"
#include "engine/events/Event.h"
#include "engine/routines/Routine.h"

namespace Kelvex::GamesFramework::Characters {

class CharacterController;

/// The stage on which flat characters are drawn, and the camera before it.
class CharacterRenderSystem : public Engine::Component {
public:
    // Kept off; it is pointed at a request's texture, draws once, and lets go of it.
    Engine::Ref<Engine::Camera> RenderCamera;
    /// Everything stands below it.
    Engine::Ref<Engine::SceneObject> Child;
    DESCRIBE(CharacterRenderSystem, (Engine::Component), RenderCamera, Child)
};

/// Draws flat characters on textures, one at a time: heads before whole characters.
class AvatarSkinRender : public Engine::Component {
public:
    using OnTexture = Engine::Callback<Engine::AssetRef<Engine::Texture>>;
    static constexpr const char* CHARACTER_LAYER = "CharacterRendering";

    /// Whose picture was drawn; none for a head.
    Engine::Event<Engine::Ref<CharacterController>> TextureRendered;

    // Requests made earlier are not lost: they wait in their queues until this has been called.
    void Initialise(std::shared_ptr<CharacterDownload> characterDownload) { _characterDownload = std::move(characterDownload); }
    /// The picture of one character and box is the same texture each time. What it looks like counts when its turn comes.
    void RenderTexture(Engine::Ref<CharacterController> controller, std::shared_ptr<const CharacterClothes> clothes,
                       std::shared_ptr<const CharacterSkin> skin, AvatarQuality quality,
                       std::shared_ptr<const CharacterDecals> decals, SnapshotBox snapshotBox, OnTexture action);
    // Takes a copy of the skin, so later changes to the avatar do not show.
    void RenderHeadTexture(const Avatar& avatar, OnTexture action);
    /// For good.
    void UnloadTextures();

    void OnCreated() override;
    void OnEnabled() override;
    void OnFrame() override;

private:
    struct RenderRequest {
        std::shared_ptr<const CharacterClothes> Clothes;
        std::shared_ptr<const CharacterSkin> Skin;
        OnTexture Action;
        AvatarQuality Quality = AvatarQuality::High;
        Engine::Ref<CharacterController> Controller;
        std::shared_ptr<const CharacterDecals> Decals;
        Characters::SnapshotBox SnapshotBox = headBox;
        // Only RenderHeadTexture leaves the decals out; RenderTexture puts an empty set in place
        // of a missing one.
        bool IsHead() const { return !Decals; }
    };
    // Remembers which texture belongs to a character and box, so that a new drawing appears
    // wherever the old one is in use.
    struct RenderTextureDetails {
        Engine::Ref<CharacterController> Controller;
        Characters::SnapshotBox SnapshotBox;
        std::shared_ptr<Engine::LiveTexture> Texture;
    };
    // The mask takes the colour chosen for the thing; the overlay is not tinted and has the next
    // draw order.
    struct ClothesSideSprites {
        Engine::Ref<Engine::SpriteRenderer> Mask, Overlay;
    };
    struct ClothesItemSprites {
        ClothesSideSprites Front, Back;
    };

    Engine::Ref<Engine::SpriteRenderer> AddSprite(const std::string& name, Engine::Vec2 place, int order);
    std::shared_ptr<Engine::LiveTexture> TargetFor(const RenderRequest& request);
    void Start();
    void Place(const CharacterDecals& decals);
    void Wear(const std::vector<ClothesTextures>& clothes, AvatarQuality quality);
    void Wear(const SkinTextures& textures, const CharacterSkin& skin, AvatarQuality quality);
    Engine::Routine Snapshot(std::shared_ptr<Engine::LiveTexture> texture);

    Engine::Ref<CharacterRenderSystem> _characterRenderSystem;
    std::shared_ptr<CharacterDownload> _characterDownload;
    std::map<ClothesSubcategory, ClothesItemSprites> _clothesSprites;
    std::map<SkinCategory, Engine::Ref<Engine::SpriteRenderer>> _skinSprites;
    std::deque<RenderRequest> _renderRequests, _headRenderRequests;
    // Filled from the moment OnFrame takes a request until Snapshot takes it out. It outlasts
    // being switched off, which lets OnEnabled start again.
    std::optional<RenderRequest> _isRendering;
    std::vector<RenderTextureDetails> _renderTextureDetails;
    std::vector<Engine::Ref<Engine::SceneObject>> _textDecals;
    bool _texturesUnloaded = false;
    DESCRIBE(AvatarSkinRender, (Engine::Component), _characterRenderSystem, UnloadTextures)
};

}
