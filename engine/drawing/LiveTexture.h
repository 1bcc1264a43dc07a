#pragma once
#include "engine/drawing/Texture.h"

namespace Engine {

/// A texture that a camera draws on: shown live in the interface, or read back.
///
///     auto portrait = LiveTexture::Make({256, 256});
///     camera->target = portrait;
///     camera->DrawNow();
///     Picture picture = portrait->Read();
class LiveTexture final : public Texture {
public:
    static std::shared_ptr<LiveTexture> Make(Int2 size) {
        return std::shared_ptr<LiveTexture>(new LiveTexture(size));
    }

    /// For the drawing code: whether the picture that it is to show next is another one.
    bool Take(std::uint64_t print) {
        if (std::exchange(_print, print) == print) return false;
        _revision = NextRevision();
        return true;
    }

private:
    std::uint64_t _print = 0;
    explicit LiveTexture(Int2 size) : Texture(size) {}
};

}
