#pragma once
#include "games/zovuvudedoro/ZovuvUdedoroGame.h"
#include "games/zovuvudedoro/board/ZovuvUdedoroTile.h"

namespace Kelvex::Games::ZovuvUdedoro {

class ZovuvUdedoroSceneryController;

/// Watches who gets across, and whether the child can still plant anywhere.
class ZovuvUdedoroGameEndController : public Component {
public:
    /// Somebody is across; all who come later are cheered less.
    bool WinnerDeclared = false;

    /// After each new plant.
    void CheckForPlayerGameEnd(Ref<ZovuvUdedoroTile> tile, int playerIndex);
    /// Only the child itself can be out.
    void CheckForPlayerRunOutOfMoves(int playerIndex);
    /// The child plants no more.
    void EndLocalPlayerGame();

    void OnCreated() override;
    void OnFrame() override { _timer.Tick(Time::Step()); }

private:
    void EndSoon(int playerIndex);

    Ref<ZovuvUdedoroSceneryController> _scenery;
    Ref<ZovuvUdedoroTileInputController> _tileInput;
    Ref<ZovuvUdedoroTileDecalSpawner> _decalSpawner;
    Ref<ZovuvUdedoroCameraController> _camera;
    Ref<ZovuvUdedoroGame> _game;
    Ref<ZovuvUdedoroAnimationController> _animations;
    Ref<ZovuvUdedoroAIController> _ai;
    Ref<Multiplayer::MultiplayerPlayerManager> _players;
    /// Tells the child that it is out.
    Ref<SceneObject> _gameOverNotice;
    /// Before the results, in seconds.
    float _celebrationDuration = 3;

    Timer _timer;
    DESCRIBE(ZovuvUdedoroGameEndController, (Component), _scenery, _tileInput, _decalSpawner, _camera, _game, _animations, _ai, _players,
             _gameOverNotice, _celebrationDuration)
};

}
