#pragma once
#include <map>

#include "engine/camera/Camera.h"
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
    /// Puts the places in use side by side and above each other, in the middle, and the camera no further away than they need.
    void Arrange();

    Ref<AnimalsGame> _animalsGame;
    Ref<AnimalsPlayerPanel> _localPlayerPanel;
    std::vector<Ref<AnimalsPlayerPanel>> _otherPlayerPanels;
    /// Below the first places, and below those above them.
    std::vector<Ref<SceneObject>> _rows;
    int _placesInRow = 4;
    /// From one place to the next: sideways and up.
    Vec2 _apart{3.07f, 4.25f};
    Ref<Camera> _camera;

    /// By player.
    std::map<int, Ref<AnimalsPlayerPanel>> _playerPanels;
    Ref<AnimalsPlayerPanel> _aiPlayerPanel;
    /// What the camera shows at least from side to side.
    float _width = 0;
    /// An animal is held.
    bool _isHeld = false;
    DESCRIBE(AnimalsPlayerPanelController, (Component), _animalsGame, _localPlayerPanel, _otherPlayerPanels, _rows, _placesInRow, _apart, _camera)
    REMOTE_CALLS(AnimalsPlayerPanelController, PlaceAnimalRpc)
};

}
