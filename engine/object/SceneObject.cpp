/*
 * Implements the tree of scene objects: ownership, poses, lookup by name and calls to components.
 * Parents own their children, and World owns the roots of scenes and brings activity and hooks up
 * to date in Refresh. Methods that change the tree therefore finish their own changes before they
 * call it. World matrices are worked out on demand and cached; the pose setters and changes of
 * parent drop them through MarkPose.
 */
#include "engine/object/SceneObject.h"

#include "engine/describe/Type.h"
#include "engine/log/Log.h"
#include "engine/maths/Rotation.h"
#include "engine/object/World.h"

namespace Engine {

namespace {
int lastId = 0;
}

unsigned SceneObject::_moves = 0;

SceneObject::SceneObject() : _id(++lastId) {}
SceneObject::~SceneObject() = default;

std::unique_ptr<SceneObject> SceneObject::Make(std::string name) {
    // The constructor is private, so std::make_unique can't reach it.
    std::unique_ptr<SceneObject> made(new SceneObject);
    made->_name = std::move(name);
    return made;
}

SceneObject& SceneObject::Create(std::string name, SceneObject* parent) {
    auto made = Make(std::move(name));
    if (parent) return parent->Adopt(std::move(made));
    auto& object = *made;
    World::Now().Adopt(std::move(made), World::Now().ActiveScene());
    World::Now().Refresh(object);
    return object;
}

SceneObject& SceneObject::Adopt(std::unique_ptr<SceneObject> child) {
    auto& object = *child;
    object._parent = this;
    // The local pose stays, but a matrix worked out without this parent no longer holds.
    object.MarkPose();
    World::SetHome(object, _scene);
    _children.push_back(std::move(child));
    // Comes last because hooks may run here and must find the object in its place. Below an
    // inactive parent or in a template there is nothing to run yet.
    if (_activeInScene) World::Now().Refresh(object);
    return object;
}

void SceneObject::SetLayerOfTree(int layer) {
    _layer = layer;
    for (auto& child : _children) child->SetLayerOfTree(layer);
}

void SceneObject::SetActive(bool active) {
    if (_active == active) return;
    _active = active;
    if (_scene) World::Now().Refresh(*this);
}

bool SceneObject::IsDoomed() const {
    for (auto* object = this; object; object = object->_parent)
        if (object->_doomed) return true;
    return false;
}

void SceneObject::SetParent(SceneObject* parent, Keep keep) {
    // A root that already stands in a scene has nothing to do, but an object with neither parent
    // nor scene goes on, to be put in the active scene.
    if (parent == _parent && (parent || _scene)) return;
    // A loop would make the object own itself, and walks up the parents would never end. Throwing
    // before the first change leaves the tree as it was.
    if (parent && (parent == this || parent->IsBelow(*this)))
        throw std::invalid_argument(_name + " can't go below itself");
    // Must be read while the old parent is still there, since all three are worked out through it.
    Vec3 position = Position(), scale = WorldScale();
    Quat rotation = Rotation();
    auto& world = World::Now();
    auto self = World::Release(*this);
    if (parent) {
        _parent = parent;
        World::SetHome(*this, parent->_scene);
        parent->_children.push_back(std::move(self));
    } else {
        world.Adopt(std::move(self), world.ActiveScene());
    }
    MarkPose();
    if (keep == Keep::WorldPose) {
        Vec3 above = parent ? parent->WorldScale() : Vec3(1);
        // The reverse of WorldScale, axis by axis: a world scale of 6 below a parent of 2 becomes
        // 3. Below a parent of size 0 no value would do, so the world scale is taken as it is.
        for (int i = 0; i < 3; ++i) _scale[i] = above[i] != 0 ? scale[i] / above[i] : scale[i];
        SetRotation(rotation);
        SetPosition(position);
    }
    if (_placement) _placement->OnTreeChanged();
    world.Refresh(*this);
}

// Goes down one name at a time. When the first "Panel" has no "Title", later children named
// "Panel" are tried too.
Ref<SceneObject> SceneObject::Child(std::string_view path) const {
    auto slash = path.find('/');
    auto name = path.substr(0, slash);
    for (auto& child : _children)
        if (child->_name == name && !child->_doomed) {
            if (slash == path.npos) return *child;
            if (auto found = child->Child(path.substr(slash + 1))) return found;
        }
    // A name may itself hold a slash.
    if (slash != path.npos)
        for (auto& child : _children)
            if (child->_name == path && !child->_doomed) return *child;
    return {};
}

// Depth first: everything below the first child comes before the second child. A doomed child
// hides all that is below it.
Ref<SceneObject> SceneObject::Below(std::string_view name) const {
    for (auto& child : _children) {
        if (child->_doomed) continue;
        if (child->_name == name) return *child;
        if (auto found = child->Below(name)) return found;
    }
    return {};
}

int SceneObject::Index() const {
    if (!_parent && !_scene) return 0;
    auto& siblings = _parent ? _parent->_children : _scene->_roots;
    return int(std::find_if(siblings.begin(), siblings.end(), [&](auto& s) { return s.get() == this; }) -
               siblings.begin());
}

void SceneObject::SetIndex(int index) {
    if (!_parent && !_scene) return;
    auto& siblings = _parent ? _parent->_children : _scene->_roots;
    // The object is among its siblings, so there is at least one and the range is valid.
    int from = Index(), to = std::clamp(index, 0, int(siblings.size()) - 1);
    auto at = siblings.begin();
    // Only those between the two places shift by one. In a, b, c, d, moving a to 2 gives b, c, a,
    // d; moving d to 1 gives a, d, b, c.
    if (from < to) std::rotate(at + from, at + from + 1, at + to + 1);
    if (from > to) std::rotate(at + to, at + from, at + from + 1);
    if (from != to && _placement) _placement->OnTreeChanged();
}

bool SceneObject::IsBelow(const SceneObject& ancestor) const {
    for (auto* object = _parent; object; object = object->_parent)
        if (object == &ancestor) return true;
    return false;
}

void SceneObject::Attach(std::unique_ptr<Component> component, const ComponentClass& known) {
    component->_object = this;
    component->_class = &known;
    auto& added = *component;
    _components.push_back(std::move(component));
    // The component is already in the list and knows its object, so its hooks can use both. On an
    // inactive object they wait.
    if (_activeInScene) World::Now().CreateAndEnable({&added});
}

Component& SceneObject::Add(const Type& type) {
    if (!type.make) throw std::invalid_argument(type.name + " is no component");
    // Companions come first, so they are there when the component's own hooks run.
    if (type.component->addCompanions) type.component->addCompanions(*this);
    auto component = type.make();
    auto& added = *component;
    Attach(std::move(component), *type.component);
    return added;
}

void SceneObject::SendTo(std::string_view operation, const std::vector<const Kind*>& kinds, void* const* arguments) {
    // An operation may add or destroy components, so the calls go by a list of Refs made
    // beforehand. Destroyed ones read as none and are skipped; those added meanwhile are not
    // called.
    std::vector<Ref<Component>> receivers;
    for (auto& component : _components) receivers.push_back(component.get());
    for (auto& receiver : receivers) {
        auto* type = receiver ? Type::Of(*receiver) : nullptr;
        auto* found = type ? type->FindOperation(operation) : nullptr;
        // The argument kinds must be the same, in the same order; an operation of that name with
        // others is passed over silently.
        if (found && found->arguments == kinds) found->call(type->FromTracked(*receiver), arguments);
    }
}
void SceneObject::Send(std::string_view operation) { SendTo(operation, {}, nullptr); }
void SceneObject::SendText(std::string_view operation, std::string text) {
    void* argument = &text;
    SendTo(operation, {&KindOf<std::string>()}, &argument);
}

void SceneObject::MarkPose() const {
    // WorldMatrix fills in the parents first, so below an object without a known matrix no other
    // is known either, and the walk can stop. This holds only while every change of pose or parent
    // comes by here. Moving twice without a reading between counts once in _moves.
    if (!_worldKnown) return;
    _worldKnown = false;
    ++_moves;
    for (auto& child : _children) child->MarkPose();
}

// SetLocalPosition comes by here. SetLocalRotation and SetLocalScale only mark the pose, so a
// placement hears nothing of them.
void SceneObject::PoseChanged() {
    MarkPose();
    if (_placement) _placement->OnMovedByCode();
}

const Mat4& SceneObject::WorldMatrix() const {
    if (!_worldKnown) {
        Mat4 local = glm::mat4_cast(_rotation);
        // Scaling the columns means size first, then turn, then position. With scale 2 at x = 1,
        // below a parent with scale 3 at x = 10, a local x of 1 becomes 3 and then 19.
        for (int i = 0; i < 3; ++i) local[i] *= _scale[i];
        local[3] = Vec4(_position, 1);
        _world = _parent ? _parent->WorldMatrix() * local : local;
        _worldKnown = true;
    }
    return _world;
}

void SceneObject::SetLocalPosition(Vec3 position) {
    _position = position;
    PoseChanged();
}
void SceneObject::Place(Vec3 localPosition) {
    // An unchanged position keeps the cached matrices and Moves() as they are.
    if (_position == localPosition) return;
    _position = localPosition;
    MarkPose();
}
void SceneObject::SetLocalRotation(Quat rotation) {
    _rotation = rotation;
    MarkPose();
}
void SceneObject::SetLocalScale(Vec3 scale) {
    _scale = scale;
    MarkPose();
}
Vec3 SceneObject::LocalEuler() const { return ToEuler(_rotation); }
void SceneObject::SetLocalEuler(Vec3 degrees) { SetLocalRotation(FromEuler(degrees)); }

Vec3 SceneObject::Position() const { return _parent ? Vec3(WorldMatrix()[3]) : _position; }
Vec3 SceneObject::PointToLocal(Vec3 world) const {
    // A copy, because columns may be replaced. An axis scaled to 0 would leave the matrix without
    // an inverse; with a column of length 1 instead, a point 2 units along that axis gets 2 there.
    Mat4 matrix = WorldMatrix();
    // An axis without size counts as full size: the object may grow again.
    for (int i = 0; i < 3; ++i)
        if (glm::dot(matrix[i], matrix[i]) == 0) matrix[i] = glm::mat4_cast(Rotation())[i];
    return Vec3(glm::inverse(matrix) * Vec4(world, 1));
}
void SceneObject::SetPosition(Vec3 position) {
    SetLocalPosition(_parent ? _parent->PointToLocal(position) : position);
}
// Multiplies the turns alone, so scales anywhere above have no influence on it.
Quat SceneObject::Rotation() const { return _parent ? _parent->Rotation() * _rotation : _rotation; }
void SceneObject::SetRotation(Quat rotation) {
    SetLocalRotation(_parent ? glm::inverse(_parent->Rotation()) * rotation : rotation);
}
Vec3 SceneObject::Euler() const { return ToEuler(Rotation()); }
void SceneObject::SetEuler(Vec3 degrees) { SetRotation(FromEuler(degrees)); }
Vec3 SceneObject::WorldScale() const { return _parent ? _parent->WorldScale() * _scale : _scale; }

void SceneObject::LookAt(Vec3 point, Vec3 up) { SetRotation(LookRotation(point - Position(), up)); }
// Multiplying on the right turns about the object's own axes; TurnInWorld multiplies on the left,
// for the world's.
void SceneObject::Turn(Vec3 degrees) { SetLocalRotation(_rotation * FromEuler(degrees)); }
void SceneObject::TurnInWorld(Vec3 degrees) { SetRotation(FromEuler(degrees) * Rotation()); }

REGISTER_TYPE(SceneObject)

}
