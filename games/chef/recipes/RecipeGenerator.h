#pragma once
#include <vector>

#include "core/collections/RandomExtension.h"

/// Orders of any kind of thing, and whether what was made of them is what was asked for.
namespace Kelvex::Games::Chef::RecipeGenerator {

/// `size` things in any order: the mandatory one, and others of which each may come several times.
template <class T>
std::vector<T> GenerateRecipe(int size, const T& mandatory, const std::vector<T>& allIngredients) {
    std::vector<T> recipe{mandatory};
    while (int(recipe.size()) < size) recipe.push_back(GamesFramework::Utils::RandomExtension::RandomItem(allIngredients));
    GamesFramework::Utils::RandomExtension::Shuffle(recipe);
    return recipe;
}

/// The same things in the same order.
template <class T>
bool Compare(const std::vector<T>& a, const std::vector<T>& b) {
    return a == b;
}

}
