#pragma once
#include "avatars/flat/AvatarSkinRender.h"
#include "core/helpers/KelvexGameObject.h"
#include "engine/animation/Animator.h"
#include "online/records/HubRecords.h"

namespace Kelvex::GamesFramework::Characters {

/// The solid model that shows what a flat character looks like.
class CharacterView : public KelvexGameObject {
public:
    Engine::Ref<Engine::SceneObject> Hair;
    /// Switched off until somebody wants it to move.
    Engine::Ref<Engine::Animator> Animator;
    void SetCharacterTexture(const Engine::AssetRef<Engine::Texture>& texture);
    void OnCreated() override;

private:
    std::vector<Engine::Ref<Engine::MeshRenderer>> _characterMeshRenderers;
    DESCRIBE(CharacterView, (KelvexGameObject))
};

/// Draws a character anew when its face changes, and leads it through several faces.
class CharacterSkinController {
public:
    CharacterSkinController(CharacterController& characterController, AvatarSkinRender& skinRenderer,
                            std::shared_ptr<CharacterSkin> skin, std::shared_ptr<CharacterClothes> clothes = {});
    virtual ~CharacterSkinController() = default;

    /// Once a frame.
    void Tick();
    /// What is planned stays planned.
    void SwitchFaceExpression(FaceExpression face);
    /// From the present face through these: each change takes the one time, each face then stays for the other. Takes the
    /// place of what was planned; the last face stays.
    virtual void MorphFaceExpression(const std::vector<FaceExpression>& faces, float transitionTime, float holdingTime);
    void UpdateSkinTexture();
    void RenderTexture(SnapshotBox snapshotBox, AvatarSkinRender::OnTexture action);

    const CharacterSkin& Skin() const { return *_characterSkin; }
    CharacterDecals& TextDecals() { return *_textDecals; }
    AvatarQuality Quality = AvatarQuality::High;

private:
    Engine::Ref<CharacterController> _characterController;
    Engine::Ref<AvatarSkinRender> _skinRenderer;
    std::shared_ptr<CharacterSkin> _characterSkin;
    std::shared_ptr<CharacterClothes> _characterClothes;
    std::shared_ptr<CharacterDecals> _textDecals = std::make_shared<CharacterDecals>();
    struct PlannedFace {
        FaceExpression face;
        float seconds;
    };
    std::deque<PlannedFace> _expressions;
    double _nextExpressionTime = 0;
};

/// A flat character on a solid model. Whoever makes one gives it its skin:
///
///     character.SetCharacterSkin(std::make_unique<CharacterSkinController>(character, renderer, skin));
class CharacterController : public Engine::Component {
public:
    CharacterSkinController* CharacterSkin() const { return _characterSkin.get(); }
    void SetCharacterSkin(std::unique_ptr<CharacterSkinController> skin) { _characterSkin = std::move(skin); }
    const Engine::Ref<CharacterView>& View() const { return _view; }
    void OnFrame() override;

private:
    std::unique_ptr<CharacterSkinController> _characterSkin;
    Engine::Ref<CharacterView> _view;
    DESCRIBE(CharacterController, (Engine::Component), _view)
};

/// What the flat characters of a scene share: their pictures, and who draws them.
class CharactersController : public Engine::Component {
public:
    void UnloadSkin(bool force);
    void UnloadUnusedTextures() { UnloadSkin(true); }
    void OnCreated() override;
    void OnDestroyed() override { UnloadSkin(true); }

private:
    Engine::Ref<AvatarSkinRender> _avatarSkinRender;
    Engine::Ref<CharacterView> _characterTemplate;
    Engine::Ref<Engine::SceneObject> _characterGroup;
    DESCRIBE(CharactersController, (Engine::Component), _avatarSkinRender, _characterTemplate, UnloadSkin, UnloadUnusedTextures)
};

/// Shows a learner's flat head on the picture beside it.
///
///     - {name: Face, Head: {_avatarSkinRender: Heads, head: "2=f,skincolour=0x492F14,zentu_hair_id=3"}}
class Head : public Engine::Component {
public:
    using Needs = Engine::Companions<Engine::SpriteRenderer>;
    void SetHead(Engine::AssetRef<Engine::Sprite> sprite);
    /// It comes a little later.
    void SetHead(const Synchronisation::UserAvatar& avatar);
    void Clear() { SetHead(Engine::AssetRef<Engine::Sprite>()); }
    void OnStarted() override;

private:
    void Show(Engine::AssetRef<Engine::Texture> portrait);
    Engine::Ref<AvatarSkinRender> _avatarSkinRender;
    /// Whom it shows at first; nobody when empty.
    std::string head;
    DESCRIBE(Head, (Engine::Component), _avatarSkinRender, head, Clear)
};

}

namespace Kelvex::Games::Characters {

/// Makes the body beside it as hard to turn as one of a kilogram in a metre's distance, whatever its shape.
class RigidBodyReset : public Engine::Component {
public:
    void OnCreated() override;
    DESCRIBE(RigidBodyReset, (Engine::Component))
};

}
