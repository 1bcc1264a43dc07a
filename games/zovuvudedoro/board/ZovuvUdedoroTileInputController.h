#pragma once
#include "engine/network/NetworkView.h"
#include "engine/sound/AudioSource.h"
#include "framework/together/MultiplayerPlayerManager.h"
#include "games/zovuvudedoro/board/ZovuvUdedoroTile.h"

namespace Kelvex::Games::ZovuvUdedoro {

class ZovuvUdedoroGame;
class ZovuvUdedoroGameEndController;
class ZovuvUdedoroSceneryController;
class ZovuvUdedoroTileDecalSpawner;

/// Plants where the child taps, and where the others say. Of two who take a tile at the same moment each keeps it on the own
/// device.
class ZovuvUdedoroTileInputController : public Component {
public:
    using Needs = Companions<Network::NetworkView>;

    /// Something has been planted, and by whom.
    Event<Ref<ZovuvUdedoroTile>, int> PlayerClicked;
    Event<int> PlayerClickedAnyTile;

    void RegisterTiles(const Tiles& tiles);
    void HandleMeClickingTile(Ref<ZovuvUdedoroTile> tile);
    /// For the child, and from the device of whoever else planted.
    void HandlePlayerClickedTile(std::string tileIndexString, int playerIndex);
    void HandleBotClickedTile(const std::string& tileIndexString, int playerIndex);

    void EnterQuestionTime() { _plantsToPlace = 0; }
    void EnterPlayTime(int turns) { _plantsToPlace = turns; }
    void FinishGame() { _gameOver = true; }
    /// Whether the child plants no more.
    bool IsGameOver() const { return _gameOver; }
    /// All that was planted here, by anybody.
    int NumOfMovesThisGameThisGame() const { return numOfMovesThisGame; }

private:
    /// False when there is no such tile, or somebody has it.
    bool Plant(const std::string& tileIndexString, int playerIndex);

    Ref<ZovuvUdedoroGame> _game;
    Ref<Multiplayer::MultiplayerPlayerManager> _players;
    Ref<ZovuvUdedoroSceneryController> _scenery;
    Ref<AudioSource> _plantPlaceSource;
    Ref<ZovuvUdedoroTileDecalSpawner> _decalSpawner;
    Ref<GamesFramework::Generators::HexGridBuilder> _hexGrid;
    Ref<ZovuvUdedoroGameEndController> _gameEnd;

    int _plantsToPlace = 0;
    bool _gameOver = false;
    int numOfMovesThisGame = 0;
    DESCRIBE(ZovuvUdedoroTileInputController, (Component), _game, _players, _scenery, _plantPlaceSource, _decalSpawner, _hexGrid, _gameEnd)
    REMOTE_CALLS(ZovuvUdedoroTileInputController, HandlePlayerClickedTile)
};

}
