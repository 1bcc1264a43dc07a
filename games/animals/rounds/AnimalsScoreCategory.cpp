/*
 * Turns a category into the text a player reads. ToLocalisedString looks up the prefix plus the
 * name, such as Games/animals3D_Category_Speed, and falls back to ToString when that text is
 * empty.
 */
#include "games/animals/rounds/AnimalsScoreCategory.h"

#include "core/collections/EnumUtil.h"
#include "engine/language/Language.h"

namespace Kelvex::Games::Animals::AnimalsScoreCategoryExtensions {

using GamesFramework::Utils::EnumUtil::NameOf;

std::string ToLocalisedString(AnimalsScoreCategory category) {
    auto text = Engine::Language::Now().Text(ANIMALS_CATEGORY_KEY_PREFIX + NameOf(category));
    return text.empty() ? ToString(category) : text;
}

std::string ToString(AnimalsScoreCategory category) {
    // Two names are two words run together, so they need a space.
    if (category == AnimalsScoreCategory::HotClimate) return "Hot Climate";
    if (category == AnimalsScoreCategory::ColdClimate) return "Cold Climate";
    return NameOf(category);
}

}
