#include "games/junkpile/JunkpileItem.h"

#include "engine/drawing/ParticleSystem.h"
#include "engine/physics/FlatColliders.h"
#include "engine/time/Time.h"

namespace Kelvex::Games::Junkpile {

void JunkpileItem::OnCreated() {
    Body = Object().Find<FlatBody>();
    Collider2D = Object().Find<Collider>();
    StackableItem = Object().Find<::StackableItem>();
    Awaking();
}

void JunkpileItem::OnPointerDown(PointerEvent& event) {
    if (_pointer || !event.CanPress() || Time::Scale() <= 0) return;
    _pointer = event.pointer;
    _pointerPosition = event.position;
    DragStart();
}

void JunkpileItem::OnPointerHeld(PointerEvent& event) {
    if (_pointer != event.pointer) return;
    _pointerPosition = event.position;
    // Who pauses the game lets go.
    Time::Scale() > 0 ? DragMove() : DragEnd();
}

void JunkpileItem::OnPointerUp(PointerEvent& event) {
    if (_pointer != event.pointer) return;
    _pointer.reset();
    DragEnd();
}

void JunkpileItem::OnTriggerBegin(Contact& contact) {
    if (contact.other) TriggerEnter2D(*contact.other);
}

void JunkpileItemAnimated::Awaking() {
    // Its own picture only gives the outline.
    if (auto outline = Object().Find<FlatOutline>()) outline->SetPoints(outline->Points());
    if (auto still = Object().Find<SpriteRenderer>()) {
        still->SetOn(false);
        Destroy(*still);
    }
    for (int i = 0; i < Object().ChildCount(); ++i)
        for (auto& renderer : Object().Child(i).FindAllBelow<Renderer>(Also::Inactive)) _renderers.push_back(renderer);
}

void JunkpileItemAnimated::Act() {
    if (auto animator = Object().Find<Animator>()) animator->Play(_action);
    if (auto bits = Object().FindBelow<ParticleSystem>()) bits->Restart();
}

void JunkpileItemAnimated::SetTint(Colour colour) {
    for (auto& renderer : _renderers)
        if (auto* sprite = dynamic_cast<SpriteRenderer*>(renderer.Get())) sprite->colour = colour;
}

void JunkpileItemAnimated::SetZLayer(DrawLayer layer) {
    for (auto& renderer : _renderers) renderer->drawLayer = int(layer);
}

REGISTER_TYPE(StackableItem)
REGISTER_TYPE(JunkpileItem)
REGISTER_TYPE(JunkpileItemStatic)
REGISTER_TYPE(JunkpileItemAnimated)

}
