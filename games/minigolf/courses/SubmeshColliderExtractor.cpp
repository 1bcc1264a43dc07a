/*
 * Cuts the drawn mesh into colliders when the scene starts, going by the material of each submesh.
 * Every wall submesh becomes a child object of its own, while the floor submeshes are gathered and
 * become a single child after the loop. The object's own collider is then switched off, so that
 * the children take its place; on the early returns it stays as it was.
 */
#include "games/minigolf/courses/SubmeshColliderExtractor.h"

#include "engine/log/Log.h"
#include "engine/physics/SolidColliders.h"

namespace Kelvex::Games::MiniGolf {

REGISTER_TYPE(SubmeshColliderExtractor)

void SubmeshColliderExtractor::OnStarted() {
    auto renderer = Object().Find<MeshRenderer>();
    auto* mesh = renderer ? renderer->DrawnMesh() : nullptr;
    if (!mesh) {
        Log::Warning("A mesh and a renderer are both required.");
        return;
    }
    if (mesh->SlotCount() < 2) {
        Log::Warning("Mesh must have at least 2 submeshes.");
        return;
    }
    auto& data = mesh->Data();
    std::vector<std::uint32_t> floor;
    for (int i = 0; i < mesh->SlotCount(); ++i) {
        // The list holds where the second and later submeshes begin. With {30, 90} the ranges are
        // 0 to 30, 30 to 90, and 90 to the end.
        auto from = data.triangles.begin() + (i ? data.laterSlots[std::size_t(i) - 1] : 0);
        auto to = std::size_t(i) < data.laterSlots.size() ? data.triangles.begin() + data.laterSlots[std::size_t(i)] : data.triangles.end();
        auto* material = renderer->MaterialAt(i);
        std::string name = material ? material->name : "";
        // A plain char may be negative, for which tolower is undefined, hence the unsigned
        // parameter.
        std::transform(name.begin(), name.end(), name.begin(), [](unsigned char c) { return char(std::tolower(c)); });
        // Floor is tested first, so a name with both words in it counts as floor.
        if (name.find(FLOOR_MAT_KEY) != name.npos) floor.insert(floor.end(), from, to);
        else if (name.find(WALL_MAT_KEY) != name.npos)
            AddCollider("Collider_Wall_" + std::to_string(i), mesh->name + "_WallSubmesh_" + std::to_string(i), data, {from, to},
                        wallPhysicsMaterial);
        else Log::Warning("Unknown material '" + name + "' on submesh " + std::to_string(i));
    }
    if (!floor.empty()) AddCollider("Collider_Floor", mesh->name + "_CombinedFloor", data, std::move(floor), floorPhysicsMaterial);
    if (auto own = Object().Find<Collider>()) own->SetOn(false);
}

void SubmeshColliderExtractor::AddCollider(const std::string& name, const std::string& meshName, const MeshData& source,
                                           std::vector<std::uint32_t> triangles, const AssetRef<Surface>& material) {
    MeshData part;
    // The indices count from the start of the source's vertices, so the whole list is copied even
    // for a small part.
    part.vertices = source.vertices;
    part.triangles = std::move(triangles);
    auto& child = SceneObject::Create(name, &Object());
    child.SetLayer(Object().Layer());
    auto& collider = child.Add<MeshCollider>();
    collider.material = material;
    collider.SetExact(true);
    auto mesh = std::make_shared<Mesh>(std::move(part));
    mesh->name = meshName;
    collider.SetMesh(std::move(mesh));
}

}
