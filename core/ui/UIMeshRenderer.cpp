/*
 * Draws a mesh inside an interface rectangle. Paint copies the mesh into the projection when a
 * rebuild is due, scales that copy to the rectangle, colours the vertices and hands the triangles
 * to the painter. SetMesh and OnEnabled only raise the flag, so the copying waits for the next
 * paint.
 */
#include "core/ui/UIMeshRenderer.h"

#include "engine/maths/Vectors.h"

using namespace Engine;

void MeshProjection::SetMesh(const Mesh& mesh, float perspectivePower) {
    auto& data = mesh.Data();
    _originalVertices.clear();
    _originalNormals.clear();
    _uvs.clear();
    for (auto& vertex : data.vertices) {
        _originalVertices.push_back(vertex.position);
        _originalNormals.push_back(vertex.normal);
        _uvs.push_back(vertex.uv);
    }
    // The working copies must be as long as the originals, since UpdateProjection walks both by
    // one index.
    _vertices = _originalVertices;
    _normals = _originalNormals;
    _triangles = data.triangles;
    _perspectivePower = perspectivePower;
    _initialised = true;
}

void MeshProjection::UpdateProjection(float scale, const Rectangle& rect) {
    auto size = rect.Size();
    // Depth has no side of its own, so it takes the mean of width and height: 200 x 100 at power 1
    // gives 150.
    Vec3 room(size, _perspectivePower * (size.x + size.y) * 0.5f);
    for (std::size_t i = 0; i < _vertices.size(); ++i) {
        // Starts from the originals each time; scaling the last result would add up from paint to
        // paint.
        _vertices[i] = _originalVertices[i] * scale * room;
        _normals[i] = _originalNormals[i] * scale;
    }
}

void MeshProjection::PopulateVertex(Vertex& vertex, int index, Colour colour) const {
    vertex = {{Vec2(_vertices.at(index)), _uvs.at(index), colour}, _normals.at(index)};
}

void MeshProjection::AddTrianglesToVertexHelper(Painter& painter, const AssetRef<Texture>& texture,
                                                const std::vector<Vertex>& vertices, float lighting) const {
    // From over the viewer's right shoulder, as in every scene.
    const Vec3 towardsLight = Normalise({0.45f, 0.74f, -0.56f});
    std::vector<PaintVertex> painted;
    for (auto& vertex : vertices) {
        auto& corner = painted.emplace_back(vertex);
        // With lighting 1 a normal facing the light loses nothing, one at right angles to it a
        // quarter, and one facing away half. Alpha is left alone.
        float dark = 0.25f * lighting * (1 - glm::dot(Normalise(vertex.normal), towardsLight));
        for (float* part : {&corner.colour.r, &corner.colour.g, &corner.colour.b}) *part *= 1 - dark;
    }
    painter.Triangles(texture, painted, _triangles);
}

void UIMeshRenderer::SetMesh(AssetRef<Engine::Mesh> mesh) {
    _mesh = std::move(mesh);
    _rebuildMesh = true;
}

void UIMeshRenderer::OnEnabled() {
    Graphic::OnEnabled();
    _rebuildMesh = true;
}

void UIMeshRenderer::Paint(Painter& painter) {
    // Returning before the flag is cleared keeps the rebuild pending until there is a mesh. It
    // also means that VertexCount below is never asked before the projection is filled, when it
    // would give noMesh.
    if (!_mesh) return;
    if (std::exchange(_rebuildMesh, false)) _projection.SetMesh(*_mesh, _perspectivePower);
    _projection.UpdateProjection(_scale, Box());
    std::vector<MeshProjection::Vertex> vertices(_projection.VertexCount());
    for (std::size_t i = 0; i < vertices.size(); ++i) _projection.PopulateVertex(vertices[i], int(i), Shown());
    auto look = GetMaterial();
    // Without a material there is no texture, and lighting 0 leaves the colours unchanged.
    _projection.AddTrianglesToVertexHelper(painter, look ? look->MainTexture() : nullptr, vertices, look ? look->Number("_Lighting") : 0);
}

REGISTER_TYPE(UIMeshRenderer)
