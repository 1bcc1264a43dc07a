/*
 * Turns a line of pieces into tower parts in timed stages. Launch sets up the trails and registers
 * with the tower, which holds back its cap until this object is gone. OnFrame then lets the trails
 * converge, flies the whole object to the target and at last queues the parts.
 */
#include "games/zirizizuri/tower/MatchProjectile.h"

#include "games/zirizizuri/board/MatchGridObject.h"

namespace Kelvex::Games::ZirizIzuri {

void MatchProjectile::Launch(const std::vector<MatchGridObject*>& pieces, int impactCount, const Ref<BuildableTower>& targetTower,
                             Vec3 targetPoint) {
    // There must be at least one piece; the first also decides the building part.
    auto& first = *pieces.front();
    Object().SetPosition((first.Object().Position() + pieces.back()->Object().Position()) / 2.0f);
    // Read back as local, so that both ends of the flight are in the parent's space.
    _centrePoint = Object().LocalPosition();
    _targetPoint = targetPoint;
    _targetTower = targetTower;
    _buildingPart = first.BuildingPart;
    _impactCount = impactCount;
    for (auto* piece : pieces) {
        auto& missile = Copy(MissileTemplate, piece->Object().Position(), Quat(1, 0, 0, 0), &Object());
        missile.colour = missile.endColour.emplace(piece->TypeColour);
        missile.SetLays(true);
        _missiles.push_back(missile);
    }
    _state = ProjectileState::Launching;
    _targetTower->Await(*this);
}

void MatchProjectile::OnFrame() {
    _time += Time::Step();
    if (_state == ProjectileState::Launching) Converge();
    else if (_state == ProjectileState::InFlight) Fly();
    else if (_state == ProjectileState::Dying) Hit();
}

void MatchProjectile::Converge() {
    float t = std::clamp(_time / ConvergenceTime, 0.0f, 1.0f);
    // Mixing starts from the current position, so it compounds: at t 0.25 and then 0.5, the
    // distance left is 0.75 and then 0.375 of the whole. At 1 they all meet at the centre.
    for (auto& missile : _missiles) missile->Object().SetLocalPosition(glm::mix(missile->Object().LocalPosition(), Vec3(0), t));
    if (_time < ConvergenceTime) return;
    _time = 0;
    _state = ProjectileState::InFlight;
}

void MatchProjectile::Fly() {
    for (auto& missile : _missiles)
        if (missile != _missiles.front()) missile->SetLays(false);
    Object().SetLocalPosition(glm::mix(_centrePoint, _targetPoint, std::clamp(_time / FlightTime, 0.0f, 1.0f)));
    if (_time >= FlightTime) _state = ProjectileState::Dying;
}

void MatchProjectile::Hit() {
    for (int i = 0; i < _impactCount; ++i) _targetTower->AddLevelWithSeparator(_buildingPart);
    Destroy(Object());
}

REGISTER_TYPE(MatchProjectile)

}
