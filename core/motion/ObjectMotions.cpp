/*
 * Moves, scales or turns objects by the seconds each frame took. The swinging and pulsing ones
 * compute from the place or size noted at creation and so overwrite other changes to it, while the
 * panning and chasing ones go on from where the object is now. The tilt is chosen once, at the
 * start.
 */
#include "core/motion/ObjectMotions.h"

#include "core/collections/RandomExtension.h"
#include "engine/maths/Rotation.h"
#include "engine/maths/Vectors.h"
#include "engine/time/Time.h"

namespace Kelvex::GamesFramework::Utils {

void ObjectBouncer::OnFrame() {
    // The phase in radians: at a rate of pi, half a second brings the sine to 1 and the object to
    // its full amplitude.
    _progress += Time::Step() * BounceRate;
    Vec3 axis = BounceAxis == Axis::X ? Vec3(1, 0, 0) : BounceAxis == Axis::Z ? Vec3(0, 0, 1) : Vec3(0, 1, 0);
    Object().SetLocalPosition(_basePosition + axis * BounceAmplitude * std::sin(_progress));
}

void ObjectPulser::OnFrame() {
    _progress += Time::Step() * PulseRate;
    Object().SetLocalScale(_baseScale + Vec3(PulseAmplitude * std::sin(_progress)));
}

void ObjectPanner::OnFrame() { Object().SetLocalPosition(Object().LocalPosition() + PanRate * Time::Step()); }

void ObjectChaser::OnFrame() {
    // While time stands still nothing moves, and _velocity is kept for the next frame that counts.
    if (!Target || Time::Step() <= 0) return;
    Object().SetPosition(Follow(Object().Position(), Target->Position(), _velocity, SmoothTime, Time::Step()));
    if (ChaseFacing)
        Object().SetRotation(RotateTowards(Object().Rotation(), Target->Rotation(), MaxAngleDelta * Time::Step()));
}

REGISTER_TYPE(ObjectBouncer)
REGISTER_TYPE(ObjectPulser)
REGISTER_TYPE(ObjectPanner)
REGISTER_TYPE(ObjectChaser)

}

namespace Kelvex::Utils {

void RandomUITilt::OnStarted() {
    if (rotationValues.empty()) return;
    Object().SetLocalEuler({0, 0, GamesFramework::Utils::RandomExtension::RandomItem(rotationValues)});
}

REGISTER_TYPE(RandomUITilt)

}
