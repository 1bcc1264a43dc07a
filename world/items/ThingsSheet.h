#pragma once
#include "world/items/ItemsCollection.h"

namespace Kelvex::Games::Garden {

/// Lays out all things of some categories in rows, to look through; `./look garden-things` shows them and what they cost.
class ThingsSheet : public Component {
public:
    AssetRef<ItemsCollection> collection;
    /// All without any.
    std::vector<Category> categories;
    /// Of the rows, in metres.
    float width = 26;
    /// To see them from another side, in degrees.
    float turn = 0;
    void OnStarted() override;
    DESCRIBE(ThingsSheet, (Component), collection, categories, width, turn)
};

}
