/*
 * Turns the four drag events into a preview and then a placement. CurrentAnimal is set from
 * outside, and while it is null each drag is ignored. Ending a drag clears the preview, places the
 * animal and ends the turn if a half took it; a failed drag only clears the preview.
 */
#include "games/animals/players/AnimalsDragController.h"

#include "games/animals/AnimalsGame.h"
#include "games/animals/panels/AnimalsPlayerPanelController.h"

namespace Kelvex::Games::Animals {

void AnimalsDragController::OnCreated() {
    _dragInput->DragStart.Add({this, &AnimalsDragController::OnDragStart});
    _dragInput->DragUpdate.Add({this, &AnimalsDragController::OnDragUpdate});
    _dragInput->DragEnd.Add({this, &AnimalsDragController::OnDragEnd});
    _dragInput->DragFailed.Add({this, &AnimalsDragController::OnDragFailed});
    _draggedAnimal->Object().SetActive(false);
}

void AnimalsDragController::OnDragStart(Vec3 point) {
    if (!CurrentAnimal) return;
    // The exchange leaves null behind, so later drags don't destroy it twice.
    if (_animalsTutorial) Destroy(std::exchange(_animalsTutorial, nullptr));
    _draggedAnimal->Object().SetPosition(point + _draggedAnimalOffset);
    _draggedAnimal->Object().SetActive(true);
    _draggedAnimal->SetAnimal(AnimalPart::Both, *CurrentAnimal, false);
    _animalsButton->sprite = CurrentAnimal->_buttonImagePressed;
}

void AnimalsDragController::OnDragUpdate(Vec3 point) {
    if (!CurrentAnimal) return;
    _draggedAnimal->Object().SetPosition(point + _draggedAnimalOffset);
    // The whole animal hides while a half shows the preview, so just one of them is seen.
    _draggedAnimal->Object().SetActive(!_playerPanelController->ShowDraggedAnimal(*CurrentAnimal, point));
}

void AnimalsDragController::OnDragEnd(Vec3 point) {
    if (!CurrentAnimal) return;
    PutAway();
    if (_playerPanelController->PlaceAnimal(*CurrentAnimal, point)) _game->EndTurn();
}

void AnimalsDragController::OnDragFailed(Vec3) {
    if (CurrentAnimal) PutAway();
}

void AnimalsDragController::PutAway() {
    _draggedAnimal->Object().SetActive(false);
    // Reads CurrentAnimal, so callers must check it for null first.
    _animalsButton->sprite = CurrentAnimal->_buttonImageNormal;
    _playerPanelController->HideDraggedAnimal();
}

REGISTER_TYPE(AnimalsDragController)

}
