/*
 * Lays targets along the track ahead and reports those that get past the seat. TargetPlacer works
 * in seconds of riding and asks the dolly for the place at each moment. A target that reaches
 * TargetMissDetector calls the registered callback, through which Chair ends its streak.
 */
#include "games/rollercoaster/targets/Target.h"

#include "engine/physics/Collider.h"
#include "engine/random/Random.h"
#include "games/rollercoaster/RollerCoasterGame.h"

namespace Kelvex::Games::RollerCoaster {

REGISTER_TYPE(Target)
REGISTER_TYPE(TargetMissDetector)
REGISTER_TYPE(TargetPlacer)

void TargetMissDetector::OnTriggerBegin(Contact& contact) {
    auto target = contact.other ? contact.other->Object().Find<Target>() : nullptr;
    if (!target) return;
    _onMiss();
    if (target->Harvestable) target->Harvestable->Unsummon();
}

void TargetPlacer::ScatterTargetsForPeriod(float totalDuration) {
    // One side is drawn for the whole period, so its targets form a single line shaped by the
    // curve.
    float side = Random::Float(-1, 1) >= 0 ? _trackWidth : -_trackWidth;
    if (totalDuration <= 1 || _targets.empty() || _curves.empty()) return;
    float now = float(_dolly->CurrentPathPointIndex()) * RollerCoasterGame::TIME_PER_SEGMENT;
    float finish = float(_dolly->FinishLinePathIndex()) * RollerCoasterGame::TIME_PER_SEGMENT;
    // The first target is a second away, to leave time to react. A period of 2 with a gap of 0.3
    // gives four, at 1, 1.3, 1.6 and 1.9. None comes within _endBuffer of the finish.
    for (float t = 1; t < totalDuration && now + t + _endBuffer < finish; t += _gap) {
        auto place = _dolly->GetPoint(t);
        float aside = side * _curves.front().At(t / totalDuration);
        auto& target = _targets[std::size_t(Random::Int(0, int(_targets.size())))];
        // The offset is turned with the track, so it stays sideways in a loop as well.
        Copy(target, place.Position + place.Rotation * Vec3(aside, 0, 0), place.Rotation);
    }
}

}
