#include "engine/drawing/WorldPictures.h"

namespace Engine {

WorldPictures::WorldPictures() {
    using V = PictureVertex;
    _stream.Make<V>({{3, GL_FLOAT, offsetof(V, position)},
                     {2, GL_FLOAT, offsetof(V, uv)},
                     {4, GL_UNSIGNED_BYTE, offsetof(V, colour)}});
}

void WorldPictures::Send(const std::vector<PictureItem>& items) {
    std::vector<PictureVertex> vertices;
    std::vector<std::uint32_t> triangles;
    for (auto& item : items) {
        auto first = std::uint32_t(vertices.size());
        vertices.insert(vertices.end(), std::begin(item.corners), std::end(item.corners));
        for (std::uint32_t i : {0u, 1u, 2u, 0u, 2u, 3u}) triangles.push_back(first + i);
    }
    // Textures may be sent to the device here, which must not disturb what is drawn.
    for (auto& item : items) item.texture->Handle();
    _stream.Fill(vertices, triangles);
}

void WorldPictures::Draw(const std::vector<PictureItem>& items, std::size_t from, std::size_t to) {
    _stream.Use();
    for (std::size_t i = from; i < to;) {
        std::size_t end = i + 1;
        while (end < to && items[end].texture == items[i].texture) ++end;
        glBindTexture(GL_TEXTURE_2D, items[i].texture->Handle());
        glDrawElements(GL_TRIANGLES, int(end - i) * 6, GL_UNSIGNED_INT,
                       reinterpret_cast<const void*>(i * 24));
        i = end;
    }
}

}
