/*
 * Holds pictures for drawing and puts off the work on the graphics device until Handle is first
 * called. Make and Put multiply colours by alpha and keep the pixels in _waiting while there is no
 * device texture; later parts go straight to it through Send. In driven time UploadPacked stores
 * its unpackers in a shared map, and Handle runs them. Masks take another way: one byte a pixel,
 * written directly to the device. Read undoes the multiplication.
 */
#include "engine/drawing/Texture.h"

#include <atomic>
#include <map>

#include "engine/base/ProcessWide.h"
#include "engine/content/Assets.h"
#include "engine/drawing/Gl.h"
#include "engine/drawing/Screen.h"
#include "engine/object/Guard.h"
#include "engine/time/Time.h"

namespace Engine {

namespace {

/// What is still packed, since nobody has looked at it.
ProcessWide<std::map<const Texture*, std::vector<std::pair<Int2, std::function<Picture()>>>>> unseen;

// Adding 127 rounds to the nearest value: 200 at alpha 128 gives 25727 / 255, which is 100. Opaque
// pixels would not change and are passed over.
void MultiplyByAlpha(Picture& picture) {
    for (int y = 0; y < picture.Size().y; ++y)
        for (std::uint8_t *p = picture.Row(y), *end = p + picture.Size().x * 4; p < end; p += 4)
            if (p[3] != 255)
                for (int i = 0; i < 3; ++i) p[i] = std::uint8_t((p[i] * p[3] + 127) / 255);
}

// Rounding on the way in cannot be undone: 100 at alpha 128 comes back as 199, though it may have
// been 200. Alpha 0 is left alone, as it would divide by zero, and a colour above its alpha is
// held at 255.
void DivideByAlpha(Picture& picture) {
    for (int y = 0; y < picture.Size().y; ++y)
        for (std::uint8_t *p = picture.Row(y), *end = p + picture.Size().x * 4; p < end; p += 4)
            if (p[3] != 255 && p[3] != 0)
                for (int i = 0; i < 3; ++i)
                    p[i] = std::uint8_t(std::min(255, (p[i] * 255 + p[3] / 2) / p[3]));
}

}

std::shared_ptr<Texture> Texture::Make(Picture picture, bool mipmaps) {
    std::shared_ptr<Texture> texture(new Texture(picture.Size()));
    // Make fills _waiting itself instead of going through Put, which would multiply a second time.
    MultiplyByAlpha(picture);
    texture->_waiting = std::move(picture);
    texture->_mipmaps = mipmaps;
    return texture;
}

std::shared_ptr<Texture> Texture::MakeMask(Int2 size) {
    std::shared_ptr<Texture> texture(new Texture(size));
    texture->_mask = true;
    return texture;
}

std::shared_ptr<Texture> Texture::MakeEmpty(Int2 size) {
    std::shared_ptr<Texture> texture(new Texture(size));
    texture->_mipmaps = true;
    return texture;
}

std::shared_ptr<Texture> Texture::FromFile(std::span<const std::uint8_t> bytes) {
    auto texture = MakeEmpty(Picture::SizeOf(bytes));
    // The bytes are copied because unpacking may happen long after the caller's span is gone. The
    // size is known at once, before anything is decoded.
    texture->UploadPacked({0, 0}, [file = std::vector(bytes.begin(), bytes.end())] { return Picture::Decode(file); });
    return texture;
}

const std::shared_ptr<Texture>& Texture::White() {
    static ProcessWide<std::shared_ptr<Texture>> white;
    if (!*white) *white = Make(Picture({4, 4}, {1, 1, 1, 1}), false);
    return *white;
}

const std::shared_ptr<Texture>& Texture::Missing() {
    static ProcessWide<std::shared_ptr<Texture>> missing;
    if (!*missing) {
        Picture squares({64, 64});
        // Bit 16 of x ^ y changes every 16 texels along either axis: (0, 0) is white, (16, 0) pink
        // and (16, 16) white again.
        for (int y = 0; y < 64; ++y)
            for (int x = 0; x < 64; ++x) squares.Set(x, y, {1, (x ^ y) & 16 ? 0.3f : 1.0f, 1});
        *missing = Make(std::move(squares));
    }
    return *missing;
}

// One counter serves all textures, so a revision also tells two textures apart; the atomic keeps
// that true across threads.
int Texture::NextRevision() {
    static std::atomic<int> last;
    return ++last;
}

Texture::~Texture() {
    // Pending pictures are found by address, so they must go too: a later texture at the same
    // address would otherwise get them.
    if (unseen.InUse()) unseen->erase(this);
    if (_handle) glDeleteTextures(1, &_handle);
}

void Texture::SetFilter(TextureFilter filter) {
    // Without a device texture the setting is just kept; Handle applies it when it makes one.
    _filter = filter;
    if (_handle) ApplyLook();
}

void Texture::SetWrap(TextureWrap wrap) {
    _wrap = wrap;
    if (_handle) ApplyLook();
}

void Texture::ApplyLook() const {
    glBindTexture(GL_TEXTURE_2D, _handle);
    bool smooth = _filter == TextureFilter::Smooth;
    int near = smooth ? GL_LINEAR : GL_NEAREST;
    int wrap = _wrap == TextureWrap::Repeat ? GL_REPEAT : GL_CLAMP_TO_EDGE;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, near);
    // Mipmaps serve smooth textures drawn small; point filtering passes them by even where they
    // exist.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER,
                    smooth && _mipmaps ? GL_LINEAR_MIPMAP_LINEAR : near);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wrap);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wrap);
}

