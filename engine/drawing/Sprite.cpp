#include "engine/drawing/Sprite.h"

#include "engine/content/Assets.h"

namespace Engine {

Sprite::Sprite(AssetRef<Texture> whole)
    : texture(std::move(whole)), area{0, 0, float(texture->Size().x), float(texture->Size().y)} {}

Rect Sprite::Coordinates() const {
    Vec2 all = texture->Size();
    return {area.x / all.x, area.y / all.y, area.width / all.x, area.height / all.y};
}

float Sprite::FootRow() const {
    if (_footRow >= 0 || !texture) return std::max(_footRow, 0.0f);
    _footRow = 0;
    auto pixels = texture->Read();
    int left = std::max(0, int(area.x)), right = std::min(pixels.Size().x, int(area.Right()));
    for (int y = std::max(0, int(area.y)); y < std::min(pixels.Size().y, int(area.Top())); ++y)
        for (int x = left; x < right; ++x)
            if (pixels.Row(y)[x * 4 + 3] > 127) return _footRow = float(y) - area.y;
    return _footRow;
}

REGISTER_LOADER(Sprite, "picture", [](const AssetFile& file) -> std::shared_ptr<Asset> {
    auto sprite = std::make_shared<Sprite>(Texture::Make(Picture::Decode(file.bytes)));
    Type::Of(typeid(Sprite))->Read(file.options, sprite.get(), Reader());
    return sprite;
})
REGISTER_TYPE(Sprite)

}
