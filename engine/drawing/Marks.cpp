#include "engine/drawing/Marks.h"

#include "engine/drawing/SceneView.h"
#include "engine/maths/Colours.h"
#include "engine/maths/Rotation.h"

namespace Engine {

REGISTER_TYPE(Marks)

void Marks::Lay(const AssetRef<Sprite>& sprite, Vec3 point, Vec3 normal, float height, float turn, Colour colour) {
    if (!sprite || !sprite->texture || most <= 0) return;
    // As much above the surface as the soft shade of things, so that it neither flickers nor floats.
    constexpr float above = 0.012f;
    // On a wall it stands upright; from above, the floor's marks look as on the wall behind it.
    Quat lies = LookRotation(-normal, std::abs(normal.y) > 0.99f ? Vec3(0, 0, normal.y) : Vec3(0, 1, 0)) * FromEuler({0, 0, turn});
    Vec2 half = Vec2(sprite->Size().x / sprite->Size().y, 1) * (height / 2);
    Mark mark{sprite, {}, colour};
    for (int i = 0; i < 4; ++i) {
        Vec2 corner(i == 1 || i == 2 ? 1 : -1, i >= 2 ? 1 : -1);
        mark.corners[std::size_t(i)] = point + normal * above + lies * Vec3(corner * half, 0);
    }
    auto box = Bounds::Around(mark.corners);
    _box = _laid.empty() ? box : _box.With(box);
    if (_laid.size() < std::size_t(most)) _laid.push_back(std::move(mark));
    else _laid[_next] = std::move(mark);
    _next = (_next + 1) % std::size_t(most);
}

void Marks::Show(SceneView& view, const Bounds& box) const {
    // Those of one texture that follow each other go together; the newest ones lie on top.
    const Texture* texture = nullptr;
    std::vector<PictureVertex> faces;
    auto add = [&] {
        if (!faces.empty()) view.AddPicture(*this, *texture, faces, view.Away(box.centre));
        faces.clear();
    };
    for (std::size_t i = 0; i < _laid.size(); ++i) {
        auto& [sprite, corners, colour] = _laid[_laid.size() < std::size_t(most) ? i : (_next + i) % _laid.size()];
        if (texture != sprite->texture.get()) add(), texture = sprite->texture.get();
        Rect part = sprite->Coordinates();
        auto tint = Pack(colour);
        for (int k = 0; k < 4; ++k)
            faces.push_back({corners[std::size_t(k)], {part.x + (k == 1 || k == 2 ? part.width : 0), part.y + (k >= 2 ? part.height : 0)}, tint});
    }
    add();
}

}
