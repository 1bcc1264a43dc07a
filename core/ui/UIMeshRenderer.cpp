#include "core/ui/UIMeshRenderer.h"

using namespace Engine;

void MeshProjection::SetMesh(const Mesh& mesh, float perspectivePower) {
    auto& data = mesh.Data();
    _originalVertices.clear();
    _uvs.clear();
    for (auto& vertex : data.vertices) {
        _originalVertices.push_back(vertex.position);
        _uvs.push_back(vertex.uv);
    }
    _vertices = _originalVertices;
    _triangles = data.triangles;
    _perspectivePower = perspectivePower;
    _initialised = true;
}

void MeshProjection::UpdateProjection(float scale, const Rectangle& rect) {
    auto size = rect.Size();
    Vec3 room(size, _perspectivePower * (size.x + size.y) * 0.5f);
    for (std::size_t i = 0; i < _vertices.size(); ++i) _vertices[i] = _originalVertices[i] * scale * room;
}

void MeshProjection::PopulateVertex(PaintVertex& vertex, int index, Colour colour) const {
    vertex = {Vec2(_vertices.at(index)), _uvs.at(index), colour};
}

void MeshProjection::AddTrianglesToVertexHelper(Painter& painter, const AssetRef<Texture>& texture,
                                                const std::vector<PaintVertex>& vertices) const {
    painter.Triangles(texture, vertices, _triangles);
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
    if (!_mesh) return;
    if (std::exchange(_rebuildMesh, false)) _projection.SetMesh(*_mesh, _perspectivePower);
    _projection.UpdateProjection(_scale, Box());
    std::vector<PaintVertex> vertices(_projection.VertexCount());
    for (std::size_t i = 0; i < vertices.size(); ++i) _projection.PopulateVertex(vertices[i], int(i), Shown());
    _projection.AddTrianglesToVertexHelper(painter, GetMaterial() ? GetMaterial()->MainTexture() : nullptr, vertices);
}

REGISTER_TYPE(UIMeshRenderer)
