/*
 * Finds item names under "tab/name" in the current language and puts an article before them where
 * one belongs.
 */
#include "core/language/ItemAssetExtensions.h"

#include "core/language/KelvexLocalizationHelpers.h"
#include "engine/log/Log.h"

namespace Core::ItemAssets {

using namespace Engine;

namespace {

std::string Translation(const IItemAsset& item) {
    return Language::Now().Text(item.SpreadsheetTab() + "/" + item.Name());
}

}

std::string ItemAssetExtensions::GetDisplayName(const IItemAsset& item) {
    auto name = Translation(item);
    if (name.empty())
        Log::Warning("Localisation not found for " + item.SpreadsheetTab() + " item: " + item.Name());
    return name;
}

bool ItemAssetExtensions::HasLocalisationKey(const IItemAsset& item) { return !Translation(item).empty(); }

std::string ItemAssetExtensions::EnglishDisplayName(const IItemAsset& item) {
    // English lasts only as long as this object, so the name is fetched while it lives and the
    // current language is back afterwards.
    Language::ReadingIn english("en-GB");
    return item.DisplayName();
}

std::string ItemAssetExtensions::IndefiniteArticle(const IItemAsset& item) {
    if (item.IsPlural() || !Kelvex::Localization::KelvexLocalizationHelpers::CurrentLanguageHasIndefiniteArticles()) return "";
    auto article = Kelvex::GamesFramework::Utils::IndefiniteArticleUtil::GetIndefiniteArticle(item.DisplayName());
    // The space goes with the article, so "a " and "hat" join up, and "socks" without an article
    // gets no leading gap.
    return article.empty() ? "" : article + " ";
}

std::string ItemAssetExtensions::DisplayNameWithIndefiniteArticle(const IItemAsset& item) {
    return IndefiniteArticle(item) + item.DisplayName();
}

}
