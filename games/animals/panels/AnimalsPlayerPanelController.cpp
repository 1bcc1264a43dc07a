#include "games/animals/panels/AnimalsPlayerPanelController.h"

#include "engine/log/Log.h"
#include "games/animals/AnimalsGame.h"

namespace Kelvex::Games::Animals {

// Who plays

void AnimalsPlayerPanelController::AddPlayer(int playerIndex, int userId, bool isLocal, bool isAi) {
    auto panel = _localPlayerPanel;
    if (!isLocal) {
        auto free = std::ranges::find_if(_otherPlayerPanels, [](auto& other) { return !other->IsActivated(); });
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
    found->second->Deactivate();
    _playerPanels.erase(found);
}

void AnimalsPlayerPanelController::OnFrame() {
    if (_playerPanels.empty()) return;
    auto [left, right] = std::ranges::minmax(_playerPanels | std::views::values, {}, [](auto& panel) { return panel->Object().LocalPosition().x; });
    float middle = (left->Object().LocalPosition().x + right->Object().LocalPosition().x) / 2;
    constexpr float glides = 0.3f;
    Vec3 at = _row->LocalPosition();
    at.x = Follow(at.x, -middle, _rowSpeed, glides, Time::Step());
    _row->SetLocalPosition(at);
}

// Drops

bool AnimalsPlayerPanelController::ShowDraggedAnimal(const Animal& animal, Vec3 point) {
    // All are asked, so that it leaves one as it comes to another.
    bool isShown = false;
    for (auto& [index, panel] : _playerPanels) isShown |= panel->ShowDraggedAnimal(animal, point).has_value();
    return isShown;
}

void AnimalsPlayerPanelController::HideDraggedAnimal() {
    for (auto& [index, panel] : _playerPanels) panel->HideDraggedAnimal();
}

bool AnimalsPlayerPanelController::PlaceAnimal(const Animal& animal, Vec3 point) {
    for (auto& [index, panel] : _playerPanels)
        if (auto placed = panel->PlaceAnimal(animal, point)) {
            Object().Find<Network::NetworkView>()->Call(Network::To::Others, "PlaceAnimalRpc", {placed->_animal->_id, placed->_userId, int(placed->_animalPart)});
            return true;
        }
    return false;
}

void AnimalsPlayerPanelController::PlaceAnimalRpc(int animalId, int userId, AnimalPart animalPart) {
    auto& animals = _animalsGame->Animals();
    bool isHalf = animalPart == AnimalPart::Front || animalPart == AnimalPart::Back;
    if (animalId < 0 || std::size_t(animalId) >= animals.size() || !isHalf)
        return Log::Warning(Format("[Animals] Dropped half {0} of animal {1}: there is none", {int(animalPart), animalId}));
    for (auto& [index, panel] : _playerPanels) panel->PlaceAnimal(animals[std::size_t(animalId)], userId, animalPart);
    PlacedByOthers();
}

// Rounds

void AnimalsPlayerPanelController::StartingNewCategory(AnimalsScoreCategory category) {
    for (auto& [index, panel] : _playerPanels) panel->StartNewCategory(category);
}
void AnimalsPlayerPanelController::ShowScores() {
    for (auto& [index, panel] : _playerPanels) panel->ScorePanel();
}
void AnimalsPlayerPanelController::ScoreAgain() {
    for (auto& [index, panel] : _playerPanels) panel->ScoreAgain();
}

REGISTER_TYPE(AnimalsPlayerPanelController)

}
