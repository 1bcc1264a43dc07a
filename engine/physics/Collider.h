#pragma once
#include "engine/physics/Questions.h"
#include "engine/physics/Surface.h"

namespace Engine {

class Body;
class Thing;
struct Piece;

/// The outside of a thing: what others touch. By itself it stands where its object is; a `RigidBody` or
/// `FlatBody` on the object or above it moves it. Several may make up one body.
///
///     - name: Ball
///       Shape: {kind: ball, radius: .2}
///       SphereCollider: {}                 # as large as what the object shows, unless it says so
///       RigidBody: {mass: .5}
///
/// Its kinds stand in SolidColliders.h and FlatColliders.h. Solid and flat ones don't meet.
class Collider : public Component {
public:
    /// How it rubs and bounces; plain unless set. It may be exchanged at any time.
    AssetRef<Surface> material;
    /// The material as this collider's own, to be changed.
    Surface& OwnMaterial();

    /// A trigger lets everything through and tells what is inside it.
    bool IsTrigger() const { return trigger; }
    void SetTrigger(bool value);

    virtual bool IsFlat() const = 0;
    /// What moves it; none for one that stands by itself.
    Ref<Body> FindBody() const;
    /// The upright box round it.
    Bounds WorldBounds() const;
    /// Its point nearest to another one, which is that one itself when it lies inside.
    Vec3 NearestPoint(Vec3 to) const;

    /// What it touches here and now, whatever the last step found, in the order of their making; how many
    /// fitted in.
    int FindTouching(std::span<Hit> found, const Among& among = {}) const;
    /// Lets the two pass through each other unnoticed, or meet again.
    void Ignore(const Collider& other, bool ignored = true);

    /// For the layer below: adds its pieces, as large as they are in the world. `whole` asks for convex ones,
    /// which can move freely and have an inside.
    virtual void AddPieces(std::vector<Piece>& pieces, bool whole) const = 0;

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    /// After a change of its size or form.
    void Refit();
    /// The box round what the object shows, in its own space.
    Bounds ShownBox() const;

    bool trigger = false;
    DESCRIBE(Collider, (Component), material, trigger, SetTrigger)

private:
    friend class Simulation;
    friend class Contacts;
    friend bool MayMeet(const Collider&, const Collider&);
    std::shared_ptr<Surface> _ownMaterial;
    /// In the order of their making.
    int _number = 0;
    /// What the library has of it, the body that it belongs to, and where in the tree that was found.
    Thing* _thing = nullptr;
    Body* _body = nullptr;
    std::uint64_t _branch = 0;
    bool _stale = true;
    std::vector<int> _ignored;
};

}
