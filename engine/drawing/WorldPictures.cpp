/*
 * Collects textured triangles in a PictureList and draws them from one vertex and index stream.
 * Send writes the indices in the wanted order and notes in _sent where each item now lies; Draw
 * then goes through a range of _sent. Send must come before the ranged Draw, which reads what it
 * left.
 */
#include "engine/drawing/WorldPictures.h"

#include <numeric>

namespace Engine {

void PictureList::Add(const Texture& texture, std::span<const PictureVertex> corners,
                      std::span<const std::uint32_t> order) {
    // Indices count from the caller's own first corner and are shifted here: after 8 vertices,
    // index 2 becomes 10.
    auto corner = std::uint32_t(vertices.size()), first = std::uint32_t(triangles.size());
    vertices.insert(vertices.end(), corners.begin(), corners.end());
    for (std::uint32_t index : order) triangles.push_back(corner + index);
    // Without an order each four corners make a quad: from 8 on, the triangles 8, 9, 10 and 8, 10,
    // 11. Fewer than four left over are not drawn.
    if (order.empty())
        for (; corner + 3 < vertices.size(); corner += 4)
            for (std::uint32_t i : {0u, 1u, 2u, 0u, 2u, 3u}) triangles.push_back(corner + i);
    items.push_back({&texture, first, std::uint32_t(triangles.size()) - first});
}

WorldPictures::WorldPictures() {
    using V = PictureVertex;
    _stream.Make<V>({{3, GL_FLOAT, offsetof(V, position)},
                     {2, GL_FLOAT, offsetof(V, uv)},
                     {4, GL_UNSIGNED_BYTE, offsetof(V, colour)}});
}

void WorldPictures::Draw(const PictureList& pictures) {
    std::vector<std::uint32_t> order(pictures.items.size());
    std::iota(order.begin(), order.end(), 0u);
    Send(pictures, order);
    Draw(0, order.size());
}

void WorldPictures::Send(const PictureList& pictures, std::span<const std::uint32_t> order) {
    std::vector<std::uint32_t> triangles;
    triangles.reserve(pictures.triangles.size());
    _sent.clear();
    for (std::uint32_t index : order) {
        // A copy, since `first` is about to change to its place in the new order while the list
        // stays as it is.
        auto item = pictures.items[index];
        // Textures may be sent to the device here, which must not disturb what is drawn.
        item.texture->Handle();
        auto from = pictures.triangles.begin() + item.first;
        item.first = std::uint32_t(triangles.size());
        triangles.insert(triangles.end(), from, from + item.count);
        _sent.push_back(item);
    }
    _stream.Fill(pictures.vertices, triangles);
}

// The range counts places in _sent. Neighbours with one texture share a draw call, which works
// because Send laid their indices end to end; the order of drawing stays the same.
void WorldPictures::Draw(std::size_t from, std::size_t to) {
    _stream.Use();
    while (from < to) {
        auto run = _sent[from];
        while (++from < to && _sent[from].texture == run.texture) run.count += _sent[from].count;
        glBindTexture(GL_TEXTURE_2D, run.texture->Handle());
        // The offset is in bytes, four for each index.
        glDrawElements(GL_TRIANGLES, int(run.count), GL_UNSIGNED_INT,
                       reinterpret_cast<const void*>(std::size_t(run.first) * 4));
    }
}

}
