#pragma once
#include <string>

namespace Core::ItemAssets {

/// Something from a shop, as its texts need to know it.
class IItemAsset {
public:
    virtual ~IItemAsset() = default;
    /// Its code.
    virtual std::string Name() const = 0;
    /// The group of its terms.
    virtual std::string SpreadsheetTab() const = 0;
    /// In the current language.
    virtual std::string DisplayName() const = 0;
    virtual bool IsPlural() const = 0;
};

/// How items are called: "hat", "a hat".
class ItemAssetExtensions {
public:
    /// Empty without a translation, with a warning.
    static std::string GetDisplayName(const IItemAsset& item);
    static bool HasLocalisationKey(const IItemAsset& item);
    static std::string EnglishDisplayName(const IItemAsset& item);
    /// "a " or "an "; empty for several things and in a language without articles.
    static std::string IndefiniteArticle(const IItemAsset& item);
    static std::string DisplayNameWithIndefiniteArticle(const IItemAsset& item);
};

}
