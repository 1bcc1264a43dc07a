#include "world/items/ThumbnailsRig.h"

#include <cstdlib>
#include <filesystem>

#include "engine/drawing/LiveTexture.h"
#include "engine/log/Log.h"
#include "engine/time/DateTime.h"
#include "engine/time/Time.h"

namespace Kelvex::Games::Garden {

void ThumbnailsRig::ShowThumbnail(const AssetRef<InventoryItemAsset>& asset) {
    CurrentAsset = asset;
    Destroy(CurrentObject);
    CurrentObject = nullptr;
    if (!asset) return;
    auto& camera = cam->Object();
    if (wallRenderer) wallRenderer->Object().SetActive(asset->IsWallpaper());
    if (asset->IsWallpaper()) {
        if (wallRenderer) wallRenderer->OwnMaterial().Set("_MainTex", asset->wallpaperTexture);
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
    float angle = asset->angleOverride > 0 ? asset->angleOverride : settings ? settings->angle : DefaultAngle;
    CurrentObject->SetLocalEuler({0, angle, 0});
    if (settings ? settings->spin : DefaultSpin) CurrentObject->Add<ThumbnailSpinner>();
}

void ThumbnailsRig::TakeScreenshot() {
    if (!cam->target) cam->target = LiveTexture::Make({512, 512});
    cam->DrawNow();
    const char* home = std::getenv("HOME");
    auto folder = std::filesystem::path(home ? home : ".") / "Documents" / "kelvex-screenshots";
    std::filesystem::create_directories(folder);
    auto now = DateTime::Now();
    char name[48];
    std::snprintf(name, sizeof name, "screenshot%04d%02d%02d%02d%02d%02d%03d.png", now.Year(), now.Month(), now.Day(), now.Hour(),
                  now.Minute(), now.Second(), now.Millisecond());
    auto path = (folder / name).string();
    cam->target->Read().Save(path);
    Log::Info("Screenshot saved at path: " + path);
}

void ThumbnailSpinner::OnFrame() { Object().Turn({0, RotationSpeed * Time::Step(), 0}); }

void ThumbnailRotator::OnPointerDrag(PointerEvent& event) {
    if (!rig || !rig->CurrentObject || !rig->CurrentAsset) return;
    auto& asset = *rig->CurrentAsset;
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
