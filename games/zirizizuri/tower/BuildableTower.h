#pragma once
#include <deque>

#include "framework/game/Kit.h"
#include "framework/kit/buildings/BuildingBuilder.h"

namespace Kelvex::Games::ZirizIzuri {
using namespace Engine;
using Drive::BuildingPart;

class MatchProjectile;

/// The tower. Its parts grow out of its top one after another.
class BuildableTower : public Component {
public:
    /// How many parts were ordered; the roof is none.
    int NumberOfLevels = 0;

    void AddLevelWithSeparator(const Ref<BuildingPart>& part);
    /// It flies here and brings more parts.
    void Await(MatchProjectile& projectile);
    /// Puts the roof on once all that is still to come has been built, and the decoration on the roof.
    void AddCap() { _capIsDue = true; }

    const Ref<BuildingPart>& CurrentTopLevel() const { return _currentTopLevel; }
    /// Where the highest part stands; without parts, the tower's foot.
    Vec3 TowerTopLocalPosition() const { return _currentTopLevel ? _currentTopLevel->Object().LocalPosition() : Vec3(0); }
    Vec3 TowerTopWorldPosition() const { return Object().PointToWorld(TowerTopLocalPosition()); }
    /// Where the next part will stand, seen from the tower.
    Vec3 TowerAddPartPosition() const;
    /// All below the highest part.
    int HeightInMetres() const { return int(std::floor(TowerTopLocalPosition().y)); }

    void OnFrame() override;

private:
    enum class BuildingState { Idle, AddingLevel };
    void AddNextLevel();
    void Grow();
    void QueueCap();

    /// Parts a second.
    float LevelAddRate = 1;
    /// Seen and heard with each new part.
    Ref<SceneObject> LevelSpawnEffectTemplate;
    Ref<AudioSource> LevelSpawnAudioSource;
    Ref<BuildingPart> CapTemplate;
    Ref<SceneObject> CapDecoration;

    BuildingState _state = BuildingState::Idle;
    Ref<BuildingPart> _currentTopLevel;
    std::deque<Ref<BuildingPart>> _queuedLevels;
    std::vector<Ref<MatchProjectile>> _awaited;
    /// From 0 to 1.
    float _levelProgress = 0;
    int _towerPieceCount = 0;
    bool _capIsDue = false, _capIsLast = false;
    DESCRIBE(BuildableTower, (Component), LevelAddRate, LevelSpawnEffectTemplate, LevelSpawnAudioSource, CapTemplate, CapDecoration)
};

}
