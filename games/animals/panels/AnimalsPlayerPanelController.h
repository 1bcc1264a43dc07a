#pragma once
#include <map>

#include "engine/network/NetworkView.h"
#include "games/animals/panels/AnimalsPlayerPanel.h"

namespace Kelvex::Games::Animals {

class AnimalsGame;

/// The places of all players, and whatever is dropped on them: anybody may change anybody's animal, on all devices.
class AnimalsPlayerPanelController : public Component {
public:
    using Needs = Companions<Network::NetworkView>;

    void AddPlayer(int playerIndex, int userId, bool isLocal, bool isAi);
    void RemovePlayer(int playerIndex);
    AnimalsPlayerPanel& LocalPlayerPanel() const { return *_localPlayerPanel; }
    /// None without a computer.
    Ref<AnimalsPlayerPanel> AiPlayerPanel() const { return _aiPlayerPanel; }

    /// Whether it is held over a half, which then looks like it.
    bool ShowDraggedAnimal(const Animal& animal, Vec3 point);
    void HideDraggedAnimal();
    /// Whether it has landed on a half.
    bool PlaceAnimal(const Animal& animal, Vec3 point);
    /// From the device on which it was dropped.
    void PlaceAnimalRpc(int animalId, int userId, AnimalPart animalPart);
    Event<> PlacedByOthers;

    void StartingNewCategory(AnimalsScoreCategory category);
    void ShowScores();
    void ScoreAgain();

    void OnFrame() override;

private:
    Ref<AnimalsGame> _animalsGame;
    Ref<AnimalsPlayerPanel> _localPlayerPanel;
    std::vector<Ref<AnimalsPlayerPanel>> _otherPlayerPanels;
    /// Holds them all, and moves so that those in use are in the middle.
    Ref<SceneObject> _row;

    /// By player.
    std::map<int, Ref<AnimalsPlayerPanel>> _playerPanels;
    Ref<AnimalsPlayerPanel> _aiPlayerPanel;
    float _rowSpeed = 0;
    DESCRIBE(AnimalsPlayerPanelController, (Component), _animalsGame, _localPlayerPanel, _otherPlayerPanels, _row)
    REMOTE_CALLS(AnimalsPlayerPanelController, PlaceAnimalRpc)
};

}
