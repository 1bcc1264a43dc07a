#pragma once
#include "engine/camera/Camera.h"
#include "engine/input/PointerHooks.h"
#include "engine/physics/SolidColliders.h"
#include "games/chef/burger/Dropper.h"

namespace Kelvex::Games::Chef {

class RecipeManager;

/// Rides along the counter from one edge of the screen to the other, where it is judged as it is by then. A tap takes off
/// what lies on top.
class Burger : public Component, public IPointerDown {
public:
    void AddIngredient(const DropOnStart& piece) { _ingredientDropper->DropDrop(piece); }
    void RemoveTop() { _ingredientDropper->RemoveTop(); }
    /// Shows that it went wrong.
    void FailBurger();
    /// It has been judged: it rides on and fades.
    void FadeOut();
    void GoAway() { Destroy(Object()); }

    void OnCreated() override { Ride(0); }
    void OnFrame() override;
    void OnPointerDown(PointerEvent& event) override;

private:
    /// Finds the edges of the view, which may have changed, and goes on from where it is.
    void Ride(float seconds);

    Ref<RecipeManager> _recipeManager;
    Ref<Camera> _mainCamera;
    /// Seconds from edge to edge, however wide the screen is.
    float _duration = 16;
    Ref<BoxCollider> _collider;
    Ref<Dropper> _ingredientDropper;
    Ref<Animator> _crossAnimator;
    std::string _crossTrigger, _disappearTrigger;

    /// How much of the way it has gone: 1 at its end.
    float _part = 0;
    bool _isOver = false;
    DESCRIBE(Burger, (Component), _recipeManager, _mainCamera, _duration, _collider, _ingredientDropper, _crossAnimator, _crossTrigger,
             _disappearTrigger)
};

}
