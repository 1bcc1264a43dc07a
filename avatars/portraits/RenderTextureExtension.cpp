/*
 * Draws a camera once into a texture of its own and hands that on as a texture, a sprite or a PNG
 * file. The sprite and the saved file both go through ToTexture2D, which leaves the camera with
 * the target it had before.
 */
#include "avatars/portraits/RenderTextureExtension.h"

#include <cstdio>
#include <cstdlib>
#include <filesystem>

#include "engine/camera/Camera.h"
#include "engine/drawing/LiveTexture.h"
#include "engine/log/Log.h"
#include "engine/time/DateTime.h"

namespace Kelvex::Avatar3D::RenderTextureExtension {

using namespace Engine;

std::shared_ptr<LiveTexture> ToTexture2D(Camera& camera, Int2 size) {
    auto texture = LiveTexture::Make(size);
    // The former target is kept aside, so that a camera which feeds a live picture goes on feeding
    // it after this one frame.
    auto before = std::exchange(camera.target, texture);
    camera.DrawNow();
    camera.target = before;
    return texture;
}

AssetRef<Sprite> ToSprite(Camera& camera, Int2 size) { return std::make_shared<Sprite>(ToTexture2D(camera, size)); }

void SaveScreenshot(Camera& camera) {
    auto picture = ToTexture2D(camera, camera.target ? camera.target->Size() : Int2(512));
    auto now = DateTime::Now();
    char name[96];
    // Parts of fixed width make 10 + 4 + 5 * 2 + 3 + 4 = 31 characters, and names sort by time.
    std::snprintf(name, sizeof name, "screenshot%04d%02d%02d%02d%02d%02d%03d.png", now.Year(), now.Month(), now.Day(), now.Hour(),
                  now.Minute(), now.Second(), now.Millisecond());
    auto* home = std::getenv("HOME");
    auto folder = std::filesystem::path(home ? home : ".") / "Documents" / "kelvex-screenshots";
    auto path = (folder / name).string();
    std::error_code problem;
    std::filesystem::create_directories(folder, problem);
    // A folder that exists already is no problem here.
    if (problem) return Log::Error("No screenshot could be saved at path: " + path);
    picture->Read().Save(path);
    Log::Info("Screenshot saved at path: " + path);
}

}
