/*
 * Paints sprites, bare textures and plates into their rectangles, in colours that follow Shown. An
 * image's painting and hit tests both go by ShownArea, so a pointer meets the picture where it is
 * seen. Its pixels are copied at the first hit test that needs them and kept until the sprite
 * changes. A plate copies a style, from its look or its own field, and adapts the copy to size,
 * tint and press.
 */
#include "engine/ui/Image.h"

#include "engine/maths/Colours.h"

namespace Engine {

void Image::SetSprite(AssetRef<Sprite> value) {
    if (sprite == value) return;
    sprite = std::move(value);
    // The copied pixels belong to the old sprite, and the natural size that Measure reports may
    // change with it.
    _pixels = nullptr;
    Layout::Mark(Object());
}

Vec2 Image::NaturalSize() const {
    // Texels at 100 per unit count one to one; a side of 50 texels at 200 per unit gives 25.
    return sprite ? sprite->Size() * (100.0f / sprite->texelsPerUnit) : Vec2(100);
}

LayoutWish Image::Measure(int axis) { return {0, sprite ? NaturalSize()[axis] : 0, -1}; }

Rect Image::ShownArea() const {
    auto area = Area();
    if (!sprite || !keepAspect || area.width <= 0 || area.height <= 0) return area;
    auto size = sprite->Size();
    // The smaller factor wins: 200 by 100 in a square of 100 is scaled by 0.5 to 100 by 50, then
    // centred.
    size *= std::min(area.width / size.x, area.height / size.y);
    auto centre = area.Centre();
    return {centre.x - size.x / 2, centre.y - size.y / 2, size.x, size.y};
}

bool Image::IsHit(Vec2 point) const {
    // Without a threshold the whole rectangle hits, even the margins that keepAspect leaves free.
    if (alphaThreshold <= 0 || !sprite || !sprite->texture) return true;
    auto area = ShownArea();
    if (!area.Contains(point)) return false;
    if (!_pixels) {
        // Other pictures may lie beside it.
        auto sheet = sprite->texture->Read();
        // A sprite reaching past the sheet is copied only as far as the sheet goes.
        Int2 from = Vec2(sprite->area.x, sprite->area.y), size = glm::min(Int2(sprite->Size()), sheet.Size() - from);
        auto own = std::make_shared<Picture>(size);
        for (int y = 0; y < size.y; ++y) std::copy_n(sheet.Row(from.y + y) + from.x * 4, size.x * 4, own->Row(y));
        _pixels = own;
    }
    Vec2 part = (point - Vec2(area.x, area.y)) / area.Size();
    Int2 pixel = part * sprite->Size();
    // A point on the far edge gives part 1, one pixel past the last.
    pixel = glm::clamp(pixel, Int2(0), _pixels->Size() - 1);
    return _pixels->At(pixel.x, pixel.y).a >= alphaThreshold;
}

void Image::Paint(Painter& painter) {
    auto area = ShownArea();
    float amount = glm::clamp(fillAmount, 0.0f, 1.0f);
    if (!sprite) {
        if (fill == FillMode::FromLeft) area.width *= amount;
        if (fill == FillMode::FromBottom) area.height *= amount;
        return painter.Plain(area, Shown());
    }
    if (fill == FillMode::None) return painter.Picture(*sprite, area, Shown(), 100.0f / sprite->texelsPerUnit);

    auto part = sprite->Coordinates();
    // Area and coordinates shrink by the same share, so the picture is cut off and not squeezed.
    if (fill == FillMode::FromLeft) {
        area.width *= amount;
        part.width *= amount;
        return painter.Picture(sprite->texture, area, Shown(), part);
    }
    if (fill == FillMode::FromBottom) {
        area.height *= amount;
        part.height *= amount;
        return painter.Picture(sprite->texture, area, Shown(), part);
    }
    // Clockwise from the top: a fan to points on the rectangle's edge.
    std::vector<PaintVertex> vertices;
    std::vector<std::uint32_t> indices;
    auto add = [&](Vec2 at) {
        Vec2 uv(part.x + (at.x - area.x) / area.width * part.width, part.y + (at.y - area.y) / area.height * part.height);
        vertices.push_back({at, uv, Shown()});
    };
    add(area.Centre());
    // A full turn takes 32 steps, a quarter 8. Amount 0 still makes one triangle, without area.
    int steps = std::max(1, int(std::ceil(amount * 32)));
    for (int i = 0; i <= steps; ++i) {
        float angle = amount * float(i) / float(steps) * 6.2831853f;
        Vec2 way(std::sin(angle), std::cos(angle));
        // How far the edge is this way: in a square of 100 it is 50 straight up and about 70.7
        // towards a corner. The large number stands for an edge never met.
        float reach = std::min(std::abs(way.x) > 1e-6f ? area.width / 2 / std::abs(way.x) : 1e9f,
                               std::abs(way.y) > 1e-6f ? area.height / 2 / std::abs(way.y) : 1e9f);
        add(area.Centre() + way * reach);
        // Vertex 0 is the centre and step i added vertex i + 1, so each triangle joins the last
        // two points.
        if (i) indices.insert(indices.end(), {0, std::uint32_t(i), std::uint32_t(i + 1)});
    }
    painter.Triangles(sprite->texture, vertices, indices);
}

void RawImage::Paint(Painter& painter) {
    if (texture) painter.Picture(texture, Area(), Shown(), part);
}

namespace {

constexpr unsigned ink = 0x3B2F57;

PlateStyle Button(unsigned top, unsigned base, unsigned lip) {
    PlateStyle style;
    style.radius = 27;
    style.top = HexColour(top);
    style.base = HexColour(base);
    style.lip = 8;
    style.lipColour = HexColour(lip);
    style.rim = 4;
    style.shadow = HexColour(ink, 0.26f);
    style.shadowDown = 10;
    style.shadowSoftness = 12;
    return style;
}

PlateStyle Panel() {
    PlateStyle style;
    style.radius = 36;
    style.top = HexColour(0xFFFFFF);
    style.base = HexColour(0xF4F0FF);
    style.frame = 5;
    style.frameColour = HexColour(0xFFFFFF);
    style.shadow = HexColour(ink, 0.3f);
    style.shadowDown = 16;
    style.shadowSoftness = 26;
    return style;
}

}

PlateStyle Plate::StyleOf(PlateLook look) {
    switch (look) {
        case PlateLook::Blue: return Button(0x56AEFF, 0x2B84EA, 0x1B5FBB);
        case PlateLook::Green: return Button(0x52CC6C, 0x27A34C, 0x187A3A);
        case PlateLook::Yellow: return Button(0xFFD95A, 0xFFC02E, 0xDB8F12);
        case PlateLook::White: return Button(0xFFFFFF, 0xF3EFFF, 0xCDC2EA);
        case PlateLook::Red: return Button(0xFF7C86, 0xF2506A, 0xBE2F55);
        case PlateLook::Off: {
            auto style = Button(0xDAD5E6, 0xCFC9DE, 0xB5ADCA);
            style.shadow.a = 0;
            return style;
        }
        case PlateLook::Chip: {
            auto style = Panel();
            style.radius = 1000;
            style.frame = 0;
            style.shadow.a = 0.2f;
            style.shadowDown = 6;
            style.shadowSoftness = 10;
            return style;
        }
        case PlateLook::Track: {
            PlateStyle style;
            style.radius = 1000;
            style.top = style.base = HexColour(0xC9BEE6);
            return style;
        }
        default: return Panel();
    }
}

void Plate::Paint(Painter& painter) {
    Box().sunken = FaceDown();
    auto shown = look == PlateLook::Custom ? style : StyleOf(look);
    auto area = Area();
    // Half the shorter side is the limit, which turns the radius 1000 of chips and tracks into
    // round ends: 30 on a plate of 200 by 60.
    shown.radius = std::min({radius >= 0 ? radius : shown.radius, area.width / 2, area.height / 2});
    auto tint = Shown();
    for (auto* colour : {&shown.top, &shown.base, &shown.lipColour, &shown.frameColour})
        *colour = {colour->r * tint.r, colour->g * tint.g, colour->b * tint.b, colour->a * tint.a};
    shown.shadow.a *= tint.a * (1 - pressed);
    if (pressed > 0 && shown.lip > 0) {
        // The top comes down while the lower edge stays: at pressed 0.5 the height and a lip of 8
        // both lose 3.
        area.height -= FaceDown();
        shown.lip -= FaceDown();
    }
    if (ring > 0) {
        shown.ring = ring;
        shown.ringColour = ringColour;
    }
    painter.Plate(area, shown);
}

REGISTER_TYPE(Image)
REGISTER_TYPE(RawImage)
REGISTER_TYPE(PlateStyle)
REGISTER_TYPE(Plate)

}
