/*
 * Makes one change to an object as it starts: a sprite is scaled to the main camera's view, or a
 * mesh gets its own render queue.
 */
#include "core/ui/WorldLook.h"

#include "engine/camera/Camera.h"
#include "engine/log/Log.h"

using namespace Engine;

void SpriteRendererScaler::OnStarted() {
    auto camera = Camera::Main();
    auto view = camera->PixelRect();
    Vec3 corner = camera->ScreenToWorld({view.Right(), view.Top(), std::abs(camera->Object().Position().z)});
    auto half = Object().Find<SpriteRenderer>()->WorldBounds().size * 0.5f;
    if (half.x <= 0 || half.y <= 0) return;
    // The corner's coordinates serve as half the view's size, which presumes a camera centred on x
    // = 0, y = 0.
    Vec2 scale = Vec2(corner) / Vec2(half);
    // The larger factor covers both sides: 2 and 3 become 3.
    if (KeepAspectRatio) scale = Vec2(std::max(scale.x, scale.y));
    Object().SetLocalScale({scale, 1});
}

void CutoutEffect_Script::OnStarted() {
    auto renderer = Object().Find<MeshRenderer>();
    if (!renderer) return Log::Error("Unable to change renderQueue of " + Object().Name() + ": no MeshRenderer");
    renderer->OwnMaterial().queue = newRenderQueue;
}

REGISTER_TYPE(SpriteRendererScaler)
REGISTER_TYPE(CutoutEffect_Script)
