#pragma once
#include "engine/drawing/Renderer.h"
#include "world/items/ItemsCollection.h"

namespace Kelvex::Games::Garden {

/// A wall of the house, which can be papered.
class HouseWall : public Component {
public:
    static constexpr const char *MainTex = "_MainTex", *DEFAULT_WALLPAPER = "whitewall";

    /// The wallpaper that is on it.
    AssetRef<InventoryItemAsset> Asset;

    /// None gives it its own look back.
    void ApplyWallpaper(const AssetRef<InventoryItemAsset>& asset);
    void ApplyMaterial(const AssetRef<Material>& material);
    /// How it would look with that paper, in the colours of `material`.
    void ShowPreview(const InventoryItemAsset& asset, const AssetRef<Material>& material);
    AssetRef<Material> GetMaterial() const;
    /// "whitewall" for a bare wall.
    std::string RetrieveWallpaperCode() const { return Asset ? Asset->name : DEFAULT_WALLPAPER; }

    void OnCreated() override;

private:
    void Paper(const InventoryItemAsset& asset);
    Ref<Renderer> renderer;
    /// For walls that are longer or shorter than others.
    float wallpaperTilingX_Multiplier = 1;
    AssetRef<Material> _bare;
    DESCRIBE(HouseWall, (Component), renderer, wallpaperTilingX_Multiplier)
};

/// The walls in the order in which their wallpapers are kept, and which of them the present view hides.
class HouseWallsHolder : public Component {
public:
    std::vector<Ref<HouseWall>> houseWalls;
    /// Nothing has been built here yet.
    bool initialLoad = true;

    void RecordWalls_activeSelf();
    void ActivateAllWalls();
    void ReloadWalls_activeSelf();

private:
    std::vector<bool> _wallsActive;
    DESCRIBE(HouseWallsHolder, (Component), houseWalls)
};

}
