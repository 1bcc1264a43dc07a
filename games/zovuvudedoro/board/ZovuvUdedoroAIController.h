#pragma once
#include "core/timer/Timer.h"
#include "engine/time/Time.h"
#include "games/zovuvudedoro/board/ZovuvUdedoroTile.h"

namespace Kelvex::Games::ZovuvUdedoro {

class ZovuvUdedoroSceneryController;
class ZovuvUdedoroTileInputController;

/// Plants for the computer, against a child who is alone: one at a time, in a steady rhythm, on the way to a tile of the last
/// row. Where the way is blocked it looks for another one.
class ZovuvUdedoroAIController : public Component {
public:
    /// Tells what it finds, for who works on it.
    bool logsEnabled = false;

    void ActivateAI(int playerIndex);
    /// -1 while it doesn't play.
    int PlayerIndex() const { return _aiPlayerIndex; }
    /// It has, if that player is the computer.
    void CheckIfAIFinished(int playerIndex) { _finished = _finished || playerIndex == _aiPlayerIndex; }

    void OnStarted() override;
    void OnFrame() override { _timer.Tick(Time::Step()); }

private:
    void AnswerQuestion();
    void ClaimTile();
    /// None when there is nowhere to plant.
    Ref<ZovuvUdedoroTile> NextTile();
    /// The first tile on the way from one to the other, none when there is no way.
    Ref<ZovuvUdedoroTile> FindPath(const Ref<ZovuvUdedoroTile>& start, const Ref<ZovuvUdedoroTile>& goal);
    Tiles GetWalkableTiles(const Ref<ZovuvUdedoroTile>& current, const Ref<ZovuvUdedoroTile>& start, const Ref<ZovuvUdedoroTile>& goal);
    static Tiles GetPathTiles(const Ref<ZovuvUdedoroTile>& goal);
    /// Where it may plant next, the nearest to that tile first; at most so many.
    Tiles ClosestAvailable(const ZovuvUdedoroTile& goal, int most) const;
    bool WasVisited(const Ref<ZovuvUdedoroTile>& tile) const;
    void Tell(const std::string& text) const;

    Ref<GamesFramework::Generators::HexGridBuilder> _hexGrid;
    Ref<ZovuvUdedoroSceneryController> _scenery;
    Ref<ZovuvUdedoroTileInputController> _tileInput;
    /// Seconds between two plants, and by how many more or fewer.
    float _botQuestionAnswerRate = 7, _botAnswerRateVariance = 2;
    /// Of how many it takes any, where it sees no way.
    int _botTilesToConsider = 2;

    Common::Timer _timer;
    Ref<ZovuvUdedoroTile> _goal, previousTile;
    int _aiPlayerIndex = -1;
    bool _finished = false;
    /// What the last search has looked at, in that order.
    Tiles visitedTiles;
    /// It no longer looks for a way.
    bool cannotReachGoal = false;
    DESCRIBE(ZovuvUdedoroAIController, (Component), _hexGrid, _scenery, _tileInput, _botQuestionAnswerRate, _botAnswerRateVariance, _botTilesToConsider)
};

}
