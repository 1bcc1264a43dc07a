#pragma once
#include "engine/input/PointerHooks.h"
#include "framework/game/Kit.h"
#include "games/chef/burger/DropOnStart.h"

namespace Kelvex::Games::Chef {

class RecipeManager;

/// Gives what lies on it to whoever taps it. One of them has the bell, which says that the burger is ready.
class IngredientTray : public Component, public IPointerDown {
public:
    /// Takes the lid off for good.
    void Reveal();
    void OnPointerDown(PointerEvent& event) override;

private:
    void HideLid() { _lid->SetActive(false); }

    Ref<RecipeManager> _recipeManager;
    /// None on the bell's.
    Ref<DropOnStart> _drop;
    Ref<AudioSource> _dropSound;
    bool _finishBurger = false;
    Ref<SceneObject> _lid;
    /// What lies on it; it dips under the finger.
    Ref<SceneObject> _food;

    bool _revealed = false;
    Animation _dip;
    DESCRIBE(IngredientTray, (Component), _recipeManager, _drop, _dropSound, _finishBurger, _lid, _food)
};

}
