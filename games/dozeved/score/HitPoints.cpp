/*
 * Writes and colours the points of one hit: up to 5 are blue, from 6 on they are green.
 */
#include "games/dozeved/score/HitPoints.h"

namespace Kelvex::Games::Dozeved {

namespace {

constexpr Colour Blue{0.16f, 0.45f, 0.9f, 1}, Green{0.1f, 0.62f, 0.25f, 1};

}

void HitPoints::SetPoints(int points) {
    _textMesh->SetText("+ " + std::to_string(points));
    _textMesh->SetColour(points <= MAX_SCORE / 2 ? Blue : Green);
}

void HitPoints::Destroy() { Engine::Destroy(*Object().Parent()); }

REGISTER_TYPE(HitPoints)

}
