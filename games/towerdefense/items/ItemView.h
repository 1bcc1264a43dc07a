/*
 * Gives the item code one place to show, tint, order and sound a thing, so that it needn't touch
 * renderers itself. Showing and hiding switch the renderers, while the lawn elements also have
 * objects of their own that ShowUIElements activates.
 */
#pragma once
#include "engine/drawing/Renderer.h"
#include "engine/routines/Routine.h"
#include "engine/sound/AudioSource.h"

namespace Kelvex::Games::TowerDefense {
using namespace Engine;

/// How a thing looks and sounds.
class ItemView : public Component {
public:
    void Show() { SetShown(true); }
    void Hide() { SetShown(false); }
    /// What is only seen on the lawn.
    void ShowUIElements();
    void Droppable() { Tint({1, 1, 1, 1}); }
    void NotDroppable() { Tint({1, 0, 0, 1}); }
    /// Red for a moment: it can't be put there.
    void Blink();
    // Goes straight to the main renderer, which must be set; the other elements keep their sprites
    // and their order.
    void SetSprite(const AssetRef<Sprite>& sprite) { m_SpriteRenderer->sprite = sprite; }
    void SetSortingOrder(int order) { m_SpriteRenderer->drawOrder = order; }
    void PlayOnDragSFX() { Play(m_OnDragSFX); }
    void PlayOnDropSFX() { Play(m_OnDropSFX); }
    void PlayOnHitSFX() { Play(m_OnHitSFX); }

private:
    void SetShown(bool shown);
    void Tint(Colour colour);
    void Play(const AssetRef<AudioClip>& clip);
    Routine BlinkOnce();

    Ref<SpriteRenderer> m_SpriteRenderer;
    std::vector<Ref<SpriteRenderer>> m_OtherUIElements;
    Ref<AudioSource> m_AudioSource;
    AssetRef<AudioClip> m_OnDragSFX, m_OnDropSFX, m_OnHitSFX;
    DESCRIBE(ItemView, (Component), m_SpriteRenderer, m_OtherUIElements, m_AudioSource, m_OnDragSFX, m_OnDropSFX, m_OnHitSFX)
};

}
