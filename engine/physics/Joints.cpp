/*
 * Fixes a joint's two ends when it is enabled, from where both sides stand at that moment, and
 * then hands it to the simulation of its body's kind.
 */
#include "engine/physics/Joints.h"

#include "engine/physics/Simulation.h"

namespace Engine {

void Joint::OnEnabled() {
    _own = Object().FindInParents<Body>();
    _other = to;
    // Kept apart from `_other`, which may also read as none once that body is gone.
    _isToSpot = !to;
    if (!_own || (_other && _other->IsFlat() != _own->IsFlat())) {
        throw std::logic_error("a joint needs a body, and another one of its like");
    }
    auto* rod = dynamic_cast<Rod*>(this);
    Vec3 here = Object().PointToWorld(point), there = here;
    if (rod) there = _other ? _other->Object().PointToWorld(rod->end) : rod->end;
    // In the other body's space, or in the world for a spot.
    _otherPoint = _other ? _other->Object().PointToLocal(there) : there;
    // Zero for a hinge, whose ends coincide; a rod from (0, 1, 0) to (0, 3, 0) gets 2.
    _length = glm::distance(here, there);
    Simulation::Of(_own->IsFlat()).Join(*this);
}

void Joint::OnDisabled() {
    // Leaves every running simulation, which works without a body to ask for its kind.
    for (auto* simulation : Simulation::Running()) simulation->Leave(*this);
}

REGISTER_TYPE(Hinge)
REGISTER_TYPE(Rod)

}
