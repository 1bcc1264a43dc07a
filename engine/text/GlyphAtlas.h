#pragma once
#include <map>
#include <memory>
#include <tuple>

#include "engine/drawing/Texture.h"
#include "engine/text/Font.h"

namespace Engine {

/// The drawn letters of all texts on one texture, each drawn once for every size in pixels at which it shows.
class GlyphAtlas {
public:
    static GlyphAtlas& Now();

    struct Place {
        /// In texture coordinates.
        Rect part;
        /// In pixels, from the pen.
        Rect area;
    };
    /// Null for a letter without ink.
    const Place* Find(const Font& font, unsigned glyph, int pixelSize, int outline);
    const std::shared_ptr<Texture>& Sheet() const { return _sheet; }
    /// Another number whenever all places have changed, because the sheet was full.
    int Edition() const { return _edition; }

private:
    void StartAgain();
    using Key = std::tuple<const Font*, unsigned, int, int>;
    std::map<Key, Place> _places;
    std::shared_ptr<Texture> _sheet;
    Int2 _next{0};
    int _rowHeight = 0, _edition = 0;
};

}
