#pragma once
#include "framework/game/Kit.h"

namespace Kelvex::Games::Chef {
using namespace Engine;

class IngredientTray;

/// The more burgers succeed, the larger they get and the more trays are open.
class IngredientProgression : public Component {
public:
    int BurgerSize() const { return _burgerSize; }
    /// How many trays are open, the bell among them.
    int AvailableIngredients() const { return _availableIngredients; }
    /// One more burger has succeeded.
    void AdvanceProgress();
    void RevealIngredients();
    void OnCreated() override;

private:
    int _maxBurgerSize = 5, _startIngredients = 2, _startSize = 1;
    /// So many successes bring the next step; the very first one brings one too.
    int _progressionRate = 4;
    /// In the order in which they open.
    std::vector<Ref<IngredientTray>> _ingredients;

    int _burgerSize = 0, _availableIngredients = 0, _correct = 0;
    DESCRIBE(IngredientProgression, (Component), _maxBurgerSize, _startIngredients, _startSize, _progressionRate, _ingredients)
};

}
