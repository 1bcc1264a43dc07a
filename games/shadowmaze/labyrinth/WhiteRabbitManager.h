#pragma once
#include "engine/events/Event.h"
#include "games/shadowmaze/labyrinth/Biome.h"
#include "games/shadowmaze/maze/Coordinate.h"
#include "games/shadowmaze/rooms/MazeStart.h"

namespace Kelvex::Games::ShadowMaze {
class DepthFirstPathfinder;
class ShadowMazeGame;
class ShadowMazeGenerator;
}

namespace Kelvex::Games::Labyrinth {
using ShadowMaze::Coordinate;

class WhiteRabbitController;

/// Knows the way through the garden, and moves a rabbit ahead of the child along it. It waits part of the way along: nearer
/// for those who play for the first time.
class WhiteRabbitManager : public Component {
public:
    /// Once the maze stands.
    static constexpr int order = 100;

    const Ref<SceneObject>& PlayerAvatarObj() const { return _playerAvatarObj; }
    /// From the first room to the last.
    const std::vector<Coordinate>& PathToExit() const { return _currentPath; }
    int CurrentRabbitIndex() const { return _currentRabbitIndex; }
    Labyrinth::BiomeType BiomeType() const;
    bool HasPlayedBefore() const;
    /// Nothing moves while the child answers, nor after the end.
    bool IsPlayTime() const;

    /// Ahead, cell by cell. Nothing while it runs.
    void Run(float durationBetweenCoords, float turnSpeed);
    /// At the next cell.
    void StopRunning();
    void LookTowardsPreviousCoord();
    // How loud it is, over so many seconds.
    void Mute(float seconds);
    void Unmute(float seconds);

    void OnStarted() override;
    void OnFrame() override;

private:
    int FirstIndex() const;
    Vec3 PlaceOnPath(int index) const;
    void GoToNextCoord();
    void LookAt(int index);

    Ref<ShadowMaze::ShadowMazeGame> _shadowMazeGame;
    Ref<WhiteRabbitController> _whiteRabitTemplate;
    Ref<ShadowMaze::DepthFirstPathfinder> _pathfinder;
    Ref<ShadowMaze::ShadowMazeGenerator> _maze;
    Ref<SceneObject> _playerAvatarObj;
    Event<> onExitReached;

    std::vector<Coordinate> _currentPath;
    Ref<WhiteRabbitController> _whiteRabbitInstance;
    Ref<SceneObject> _whiteRabbitTf;
    int _currentRabbitIndex = 0;
    /// In seconds: for a cell, and for a turn.
    float _durationBetweenCoords = .9f, _turnSpeed = .3f;
    bool isRunning = false, stopRunning = false;
    /// On its way from cell to cell, the last one even after it was told to stop.
    bool _isOnItsWay = false;
    /// Of the way to the next cell, and of the turn.
    float _wayTime = 0, _turnTime = 0;
    Quat _turnFrom{1, 0, 0, 0}, _turnTo{1, 0, 0, 0};
    DESCRIBE(WhiteRabbitManager, (Component), _shadowMazeGame, _whiteRabitTemplate, _pathfinder, _maze, _playerAvatarObj, onExitReached)
};

/// The garden's first room: the rabbit isn't heard there.
class LabyrinthStart : public ShadowMaze::MazeStart, public ITriggerBegin, public ITriggerEnd {
public:
    void OnTriggerBegin(Contact& contact) override;
    void OnTriggerEnd(Contact& contact) override;

private:
    Ref<WhiteRabbitManager> whiteRabbitManager;
    DESCRIBE(LabyrinthStart, (MazeStart), whiteRabbitManager)
};

}
