/*
 * Adapts objects to the build view, checked in each frame: ShownToBuilders shows its children
 * during it, ClearForBuilders changes opacity and turns its colliders into triggers.
 */
#include "world/garden/places/ForBuilders.h"

#include "engine/drawing/DrawGroup.h"
#include "engine/physics/Collider.h"
#include "world/garden/GardenCameraRig.h"
#include "world/garden/GardenSingleton.h"

namespace Kelvex::Games::Garden {

namespace {

/// Once the builder's view is there, and not while it comes.
bool SomebodyBuilds() {
    auto garden = GardenSingleton::Instance();
    return garden && garden->cameraRig && garden->cameraRig->CurrentView();
}

}

void ShownToBuilders::OnFrame() {
    bool shown = SomebodyBuilds();
    // The children are switched and not the object itself, whose OnFrame has to keep running to
    // show them again.
    for (int i = 0; i < Object().ChildCount(); ++i) Object().Child(i).SetActive(shown);
}

void ClearForBuilders::OnFrame() {
    // Opacity and colliders are touched just when the state changes.
    if (SomebodyBuilds() == _isClear) return;
    _isClear = !_isClear;
    auto group = Object().Find<DrawGroup>();
    (group ? *group : Object().Add<DrawGroup>()).SetOpacity(_isClear ? opacity : 1);
    // Triggers are in nobody's way.
    for (auto& collider : Object().FindAll<Collider>()) collider->SetTrigger(_isClear);
}

REGISTER_TYPE(ShownToBuilders)
REGISTER_TYPE(ClearForBuilders)

}
