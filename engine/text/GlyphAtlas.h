#pragma once
#include <memory>
#include <unordered_map>

#include "engine/drawing/Texture.h"
#include "engine/text/Font.h"

namespace Engine {

/// The drawn letters of all texts on one texture. Each is drawn at exactly the size in pixels at which it shows, so that
/// its pixels fall on those of the screen.
class GlyphAtlas {
public:
    static GlyphAtlas& Now();
    /// Letters can stand at such parts of a pixel.
    static constexpr int steps = 4;

    struct Place {
        /// In texture coordinates.
        Rect part;
        /// In pixels, from the pen.
        Rect area;
    };
    /// Null for a letter without ink. `step` counts the parts of a pixel by which it stands further right.
    const Place* Find(const Font& font, unsigned glyph, float pixelSize, float outline, int step);
    const std::shared_ptr<Texture>& Sheet() const { return _sheet; }
    /// Another number whenever all places have changed, because the sheet was full.
    int Edition() const { return _edition; }

private:
    void StartAgain();
    Place Draw(const Font& font, unsigned glyph, float pixelSize, float outline, int step);
    std::unordered_map<std::uint64_t, Place> _places;
    std::shared_ptr<Texture> _sheet;
    Int2 _next{0};
    int _rowHeight = 0, _edition = 0;
};

}
