/*
 * Shows a mower's moods and fuel, and slides it along or across lanes. Both kinds of push end in
 * MoveToLane, which keeps the one running move that IsMoving reports; the network copy waits while
 * it runs.
 */
#include "games/towerdefense/mowers/MowerView.h"

#include "games/towerdefense/lanes/LaneController.h"
#include "games/towerdefense/mowers/MowerController.h"

namespace Kelvex::Games::TowerDefense {

void MowerView::Show(const char* mood, std::initializer_list<Ref<SpriteRenderer>> particles, int order) {
    for (auto& particle : particles)
        if (particle) particle->drawOrder = m_SpriteRenderer->drawOrder + order;
    m_AnimatorController->SetTrigger(mood);
}

void MowerView::UpdateFuelBar(float fuel) {
    constexpr float low = 0.1f;
    // Fuel of 25 gives a bar a quarter high, and fuel below 0 an empty one instead of one turned
    // over.
    float height = std::max(0.0f, fuel / 100);
    m_FuelBar->Object().SetLocalScale({1, height, 1});
    if (height <= low) m_FuelBar->colour = m_LowFuelBarColor;
}

void MowerView::ConsumeFuelBar() {
    m_FuelBar->colour = m_LowFuelBarColor;
    Animate::Scale(m_FuelBar->Object(), {1, 0, 1}, MOVE_DURATION);
}

void MowerView::MoveBackWards(float offset) {
    Vec3 at = Object().LocalPosition();
    MoveToLane(offset, at.y, at.z);
}

void MowerView::MoveToLane(float offset, float y, float z) {
    auto& lane = *Object().Find<MowerController>()->Lane();
    // Off the lawn it would cover face and points of who plays there.
    float x = std::max(Object().LocalPosition().x + offset * lane.Length(), lane.StartPoint().LocalPosition().x);
    // A second push starts from where the first had got to, and the two don't pull at once.
    _move.Stop();
    _move = Animate::LocalPosition(Object(), {x, y, z}, MOVE_DURATION);
}

REGISTER_TYPE(MowerView)

}
