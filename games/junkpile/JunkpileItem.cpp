/*
 * Turns pointer and physics callbacks into events that controllers can listen to, and dresses the
 * thing as a still picture or a living figure. One finger at a time owns it, from press to lift.
 * Contacts are kept in a list, from which a repeated "still touching" event is made in each fixed
 * step.
 */
#include "games/junkpile/JunkpileItem.h"

#include "engine/drawing/ParticleSystem.h"
#include "engine/physics/FlatColliders.h"
#include "framework/exit/MayPlay.h"

namespace Kelvex::Games::Junkpile {

void JunkpileItem::OnCreated() {
    Body = Object().Find<FlatBody>();
    Collider2D = Object().Find<Collider>();
    StackableItem = Object().Find<::StackableItem>();
    // Comes last because subclasses use what was just found, such as StackableItem.
    Awaking();
}

void JunkpileItem::OnPointerDown(PointerEvent& event) {
    // A second finger is ignored while the first holds on.
    if (_pointer || !event.CanPress() || !GamesFramework::MayPlay()) return;
    _pointer = event.pointer;
    // Set before the event, since listeners ask for the position when the drag starts.
    _pointerPosition = event.position;
    DragStart();
}

void JunkpileItem::OnPointerHeld(PointerEvent& event) {
    if (_pointer != event.pointer) return;
    _pointerPosition = event.position;
    // Who pauses the game lets go.
    GamesFramework::MayPlay() ? DragMove() : DragEnd();
}

void JunkpileItem::OnPointerUp(PointerEvent& event) {
    if (_pointer != event.pointer) return;
    _pointer.reset();
    DragEnd();
}

void JunkpileItem::OnTriggerBegin(Contact& contact) {
    // The event hands out a reference, so an empty collider is left out here, whereas
    // TriggerExit2D passes on the Ref itself.
    if (contact.other) TriggerEnter2D(*contact.other);
}

void JunkpileItem::OnTriggerStay(Contact& contact) {
    if (contact.other) TriggerStay2D(*contact.other);
}

void JunkpileItem::OnContactBegin(Contact& contact) {
    _touching.push_back(contact.other);
    CollisionEnter2D(*this, contact);
}

void JunkpileItem::OnContactEnd(Contact& contact) {
    // Takes the chance to drop colliders that have been destroyed as well.
    std::erase_if(_touching, [&](auto& known) { return !known || known == contact.other; });
    CollisionExit2D(*this, contact);
}

void JunkpileItem::OnFixedStep() {
    if (CollisionStay2D.IsEmpty()) return;
    // Goes through a copy, as a listener may cause contacts to begin or end and so change the
    // list.
    for (auto& other : std::vector(_touching)) {
        if (!other) continue;
        Contact contact{.other = other, .own = Collider2D};
        CollisionStay2D(*this, contact);
    }
}

void JunkpileItemAnimated::Awaking() {
    auto still = Object().Find<SpriteRenderer>();
    auto wanted = StackableItem->GetArmatureRef();
    // Without a picture or figure data Armature stays empty, and Act and SetTint skip it.
    if (!still || !wanted || !wanted->AnimationDataName) return;
    Armature = wanted->AnimationDataName->Make(wanted->ArmatureName, "", &Object());
    if (!Armature) return;
    Armature->Object().SetLocalPosition(Vec3(0));
    // The scale comes from the picture's extent, so this must happen before the picture is
    // destroyed.
    Armature->Object().SetLocalScale(still->Extent().y);
    // The picture only gave the outline.
    if (auto outline = Object().Find<FlatOutline>()) outline->SetPoints(outline->Points());
    still->SetOn(false);
    Destroy(*still);
}

void JunkpileItemAnimated::Act() {
    if (Armature) Armature->Play("action");
    if (auto bits = Object().FindBelow<ParticleSystem>()) bits->Restart();
}

void JunkpileItemAnimated::SetTint(Colour colour) {
    if (Armature) Armature->SetTint(colour);
}

void JunkpileItemAnimated::SetZLayer(DrawLayer layer) {
    // Inactive parts are included, so they are on the right layer when they appear later.
    for (auto& renderer : Object().FindAllBelow<Renderer>(Also::Inactive)) renderer->drawLayer = int(layer);
}

REGISTER_TYPE(JunkpileItem)
REGISTER_TYPE(JunkpileItemStatic)
REGISTER_TYPE(JunkpileItemAnimated)

}
