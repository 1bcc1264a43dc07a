#pragma once
#include <span>

#include "engine/drawing/Gl.h"
#include "engine/drawing/Texture.h"

namespace Engine {

struct PictureVertex {
    Vec3 position;
    Vec2 uv;
    /// Multiplied by its alpha.
    std::array<std::uint8_t, 4> colour;
};

/// Flat triangles with textures that stand in the world: scenery, particles, bands.
struct PictureList {
    /// Some of the triangles, with one texture.
    struct Item {
        const Texture* texture;
        std::uint32_t first, count;
    };
    std::vector<PictureVertex> vertices;
    std::vector<std::uint32_t> triangles;
    std::vector<Item> items;

    /// Without an order the corners are those of rectangles, four by four, each going round.
    void Add(const Texture& texture, std::span<const PictureVertex> corners,
             std::span<const std::uint32_t> order = {});
};

/// Draws them, with whatever program is in use.
class WorldPictures {
public:
    WorldPictures();
    void Draw(const PictureList& pictures);
    /// Sends them all in this order of items, to be drawn some at a time.
    void Send(const PictureList& pictures, std::span<const std::uint32_t> order);
    void Draw(std::size_t from, std::size_t to);

private:
    Gl::Stream _stream;
    std::vector<PictureList::Item> _sent;
};

}
