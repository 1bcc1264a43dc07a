#pragma once
#include "games/chef/burger/Dropper.h"

namespace Kelvex::Games::Chef {

class Burger;
class ChefGame;
class IngredientProgression;
class WormController;

/// The kitchen: it takes one order after another, shows what is wanted, and judges what was built.
class RecipeManager : public Component {
public:
    /// From below to the top. Things are the same when their templates are.
    using Recipe = std::vector<Ref<DropOnStart>>;

    /// One more order; it begins when the one before it is done.
    void StartNewBurger() { ++_queuedBurgers; }
    void AddIngredientToCurrentBurger(const Ref<DropOnStart>& ingredient);
    void RemoveTopIngredient();
    /// Judges what there is so far, if a burger is being built.
    void FinishBurger();
    /// Whatever is on it.
    void FailBurger();

    const Recipe& CurrentRecipe() const { return _currentRecipe; }
    bool BurgerIsInProgress() const { return _burgerIsInProgress; }

    void OnCreated() override;
    void OnFrame() override;

private:
    /// So many things make a burger worth a badge.
    static constexpr int BIGGEST_BURGER = 5;
    /// Seconds for which a judged burger can still be seen.
    static constexpr float FAREWELL = 3;

    void BeginBurger();
    void ShowRecipe(bool shown);
    void JudgeBurger();
    void Pass();
    void Fail();
    void EndCurrentBurger();

    Ref<ChefGame> _game;
    /// All but the patty, in the order in which their trays open.
    std::vector<Ref<DropOnStart>> _miscIngredients;
    Ref<IngredientProgression> _ingredientProgression;
    Ref<SceneObject> _recipeClosed, _recipeOpen;
    Ref<Dropper> _recipeDropper;
    Ref<DropOnStart> _recipeBunTop;
    /// The patty: there is one in each order.
    Ref<DropOnStart> _burger;
    Ref<DropOnStart> _badBurgerTop, _goodBurgerTop;
    /// Seconds between two burgers.
    float _spawnBuffer = 0;
    /// What rides along the counter: a hidden one, to copy.
    Ref<Burger> _bunTemplate;
    Ref<WormController> _wormController;
    Ref<AudioSource> _audioSource;
    AssetRef<AudioClip> _successfulBurgerSound, _unsuccessfulBurgerSound;

    Recipe _currentRecipe, _currentSelection, _allIngredients;
    bool _burgerIsInProgress = false;
    Ref<Burger> _currentBurger;
    int _queuedBurgers = 0;
    float _spawnBufferProgress = 0;
    DESCRIBE(RecipeManager, (Component), _game, _miscIngredients, _ingredientProgression, _recipeClosed, _recipeOpen, _recipeDropper,
             _recipeBunTop, _burger, _badBurgerTop, _goodBurgerTop, _spawnBuffer, _bunTemplate, _wormController, _audioSource,
             _successfulBurgerSound, _unsuccessfulBurgerSound)
};

}
