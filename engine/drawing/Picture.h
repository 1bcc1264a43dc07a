#pragma once
#include <cstdint>
#include <span>
#include <string>
#include <vector>

#include "engine/maths/Maths.h"

namespace Engine {

/// Pixels in memory: red, green, blue and alpha, a byte each, in rows from the bottom up, so that pixel
/// (x, y) lies where the screen and texture coordinates count it.
///
///     Picture picture = Picture::Decode(bytes);
///     picture.Save("/tmp/look.png");
class Picture {
public:
    Picture() = default;
    explicit Picture(Int2 size, Colour fill = {0, 0, 0, 0});
    /// Reads PNG, JPEG or WebP; throws when the bytes are none of these.
    static Picture Decode(std::span<const std::uint8_t> bytes);
    /// What such a file says of itself, without unpacking it; throws alike.
    static Int2 SizeOf(std::span<const std::uint8_t> bytes);
    std::vector<std::uint8_t> EncodePng() const;
    std::vector<std::uint8_t> EncodeJpeg(int quality = 85) const;
    /// Writes a PNG file.
    void Save(const std::string& path) const;

    Int2 Size() const { return _size; }
    bool IsEmpty() const { return _size.x == 0 || _size.y == 0; }
    Colour At(int x, int y) const;
    void Set(int x, int y, Colour colour);
    std::uint8_t* Row(int y) { return _pixels.data() + std::size_t(y) * _size.x * 4; }
    const std::uint8_t* Row(int y) const { return _pixels.data() + std::size_t(y) * _size.x * 4; }

private:
    Int2 _size{0};
    std::vector<std::uint8_t> _pixels;
};

}
