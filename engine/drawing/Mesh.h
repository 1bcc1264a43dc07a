#pragma once
#include <array>
#include <memory>

#include "engine/describe/Type.h"
#include "engine/drawing/ShapePart.h"

namespace Engine {

struct MeshVertex {
    Vec3 position{0}, normal{0, 1, 0};
    Vec2 uv{0};
    /// Bytes for 0 to 1.
    std::array<std::uint8_t, 4> colour{255, 255, 255, 255};
    /// Gloss, glow, stripes or water, shadeless.
    std::array<std::uint8_t, 4> surface{};
    /// In a figure: two bones, the share of the second, and the material's slot.
    std::array<std::uint8_t, 4> bend{};
};

/// A joint of a figure as it stands while its parts are described: where a bone turns about the one above.
struct FigureJoint {
    std::string name;
    /// -1 for none. `next` is the only bone below.
    int above = -1, next = -1;
    Vec3 at{0}, along{0, 1, 0};
    Quat turn{1, 0, 0, 0};
    /// How far to both sides the surface bends.
    float soft = 0;
};

/// A corner of the soft shade that a thing casts where it touches the ground.
struct ShadeVertex {
    Vec3 position{0};
    /// 1 at the foot, 0 outside; times the strength.
    float nearness = 0, strength = 0;
    /// In a figure: the bone that it goes along with.
    int bone = 0;
};

/// The corners and triangles of a mesh while it is being made. A triangle's face is where the cross product
/// of its first two sides points.
struct MeshData {
    std::vector<MeshVertex> vertices;
    std::vector<std::uint32_t> triangles;
    /// Where the triangles of the second, third… material begin.
    std::vector<std::uint32_t> laterSlots;
    std::vector<ShadeVertex> shade;
    std::vector<std::uint32_t> shadeTriangles;

    /// Makes surfaces look smooth: each normal is the mean of the faces round its corner.
    void ComputeNormals();
};

/// A solid shape that many things may share: described by its parts in content, or made by code.
///
///     # lamps/Lamp.yaml
///     Mesh: {parts: [{kind: tube, radius: .05, height: 2, colour: 3B2F57}, {kind: ball, at: [0, 2, 0], …}]}
///
///     auto mesh = std::make_shared<Mesh>(std::move(data));
class Mesh : public DataAsset {
public:
    Mesh() = default;
    explicit Mesh(std::vector<ShapePart> parts, std::vector<FigureJoint> joints = {})
        : parts(std::move(parts)), joints(std::move(joints)) {}
    explicit Mesh(MeshData data);
    ~Mesh() override;

    /// What it is made of, unless code gave its data.
    std::vector<ShapePart> parts;
    /// Where it bends.
    std::vector<FigureJoint> joints;

    const MeshData& Data() const;
    /// Unique in the process.
    int Id() const { return _id; }
    const Bounds& Box() const;
    int SlotCount() const { return int(Data().laterSlots.size()) + 1; }
    /// A single ball round its origin, which looks the same however it is turned.
    bool IsRound() const;
    /// A part of it is water, which moves.
    bool HasWater() const;

    /// The same, as fine as it needs when a metre of it covers so many pixels. What is small then has fewer corners, and
    /// what nobody would see is left out.
    const Mesh& AtDetail(float pixelsAMetre) const;

    /// For the drawing code: draws the triangles of one material, of several, or all of them.
    void Draw(int slot, int slots = 1) const;
    void DrawAll() const;

private:
    struct Device;
    static int NextId();
    int _id = NextId();
    void Bind() const;
    mutable std::optional<MeshData> _data;
    /// The same from coarse to fine, each made when it is first needed.
    mutable std::vector<std::unique_ptr<Mesh>> _levels;
    mutable Bounds _box;
    mutable std::shared_ptr<Device> _device;

    DESCRIBE(Mesh, (), parts)
};

/// Builds what the parts describe, smooth enough for so many pixels a metre.
MeshData BuildShape(std::span<const ShapePart> parts, float pixelsAMetre = 90,
                    std::span<const FigureJoint> joints = {});

}
