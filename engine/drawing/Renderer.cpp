/*
 * Keeps the list of enabled renderers and turns each into what a view collects: meshes, quads for
 * pictures, soft shades on the ground and throwers of sun shadows. Show and ThrowShadow are given
 * the box of WorldBounds, from which they take distance and detail. Shape joins in through
 * DrawnMesh, which builds a mesh from parts and shares it among equal shapes. Because materials
 * and meshes are shared, OwnMaterial and ShowShade change copies.
 */
#include "engine/drawing/Renderer.h"

#include "engine/base/ProcessWide.h"
#include "engine/drawing/Figure.h"
#include "engine/drawing/SunMap.h"
#include "engine/maths/Rotation.h"
#include "engine/object/Search.h"
#include "engine/random/StringHash.h"

namespace Engine {

REGISTER_TYPE(Renderer)
REGISTER_TYPE(MeshRenderer)
REGISTER_TYPE(Shape)
REGISTER_TYPE(SpriteRenderer)

namespace {

// Plain pointers that own nothing: OnDisabled takes out what OnEnabled put in, so overrides have
// to call both.
ProcessWide<std::vector<Renderer*>> live;
ProcessWide<std::unordered_map<std::string, std::weak_ptr<const Mesh>>> builtShapes;

// The upright box round a turned one, summed from the reach of its three axes. A size of (2, 0, 0)
// turned 45 degrees about y gives (1.41, 0, 1.41).
Bounds Moved(const Bounds& box, const Mat4& to) {
    Vec3 half = box.size * 0.5f, reach(0);
    for (int i = 0; i < 3; ++i) reach += glm::abs(Vec3(to[i])) * half[i];
    return {Vec3(to * Vec4(box.centre, 1)), reach * 2.0f};
}

}

const std::vector<Renderer*>& Renderer::Live() { return *live; }

void Renderer::OnEnabled() { live->push_back(this); }
void Renderer::OnDisabled() { std::erase(*live, this); }

Material& Renderer::OwnMaterial(int slot) {
    auto at = std::size_t(std::max(slot, 0));
    if (materials.size() <= at) materials.resize(at + 1);
    if (_own.size() <= at) _own.resize(at + 1);
    // Two holders, here and in the list: nobody else has taken it over meanwhile.
    if (!_own[at] || _own[at] != materials[at] || _own[at].use_count() > 2) {
        // Copies what the slot holds now, so the caller changes one value and keeps the rest.
        // Later calls return the same copy until the slot is given another material or someone
        // else holds the copy.
        _own[at] = materials[at] ? std::make_shared<Material>(*materials[at]) : std::make_shared<Material>();
        materials[at] = _own[at];
    }
    return *_own[at];
}

void MeshRenderer::OnEnabled() {
    Renderer::OnEnabled();
    auto parent = Object().Parent();
    // Settled on enabling only; a part gets no soft shade in Show.
    _part = parent && parent->Find<MeshRenderer>();
}

Bounds MeshRenderer::WorldBounds() const {
    auto* drawn = DrawnMesh();
    return drawn ? Moved(drawn->Box(), Object().WorldMatrix()) : Bounds{Object().Position(), Vec3(0)};
}

void MeshRenderer::Show(SceneView& view, const Bounds& box) const {
    const Mesh* drawn = DrawnMesh();
    if (!drawn) return;
    // Flat things keep so much depth that their parts hide each other as before.
    Mat4 toWorld = Thickened(Object().WorldMatrix(), 1e-3f);
    float away = view.Away(box.centre);
    // What is small on the screen needs fewer corners still: there may be hundreds of flowers.
    float detail = DetailAt(view.camera, away), shown = detail * std::max({box.size.x, box.size.y, box.size.z});
    constexpr float large = 60;
    // The length of the y axis is the object's scale, which brings the detail into the mesh's own
    // units. The last factor is 0.75 at a shown of 45 and stays at 0.5 below 30.
    drawn = &drawn->AtDetail(detail * glm::length(Vec3(toWorld[1])) * glm::clamp(shown / large, 0.5f, 1.0f));
    // The ground last: most of it is covered by then.
    if (glm::length(box.size) > 4 * view.mist.z) away = 1e9f;
    auto* figure = dynamic_cast<const Figure*>(this);
    for (int slot = 0; slot < drawn->SlotCount(); ++slot) {
        const Material* material = MaterialAt(slot);
        // Skin that clothes hide.
        if (figure && material && TintOf(*material).a == 0) continue;
        view.AddMesh(*this, {drawn, slot, material, toWorld, figure, figure ? 1u << slot : 0}, away);
    }
    if (!_part) ShowShade(view, *drawn, figure);
}

void MeshRenderer::ShowShade(SceneView& view, const Mesh& drawn, const Figure* figure) const {
    auto shade = drawn.Data().shade;
    constexpr float above = 0.012f;
    Mat4 place = Object().WorldMatrix();
    if (drawn.IsRound()) {
        // A ball's shade stays below it, however it rolls.
        float size = glm::length(Vec3(place[1]));
        place = glm::scale(glm::translate(Mat4(1), Vec3(place[3])), Vec3(size));
    }
    for (auto& corner : shade) {
        if (figure) {
            // It goes along with a foot, but stays on the ground and fades when the foot is lifted.
            float ground = corner.position.y;
            corner.position = figure->Carried(corner.position, corner.bone);
            // Lifted by 0.1, a corner keeps 0.6 of its strength; from 0.25 on, nothing.
            corner.strength *= glm::clamp(1 - 4 * (corner.position.y - ground), 0.0f, 1.0f);
            corner.position.y = ground;
        }
        corner.position = Vec3(place * Vec4(corner.position, 1));
        // The corner is in world space by now: 0.75 above the floor leaves half the strength, 1.5
        // none, and one below the floor keeps all.
        if (floor) {
            float height = std::max(0.0f, corner.position.y - *floor);
            corner.position.y = *floor;
            corner.strength *= glm::clamp(1 - height / 1.5f, 0.0f, 1.0f);
        }
        corner.position.y += above;
    }
    view.AddShade(*this, shade, drawn.Data().shadeTriangles);
}

void MeshRenderer::ThrowShadow(SunView& view, const Bounds& box) const {
    auto* drawn = DrawnMesh();
    // The ground itself throws none that anyone would see.
    if (!drawn || box.size.y < 0.02f || glm::length(box.size) > 100) return;
    const Mat4& toWorld = Object().WorldMatrix();
    float away = glm::distance(box.centre, view.camera->Object().Position());
    // Shadows are soft: half as fine as the map will do, and what is hardly larger than its pixels throws none.
    if (std::max({box.size.x, box.size.y, box.size.z}) < 4 * view.texel) return;
    float detail = std::min(DetailAt(*view.camera, away), 1 / view.texel) / 2;
    drawn = &drawn->AtDetail(detail * glm::length(Vec3(toWorld[1])));
    auto* figure = dynamic_cast<const Figure*>(this);
    // Sums up the pose in one number for the view, so it has to cover all the bones.
    Fingerprint pose;
    if (figure) pose.Add(figure->Pose().data(), figure->Pose().size() * sizeof(Vec4));
    view.throwers.push_back({this, drawn, toWorld, figure, pose.Value()});
}

const Mesh* Shape::DrawnMesh() const {
    if (mesh) return mesh.get();
    if (_built) return _built.get();
    // Prepare may change the parts, so it gets a copy. Without any parts, the Shape's own fields
    // make the only one.
    auto all = parts;
    if (all.empty()) all.push_back(*this);
    auto joints = Prepare(all);
    // The joints are not in the text written below, so their numbers join the key: equal parts
    // that bend differently must not share a mesh.
    Fingerprint bends;
    for (auto& joint : joints)
        bends.Add(StringHash(joint.name)), bends.Add(joint.at), bends.Add(joint.turn), bends.Add(joint.soft);
    Writer brief{.nulls = false, .defaults = false};
    auto& known = (*builtShapes)[KindOf<std::vector<ShapePart>>().Write(&all, brief).dump() +
                                 std::to_string(bends.Value())];
    _built = known.lock();
    if (!_built) known = _built = std::make_shared<Mesh>(std::move(all), std::move(joints));
    return _built.get();
}

Vec2 SpriteRenderer::Extent() const {
    if (!sprite) return Vec2(0);
    Vec2 size = sprite->Size();
    // A picture of 200 x 100 texels with a height of 2 becomes 4 x 2; with a height of 0 and 100
    // texels per unit, 2 x 1. The lower limit of 1 avoids a division by 0.
    return height > 0 ? size * (height / std::max(size.y, 1.0f)) : size / sprite->texelsPerUnit;
}

Bounds SpriteRenderer::WorldBounds() const {
    Vec2 extent = Extent(), pivot = sprite ? sprite->pivot : Vec2(0.5f);
    if (!stands) return Moved({Vec3((0.5f - pivot) * extent, 0), Vec3(extent, 0)}, Object().WorldMatrix());
    extent *= Object().WorldScale().y;
    // As deep as it is wide, because it may turn to any side.
    return {Object().Position() + Vec3(0, extent.y / 2, 0), {extent.x, extent.y, extent.x}};
}

std::array<PictureVertex, 4> SpriteRenderer::Corners(const SceneObject& camera) const {
    Vec2 extent = Extent(), pivot = sprite->pivot;
    Rect part = sprite->Coordinates();
    Colour tint = colour;
    if (auto* material = MaterialAt(0)) {
        Colour more = TintOf(*material);
        tint = {tint.r * more.r, tint.g * more.g, tint.b * more.b, tint.a * more.a};
    }
    auto packed = Pack(tint);
    Mat4 place = Object().WorldMatrix();
    if (stands) {
        // Puts the foot on the object's position. Leaving out the camera's y below keeps the
        // picture upright when seen from above.
        pivot.y = 0;
        Vec3 back = camera.Forward();
        place = glm::translate(Mat4(1), Object().Position()) * glm::mat4_cast(LookRotation({back.x, 0, back.z})) *
                glm::scale(Mat4(1), Object().WorldScale());
    }
    std::array<PictureVertex, 4> corners;
    for (int i = 0; i < 4; ++i) {
        Vec2 corner(i == 1 || i == 2 ? 1 : 0, i >= 2 ? 1 : 0);
        // Only the texture is swapped, so the outline stays where it is.
        Vec2 uv(mirrored ? 1 - corner.x : corner.x, corner.y);
        corners[i] = {Vec3(place * Vec4((corner - pivot) * extent, 0, 1)),
                      {part.x + part.width * uv.x, part.y + part.height * uv.y},
                      packed};
    }
    return corners;
}

void SpriteRenderer::Show(SceneView& view, const Bounds& box) const {
    if (!sprite || !sprite->texture) return;
    auto corners = Corners(view.camera.Object());
    view.AddPicture(*this, *sprite->texture, corners, view.Away(box.centre));
    // Scenery stands on about three quarters of its width.
    float half = glm::distance(corners[0].position, corners[1].position) * 0.36f;
    // A picture 2 wide gets a disc of 2 * 0.36 * 1.3 = 0.936.
    if (stands && throwsShadow) view.AddDisc(*this, Object().Position(), half * 1.3f, 0.6f);
}

void SpriteRenderer::ThrowShadow(SunView& view, const Bounds&) const {
    // Turned to the viewer's camera, not to the sun, so the shadow is thrown by the same quad that
    // Show draws.
    if (stands && sprite && sprite->texture)
        view.pictures.Add(*sprite->texture, Corners(view.camera->Object()));
}

}
