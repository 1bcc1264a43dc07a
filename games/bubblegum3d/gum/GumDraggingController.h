#pragma once
#include "core/ui/ButtonObjects.h"
#include "engine/physics/Collider.h"
#include "framework/kit/input/DragInput.h"
#include "games/bubblegum3d/gum/GumObject.h"

namespace Kelvex::Games::Bubblegum3D {

/// The dish that gum is pulled out of.
class GumButtonObject : public GamesFramework::Utils::KelvexButtonObject, public IPointerDown, public IPointerUp, public IPointerExit {
public:
    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent&) override { Depress(); }
    void OnPointerExit(PointerEvent&) override { Depress(); }

    DESCRIBE(GumButtonObject, (KelvexButtonObject))
};

/// Knows what gum holds on, and puts it there: on striped sticks, one on each.
class GumAttachingService : public Component {
public:
    /// What the gum touches: the nearest stick that it would hold on, else anything at all.
    Ref<Collider> GetCandyCloseToGum(const GumObject& gum) const;
    bool CanAttachGum(const GumObject& gum, const Collider& collider) const;
    /// On the middle line of the stick, at its point nearest to the gum.
    void SnapGumToCandy(GumObject& gum, const Collider& collider) const;

private:
    static constexpr float SNAP_DISTANCE = 0.1f;
    static bool IsStripyCandy(const Collider& collider);
    static bool DoesNotHaveOtherGumsAttached(const GumObject& gum, const Collider& collider);
    DESCRIBE(GumAttachingService, (Component))
};

/// Makes a gum when one is pulled out of the dish, takes it along with the finger and leaves it on a stick.
class GumDraggingController : public Component {
public:
    Event<> PositionedSuccessfully;
    /// A press elsewhere did not put the gum anywhere.
    Event<> FailedToPosition;
    Event<GumObject&> GumCreated;

    void Show() { _gumButton->Show(); }
    void Hide();
    void DestroyCurrentGum();

    void OnCreated() override;
    void OnFrame() override;

private:
    /// So that the finger does not cover it.
    static constexpr Vec3 GUM_ABOVE_FINGER_OFFSET{0, 0.2f, 0};

    void OnDragStart(Vec3 position);
    void OnDragUpdate(Vec3 position);
    void OnDragEnd(Vec3 position);
    void UpdateGumPosition();
    void SetTheGumState(const Ref<Collider>& near);
    void RemoveGumFromParent();

    Ref<GumObject> _gumTemplate;
    Ref<GumAttachingService> _snapService;
    Ref<GumButtonObject> _gumButton;
    Ref<GamesFramework::Manager::DragAndHoverInput> _dragInput;

    /// In the hand, or left in the air.
    Ref<GumObject> _currentGum;
    Ref<Collider> _snappedOn;
    Vec3 _mouseWorldPosition{0};
    DESCRIBE(GumDraggingController, (Component), _gumTemplate, _snapService, _gumButton, _dragInput)
};

}
