#include "avatars/portraits/RenderTextureExtension.h"

#include "engine/camera/Camera.h"
#include "engine/drawing/LiveTexture.h"

namespace Kelvex::Avatar3D::RenderTextureExtension {

using namespace Engine;

std::shared_ptr<LiveTexture> ToTexture2D(Camera& camera, Int2 size) {
    auto texture = LiveTexture::Make(size);
    auto before = std::exchange(camera.target, texture);
    camera.DrawNow();
    camera.target = before;
    return texture;
}

AssetRef<Sprite> ToSprite(Camera& camera, Int2 size) { return std::make_shared<Sprite>(ToTexture2D(camera, size)); }

}
