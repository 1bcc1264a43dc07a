#pragma once
#include "engine/drawing/Renderer.h"

namespace Engine {

class Canvas;

/// Lets cameras see a canvas that stands in the scene, hidden by what is before it; such a canvas gets one by itself.
/// One in front of a camera that draws on a texture is seen there.
class Board : public Renderer {
public:
    /// Whether cameras see that canvas, instead of the interface painting it over everything.
    static bool Shows(const Canvas& canvas);

    Bounds WorldBounds() const override;
    void Show(SceneView& view, const Bounds& box) const override;
    DESCRIBE(Board, (Renderer))
};

}
