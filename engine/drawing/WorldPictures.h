#pragma once
#include "engine/drawing/Gl.h"
#include "engine/drawing/SceneView.h"

namespace Engine {

/// Draws pictures that stand in the world, with whatever program is in use.
class WorldPictures {
public:
    WorldPictures();
    void Draw(const std::vector<PictureItem>& items) {
        Send(items);
        Draw(items, 0, items.size());
    }
    /// Sends them all, to be drawn some at a time.
    void Send(const std::vector<PictureItem>& items);
    void Draw(const std::vector<PictureItem>& items, std::size_t from, std::size_t to);

private:
    Gl::Stream _stream;
};

}
