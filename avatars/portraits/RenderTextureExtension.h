#pragma once
#include "engine/drawing/Sprite.h"
#include "engine/maths/Maths.h"

namespace Engine {
class Camera;
class LiveTexture;
}

/// Takes pictures of what a camera sees, as textures and sprites of their own.
namespace Kelvex::Avatar3D::RenderTextureExtension {

std::shared_ptr<Engine::LiveTexture> ToTexture2D(Engine::Camera& camera, Engine::Int2 size);
Engine::AssetRef<Engine::Sprite> ToSprite(Engine::Camera& camera, Engine::Int2 size);
/// Keeps one among the user's documents, in a file that is named after the time.
void SaveScreenshot(Engine::Camera& camera);

}
