/*
 * Switches, tints and sounds a thing through renderers and one audio source that are set up from
 * outside.
 */
#include "games/towerdefense/items/ItemView.h"

#include "games/towerdefense/Match.h"

namespace Kelvex::Games::TowerDefense {

void ItemView::SetShown(bool shown) {
    m_SpriteRenderer->SetOn(shown);
    for (auto& element : m_OtherUIElements) element->SetOn(shown);
}

void ItemView::ShowUIElements() {
    for (auto& element : m_OtherUIElements) element->Object().SetActive(true);
}

void ItemView::Tint(Colour colour) {
    m_SpriteRenderer->colour = colour;
    for (auto& element : m_OtherUIElements) element->colour = colour;
}

void ItemView::Blink() { StartRoutine(*this, BlinkOnce()); }

// Ends in white whatever the tint was before, so a tint set during the half second is lost.
Routine ItemView::BlinkOnce() {
    NotDroppable();
    co_await Pass(0.5f);
    Droppable();
}

// Drag, drop and hit share one source, so a new clip replaces the last one. Without a clip or a
// source nothing happens.
void ItemView::Play(const AssetRef<AudioClip>& clip) {
    if (!clip || !m_AudioSource) return;
    m_AudioSource->clip = clip;
    m_AudioSource->Play();
}

REGISTER_TYPE(ItemView)

}
