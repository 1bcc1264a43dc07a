#pragma once
#include "engine/drawing/Renderer.h"
#include "framework/kit/input/DragInput.h"
#include "games/animals/hybrids/HybridAnimal.h"

namespace Kelvex::Games::Animals {

class AnimalsGame;
class AnimalsPlayerPanelController;

/// Takes the animal on offer to a half of somebody's. Dropped anywhere else, it can be taken again.
class AnimalsDragController : public Component {
public:
    /// None before the first turn.
    const Animal* CurrentAnimal = nullptr;

    void OnCreated() override;

private:
    void OnDragStart(Vec3 point);
    void OnDragUpdate(Vec3 point);
    void OnDragEnd(Vec3 point);
    void OnDragFailed(Vec3 point);
    void PutAway();

    Ref<GamesFramework::Manager::DragInput> _dragInput;
    /// The whole animal under the finger.
    Ref<HybridAnimal> _draggedAnimal;
    Ref<AnimalsPlayerPanelController> _playerPanelController;
    Ref<AnimalsGame> _game;
    Vec3 _draggedAnimalOffset{0};
    Ref<SpriteRenderer> _animalsButton;
    /// Goes as soon as the child has begun.
    Ref<SceneObject> _animalsTutorial;
    DESCRIBE(AnimalsDragController, (Component), _dragInput, _draggedAnimal, _playerPanelController, _game, _draggedAnimalOffset,
             _animalsButton, _animalsTutorial)
};

}
