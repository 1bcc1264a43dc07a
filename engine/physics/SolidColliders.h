#pragma once
#include "engine/drawing/Mesh.h"
#include "engine/physics/Collider.h"

/// The outsides of solid things. Lengths are in the object's own space: they grow with it. What is left out
/// fits what the object shows.
namespace Engine {

class SolidCollider : public Collider {
public:
    /// The widest gap across which it already touches others; a hair's breadth unless set.
    std::optional<float> contactGap;
    bool IsFlat() const final { return false; }
    DESCRIBE(SolidCollider, (Collider), contactGap)
};

/// BoxCollider: {centre: [0, .5, 0], size: [1, 1, 2]}
class BoxCollider : public SolidCollider {
public:
    Vec3 Centre() const { return centre.value_or(ShownBox().centre); }
    void SetCentre(Vec3 value);
    Vec3 Size() const { return size.value_or(ShownBox().size); }
    void SetSize(Vec3 value);
    void AddPieces(std::vector<Piece>& pieces, bool whole) const override;

private:
    std::optional<Vec3> centre, size;
    DESCRIBE(BoxCollider, (SolidCollider), centre, size, SetCentre, SetSize)
};

/// SphereCollider: {radius: .034, material: minigolf/BallSurface}
class SphereCollider : public SolidCollider {
public:
    Vec3 Centre() const { return centre.value_or(ShownBox().centre); }
    void SetCentre(Vec3 value);
    float Radius() const;
    void SetRadius(float value);
    void AddPieces(std::vector<Piece>& pieces, bool whole) const override;

private:
    std::optional<Vec3> centre;
    std::optional<float> radius;
    DESCRIBE(SphereCollider, (SolidCollider), centre, radius, SetCentre, SetRadius)
};

/// Upright, with round ends; the height counts them in. CapsuleCollider: {centre: [0, .7, 0], radius: .3,
/// height: 1.4}
class CapsuleCollider : public SolidCollider {
public:
    Vec3 Centre() const { return centre.value_or(ShownBox().centre); }
    void SetCentre(Vec3 value);
    float Radius() const;
    void SetRadius(float value);
    float Height() const { return height.value_or(ShownBox().size.y); }
    void SetHeight(float value);
    void AddPieces(std::vector<Piece>& pieces, bool whole) const override;

private:
    std::optional<Vec3> centre;
    std::optional<float> radius, height;
    DESCRIBE(CapsuleCollider, (SolidCollider), centre, radius, height, SetCentre, SetRadius, SetHeight)
};

/// As what the object shows, or as another mesh. It is made of a convex piece for each part, so that a bed
/// has an inside that things can be found in. An exact one follows every triangle, as a golf course needs it;
/// as a trigger or on a body that moves freely it is made of pieces all the same.
///
///     MeshCollider: {exact: true}
class MeshCollider : public SolidCollider {
public:
    const AssetRef<Mesh>& GetMesh() const { return mesh; }
    /// Also for one that was cut anew while the game runs.
    void SetMesh(AssetRef<Mesh> value);
    bool IsExact() const { return exact; }
    void SetExact(bool value);
    void AddPieces(std::vector<Piece>& pieces, bool whole) const override;

private:
    AssetRef<Mesh> mesh;
    bool exact = false;
    DESCRIBE(MeshCollider, (SolidCollider), mesh, exact, SetExact)
};

}
