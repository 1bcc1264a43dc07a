#pragma once
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/describe/OrderedMap.h"
#include "engine/describe/Type.h"

/// A learner's 3D avatar as the learning server keeps it, and the items of its shop and wardrobe.
namespace Kelvex::Avatar3D {

struct AvatarItemModel;

/// What is worn in one category. Colours are RRGGBB without "#": the primary and the secondary one.
struct AvatarFeature {
    std::string code;
    std::vector<std::string> colours;

    AvatarFeature() = default;
    AvatarFeature(std::string code, std::vector<std::string> colours)
        : code(std::move(code)), colours(std::move(colours)) {}
    /// The same code; each colour that `other` has must match, one that it lacks matches any.
    bool Equals(const AvatarFeature& other) const;
    DESCRIBE(AvatarFeature, (), code, colours)
};

/// From category name ("Skin", "Hair", "Tops" …) to what is worn there, in the order in which it is put on.
class AvatarModel {
public:
    static constexpr const char* WHEELCHAIR_FEATURE_NAME = "Wheelchair";
    static constexpr const char* NO_WHEELCHAIR_ASSET_NAME = "No Wheelchair";
    static constexpr const char* WHEELCHAIR_ASSET_NAME = "wheelchair1";

    /// None in a model that was read from a document without features.
    std::optional<Engine::OrderedMap<std::string, AvatarFeature>> features;

    /// Each feature of `other` must be equal to this model's, whatever their order.
    bool Equals(const AvatarModel& other) const;
    bool HasWheelchair() const;
    void RemoveWheelchair();
    void EnforceWheelchair();
    /// Whether the item is worn, in any category.
    bool HasItem(const AvatarItemModel& item, bool compareColours) const;
    DESCRIBE(AvatarModel, (), features, HasWheelchair)
};

/// The avatar as stored; a save sends the version back. 0 or less: never saved.
struct AvatarModelAndVersion {
    std::optional<AvatarModel> avatar_data;
    int version = 0;
    DESCRIBE(AvatarModelAndVersion, (), avatar_data, version)
};

/// The answer to a save.
struct Version {
    int version = 0;
    DESCRIBE(Version, (), version)
};

/// One avatar item of the shop, the wardrobe or a friend's inventory.
struct AvatarItemModel {
    int id = 0;
    std::string code;
    std::string category;
    bool purchased = false;
    int price = 0;
    std::string primary_colour_hex;
    std::string secondary_colour_hex;

    /// The same code and category; a colour that this one lacks matches any.
    bool Equals(const AvatarItemModel& other) const;
    DESCRIBE(AvatarItemModel, (), id, code, category, purchased, price, primary_colour_hex, secondary_colour_hex)
};

struct AvatarItemsResponse {
    std::vector<AvatarItemModel> items;
    DESCRIBE(AvatarItemsResponse, (), items)
};

}
