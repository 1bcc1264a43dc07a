#pragma once
#include <memory>
#include <span>

namespace Engine {

class Camera;

/// Draws what cameras see. One for the whole app; what would look the same as before is not drawn again.
class SceneDrawer {
public:
    SceneDrawer();
    ~SceneDrawer();

    /// Draws these cameras one over the other, ready for the screen. False when the last picture still holds.
    bool Draw(std::span<Camera* const> cameras);
    /// Puts that picture on the screen, which is being drawn on afterwards.
    void PutOnScreen();
    void DrawOnTexture(Camera& camera);

private:
    struct Work;
    std::unique_ptr<Work> _work;
};

}
