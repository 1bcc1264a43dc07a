#pragma once
#include <memory>

#include "engine/drawing/Drawing.h"

namespace Engine {

class LiveTexture;

/// Draws what cameras see. One for the whole app; the parts of a frame that stayed the same are kept.
class SceneDrawer {
public:
    SceneDrawer();
    ~SceneDrawer();

    /// Draws these cameras one over the other on the screen; the screen is being drawn on afterwards. False
    /// when the last picture still held.
    bool DrawOnScreen(std::span<Camera* const> cameras);
    void DrawOnTexture(Camera& camera);

private:
    struct Work;
    std::unique_ptr<Work> _work;
};

}
