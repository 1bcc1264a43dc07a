#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/base/ProcessWide.h"
#include "engine/object/SceneObject.h"

namespace Engine {

/// The objects at the top of one loaded scene.
class Scene {
public:
    explicit Scene(std::string name) : _name(std::move(name)) {}
    const std::string& Name() const { return _name; }
    int RootCount() const { return int(_roots.size()); }
    SceneObject& Root(int index) const { return *_roots.at(index); }

private:
    friend class World;
    friend class SceneObject;
    std::string _name;
    std::vector<std::unique_ptr<SceneObject>> _roots;
};

/// The live components that have one of the frame hooks, in the order in which it is called.
class HookList {
public:
    void Join(Component& component);
    /// Calls the hook on each component that was live when the walk began and still is.
    template <auto hook>
    void Run(const char* name);
    /// Forgets the components that are no longer live, before their memory goes.
    void Forget();

private:
    struct Entry {
        Component* component;
        unsigned stamp;
        int order;
        bool Live() const { return component->_live && component->_liveStamp == stamp; }
    };
    void TakeIn();
    std::vector<Entry> _entries, _joining;
};

/// Everything that is loaded: the scenes and the objects kept across them. It runs the hooks' life cycle.
///
///     auto clock = World::Now().Find<CountdownClock>();
class World {
public:
    static World& Now();
    World();
    ~World();

    /// In order of loading; the first one holds what is kept across scenes.
    const std::vector<std::unique_ptr<Scene>>& Scenes() const { return _scenes; }
    /// The scene that new objects go to.
    Scene& ActiveScene() const { return *_active; }
    void SetActiveScene(Scene& scene) { _active = &scene; }
    Scene& KeptObjects() const { return *_scenes.front(); }
    /// Opens a scene with these objects at its top and runs their created and enabled hooks.
    Scene& Open(std::string name, std::vector<std::unique_ptr<SceneObject>> roots);
    /// Adds an empty scene and makes it the active one; its objects come with `Fill`.
    Scene& OpenEmpty(std::string name);
    void Fill(Scene& scene, std::vector<std::unique_ptr<SceneObject>> roots);
    /// Ends every scene, the kept objects last.
    void CloseAll();
    /// Takes an object out of its tree and puts it at the top of a scene, whose life it then shares.
    void MoveToScene(SceneObject& object, Scene& scene);

    // Searches: in order of loading, then of the tree; kept objects come last.
    template <class T>
    Ref<T> Find(Also also = Also::ActiveOnly) const {
        Ref<T> first;
        Visit<T>(also, [&](T* found) { return first = found, true; });
        return first;
    }
    template <class T>
    std::vector<Ref<T>> FindAll(Also also = Also::ActiveOnly) const {
        std::vector<Ref<T>> all;
        Visit<T>(also, [&](T* found) { return all.push_back(found), false; });
        return all;
    }
    /// The first active object of that name.
    Ref<SceneObject> Find(std::string_view name) const;
    /// Every component of a type in memory, those of inactive objects and of templates included.
    template <class T>
    std::vector<Ref<T>> FindInMemory() const {
        std::vector<Ref<T>> all;
        for (auto* component = Component::_first; component; component = component->_next)
            if (auto* found = dynamic_cast<T*>(component); found && component->_object && !component->_doomed)
                all.push_back(found);
        return all;
    }

    // The stages of a frame that concern components.
    void RunStarts();
    void RunFixedSteps();
    void RunFrames();
    void RunLateFrames();
    void RunDestruction();

private:
    friend class SceneObject;
    friend class Component;
    friend class Copier;
    friend class SceneEnd;
    friend void Destroy(SceneObject&);
    friend void Destroy(Component&);

    void Close(Scene& scene);
    template <class T, class Visitor>
    void Visit(Also also, const Visitor& visitor) const {
        for (std::size_t i = 1; i <= _scenes.size(); ++i)
            for (auto& root : _scenes[i % _scenes.size()]->_roots)
                if (!root->_doomed && root->Walk<T>(also, visitor)) return;
    }
    void Adopt(std::unique_ptr<SceneObject> object, Scene& scene);
    static std::unique_ptr<SceneObject> Release(SceneObject& object);
    static void SetHome(SceneObject& object, Scene* scene);
    /// Brings the active flags below an object up to date and runs the hooks that follow from it.
    void Refresh(std::span<SceneObject* const> objects);
    void Refresh(SceneObject& object) { Refresh(std::array{&object}); }
    void CreateAndEnable(std::vector<Ref<Component>> components);
    void UpdateLive(Component& component);
    void JoinHooks(Component& component);
    void End(SceneObject& object);
    void EndComponent(Component& component);
    void ForgetHooks();

    std::vector<std::unique_ptr<Scene>> _scenes;
    Scene* _active = nullptr;
    HookList _fixed, _frames, _lateFrames;
    std::vector<Ref<Component>> _starting;
    std::vector<Ref<SceneObject>> _doomedObjects;
    std::vector<Ref<Component>> _doomedComponents;
};

}
