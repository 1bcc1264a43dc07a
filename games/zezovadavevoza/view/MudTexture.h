#pragma once
#include "core/helpers/KelvexGameObject.h"
#include "engine/drawing/Renderer.h"

namespace Kelvex::Games::ZezovadaVevoza {
using namespace Engine;

/// Mud on the shore: a wet patch before a dry one.
class MudTexture : public KelvexGameObject {
public:
    Ref<SpriteRenderer> MudFront, MudBack;
    DESCRIBE(MudTexture, (KelvexGameObject), MudFront, MudBack)
};

}
