#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/maths/Maths.h"
#include "engine/object/Component.h"

namespace Engine {

class Kind;
class Scene;

/// Whether a search also finds what is not active.
enum class Also { ActiveOnly, Inactive };
/// What stays the same when an object gets a new parent.
enum class Keep { WorldPose, LocalPose };

/// Places an object in its parent's stead: a rectangle of the interface. It hears when code moved the object.
class Placement {
public:
    virtual void OnMovedByCode() = 0;
    /// It has another parent, or another place among its siblings.
    virtual void OnTreeChanged() = 0;

protected:
    ~Placement() = default;
};

/// A thing in a scene: a name, a pose, children, and components that make it do something.
///
///     auto& ball = SceneObject::Create("Ball");
///     ball.SetPosition({0, 1, 0});
///     ball.Add<Bouncer>().height = 2;
///     Destroy(ball);                       // gone at the end of this frame
///
/// Searches return a `Ref`, which is none when nothing was found. They pass over destroyed objects.
class SceneObject final : public Tracked {
public:
    /// A new active object below `parent`, or at the top of the active scene.
    static SceneObject& Create(std::string name = "Object", SceneObject* parent = nullptr);
    /// One that stands in no scene yet: its hooks wait until it is adopted or a scene is opened with it.
    static std::unique_ptr<SceneObject> Make(std::string name);
    /// Takes such an object below this one, as its last child.
    SceneObject& Adopt(std::unique_ptr<SceneObject> child);
    ~SceneObject() override;

    const std::string& Name() const { return _name; }
    void SetName(std::string name) { _name = std::move(name); }
    const std::string& Tag() const { return _tag; }
    void SetTag(std::string tag) { _tag = std::move(tag); }
    /// 0 to 31; see Layers.h.
    int Layer() const { return _layer; }
    void SetLayer(int layer) { _layer = layer; }
    void SetLayerOfTree(int layer);
    /// Unique in the process.
    int Id() const { return _id; }

    bool IsActive() const { return _active; }
    void SetActive(bool active);
    /// Its own flag and every parent's, in a loaded scene.
    bool IsActiveInScene() const { return _activeInScene; }
    /// Another number after each time it was deactivated.
    unsigned ActivationStamp() const { return _deactivations; }
    /// Asked to be destroyed at the end of this frame, itself or with a parent.
    bool IsDoomed() const;
    /// The scene it stands in, or null for a template.
    Scene* HomeScene() const { return _scene; }

    // The tree. The order of children is the order of drawing and layout.
    Ref<SceneObject> Parent() const { return _parent; }
    void SetParent(SceneObject* parent, Keep keep = Keep::WorldPose);
    int ChildCount() const { return int(_children.size()); }
    SceneObject& Child(int index) const { return *_children.at(index); }
    /// A child by name, or a deeper one by a path like "Panel/Title".
    Ref<SceneObject> Child(std::string_view path) const;
    /// The first of that name anywhere below.
    Ref<SceneObject> Below(std::string_view name) const;
    int Index() const;
    /// Moves it among its siblings; beyond the ends means first or last.
    void SetIndex(int index);
    void MoveToFirst() { SetIndex(0); }
    void MoveToLast() { SetIndex(1 << 30); }
    bool IsBelow(const SceneObject& ancestor) const;

    // Components, in the order added.
    template <class T>
    T& Add() {
        if constexpr (requires { typename T::Needs; }) T::Needs::AddTo(*this);
        auto component = std::make_unique<T>();
        T& added = *component;
        Attach(std::move(component), ComponentClass::Of<T>());
        return added;
    }
    Component& Add(const Type& type);
    int ComponentCount() const { return int(_components.size()); }
    Component& ComponentAt(int index) const { return *_components.at(index); }

    template <class T>
    Ref<T> Find() const;
    template <class T>
    std::vector<Ref<T>> FindAll() const;
    /// On the object itself, then its parents upwards.
    template <class T>
    Ref<T> FindInParents(Also also = Also::ActiveOnly) const;
    /// On the object itself, then its descendants, depth first.
    template <class T>
    Ref<T> FindBelow(Also also = Also::ActiveOnly) const;
    template <class T>
    std::vector<Ref<T>> FindAllBelow(Also also = Also::ActiveOnly) const;
    /// Calls the described operation of that name on every component that has it; none needs to.
    void Send(std::string_view operation);
    /// The same for operations that take one text, which is how the device's own system calls in.
    void SendText(std::string_view operation, std::string text);

