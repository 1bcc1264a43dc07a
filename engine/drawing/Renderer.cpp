#include "engine/drawing/Renderer.h"

#include "engine/base/ProcessWide.h"
#include "engine/drawing/Fingerprint.h"
#include "engine/object/Search.h"
#include "engine/random/StringHash.h"

namespace Engine {

REGISTER_TYPE(Renderer)
REGISTER_TYPE(MeshRenderer)
REGISTER_TYPE(Shape)
REGISTER_TYPE(SpriteRenderer)

namespace {

ProcessWide<std::vector<Renderer*>> live;
ProcessWide<std::unordered_map<std::string, std::weak_ptr<const Mesh>>> builtShapes;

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
        _own[at] = materials[at] ? std::make_shared<Material>(*materials[at]) : std::make_shared<Material>();
        materials[at] = _own[at];
    }
    return *_own[at];
}

void MeshRenderer::OnEnabled() {
    Renderer::OnEnabled();
    auto parent = Object().Parent();
    _part = parent && parent->Find<MeshRenderer>();
}

Bounds MeshRenderer::WorldBounds() const {
    auto* drawn = DrawnMesh();
    return drawn ? Moved(drawn->Box(), Object().WorldMatrix()) : Bounds{Object().Position(), Vec3(0)};
}

const Mesh* Shape::DrawnMesh() const {
    if (mesh) return mesh.get();
    if (_built) return _built.get();
    auto all = parts;
    if (all.empty()) all.push_back(*this);
    auto joints = Prepare(all);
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
    return height > 0 ? size * (height / std::max(size.y, 1.0f)) : size / sprite->texelsPerUnit;
}

Bounds SpriteRenderer::WorldBounds() const {
    Vec2 extent = Extent(), pivot = sprite ? sprite->pivot : Vec2(0.5f);
    if (!stands) return Moved({Vec3((0.5f - pivot) * extent, 0), Vec3(extent, 0)}, Object().WorldMatrix());
    extent *= Object().WorldScale().y;
    return {Object().Position() + Vec3(0, extent.y / 2, 0), {extent.x, extent.y, extent.x}};
}

}
