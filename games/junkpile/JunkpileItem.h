#pragma once
#include "engine/drawing/Renderer.h"
#include "engine/events/Event.h"
#include "engine/input/PointerHooks.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/physics/PhysicsHooks.h"
#include "games/junkpile/StackableItem.h"

namespace Kelvex::Games::Junkpile {
using namespace Engine;

/// What is drawn over what: higher layers hide lower ones.
enum class DrawLayer { Scenery, Game, GameForeground, GameUI };

/// A thing to be piled: tells of the finger that holds it and of what it meets.
class JunkpileItem : public Component, public IPointerDown, public IPointerHeld, public IPointerUp, public ITriggerBegin,
                     public ITriggerStay, public ITriggerEnd, public IContactBegin, public IContactEnd {
public:
    Event<> DragStart, DragMove, DragEnd;
    Event<Collider&> TriggerEnter2D, TriggerStay2D;
    /// What was left may be gone already.
    Event<const Ref<Collider>&> TriggerExit2D;
    Event<JunkpileItem&, Contact&> CollisionEnter2D, CollisionStay2D, CollisionExit2D;

    Ref<FlatBody> Body;
    Ref<Collider> Collider2D;
    Ref<::StackableItem> StackableItem;
    /// Where the finger that holds it is, in pixels.
    Vec2 PointerPosition() const { return _pointerPosition; }

    /// Moves its body there, pushing what is in the way.
    void SetPosition(float x, float y, float) { Body->GoTo(Vec3(x, y, 0)); }
    virtual void SetTint(Colour) {}
    virtual void SetZLayer(DrawLayer) {}
    /// Its body and collider are there.
    virtual void Awaking() {}

    void OnCreated() final;
    void OnPointerDown(PointerEvent& event) override;
    void OnPointerHeld(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    void OnTriggerBegin(Contact& contact) override;
    void OnTriggerStay(Contact& contact) override;
    void OnTriggerEnd(Contact& contact) override { TriggerExit2D(contact.other); }
    void OnContactBegin(Contact& contact) override;
    void OnContactEnd(Contact& contact) override;
    void OnFixedStep() override;

private:
    std::optional<int> _pointer;
    Vec2 _pointerPosition{0};
    std::vector<Ref<Collider>> _touching;
    DESCRIBE(JunkpileItem, (Component))
};

/// One picture.
class JunkpileItemStatic : public JunkpileItem {
public:
    void SetTint(Colour colour) override { _sprite->colour = colour; }
    void SetZLayer(DrawLayer layer) override { _sprite->drawLayer = int(layer); }
    void Awaking() override { _sprite = Object().Find<SpriteRenderer>(); }

private:
    Ref<SpriteRenderer> _sprite;
    DESCRIBE(JunkpileItemStatic, (JunkpileItem))
};

/// Can come to life: its figure hangs below it, so that the pile does not feel it move.
class JunkpileItemAnimated : public JunkpileItem {
public:
    void Act();
    void SetTint(Colour colour) override;
    void SetZLayer(DrawLayer layer) override;
    void Awaking() override;

private:
    Ref<FlatFigure> Armature;
    DESCRIBE(JunkpileItemAnimated, (JunkpileItem))
};

}
