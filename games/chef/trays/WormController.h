#pragma once
#include "engine/input/PointerHooks.h"
#include "engine/physics/SolidColliders.h"
#include "games/chef/burger/DropOnStart.h"

namespace Kelvex::Games::Chef {

class IngredientProgression;
class RecipeManager;

/// Worms that sit in a tray's place now and then while a burger is being built. Nobody wants them on a burger. What is
/// needed can always be had: it then stands where something else was.
class WormController : public Component, public IPointerDown {
public:
    /// A tray, and what it gives.
    struct Ingredient {
        Ref<SceneObject> _button;
        Ref<DropOnStart> _drop;
        DESCRIBE(Ingredient, (), _button, _drop)
    };

    /// By chance, for a new burger.
    void ReplaceIngredient();
    /// All trays are back in their places.
    void Reset();

    void OnFrame() override;
    void OnPointerDown(PointerEvent& event) override;

private:
    bool IsNeeded(const Ingredient& ingredient) const;
    /// Sits down where `_replaced` is, which goes to the place of `_unused`.
    void TakePlaces();

    Ref<IngredientProgression> _ingredientProgression;
    /// In the order in which they open.
    std::vector<Ingredient> _replacableIngredients;
    float _wormChance = 0.3f;
    Ref<RecipeManager> _recipeManager;
    /// On an object that stays when the worms go.
    Ref<AudioSource> _soundEmitter;
    Ref<BoxCollider> _collider;
    Ref<DropOnStart> _wormPiece;

    /// The tray whose place they have, and the one that makes room for it where it is needed.
    Ref<SceneObject> _replaced, _unused;
    struct Place {
        Vec3 position{0}, scale{1};
        void Take(const SceneObject& from) { position = from.LocalPosition(), scale = from.LocalScale(); }
        void Give(SceneObject& to) const { to.SetLocalPosition(position), to.SetLocalScale(scale); }
    };
    Place _replacedOriginalPlace;
    /// A device that is turned puts all trays elsewhere.
    Vec3 _replacedLeftAt{0};
    DESCRIBE(WormController, (Component), _ingredientProgression, _replacableIngredients, _wormChance, _recipeManager, _soundEmitter,
             _collider, _wormPiece)
};

}
