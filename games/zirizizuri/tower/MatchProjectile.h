#pragma once
#include "engine/drawing/Ribbon.h"
#include "games/zirizizuri/tower/BuildableTower.h"

namespace Kelvex::Games::ZirizIzuri {

class MatchGridObject;

/// Carries a line to the tower: a trail for each of its pieces, which meet and then fly there together.
class MatchProjectile : public Component {
public:
    /// The target is seen from its parent.
    void Launch(const std::vector<MatchGridObject*>& pieces, int impactCount, const Ref<BuildableTower>& targetTower, Vec3 targetPoint);
    void OnFrame() override;

private:
    enum class ProjectileState { Idle, Launching, InFlight, Dying };
    void Converge();
    void Fly();
    void Hit();

    /// One for each piece.
    Ref<Trail> MissileTemplate;
    /// In seconds.
    float ConvergenceTime = 0.4f, FlightTime = 0.6f;

    ProjectileState _state = ProjectileState::Idle;
    Vec3 _centrePoint{0}, _targetPoint{0};
    Ref<BuildableTower> _targetTower;
    Ref<BuildingPart> _buildingPart;
    /// How many parts it brings.
    int _impactCount = 0;
    std::vector<Ref<Trail>> _missiles;
    /// Since the state began.
    float _time = 0;
    DESCRIBE(MatchProjectile, (Component), MissileTemplate, ConvergenceTime, FlightTime)
};

}
