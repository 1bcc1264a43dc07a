/*
 * Leads a flat character's face through a plan and puts the new pictures on its solid model, and
 * shows single heads on sprites. CharacterController ticks its skin controller each frame; a due
 * face is written into the shared skin, a picture is asked for, and the finished texture comes
 * back to the view's materials. CharactersController gives the renderer its downloader when it is
 * created and unloads the renderer when it is destroyed.
 */
#include "avatars/flat/CharacterController.h"

#include "engine/physics/Body.h"
#include "engine/time/Time.h"

namespace Kelvex::GamesFramework::Characters {

using namespace Engine;

REGISTER_TYPE(CharacterView)
REGISTER_TYPE(CharacterController)
REGISTER_TYPE(CharactersController)
REGISTER_TYPE(Head)

// The model

void CharacterView::OnCreated() {
    Animator = Object().FindBelow<Engine::Animator>();
    if (Animator) Animator->SetOn(false);
    Hair = Object().Below("avatarGirl_hair_GEO");
    // Either part may be missing or have no mesh; it is then left out.
    for (auto& part : {Hair, Object().Below("avatarGirl_GEO")})
        if (auto mesh = part ? part->Find<MeshRenderer>() : nullptr) _characterMeshRenderers.push_back(mesh);
}

void CharacterView::SetCharacterTexture(const AssetRef<Texture>& texture) {
    for (auto& renderer : _characterMeshRenderers) {
        auto* mesh = renderer ? renderer->DrawnMesh() : nullptr;
        for (int slot = 0; mesh && slot < mesh->SlotCount(); ++slot) renderer->OwnMaterial(slot).Set("_MainTex", texture);
    }
}

// Faces

CharacterSkinController::CharacterSkinController(CharacterController& characterController, AvatarSkinRender& skinRenderer,
                                                 std::shared_ptr<CharacterSkin> skin, std::shared_ptr<CharacterClothes> clothes)
    : _characterController(characterController), _skinRenderer(skinRenderer), _characterSkin(std::move(skin)),
      _characterClothes(clothes ? std::move(clothes) : std::make_shared<CharacterClothes>()) {}

void CharacterSkinController::SwitchFaceExpression(FaceExpression face) {
    _characterSkin->Expression = face;
    UpdateSkinTexture();
}

// Say face 1 is asked for at second 10, from another face, with a transition of 0.4 and a holding
// time of 2. The plan is face 2 with 0.2, then face 1 with 2. Face 2 shows at 10.2, face 1 at
// 10.4, and a following face would come at 12.4.
void CharacterSkinController::MorphFaceExpression(const std::vector<FaceExpression>& faces, float transitionTime,
                                                  float holdingTime) {
    _expressions.clear();
    auto start = _characterSkin->Expression;
    for (auto target : faces) {
        if (target == start) continue;
        // The one on the way to a face comes after it.
        if (target != FaceExpression::Neutral && int(target) % 2 == 1) {
            _expressions.push_back({FaceExpression(int(target) + 1), transitionTime / 2});
        }
        _expressions.push_back({target, holdingTime});
        start = target;
    }
    _nextExpressionTime = Time::Seconds() + (_expressions.empty() ? 0 : _expressions.front().seconds);
}

void CharacterSkinController::Tick() {
    if (_expressions.empty() || Time::Seconds() < _nextExpressionTime) return;
    auto next = _expressions.front();
    _expressions.pop_front();
    SwitchFaceExpression(next.face);
    // Counting from the planned time, not from now, keeps late frames from adding up; after a long
    // pause the overdue faces follow one per frame.
    _nextExpressionTime += next.seconds;
}

void CharacterSkinController::UpdateSkinTexture() {
    if (_characterController && _characterController->View())
        RenderTexture(wholeCharacterBox, {_characterController->View().Get(), &CharacterView::SetCharacterTexture});
}

// The skin is shared, not copied, so several changes before the request's turn end in pictures of
// the last face. The texts are never null here, so the request is not taken for a head.
void CharacterSkinController::RenderTexture(SnapshotBox snapshotBox, AvatarSkinRender::OnTexture action) {
    if (_skinRenderer)
        _skinRenderer->RenderTexture(_characterController, _characterClothes, _characterSkin, Quality, _textDecals,
                                     snapshotBox, std::move(action));
}

void CharacterController::OnFrame() {
    if (_characterSkin) _characterSkin->Tick();
}

// The scene's

void CharactersController::OnCreated() {
    if (_avatarSkinRender) _avatarSkinRender->Initialise(std::make_shared<CharacterDownload>());
    _characterGroup = SceneObject::Create("Character Group", &Object());
}

// Without force nothing is unloaded.
void CharactersController::UnloadSkin(bool force) {
    if (force && _avatarSkinRender) _avatarSkinRender->UnloadTextures();
}

// Heads

void Head::SetHead(AssetRef<Sprite> sprite) { Object().Find<SpriteRenderer>()->sprite = std::move(sprite); }

void Head::SetHead(const Synchronisation::UserAvatar& avatar) {
    // Not a computer player, and long hair is allowed.
    if (_avatarSkinRender) _avatarSkinRender->RenderHeadTexture(Avatar(avatar.head, avatar.body, false, true), {this, &Head::Show});
}

void Head::OnStarted() {
    if (!head.empty()) SetHead({.body = "", .head = head});
}

void Head::Show(AssetRef<Texture> portrait) {
    auto sprite = std::make_shared<Sprite>(std::move(portrait));
    sprite->pivot = {0, 0.5f};
    SetHead(std::move(sprite));
}

}

namespace Kelvex::Games::Characters {

REGISTER_TYPE(RigidBodyReset)

void RigidBodyReset::OnCreated() {
    // Does nothing when there is no body beside it.
    if (auto body = Object().Find<Engine::RigidBody>()) body->inertia = Engine::Vec3(1);
}

}
