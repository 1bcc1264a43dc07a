/*
 * Counts successes and at certain counts opens one more tray and enlarges the burger by one, each
 * up to its limit.
 */
#include "games/chef/recipes/IngredientProgression.h"

#include "games/chef/trays/IngredientTray.h"

namespace Kelvex::Games::Chef {

REGISTER_TYPE(IngredientProgression)

void IngredientProgression::OnCreated() {
    _burgerSize = _startSize;
    _availableIngredients = _startIngredients;
    RevealIngredients();
}

void IngredientProgression::AdvanceProgress() {
    ++_correct;
    // At a rate of 4 the steps come at successes 1, 4, 8 and 12. Starting with 2 trays and size 1,
    // the fourth success leads to 4 trays, if there are as many, and size 3.
    if (_correct == 1 || _correct % _progressionRate == 0) {
        _availableIngredients = std::min(_availableIngredients + 1, int(_ingredients.size()));
        _burgerSize = std::min(_burgerSize + 1, _maxBurgerSize);
    }
    RevealIngredients();
}

void IngredientProgression::RevealIngredients() {
    for (int i = 0; i < _availableIngredients; ++i) _ingredients.at(std::size_t(i))->Reveal();
}

}
