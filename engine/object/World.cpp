/*
 * Keeps the loaded scenes and takes components through their life, from created to destroyed.
 * Refresh works out the active flags of a tree and passes the components concerned to
 * CreateAndEnable or UpdateLive; RunStarts starts the new ones and joins them to the hook lists.
 * Destroy only marks and queues, and RunDestruction ends and frees what is queued. Hooks may
 * change the tree at any time, so components are collected as Refs and tested again before their
 * hooks run. Hook lists hold plain pointers, so ForgetHooks has to come before the memory goes.
 */
#include "engine/object/World.h"

#include "engine/log/Log.h"
#include "engine/object/Guard.h"
#include "engine/object/Path.h"
#include "engine/routines/Routine.h"

namespace Engine {

namespace {
ProcessWide<World> world;

int OrderOf(const ComponentClass* known) { return known->order; }
}

World& World::Now() { return *world; }

World::World() {
    // From here on a scene stands at the front, which KeptObjects and CloseAll use without asking.
    _scenes.push_back(std::make_unique<Scene>("Kept"));
    _active = _scenes.front().get();
}
World::~World() = default;

// Scenes

Scene& World::OpenEmpty(std::string name) {
    _scenes.push_back(std::make_unique<Scene>(std::move(name)));
    return *(_active = _scenes.back().get());
}

// Adopts all roots before the one Refresh, so their components are sorted together by order number
// and a created hook finds the whole scene in place.
void World::Fill(Scene& scene, std::vector<std::unique_ptr<SceneObject>> roots) {
    std::vector<SceneObject*> filled;
    for (auto& root : roots) {
        filled.push_back(root.get());
        Adopt(std::move(root), scene);
    }
    Refresh(filled);
}

Scene& World::Open(std::string name, std::vector<std::unique_ptr<SceneObject>> roots) {
    auto& scene = OpenEmpty(std::move(name));
    Fill(scene, std::move(roots));
    return scene;
}

void World::Close(Scene& scene) {
    // What hooks still make while the scene ends is ended in a second round.
    for (int round = 0; round < 2; ++round) {
        // Copied first, because hooks may add or move roots. End leaves the objects in the scene,
        // so the second round still meets those of the first and skips them by _ended.
        std::vector<Ref<SceneObject>> roots;
        for (auto& root : scene._roots)
            if (!root->_ended) roots.push_back(root.get());
        for (auto& root : roots)
            if (root) End(*root);
    }
    ForgetHooks();
    auto at = std::find_if(_scenes.begin(), _scenes.end(), [&](auto& s) { return s.get() == &scene; });
    // Holds the scene until the function returns: it is out of the list and no longer the active
    // one before its objects are freed.
    auto closing = std::move(*at);
    // The kept scene is replaced in its slot, not erased, so that the front is still the kept one.
    if (at == _scenes.begin()) {
        *at = std::make_unique<Scene>("Kept");
    } else {
        _scenes.erase(at);
    }
    if (_active == &scene) _active = _scenes.back().get();
}

void World::CloseAll() {
    while (_scenes.size() > 1) Close(*_scenes.back());
    Close(*_scenes.front());
}

// Changes only the owner, parent and scene. The caller has to call Refresh afterwards to bring the
// active flags up to date.
void World::Adopt(std::unique_ptr<SceneObject> object, Scene& scene) {
    object->_parent = nullptr;
    SetHome(*object, &scene);
    scene._roots.push_back(std::move(object));
}

std::unique_ptr<SceneObject> World::Release(SceneObject& object) {
    // With neither parent nor scene there is no list that owns the object, so there is nothing to
    // take it out of.
    if (!object._parent && !object._scene) throw std::logic_error(object._name + " is a template's top");
    auto& siblings = object._parent ? object._parent->_children : object._scene->_roots;
    auto at = siblings.begin() + object.Index();
    auto self = std::move(*at);
    siblings.erase(at);
    // The object still has its old parent and scene here; the caller replaces them.
    return self;
}

void World::SetHome(SceneObject& object, Scene* scene) {
    // Relies on a tree sharing one scene: if the top has it already, the children are not visited.
    if (object._scene == scene) return;
    object._scene = scene;
    for (auto& child : object._children) SetHome(*child, scene);
}

void World::MoveToScene(SceneObject& object, Scene& scene) {
    // The world pose is read while the old parents still count. At the top of a scene it equals
    // the local pose, so it is written back as that.
    Vec3 position = object.Position();
    Quat rotation = object.Rotation();
    Vec3 scale = object.WorldScale();
    auto self = Release(object);
    Adopt(std::move(self), scene);
    object.MarkPose();
    object._scale = scale;
    object._rotation = rotation;
    object.SetLocalPosition(position);
    if (object._placement) object._placement->OnTreeChanged();
    Refresh(object);
}

void KeepAcrossScenes(SceneObject& object) {
    if (object.Parent()) {
        Log::Warning("Only an object at the top of a scene can be kept across scenes: " + PathOf(object));
        return;
    }
    World::Now().MoveToScene(object, World::Now().KeptObjects());
}

Ref<SceneObject> World::Find(std::string_view name) const {
    auto search = [&](auto& self, SceneObject& object) -> SceneObject* {
        if (!object._active || object._doomed) return nullptr;
        if (object._name == name) return &object;
        for (auto& child : object._children)
            if (auto* found = self(self, *child)) return found;
        return nullptr;
    };
    // Starting at 1 and wrapping puts the kept scene last: three scenes are searched as 1, 2, 0,
    // and a single one as 0.
    for (std::size_t i = 1; i <= _scenes.size(); ++i)
        for (auto& root : _scenes[i % _scenes.size()]->_roots)
            if (auto* found = search(search, *root)) return found;
    return {};
}

// Coming to life

void World::Refresh(std::span<SceneObject* const> objects) {
    // All flags are set before the first hook runs, so no hook sees a tree that is half switched.
    // Disabled hooks come before created and enabled ones.
    std::vector<Ref<Component>> rising, falling;
    auto update = [&](auto& self, SceneObject& object) -> void {
        bool active = object._active && !object._ended && object._scene && (!object._parent || object._parent->_activeInScene);
        // A child's flag depends on its parent's, so when nothing changes here the walk need not
        // go further down.
        if (active == object._activeInScene) return;
        object._activeInScene = active;
        object._deactivations += !active;
        for (auto& component : object._components) (active ? rising : falling).push_back(component.get());
        for (auto& child : object._children) self(self, *child);
    };
    for (auto* object : objects) update(update, *object);
    for (auto& component : falling)
        if (component) UpdateLive(*component);
    CreateAndEnable(std::move(rising));
}

void World::CreateAndEnable(std::vector<Ref<Component>> components) {
    // Stable, so components of equal order stay as collected, a parent's before its children's.
    std::stable_sort(components.begin(), components.end(),
                     [](auto& a, auto& b) { return OrderOf(a->_class) < OrderOf(b->_class); });
    for (auto& ref : components) {
        auto* component = ref.Get();
        if (!component || component->_created || component->_ended || !component->_object->_activeInScene) continue;
        // Set before the hook, so that a Refresh caused by the hook doesn't create the component
        // again.
        component->_created = true;
        // After a failed created hook the component is off, and the loop below doesn't enable it.
        if (!Guard("created", component, [&] { component->OnCreated(); })) component->SetOn(false);
    }
    for (auto& component : components)
        if (component) UpdateLive(*component);
}

void World::UpdateLive(Component& component) {
    bool live = component._on && component._created && !component._ended && component._object->_activeInScene;
    if (live == component._live) return;
    // Set before the hooks run: one that leads back here must find the new state, or it would be
    // called again.
    component._live = live;
    if (live) {
        // Marks a new spell of being live. An entry that joined under stamp 4 is dead for good
        // once the component comes back with 5.
        ++component._liveStamp;
        // One that hasn't started waits for RunStarts to join it, so no frame hook comes before
        // its started hook.
        if (component._started)
            JoinHooks(component);
        else
            _starting.push_back(component);
        Guard("enabled", &component, [&] { component.OnEnabled(); });
    } else {
        Guard("disabled", &component, [&] { component.OnDisabled(); });
    }
}

void World::JoinHooks(Component& component) {
    unsigned hooks = component._class->hooks;
    if (hooks & ComponentClass::Fixed) _fixed.Join(component);
    if (hooks & ComponentClass::Frame) _frames.Join(component);
    if (hooks & ComponentClass::LateFrame) _lateFrames.Join(component);
}

void World::RunStarts() {
    // Started hooks may bring more components to life; these go into the emptied _starting and
    // have their turn in the next round of this loop.
    while (!_starting.empty()) {
        auto starting = std::exchange(_starting, {});
        // Has to come before the sort, which reads the class through every Ref.
        std::erase_if(starting, [](auto& c) { return !c; });
        std::stable_sort(starting.begin(), starting.end(),
                         [](auto& a, auto& b) { return OrderOf(a->_class) < OrderOf(b->_class); });
        for (auto& component : starting) {
            // A component switched off and on before its start is queued twice; the second time it
            // is found started and skipped.
            if (!component || !component->_live || component->_started) continue;
            component->_started = true;
            // Joined before the hook: if that switches the component off and on, UpdateLive joins
            // it under a new stamp and this entry dies. Joining afterwards would leave two live
            // entries and call each frame hook twice.
            JoinHooks(*component);
            Guard("started", component.Get(), [&] { component->OnStarted(); });
        }
    }
}

// Coming to an end

void Destroy(SceneObject& object) {
    if (object._doomed) return;
    // Searches pass it over from now on, but it stays live and gets its hooks until
    // RunDestruction.
    object._doomed = true;
    World::Now()._doomedObjects.push_back(object);
}

void Destroy(Component& component) {
    if (component._doomed) return;
    component._doomed = true;
    World::Now()._doomedComponents.push_back(component);
}

void World::RunDestruction() {
    while (!_doomedComponents.empty() || !_doomedObjects.empty()) {
        // These own what was taken out until the round ends, after ForgetHooks has dropped the
        // entries that point at it.
        std::vector<std::unique_ptr<SceneObject>> objects;
        std::vector<std::unique_ptr<Component>> components;
        for (auto& component : std::exchange(_doomedComponents, {})) {
            if (!component) continue;
            EndComponent(*component);
            auto& siblings = component->_object->_components;
            // Looked up only after the last hooks, which may have changed the list.
            auto at = std::find_if(siblings.begin(), siblings.end(), [&](auto& c) { return c.get() == component.Get(); });
            components.push_back(std::move(*at));
            siblings.erase(at);
        }
        for (auto& object : std::exchange(_doomedObjects, {})) {
            if (!object || (!object->_parent && !object->_scene)) continue;
            End(*object);
            objects.push_back(Release(*object));
            object->_parent = nullptr;
            SetHome(*object, nullptr);
        }
        ForgetHooks();
    }
}

/// Whatever its last hooks do, an ended component or object does not come back.
void World::EndComponent(Component& component) {
    component._ended = true;
    UpdateLive(component);
    // Only a component that was created is told, and only once, as the flag is cleared before the
    // hook.
    if (std::exchange(component._created, false))
        Guard("destroyed", &component, [&] { component.OnDestroyed(); });
}

/// Disables a whole tree, then tells its components that it is over.
void World::End(SceneObject& object) {
    // Refresh takes _ended as inactive, so switching the object on again from a hook has no
    // effect.
    object._doomed = object._ended = true;
    Refresh(object);
    std::vector<Ref<Component>> ending;
    auto collect = [&](auto& self, SceneObject& at) -> void {
        for (auto& component : at._components) ending.push_back(component.get());
        for (auto& child : at._children) self(self, *child);
    };
    collect(collect, object);
    for (auto& component : ending)
        if (component) EndComponent(*component);
}

void World::ForgetHooks() {
    Routines::EndOrphans();
    for (auto* list : {&_fixed, &_frames, &_lateFrames}) list->Forget();
}

// Frame hooks

void HookList::Join(Component& component) {
    // Only queued, since a hook may cause this while Run walks _entries, and inserting there would
    // break the walk.
    _joining.push_back({&component, component._liveStamp, OrderOf(component._class)});
}

void HookList::Forget() {
    std::erase_if(_entries, [](auto& entry) { return !entry.Live(); });
    std::erase_if(_joining, [](auto& entry) { return !entry.Live(); });
}

void HookList::TakeIn() {
    if (_joining.empty()) return;
    auto byOrder = [](auto& a, auto& b) { return a.order < b.order; };
    std::stable_sort(_joining.begin(), _joining.end(), byOrder);
    auto known = std::ptrdiff_t(_entries.size());
    _entries.insert(_entries.end(), _joining.begin(), _joining.end());
    // Both parts are sorted, so a merge is enough, and on equal order the older entries stay
    // ahead. Orders 0, 0 joined by -1, 0 give -1, 0, 0, 0, with the new 0 last.
    std::inplace_merge(_entries.begin(), _entries.begin() + known, _entries.end(), byOrder);
    _joining.clear();
}

template <auto hook>
void HookList::Run(const char* name) {
    TakeIn();
    bool allLive = true;
    // Live is asked right before each call, because an earlier hook in the same walk may have
    // switched this component off. Dead entries are erased only after the walk.
    for (auto& entry : _entries)
        if (entry.Live()) Guard(name, entry.component, [&] { (entry.component->*hook)(); });
        else allLive = false;
    if (!allLive) Forget();
}

void World::RunFixedSteps() { _fixed.Run<&Component::OnFixedStep>("fixed step"); }
void World::RunFrames() { _frames.Run<&Component::OnFrame>("frame"); }
void World::RunLateFrames() { _lateFrames.Run<&Component::OnLateFrame>("late frame"); }

}
