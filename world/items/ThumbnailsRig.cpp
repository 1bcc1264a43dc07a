/*
 * Puts a copy of one thing before the camera, or a wallpaper's texture on a wall, and lets it turn
 * by itself or by a finger. ShowThumbnail replaces whatever was shown, and the rotator acts on the
 * object and asset it leaves behind.
 */
#include "world/items/ThumbnailsRig.h"

#include "avatars/portraits/RenderTextureExtension.h"
#include "engine/log/Log.h"
#include "engine/time/Time.h"

namespace Kelvex::Games::Garden {

void ThumbnailsRig::ShowThumbnail(const AssetRef<InventoryItemAsset>& asset) {
    CurrentAsset = asset;
    // The old copy goes before any early return, so no asset, a wallpaper or a thing without a
    // look leaves nothing of it standing.
    Destroy(CurrentObject);
    CurrentObject = nullptr;
    if (!asset) return;
    auto& camera = cam->Object();
    if (wallRenderer) wallRenderer->Object().SetActive(asset->IsWallpaper());
    if (asset->IsWallpaper()) {
        if (wallRenderer) wallRenderer->OwnMaterial().Set("_MainTex", asset->wallpaperTexture);
        // The camera may still be tilted for the thing shown before.
        return camera.SetLocalRotation({1, 0, 0, 0});
    }
    if (!asset->look) return;
    auto* settings = asset->thumbnailSettings.get();
    CurrentObject = Copy(*asset->look, &Object());
    CurrentObject->SetName("Shown");
    auto offset = settings ? settings->offset : DefaultOffset;
    CurrentObject->SetLocalPosition(camera.LocalPosition() + offset);
    // No mist before the large ones.
    cam->subjectDistance = offset.z;
    camera.SetLocalEuler({settings ? settings->cameraTilt : DefaultCameraTilt, 0, 0});
    // An override of 30 beats a settings angle of 90; at 0 the settings decide, and without them
    // the default.
    float angle = asset->angleOverride > 0 ? asset->angleOverride : settings ? settings->angle : DefaultAngle;
    CurrentObject->SetLocalEuler({0, angle, 0});
    if (settings ? settings->spin : DefaultSpin) CurrentObject->Add<ThumbnailSpinner>();
}

void ThumbnailsRig::TakeScreenshot() { Avatar3D::RenderTextureExtension::SaveScreenshot(*cam); }

void ThumbnailSpinner::OnFrame() { Object().Turn({0, RotationSpeed * Time::Step(), 0}); }

void ThumbnailRotator::OnPointerDrag(PointerEvent& event) {
    if (!rig || !rig->CurrentObject || !rig->CurrentAsset) return;
    auto& asset = *rig->CurrentAsset;
    // Settings without spin hold a thing still against the finger too; a thing without settings
    // can be turned.
    if (asset.thumbnailSettings && (asset.IsWallpaper() || !asset.thumbnailSettings->spin)) return;
    try {
        rig->CurrentObject->Turn({0, event.UnitsMoved().x * AngularVelocity, 0});
    } catch (const std::exception& error) {
        Log::Error(std::string("An exception occurred in ThumbnailRotator.OnDrag: ") + error.what());
    }
}

REGISTER_TYPE(ThumbnailsRig)
REGISTER_TYPE(ThumbnailSpinner)
REGISTER_TYPE(ThumbnailRotator)

}