unsigned Texture::Handle() const {
    // Taking the entry out first means its pictures are unpacked once. On first use Put gathers
    // them in _waiting, so that they reach the device together below.
    if (auto parts = unseen->extract(this))
        for (auto& part : parts.mapped())
            Guard("unpacking a picture", nullptr, [&] { Put(part.first, part.second()); });
    if (_handle) return _handle;
    Screen::Now().Ready();
    if (_mask) {
        _handle = Gl::MakeTexture(_size, GL_R8, GL_RED, GL_UNSIGNED_BYTE);
        // Every channel reads the one stored byte, so 128 gives about 0.5 in all four: white,
        // already multiplied by its opacity.
        for (GLenum part :
             {GL_TEXTURE_SWIZZLE_R, GL_TEXTURE_SWIZZLE_G, GL_TEXTURE_SWIZZLE_B, GL_TEXTURE_SWIZZLE_A})
            glTexParameteri(GL_TEXTURE_2D, part, GL_RED);
        // New storage has no defined content, so the mask is filled with zeros, which are
        // transparent.
        std::vector<std::uint8_t> empty(std::size_t(_size.x) * _size.y);
        // Rows have no gaps. With the usual alignment of 4, a row 30 bytes wide would be read as
        // 32.
        glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
        glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, _size.x, _size.y, GL_RED, GL_UNSIGNED_BYTE, empty.data());
    } else {
        _handle = Gl::MakeTexture(_size, GL_RGBA8, GL_RGBA, GL_UNSIGNED_BYTE);
        if (!_waiting.IsEmpty()) Send({0, 0}, _waiting);
        _waiting = {};
    }
    ApplyLook();
    return _handle;
}

void Texture::Send(Int2 at, const Picture& part) const {
    glBindTexture(GL_TEXTURE_2D, _handle);
    glTexSubImage2D(GL_TEXTURE_2D, 0, at.x, at.y, part.Size().x, part.Size().y, GL_RGBA, GL_UNSIGNED_BYTE,
                    part.Row(0));
    // Mipmaps are made anew after each part, so many small uploads cost less before the first
    // Handle, when they are sent as one.
    if (_mipmaps) glGenerateMipmap(GL_TEXTURE_2D);
}

void Texture::Upload(Int2 at, const Picture& part) {
    _revision = NextRevision();
    Put(at, part);
}

void Texture::UploadPacked(Int2 at, std::function<Picture()> unpack) {
    // The revision changes now, even if unpacking waits, so that whoever compares revisions draws
    // again and thereby asks for the pixels.
    _revision = NextRevision();
    if (Time::IsDriven()) (*unseen)[this].emplace_back(at, std::move(unpack));
    else Put(at, unpack());
}

void Texture::Put(Int2 at, Picture part) const {
    MultiplyByAlpha(part);
    if (_handle) return Send(at, part);
    // A part of full size takes the place of the whole waiting picture, without a copy row by row.
    if (part.Size() == _size) {
        _waiting = std::move(part);
        return;
    }
    if (_waiting.IsEmpty()) _waiting = Picture(_size);
    // The caller must keep the part inside the texture. The 4 stands for the bytes of a pixel.
    for (int y = 0; y < part.Size().y; ++y)
        std::copy_n(part.Row(y), part.Size().x * 4, _waiting.Row(at.y + y) + at.x * 4);
}

void Texture::UploadMask(Int2 at, Int2 size, std::span<const std::uint8_t> rows) {
    // Checked before the revision changes, so a refused upload leaves the texture as it was.
    if (rows.size() < std::size_t(size.x) * size.y) throw std::invalid_argument("too few pixels for a mask");
    _revision = NextRevision();
    glBindTexture(GL_TEXTURE_2D, Handle());
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glTexSubImage2D(GL_TEXTURE_2D, 0, at.x, at.y, size.x, size.y, GL_RED, GL_UNSIGNED_BYTE, rows.data());
}

Picture Texture::Read() const {
    // Handle comes first, as it may still have to unpack and send pixels; only then is the texture
    // made a target to read from.
    unsigned handle = Handle();
    Gl::ReturnToTarget back;
    Gl::Surface surface;
    surface.Make(_size, handle);
    Picture picture(_size);
    glReadPixels(0, 0, _size.x, _size.y, GL_RGBA, GL_UNSIGNED_BYTE, picture.Row(0));
    // Reading from a target ignores the swizzle, so a mask's value arrives in red. It must move to
    // alpha before red is set to white.
    if (_mask)
        for (int y = 0; y < _size.y; ++y)
            for (std::uint8_t *p = picture.Row(y), *end = p + _size.x * 4; p < end; p += 4)
                p[3] = p[0], p[0] = p[1] = p[2] = 255;
    else
        DivideByAlpha(picture);
    return picture;
}

REGISTER_LOADER(Texture, "picture", [](const AssetFile& file) -> std::shared_ptr<Asset> {
    // On surfaces pictures may repeat; as sprites they do not.
    auto texture = Texture::FromFile(file.bytes);
    texture->SetWrap(TextureWrap::Repeat);
    return texture;
})

[[maybe_unused]] const bool standIn =
    RegisterStandIn(typeid(Texture), []() -> std::shared_ptr<const Asset> { return Texture::Missing(); });

}
