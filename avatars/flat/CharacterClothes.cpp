/*
 * Compares clothes and picture boxes, and writes a thing to wear as text.
 */
#include "avatars/flat/CharacterClothes.h"

#include "core/collections/EnumUtil.h"

namespace Kelvex::GamesFramework::Characters {

bool ClothesItem::operator<(const ClothesItem& other) const {
    // The key holds the same fields as equality, so a set keeps one thing in two colours twice.
    auto key = [](const ClothesItem& item) {
        auto& c = item.Colour;
        return std::tuple(item.Subcategory, item.Id, c.r, c.g, c.b, c.a);
    };
    return key(*this) < key(other);
}

std::string ClothesItem::ToString() const {
    return "ClothesItem(" + Utils::EnumUtil::NameOf(Subcategory) + " , " + std::to_string(Id) + ")";
}

bool SnapshotBox::operator==(const SnapshotBox& other) const {
    // Places less than 0.00001 apart count as the same.
    auto near = [](Engine::Vec2 a, Engine::Vec2 b) { return glm::dot(a - b, a - b) < 1e-10f; };
    return near(Position, other.Position) && near(Size, other.Size);
}

}
