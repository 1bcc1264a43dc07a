#pragma once
#include "games/zezovadavevoza/stoners/Stoner.h"

namespace Kelvex::Games::ZezovadaVevoza {

class ZezovadaVevozaCamera;
class ZezovadaVevozaMinimapController;

/// The four who may race, by player index.
class StonersController : public Component {
public:
    void AddLocalPlayer(int userId, int playerNumber);
    void AddRemotePlayer(int userId, int playerIndex);
    void AddBotPlayer(int botIndex);
    void UpdateNickname(int playerIndex, const std::string& nickname);
    void RemovePlayer(int playerIndex);
    /// Whoever got furthest cheers; nobody does if nobody has hopped.
    void Celebrate();

    Stoner& operator[](int playerIndex) const { return *_stoners.at(std::size_t(playerIndex)); }
    /// The child's own.
    const Ref<Stoner>& LocalStoner() const { return _localStoner; }

    void OnCreated() override;

private:
    void AddPlayer(int userId, int playerNumber, const std::string& nickname, bool isLocal);
    /// Its avatar has come, or there is none to be had.
    void FigureArrived(int playerNumber);

    Ref<ZezovadaVevozaCamera> _camera;
    /// How they move.
    AssetRef<StateMachine> _stonerAvatarController;
    Ref<ZezovadaVevozaMinimapController> _minimap;
    std::vector<Ref<Stoner>> _stoners;
    Ref<ZezovadaVevozaMultiplayer> _multiplayer;

    Ref<Stoner> _localStoner;
    DESCRIBE(StonersController, (Component), _camera, _stonerAvatarController, _minimap, _stoners, _multiplayer)
};

}
