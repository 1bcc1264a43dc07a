#pragma once
#include <functional>
#include <memory>

#include "engine/describe/Asset.h"
#include "engine/drawing/Picture.h"

namespace Engine {

enum class TextureFilter { Point, Smooth };
enum class TextureWrap { Clamp, Repeat };

/// A picture that can be drawn. Texture coordinates run from (0, 0) at the lower left to (1, 1). Colours are
/// multiplied by their alpha on the way in, and everything that draws counts on that.
///
///     auto photo = Texture::Make(Picture::Decode(bytes));
///     auto atlas = Texture::MakeMask({1024, 1024});          // one byte a pixel: white of that opacity
///     atlas->UploadMask({x, y}, glyphSize, rows);            // rows from the bottom up
class Texture : public Asset {
public:
    static std::shared_ptr<Texture> Make(Picture picture, bool mipmaps = true);
    static std::shared_ptr<Texture> MakeMask(Int2 size);
    /// Without pixels yet: what no `Upload` fills is transparent.
    static std::shared_ptr<Texture> MakeEmpty(Int2 size);
    /// Of a picture file, as `Picture::Decode` reads it.
    static std::shared_ptr<Texture> FromFile(std::span<const std::uint8_t> bytes);
    /// What stands for a missing picture: pink and white squares.
    static const std::shared_ptr<Texture>& Missing();
    /// A small white one: for drawing plain colours.
    static const std::shared_ptr<Texture>& White();
    ~Texture() override;

    Int2 Size() const { return _size; }
    void SetFilter(TextureFilter filter);
    void SetWrap(TextureWrap wrap);
    /// Replaces a part whose lower left corner is at `at`.
    void Upload(Int2 at, const Picture& part);
    /// The same with what `unpack` returns. Driven time has no viewer: it is only called once somebody looks.
    void UploadPacked(Int2 at, std::function<Picture()> unpack);
    /// The same for a mask, with the rows of the part from the bottom up, without gaps.
    void UploadMask(Int2 at, Int2 size, std::span<const std::uint8_t> rows);
    /// Reads the pixels back.
    Picture Read() const;

    /// For the drawing code: the texture on the graphics device, which gets it at first use, and how often
    /// its pixels have changed.
    unsigned Handle() const;
    int Revision() const { return _revision; }
    /// Another number for every content that any texture ever had.
    static int NextRevision();

protected:
    explicit Texture(Int2 size) : _size(size) {}

    Int2 _size;
    mutable unsigned _handle = 0;
    TextureFilter _filter = TextureFilter::Smooth;
    TextureWrap _wrap = TextureWrap::Clamp;
    bool _mipmaps = false, _mask = false;
    int _revision = NextRevision();

private:
    void ApplyLook() const;
    void Put(Int2 at, Picture part) const;
    void Send(Int2 at, const Picture& part) const;
    /// What is still to be sent to the graphics device.
    mutable Picture _waiting;
};

}
