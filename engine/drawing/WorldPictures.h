#pragma once
#include "engine/drawing/Gl.h"
#include "engine/drawing/SceneView.h"

namespace Engine {

/// Draws pictures that stand in the world, with whatever program is in use.
class WorldPictures {
public:
    WorldPictures();
    void Draw(const std::vector<PictureItem>& items);

private:
    Gl::Stream _stream;
};

}
