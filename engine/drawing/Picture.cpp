/*
 * Reads PNG, JPEG and WebP bytes into a Picture and writes PNG and JPEG, through SDL_image. Decode
 * first lets SizeOf take the claimed size from the header and refuse what is no picture or too
 * large, and only then has the library unpack it. Surfaces count rows from the top and a Picture
 * from the bottom, so both directions flip them. Failures are thrown as std::runtime_error.
 */
#include "engine/drawing/Picture.h"

#include <SDL2/SDL_image.h>

#include <cstring>
#include <fstream>

namespace Engine {

namespace {

struct SurfaceCloser {
    void operator()(SDL_Surface* surface) const { SDL_FreeSurface(surface); }
};
using Surface = std::unique_ptr<SDL_Surface, SurfaceCloser>;

/// A child's screen shows no more, and a cheap device has no room for more.
constexpr int mostPixels = 1 << 23;

std::uint8_t ToByte(float part) { return std::uint8_t(std::lround(glm::clamp(part, 0.0f, 1.0f) * 255)); }

/// The pixels as the picture library wants them: rows from the top down.
Surface ToSurface(const Picture& picture) {
    Surface surface(
        SDL_CreateRGBSurfaceWithFormat(0, picture.Size().x, picture.Size().y, 32, SDL_PIXELFORMAT_RGBA32));
    if (!surface) throw std::runtime_error(std::string("no room for a picture: ") + SDL_GetError());
    // Row by row, because a surface's pitch may be wider than its pixels.
    for (int y = 0; y < picture.Size().y; ++y)
        std::memcpy(static_cast<std::uint8_t*>(surface->pixels) + std::size_t(surface->pitch) * y,
                    picture.Row(picture.Size().y - 1 - y), std::size_t(picture.Size().x) * 4);
    return surface;
}

/// The size that a file claims, without unpacking it: a few bytes may stand for gigabytes. 0 when it is no picture.
Int2 ClaimedSize(std::span<const std::uint8_t> bytes) {
    auto starts = [&](std::string_view text, std::size_t at = 0) {
        return bytes.size() >= at + text.size() && std::memcmp(bytes.data() + at, text.data(), text.size()) == 0;
    };
    // Big-endian, as PNG and JPEG count: 01 02 gives 258. Bytes past the end read as 0.
    auto high = [&](std::size_t at, int count) {
        unsigned value = 0;
        while (count-- > 0) value = value << 8 | (at < bytes.size() ? bytes[at++] : 0);
        return value;
    };
    // Little-endian, as WebP counts: 02 01 gives 258.
    auto low = [&](std::size_t at, int count) {
        unsigned value = 0;
        while (count-- > 0) value = value << 8 | (at + std::size_t(count) < bytes.size() ? bytes[at + std::size_t(count)] : 0);
        return value;
    };
    // A chunk takes 12 bytes besides its data, so a first one with 13 bytes of data leads from 8
    // to 33. The size is given only when the chunks lead to IEND within the bytes; a file cut
    // short gives 0.
    if (starts("\x89PNG")) {
        // The library would read on past the end, for as long as a damaged length says.
        for (std::size_t at = 8, next; next = at + 12 + high(at, 4), next <= bytes.size(); at = next)
            if (starts("IEND", at + 4)) return {high(16, 4), high(20, 4)};
        return Int2(0);
    }
    if (starts("RIFF") && starts("WEBP", 8)) {
        // The extended and lossless kinds store each side less one, so 1023 means 1024; the lossy
        // kind stores it as it is, in 14 bits.
        if (starts("VP8X", 12)) return {low(24, 3) + 1, low(27, 3) + 1};
        if (starts("VP8L", 12)) return {(low(21, 4) & 0x3FFF) + 1, (low(21, 4) >> 14 & 0x3FFF) + 1};
        return {low(26, 2) & 0x3FFF, low(28, 2) & 0x3FFF};
    }
    // A JPEG tells it in the first of its segments that begins a frame.
    if (starts("\xFF\xD8"))
        for (std::size_t at = 2; at + 9 < bytes.size();) {
            unsigned kind = bytes[at + 1];
            if (bytes[at] != 0xFF) break;
            if (kind == 0xFF) {
                ++at;
                continue;
            }
            // C4, C8 and CC lie among the frame markers but begin no frame. Height comes before
            // width.
            if (kind >= 0xC0 && kind <= 0xCF && kind != 0xC4 && kind != 0xC8 && kind != 0xCC)
                return {high(at + 7, 2), high(at + 5, 2)};
            // The length counts its own two bytes but not the marker's two: a length of 16 at 2
            // leads to 20.
            at += 2 + high(at + 2, 2);
        }
    return Int2(0);
}

template <class Save>
std::vector<std::uint8_t> Encode(const Picture& picture, const Save& save) {
    auto surface = ToSurface(picture);
    // The memory file cannot grow, so it gets ample room from the start: 100 x 50 pixels get 164 *
    // 114 * 5 = 93480 bytes. The rest is cut off below.
    std::vector<std::uint8_t> bytes(std::size_t(picture.Size().x + 64) * (picture.Size().y + 64) * 5);
    auto* file = SDL_RWFromMem(bytes.data(), int(bytes.size()));
    bool written = save(surface.get(), file) == 0;
    // Asked before closing: the position is the number of bytes written.
    auto length = SDL_RWtell(file);
    SDL_RWclose(file);
    if (!written) throw std::runtime_error(std::string("a picture could not be written: ") + SDL_GetError());
    bytes.resize(std::size_t(length));
    return bytes;
}

}

Picture::Picture(Int2 size, Colour fill) : _size(size), _pixels(std::size_t(size.x) * size.y * 4) {
    if (fill == Colour(0, 0, 0, 0)) return;
    std::uint8_t colour[4] = {ToByte(fill.r), ToByte(fill.g), ToByte(fill.b), ToByte(fill.a)};
    for (std::size_t i = 0; i < _pixels.size(); ++i) _pixels[i] = colour[i % 4];
}

Int2 Picture::SizeOf(std::span<const std::uint8_t> bytes) {
    auto claimed = ClaimedSize(bytes);
    if (claimed.x <= 0 || claimed.y <= 0) throw std::runtime_error("no picture");
    // Divides because the product could overflow: at a height of 2048, a width of 4096 just
    // passes.
    if (claimed.x > mostPixels / claimed.y)
        throw std::runtime_error("a picture of " + std::to_string(claimed.x) + " x " + std::to_string(claimed.y) + " is too large");
    return claimed;
}

Picture Picture::Decode(std::span<const std::uint8_t> bytes) {
    SizeOf(bytes);
    Surface read(IMG_Load_RW(SDL_RWFromConstMem(bytes.data(), int(bytes.size())), 1));
    Surface plain(read ? SDL_ConvertSurfaceFormat(read.get(), SDL_PIXELFORMAT_RGBA32, 0) : nullptr);
    if (!plain) throw std::runtime_error(std::string("no picture: ") + SDL_GetError());
    Picture picture;
    picture._size = {plain->w, plain->h};
    picture._pixels.resize(std::size_t(plain->w) * plain->h * 4);
    for (int y = 0; y < plain->h; ++y)
        std::memcpy(picture.Row(plain->h - 1 - y),
                    static_cast<std::uint8_t*>(plain->pixels) + std::size_t(plain->pitch) * y,
                    std::size_t(plain->w) * 4);
    return picture;
}

std::vector<std::uint8_t> Picture::EncodePng() const {
    // The 0 leaves the stream open, since Encode still asks its position and closes it.
    return Encode(*this,
                  [](SDL_Surface* surface, SDL_RWops* file) { return IMG_SavePNG_RW(surface, file, 0); });
}

std::vector<std::uint8_t> Picture::EncodeJpeg(int quality) const {
    return Encode(*this, [&](SDL_Surface* surface, SDL_RWops* file) {
        return IMG_SaveJPG_RW(surface, file, 0, quality);
    });
}

void Picture::Save(const std::string& path) const {
    auto bytes = EncodePng();
    std::ofstream file(path, std::ios::binary);
    file.write(reinterpret_cast<const char*>(bytes.data()), std::streamsize(bytes.size()));
    // Buffered writes may show their failure only here, and a path that could not be opened ends
    // here too.
    if (!file.flush()) throw std::runtime_error("cannot write " + path);
}

Colour Picture::At(int x, int y) const {
    // x and y must lie inside Size, here and in Set.
    const std::uint8_t* p = Row(y) + x * 4;
    return {p[0] / 255.0f, p[1] / 255.0f, p[2] / 255.0f, p[3] / 255.0f};
}

void Picture::Set(int x, int y, Colour colour) {
    std::uint8_t* p = Row(y) + x * 4;
    p[0] = ToByte(colour.r), p[1] = ToByte(colour.g), p[2] = ToByte(colour.b), p[3] = ToByte(colour.a);
}

}
