/*
 * Takes each burger from order to verdict. OnFrame begins a queued one when none is in progress
 * and the pause after the last is over; pieces are then added and removed until the burger arrives
 * and is compared with the order. Judging and FailBurger both finish through EndCurrentBurger,
 * which reports the used turn to the game. Between burgers _burgerIsInProgress is false, and
 * adding, removing, finishing and failing do nothing.
 */
#include "games/chef/recipes/RecipeManager.h"

#include "games/chef/ChefGame.h"
#include "games/chef/burger/Burger.h"
#include "games/chef/recipes/IngredientProgression.h"
#include "games/chef/recipes/RecipeGenerator.h"
#include "games/chef/trays/WormController.h"

namespace Kelvex::Games::Chef {

REGISTER_TYPE(RecipeManager)

void RecipeManager::OnCreated() {
    // Comes first, so that the smallest pool, with 2 trays open, holds just this one. The others
    // must follow in the order in which their trays open.
    _allIngredients = {_burger};
    _allIngredients.insert(_allIngredients.end(), _miscIngredients.begin(), _miscIngredients.end());
    ShowRecipe(false);
}

void RecipeManager::OnFrame() {
    _spawnBufferProgress -= Time::Step();
    if (_queuedBurgers > 0 && !_burgerIsInProgress && _spawnBufferProgress <= 0) BeginBurger();
}

void RecipeManager::ShowRecipe(bool shown) {
    _recipeClosed->SetActive(!shown);
    _recipeOpen->SetActive(shown);
}

void RecipeManager::BeginBurger() {
    --_queuedBurgers;
    _burgerIsInProgress = true;
    ShowRecipe(true);
    // One of the open trays is the bell's.
    Recipe pool(_allIngredients.begin(), _allIngredients.begin() + (_ingredientProgression->AvailableIngredients() - 1));
    // _burger is in each order, and an order of size 1 is nothing else. With 3 trays open, further
    // pieces are drawn from _burger and the first of the others.
    _currentRecipe = RecipeGenerator::GenerateRecipe(_ingredientProgression->BurgerSize(), _burger, pool);
    for (auto& ingredient : _currentRecipe) _recipeDropper->DropDrop(*ingredient);
    // Dropped for show only: it is not in _currentRecipe, so the child need not add it.
    _recipeDropper->DropDrop(*_recipeBunTop);
    _currentSelection.clear();
    _currentBurger = Copy(_bunTemplate);
    _currentBurger->Object().SetActive(true);
    _wormController->ReplaceIngredient();
}

void RecipeManager::AddIngredientToCurrentBurger(const Ref<DropOnStart>& ingredient) {
    if (!_burgerIsInProgress) return;
    _currentBurger->AddIngredient(*ingredient);
    // Mirrors the pile from bottom to top. The verdict compares this list, not the pile, so each
    // change has to be made to both.
    _currentSelection.push_back(ingredient);
}

void RecipeManager::RemoveTopIngredient() {
    if (!_burgerIsInProgress || _currentSelection.empty()) return;
    _currentBurger->RemoveTop();
    _currentSelection.pop_back();
}

void RecipeManager::FinishBurger() {
    if (_burgerIsInProgress) JudgeBurger();
}

void RecipeManager::JudgeBurger() {
    if (RecipeGenerator::Compare(_currentRecipe, _currentSelection)) {
        if (int(_currentRecipe.size()) >= BIGGEST_BURGER && World::Now().ActiveScene().Name() == "chef")
            MessageBroker::Instance().PublishMessage(Message("Biggest Burger Complete"));
        Pass();
        // Goes on after the comparison and past _currentSelection, so it has no part in the
        // verdict.
        _currentBurger->AddIngredient(*_goodBurgerTop);
    } else {
        Fail();
        _currentBurger->AddIngredient(*_badBurgerTop);
    }
    // Has to follow Pass, because UseTurn may finish the match and hand in the score that Pass has
    // just raised.
    EndCurrentBurger();
}

// Ends the burger before it arrives, without comparing it or dropping a top onto it.
void RecipeManager::FailBurger() {
    if (!_burgerIsInProgress) return;
    Fail();
    EndCurrentBurger();
}

void RecipeManager::Pass() {
    _game->TellLocalPlayerToSmile();
    _game->IncrementSuccessfulBurgers();
    _audioSource->PlayOneShot(_successfulBurgerSound);
    _ingredientProgression->AdvanceProgress();
}

void RecipeManager::Fail() {
    _game->TellLocalPlayerToFrown();
    _game->IncrementFailedBurgers();
    _audioSource->PlayOneShot(_unsuccessfulBurgerSound);
    _currentBurger->FailBurger();
}

void RecipeManager::EndCurrentBurger() {
    _wormController->Reset();
    _burgerIsInProgress = false;
    // UseTurn below may already order the next burger; OnFrame holds it back until this pause has
    // run down.
    _spawnBufferProgress = _spawnBuffer;
    ShowRecipe(false);
    _game->UseTurn();
    // Without this, a burger that failed early could still arrive later and have its successor
    // judged in its place.
    _currentBurger->FadeOut();
    _recipeDropper->ClearDroppedItems();
    // Bound to this very burger, since _currentBurger may already mean the next one when the call
    // comes.
    Animate::Call(*_currentBurger, FAREWELL, {&*_currentBurger, &Burger::GoAway});
}

}
