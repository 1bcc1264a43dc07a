/*
 * Loads picture files as sprites on shared sheets and turns their areas into texture coordinates.
 */
#include "engine/drawing/Sprite.h"

#include "engine/content/Assets.h"
#include "engine/drawing/Sheets.h"

namespace Engine {

// The size comes from the member, because `whole` has been moved from by then; `texture` must stay
// declared before `area`.
Sprite::Sprite(AssetRef<Texture> whole)
    : texture(std::move(whole)), area{0, 0, float(texture->Size().x), float(texture->Size().y)} {}

Rect Sprite::Coordinates() const {
    Vec2 all = texture->Size();
    return {area.x / all.x, area.y / all.y, area.width / all.x, area.height / all.y};
}

REGISTER_LOADER(Sprite, "picture", [](const AssetFile& file) -> std::shared_ptr<Asset> {
    auto sprite = std::make_shared<Sprite>(Sheets::Place(file.bytes));
    // Options are read against an area that starts at 0. For a picture placed at x = 200, an
    // option of x = 10 ends as 210.
    Rect whole = std::exchange(sprite->area, {0, 0, sprite->area.width, sprite->area.height});
    Type::Of(typeid(Sprite))->Read(file.options, sprite.get(), Reader());
    // Content counts from the picture's own corner.
    sprite->area.x += whole.x, sprite->area.y += whole.y;
    for (Vec2& corner : sprite->outline) corner += Vec2(whole.x, whole.y);
    return sprite;
})
REGISTER_TYPE(Sprite)

[[maybe_unused]] const bool standIn = RegisterStandIn(typeid(Sprite), []() -> std::shared_ptr<const Asset> {
    return std::make_shared<Sprite>(Texture::Missing());
});

}
