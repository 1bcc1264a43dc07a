#pragma once
#include "engine/camera/Camera.h"
#include "engine/ui/Graphic.h"
#include "games/shadowmaze/doors/Doorway.h"
#include "games/shadowmaze/maze/Coordinate.h"

namespace Kelvex::Games::ShadowMaze {

class DepthFirstPathfinder;
class ShadowMazeGame;
class ShadowMazeGenerator;
class ShadowMazeHealth;

/// What one sees of the shadow: it always looks at the child, and never stands inside its head.
class ShadowMonsterAvatar : public Component {
public:
    float Radius() const { return _radius; }
    void OnCreated() override { _home = _monsterBody->LocalPosition(); }
    void OnLateFrame() override;

private:
    Ref<SceneObject> _monsterBody, _cameraTransform;
    float _radius = .5f;
    /// In metres, from the child's eyes.
    float _nearest = 1.4f;

    /// Of the body, and the side of the child that it was on last.
    Vec3 _home{0}, _away{0, 0, -1};
    DESCRIBE(ShadowMonsterAvatar, (Component), _monsterBody, _cameraTransform, _radius, _nearest)
};

/// Follows the child through the castle, cell by cell, but only while nobody looks. Near it everything grows dim; nearer
/// still it hurts.
class ShadowMonster : public Component {
public:
    enum class State { Waiting, Moving };

    /// From the first room on.
    void Unleash();
    /// Takes it away.
    void ResetMonster();
    bool IsUnleashed() const { return _unleashed; }
    State CurrentState() const { return _state; }
    void OnFrame() override;

private:
    /// From the child's eye to the shadow's, and to both sides of it.
    struct Sight {
        Vec3 middle{0}, left{0}, right{0};
        float distance = 0;
        bool isBlocked = false;
    };
    Sight LookForIt() const;
    /// All that is more than a step ahead counts as seen.
    bool IsLookedAt(const Sight& sight) const;
    void UpdatePathToPlayer();
    void Step();
    void Wait();
    /// Doors stand open beside it.
    void HoldDoorsOf(Coordinate cell);
    void LeaveDoors();
    void ComeNear(const Sight& sight);

    Ref<ShadowMazeGame> _game;
    Ref<ShadowMazeGenerator> _maze;
    Ref<DepthFirstPathfinder> _pathfinder;
    Ref<ShadowMazeHealth> _playerAvatar;
    Ref<Camera> _playerCamera;
    Ref<ShadowMonsterAvatar> _monsterAvatar;
    /// In seconds: how long it waits in a cell, and how long it takes to the next.
    float _moveDelay = 2, _moveTime = 1.2f;
    LayerMask _lineOfSightBlockingMask;
    float _shadowMistDistance = 7;
    Ref<Graphic> _shadowMistFilter;
    float _damageDistance = 2.5f;

    bool _unleashed = false;
    State _state = State::Waiting;
    /// Where the child was when it last thought about its way.
    Coordinate _playerPosition;
    /// How long it still waits, or how long it has been on its way to the next cell.
    float _stateTime = 0;
    std::size_t _currentMonsterPathIndex = 0;
    std::vector<Coordinate> _currentPath;
    std::vector<Ref<ShadowMazeDoorway>> _heldDoors;
    DESCRIBE(ShadowMonster, (Component), _game, _maze, _pathfinder, _playerAvatar, _playerCamera, _monsterAvatar, _moveDelay, _moveTime,
             _lineOfSightBlockingMask, _shadowMistDistance, _shadowMistFilter, _damageDistance)
};

}
