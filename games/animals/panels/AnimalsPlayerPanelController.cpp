/*
 * Gives players their panels, arranges those in use, and spreads drops and rounds over them. The
 * local player has a fixed panel, while others take the first free one. A drop made here is
 * applied to the panel first and then sent to the other devices, which check it and apply it by
 * user id. While an animal is held the arrangement rests.
 */
#include "games/animals/panels/AnimalsPlayerPanelController.h"

#include "engine/log/Log.h"
#include "games/animals/AnimalsGame.h"

namespace Kelvex::Games::Animals {

// Who plays

void AnimalsPlayerPanelController::AddPlayer(int playerIndex, int userId, bool isLocal, bool isAi) {
    auto panel = _localPlayerPanel;
    if (!isLocal) {
        auto free = std::ranges::find_if(_otherPlayerPanels, [](auto& other) { return !other->IsActivated(); });
        // With all places taken, the player is not added and nothing else changes.
        if (free == _otherPlayerPanels.end()) return;
        panel = *free;
    }
    // Who goes on alone may have got another number.
    std::erase_if(_playerPanels, [&](auto& entry) { return entry.second == panel; });
    _playerPanels[playerIndex] = panel;
    if (isAi) _aiPlayerPanel = panel;
    panel->SetColour(PlayerColour(playerIndex));
    panel->Activate(userId);
}

void AnimalsPlayerPanelController::RemovePlayer(int playerIndex) {
    auto found = _playerPanels.find(playerIndex);
    if (found == _playerPanels.end()) return;
    // This also frees the panel, since AddPlayer() looks for one that is not activated.
    found->second->Deactivate();
    _playerPanels.erase(found);
}

void AnimalsPlayerPanelController::OnFrame() {
    // No place goes away from under a finger, or comes there.
    if (!_playerPanels.empty() && !_isHeld) Arrange();
}

void AnimalsPlayerPanelController::Arrange() {
    // The local panel comes first and so stands at the left end of the lowest row. When somebody
    // leaves, those after them move up.
    std::vector panels{_localPlayerPanel};
    panels.insert(panels.end(), _otherPlayerPanels.begin(), _otherPlayerPanels.end());
    std::erase_if(panels, [](auto& panel) { return !panel->IsActivated(); });
    // Rounds up: 6 players with 4 in a row make (6 + 3) / 4 = 2 rows.
    int count = int(panels.size()), rows = (count + _placesInRow - 1) / _placesInRow;
    constexpr float glides = 0.12f;
    // Covers a share of the remaining way that depends on the time passed, so the speed is the
    // same at any frame rate. After 0.12 seconds about 63% is done.
    auto glide = [part = 1 - std::exp(-Time::Step() / glides)](SceneObject& thing, float x, float y) {
        thing.SetLocalPosition(glm::mix(thing.LocalPosition(), Vec3(x, y, 0), part));
    };
    for (int row = 0; row < int(_rows.size()); ++row) {
        // The clamp cuts a full row to its size and an unused one to 0. For 6 players the rows get
        // 4, 2 and then 0.
        int first = row * _placesInRow, inRow = std::clamp(count - first, 0, _placesInRow);
        // Centres the rows around 0: two of them, 4.25 apart, come to -2.125 and 2.125.
        float y = (float(row) - float(rows - 1) / 2) * _apart.y;
        _rows[std::size_t(row)]->SetActive(inRow > 0);
        glide(*_rows[std::size_t(row)], 0, y);
        // Centres each row by its own number: four places start at -4.605, two stand at -1.535 and
        // 1.535.
        for (int i = 0; i < inRow; ++i) glide(panels[std::size_t(first + i)]->Object(), (float(i) - float(inRow - 1) / 2) * _apart.x, y);
    }
    // The largest animals are wider than their places.
    constexpr float air = 0.6f;
    // Only the widest row counts: 6 players need 4 * 3.07 + 0.6 = 12.88.
    float width = float(std::min(count, _placesInRow)) * _apart.x + air;
    if (width != _width) _camera->leastWidth = _width = width;
}

// Drops

bool AnimalsPlayerPanelController::ShowDraggedAnimal(const Animal& animal, Vec3 point) {
    // Stops the arranging until HideDraggedAnimal() is called. PlaceAnimal() doesn't clear it, so
    // a drag must end with that call even after a drop.
    _isHeld = true;
    // All are asked, so that it leaves one as it comes to another.
    bool isShown = false;
    // The |= calls each panel even after one has said yes, which || would not.
    for (auto& [index, panel] : _playerPanels) isShown |= panel->ShowDraggedAnimal(animal, point).has_value();
    return isShown;
}

void AnimalsPlayerPanelController::HideDraggedAnimal() {
    _isHeld = false;
    for (auto& [index, panel] : _playerPanels) panel->HideDraggedAnimal();
}

// Stops at the first panel that takes the animal, so one drop changes one half.
bool AnimalsPlayerPanelController::PlaceAnimal(const Animal& animal, Vec3 point) {
    for (auto& [index, panel] : _playerPanels)
        if (auto placed = panel->PlaceAnimal(animal, point)) {
            // Goes to the others only, as the half is already in place here. The receiver uses the
            // animal's id as an index, so it must equal its position in the game's list.
            Object().Find<Network::NetworkView>()->Call(Network::To::Others, "PlaceAnimalRpc", {placed->_animal->_id, placed->_userId, int(placed->_animalPart)});
            return true;
        }
    return false;
}

void AnimalsPlayerPanelController::PlaceAnimalRpc(int animalId, int userId, AnimalPart animalPart) {
    auto& animals = _animalsGame->Animals();
    bool isHalf = animalPart == AnimalPart::Front || animalPart == AnimalPart::Back;
    // The numbers come from another device, so they are checked before one is used as an index: in
    // a list of 12, both -1 and 12 are refused. So is Both, since a drop is always a single half.
    if (animalId < 0 || std::size_t(animalId) >= animals.size() || !isHalf)
        return Log::Warning(Format("[Animals] Dropped half {0} of animal {1}: there is none", {int(animalPart), animalId}));
    for (auto& [index, panel] : _playerPanels) panel->PlaceAnimal(animals[std::size_t(animalId)], userId, animalPart);
    // Fires after the panels have changed, so listeners find the new half in place. It fires even
    // if no panel belongs to that user.
    PlacedByOthers();
}

// Rounds

void AnimalsPlayerPanelController::StartingNewCategory(AnimalsScoreCategory category) {
    for (auto& [index, panel] : _playerPanels) panel->StartNewCategory(category);
}
// Once a round: a second call would add the points again, where ScoreAgain() replaces them.
void AnimalsPlayerPanelController::ShowScores() {
    for (auto& [index, panel] : _playerPanels) panel->ScorePanel();
}
void AnimalsPlayerPanelController::ScoreAgain() {
    for (auto& [index, panel] : _playerPanels) panel->ScoreAgain();
}

REGISTER_TYPE(AnimalsPlayerPanelController)

}