    // The pose, in the parent's space and in the world's; angles in degrees.
    Vec3 LocalPosition() const { return _position; }
    void SetLocalPosition(Vec3 position);
    Quat LocalRotation() const { return _rotation; }
    void SetLocalRotation(Quat rotation);
    Vec3 LocalEuler() const;
    void SetLocalEuler(Vec3 degrees);
    Vec3 LocalScale() const { return _scale; }
    void SetLocalScale(Vec3 scale);
    void SetLocalScale(float scale) { SetLocalScale(Vec3(scale)); }
    Vec3 Position() const;
    void SetPosition(Vec3 position);
    Quat Rotation() const;
    void SetRotation(Quat rotation);
    Vec3 Euler() const;
    void SetEuler(Vec3 degrees);
    Vec3 WorldScale() const;
    Vec3 Right() const { return Rotation() * Vec3(1, 0, 0); }
    Vec3 Up() const { return Rotation() * Vec3(0, 1, 0); }
    Vec3 Forward() const { return Rotation() * Vec3(0, 0, 1); }
    const Mat4& WorldMatrix() const;
    /// Another number after any object has moved whose matrix had been asked for.
    static unsigned Moves() { return _moves; }
    Vec3 PointToWorld(Vec3 local) const { return Vec3(WorldMatrix() * Vec4(local, 1)); }
    Vec3 PointToLocal(Vec3 world) const;
    Vec3 DirectionToWorld(Vec3 local) const { return Rotation() * local; }
    Vec3 DirectionToLocal(Vec3 world) const { return glm::inverse(Rotation()) * world; }
    void LookAt(Vec3 point, Vec3 up = {0, 1, 0});
    /// Turns about its own axes.
    void Turn(Vec3 degrees);
    /// Turns about the world's axes.
    void TurnInWorld(Vec3 degrees);

    Placement* PlacedBy() const { return _placement; }
    void SetPlacement(Placement* placement) { _placement = placement; }
    /// For a placement: sets the position without being told of it.
    void Place(Vec3 localPosition);

private:
    friend class World;
    friend class Copier;
    friend class Component;
    friend void Destroy(SceneObject&);
    SceneObject();
    void Attach(std::unique_ptr<Component> component, const ComponentClass& known);
    void PoseChanged();
    void MarkPose() const;
    void SendTo(std::string_view operation, const std::vector<const Kind*>& kinds, void* const* arguments);
    template <class T, class Visit>
    bool Walk(Also also, const Visit& visit) const;

    std::string _name, _tag = "Untagged";
    SceneObject* _parent = nullptr;
    Scene* _scene = nullptr;
    Placement* _placement = nullptr;
    std::vector<std::unique_ptr<SceneObject>> _children;
    std::vector<std::unique_ptr<Component>> _components;
    Vec3 _position{0}, _scale{1};
    Quat _rotation{1, 0, 0, 0};
    mutable Mat4 _world{1};
    mutable bool _worldKnown = false;
    static unsigned _moves;
    int _id = 0, _layer = 0;
    unsigned _deactivations = 0;
    bool _active = true, _activeInScene = false, _doomed = false, _ended = false;

    BOOST_DESCRIBE_CLASS(SceneObject, (), (SetActive, SetName, SetTag, SetLayer, Send, MoveToFirst, MoveToLast), (), ())
};

/// Asks for the object's end: it stays whole until the end of this frame. What hangs below it then goes too.
void Destroy(SceneObject& object);
void Destroy(Component& component);
template <class T>
void Destroy(const Ref<T>& ref) {
    if (ref) Destroy(*ref);
}
/// Lets an object at the top of a scene live on when the scene is replaced; a child is only warned about.
void KeepAcrossScenes(SceneObject& object);

/// A deep copy of a template or of any object: references inside it point into the copy. It goes below
/// `parent` with the template's local pose, or to the top of the active scene with its world pose. It is
/// active when the original is; its created and enabled hooks have then run.
SceneObject& Copy(const SceneObject& original, SceneObject* parent = nullptr);
SceneObject& Copy(const SceneObject& original, Vec3 position, Quat rotation, SceneObject* parent = nullptr);
/// The same for a component: copies its whole object and gives the component's twin.
template <class T, class... Where>
T& Copy(const Ref<T>& original, Where&&... where);

}

#include "engine/object/Search.h"
