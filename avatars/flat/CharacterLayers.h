#pragma once
#include "avatars/flat/CharacterClothes.h"
#include "avatars/flat/CharacterSkin.h"

/// Where the layers of a flat character lie: on a square of 1024 units, the front and the back of everything side by side,
/// as the skin of a solid figure is laid out.
namespace Kelvex::GamesFramework::Characters {

struct SkinLayerBox {
    Engine::Vec2 Position;
    /// How many times smaller than drawn its picture is.
    float Scale;
    /// Lower ones lie over higher ones.
    int Order;
    /// A layer in the hair's colour; one that is drawn upside down.
    bool IsHairMask = false, IsFlipped = false;
    Engine::Vec2 Size{160, 148};
};

namespace SkinLayer {
const std::map<SkinCategory, SkinLayerBox>& Layers();
}

/// One side of a kind of clothes.
struct ClothesLayerSide {
    Engine::Vec2 Position;
    float Scale;
    /// Its mask lies at twice this order, its overlay just above.
    int LayerOrder;
};

struct ClothesLayer {
    ClothesLayerSide Front, Back;
    static const std::map<ClothesSubcategory, ClothesLayer>& Layers();
};

}
