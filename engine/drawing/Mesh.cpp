/*
 * Turns shape parts or ready data into triangles, finer or coarser copies, and buffers on the
 * graphics device. Each stage is made when first asked for and then kept: `Data` builds the
 * corners, `Box` measures them, `AtDetail` makes copies, and `Bind` uploads. These caches change
 * inside const methods without a lock, so a mesh must not be used from several threads at once.
 */
#include "engine/drawing/Mesh.h"

#include "engine/content/Assets.h"
#include "engine/drawing/Gl.h"
#include "engine/drawing/Screen.h"

namespace Engine {

REGISTER_TYPE(Mesh)

namespace {

/// Each level is made for twice as many pixels a metre as the one before; one of them is the mesh itself.
constexpr int levels = 7, ownLevel = 3;
constexpr float ownPixels = 90;

}

// The cross product is as long as twice the triangle's area, so adding it without normalising lets
// large faces count for more.
void MeshData::ComputeNormals() {
    for (auto& vertex : vertices) vertex.normal = Vec3(0);
    for (std::size_t i = 0; i + 2 < triangles.size(); i += 3) {
        auto &a = vertices[triangles[i]], &b = vertices[triangles[i + 1]], &c = vertices[triangles[i + 2]];
        Vec3 face = glm::cross(b.position - a.position, c.position - a.position);
        a.normal += face, b.normal += face, c.normal += face;
    }
    for (auto& vertex : vertices) {
        float length = glm::length(vertex.normal);
        // A corner that no triangle uses, or whose faces cancel out, would divide by about zero;
        // it points up instead.
        vertex.normal = length > 1e-12f ? vertex.normal / length : Vec3(0, 1, 0);
    }
}

/// The mesh on the graphics device.
struct Mesh::Device {
    // Zero until `Bind` fills them; deleting the name 0 does nothing in OpenGL, so a half-made
    // device can go too.
    unsigned array = 0, data = 0, order = 0;
    ~Device() {
        glDeleteVertexArrays(1, &array);
        glDeleteBuffers(1, &data);
        glDeleteBuffers(1, &order);
    }
};

Mesh::Mesh(MeshData data) : _data(std::move(data)) {
    // What outside code got wrong must not reach the device.
    auto count = _data->vertices.size();
    for (std::uint32_t index : _data->triangles)
        if (index >= count)
            throw std::invalid_argument("a triangle of a mesh names a corner that is not there");
    // Drops indices that make no whole triangle: 8 become 6.
    _data->triangles.resize(_data->triangles.size() / 3 * 3);
}

Mesh::~Mesh() = default;
int Mesh::NextId() {
    static int last = 0;
    return ++last;
}

const MeshData& Mesh::Data() const {
    if (!_data) _data = BuildShape(parts, ownPixels, joints);
    return *_data;
}

const Bounds& Mesh::Box() const {
    // A size of zero means not measured yet, so an empty mesh returns the default box.
    if (_box.size != Vec3(0) || Data().vertices.empty()) return _box;
    Vec3 low = Data().vertices[0].position, high = low;
    for (auto& vertex : Data().vertices)
        low = glm::min(low, vertex.position), high = glm::max(high, vertex.position);
    return _box = {(low + high) * 0.5f, high - low};
}

bool Mesh::IsRound() const {
    return parts.size() == 1 && parts[0].kind == ShapeKind::Ball && parts[0].at == Vec3(0) &&
           parts[0].copies <= 1;
}

bool Mesh::HasWater() const {
    return std::any_of(parts.begin(), parts.end(), [](auto& part) { return part.water > 0; });
}

// Level 3 is this mesh at 90 pixels a metre. 360 is four times that, two doublings, so level 5; 1
// would give -3 and is clamped to 0. A mesh made from data has no parts to rebuild and returns
// itself. The copies belong to this mesh, so the reference lasts no longer than it.
const Mesh& Mesh::AtDetail(float pixelsAMetre) const {
    int level = ownLevel + int(std::lround(std::log2(std::max(pixelsAMetre, 1.0f) / ownPixels)));
    level = glm::clamp(level, 0, levels - 1);
    if (parts.empty() || level == ownLevel) return *this;
    _levels.resize(levels);
    auto& made = _levels[std::size_t(level)];
    if (!made) {
        made = std::make_unique<Mesh>(parts, joints);
        // Set here so that `Data` does not build the copy at the usual 90 pixels a metre.
        made->_data = BuildShape(parts, ownPixels * std::exp2(float(level - ownLevel)), joints);
    }
    return *made;
}

void Mesh::Bind() const {
    // The vertex array remembers its attributes and index buffer, so later calls need only this.
    if (_device) return glBindVertexArray(_device->array);
    Screen::Now().Ready();
    _device = std::make_shared<Device>();
    auto& data = Data();
    glGenVertexArrays(1, &_device->array);
    glGenBuffers(1, &_device->data);
    glGenBuffers(1, &_device->order);
    // Must come before the index buffer is bound and the vertices are described, since both are
    // recorded in the bound vertex array.
    glBindVertexArray(_device->array);
    glBindBuffer(GL_ARRAY_BUFFER, _device->data);
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(data.vertices.size() * sizeof(MeshVertex)), data.vertices.data(),
                 GL_STATIC_DRAW);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, _device->order);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(data.triangles.size() * 4), data.triangles.data(),
                 GL_STATIC_DRAW);
    using V = MeshVertex;
    Gl::DescribeVertices(sizeof(V), {{3, GL_FLOAT, offsetof(V, position)},
                                     {3, GL_FLOAT, offsetof(V, normal)},
                                     {2, GL_FLOAT, offsetof(V, uv)},
                                     {4, GL_UNSIGNED_BYTE, offsetof(V, colour)},
                                     {4, GL_UNSIGNED_BYTE, offsetof(V, surface)},
                                     {4, GL_UNSIGNED_BYTE, offsetof(V, bend)}});
}

// `laterSlots` counts indices, not triangles. With 30 indices and {12, 18}, slot 1 draws 12 to 18,
// slot 0 with two slots draws 0 to 18, and slot 2 runs to the end. The offset is multiplied by 4
// because the device wants bytes.
void Mesh::Draw(int slot, int slots) const {
    auto& data = Data();
    auto& later = data.laterSlots;
    if (slot < 0 || slot > int(later.size())) return;
    std::size_t first = slot == 0 ? 0 : later[std::size_t(slot) - 1];
    int last = slot + slots - 1;
    std::size_t end = std::min(data.triangles.size(),
                               last < int(later.size()) ? later[std::size_t(last)] : data.triangles.size());
    if (end <= first) return;
    Bind();
    glDrawElements(GL_TRIANGLES, int(end - first), GL_UNSIGNED_INT, reinterpret_cast<const void*>(first * 4));
}

void Mesh::DrawAll() const {
    if (Data().triangles.empty()) return;
    Bind();
    glDrawElements(GL_TRIANGLES, int(Data().triangles.size()), GL_UNSIGNED_INT, nullptr);
}

// The variable exists only so that the registration runs when the program starts.
[[maybe_unused]] const bool standIn = RegisterStandIn(typeid(Mesh), []() -> std::shared_ptr<const Asset> {
    return std::make_shared<Mesh>(
        std::vector{ShapePart{.size = Vec3(0.5f), .colour = {1, 0.3f, 1}, .glow = 0.6f}});
});

}
