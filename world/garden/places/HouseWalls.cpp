/*
 * Papers the walls of a house and gives them their earlier look back. Each wall keeps the material
 * it had on creation; real wallpaper starts from that one and a preview from a material handed in,
 * and both then share the step that sets texture and tiling. The holder can switch all walls on
 * for a while and restore them afterwards, for which recording has to come before activating.
 */
#include "world/garden/places/HouseWalls.h"

#include "engine/log/Log.h"

namespace Kelvex::Games::Garden {

void HouseWall::OnCreated() { _bare = GetMaterial(); }

AssetRef<Material> HouseWall::GetMaterial() const {
    return renderer && !renderer->materials.empty() ? renderer->materials[0] : nullptr;
}

void HouseWall::ApplyWallpaper(const AssetRef<InventoryItemAsset>& asset) {
    Asset = asset;
    // Starting from the bare material removes an earlier preview's material, and without an asset
    // the wall stays bare.
    ApplyMaterial(_bare);
    if (!asset || !renderer) return;
    Paper(*asset);
    // It covers the wall's own colour.
    renderer->OwnMaterial().Set("_PaintColor", Colour(1, 1, 1, 1));
}

void HouseWall::Paper(const InventoryItemAsset& asset) {
    auto& papered = renderer->OwnMaterial();
    papered.Set(MainTex, asset.wallpaperTexture);
    // The multiplier stretches the count across the wall only: a tiling of (2, 3) with a
    // multiplier of 1.5 becomes (3, 3).
    papered.tiling = asset.wallpaperTiling * Vec2(wallpaperTilingX_Multiplier, 1);
}

void HouseWall::ShowPreview(const InventoryItemAsset& asset, const AssetRef<Material>& material) {
    ApplyMaterial(material);
    if (renderer) Paper(asset);
}

void HouseWall::ApplyMaterial(const AssetRef<Material>& material) {
    if (renderer) renderer->materials = {material};
    else Log::Warning("currentWallRenderer has not been set");
}

void HouseWallsHolder::RecordWalls_activeSelf() {
    _wallsActive.clear();
    for (auto& wall : houseWalls) _wallsActive.push_back(wall->Object().IsActive());
}

void HouseWallsHolder::ActivateAllWalls() {
    for (auto& wall : houseWalls) wall->Object().SetActive(true);
}

void HouseWallsHolder::ReloadWalls_activeSelf() {
    // Walls added since the recording have no entry and stay as they are; with nothing recorded,
    // no wall changes.
    for (std::size_t i = 0; i < houseWalls.size() && i < _wallsActive.size(); ++i)
        houseWalls[i]->Object().SetActive(_wallsActive[i]);
}

REGISTER_TYPE(HouseWall)
REGISTER_TYPE(HouseWallsHolder)

}
