#pragma once
#include "engine/drawing/Renderer.h"
#include "engine/physics/Surface.h"

namespace Kelvex::Games::MiniGolf {
using namespace Engine;

/// Makes floor and walls solid, each with a surface of its own: the names of the materials tell which is which.
class SubmeshColliderExtractor : public Component {
public:
    void OnStarted() override;

private:
    static constexpr const char *WALL_MAT_KEY = "wall", *FLOOR_MAT_KEY = "floor";

    void AddCollider(const std::string& name, const std::string& meshName, const MeshData& source, std::vector<std::uint32_t> triangles,
                     const AssetRef<Surface>& material);

    AssetRef<Surface> wallPhysicsMaterial, floorPhysicsMaterial;
    DESCRIBE(SubmeshColliderExtractor, (Component), wallPhysicsMaterial, floorPhysicsMaterial)
};

}
