#pragma once
#include "core/helpers/KelvexGameObject.h"
#include "engine/drawing/Renderer.h"
#include "games/cakestack3d/hand/InputWrapper.h"

namespace Kelvex::Games::CakeStack3D {

/// A hand in place of the mouse pointer, which can hold things. Phones and tablets have fingers.
class GrabbingHandCursor : public KelvexGameObject {
public:
    Ref<InputWrapper> Input;
    AssetRef<Sprite> OpenSprite, ClenchedSprite;
    /// How far behind the pointer's place it lies.
    float ZOffset = 0;

    static bool EnabledForPlatform();
    void Show();
    void Hide();
    void Clench() { _spriteRenderer->sprite = ClenchedSprite; }
    void Unclench() { _spriteRenderer->sprite = OpenSprite; }

    void OnCreated() override;
    void OnFrame() override;
    void OnDestroyed() override;

private:
    void ShowSystemPointer(bool visible);

    Ref<SpriteRenderer> _spriteRenderer;
    bool _hidesPointer = false;
    DESCRIBE(GrabbingHandCursor, (KelvexGameObject), _spriteRenderer, Input, OpenSprite, ClenchedSprite, ZOffset)
};

}
