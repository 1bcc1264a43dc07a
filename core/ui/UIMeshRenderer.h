#pragma once
#include "engine/drawing/Mesh.h"
#include "engine/drawing/Painter.h"
#include "engine/ui/Graphic.h"

/// A mesh laid into a rectangle: its coordinates are parts of the rectangle's size.
class MeshProjection {
public:
    struct Vertex : Engine::PaintVertex {
        Engine::Vec3 normal{0};
    };
    static constexpr int noMesh = -1337;
    int VertexCount() const { return _initialised ? int(_vertices.size()) : noMesh; }
    void SetMesh(const Engine::Mesh& mesh, float perspectivePower);
    void UpdateProjection(float scale, const Engine::Rectangle& rect);
    void PopulateVertex(Vertex& vertex, int index, Engine::Colour colour) const;
    /// Paints the mesh's triangles between its vertices as they were populated. `lighting` says from 0 to 1 how much
    /// darker they are where they look away from the light.
    void AddTrianglesToVertexHelper(Engine::Painter& painter, const Engine::AssetRef<Engine::Texture>& texture,
                                    const std::vector<Vertex>& vertices, float lighting = 0) const;

private:
    bool _initialised = false;
    std::vector<Engine::Vec3> _originalVertices, _originalNormals, _vertices, _normals;
    std::vector<Engine::Vec2> _uvs;
    std::vector<std::uint32_t> _triangles;
    float _perspectivePower = 1;
};

/// Draws a mesh as an element of the interface, with its material's main texture. A material with `_Lighting: 1` shades
/// it, so that it looks solid.
class UIMeshRenderer : public Engine::Graphic {
public:
    const Engine::AssetRef<Engine::Mesh>& Mesh() const { return _mesh; }
    void SetMesh(Engine::AssetRef<Engine::Mesh> mesh);

    void OnEnabled() override;
    void Paint(Engine::Painter& painter) override;

private:
    bool _rebuildMesh = true;
    MeshProjection _projection;
    Engine::AssetRef<Engine::Mesh> _mesh;
    float _scale = 1, _perspectivePower = 1;
    DESCRIBE(UIMeshRenderer, (Engine::Graphic), _mesh, _scale, _perspectivePower)
};
