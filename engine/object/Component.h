#pragma once
#include <string>
#include <type_traits>
#include <vector>

#include "engine/object/Ref.h"

namespace Engine {

class Component;
class SceneObject;
class Type;
void Destroy(Component& component);

/// What the engine knows of a class of components without its description.
struct ComponentClass {
    enum Hook : unsigned { Fixed = 1, Frame = 2, LateFrame = 4 };
    int order = 0;
    unsigned hooks = 0;
    /// Adds the components that this one needs beside it.
    void (*addCompanions)(SceneObject&) = nullptr;

    template <class T>
    static const ComponentClass& Of();
};

/// Components that a class needs beside it: `using Needs = Companions<AudioSource>;`
template <class... T>
struct Companions {
    static void AddTo(SceneObject& object);
};

/// Behaviour on a scene object. Override the hooks that you need; one that a class does not override
/// costs nothing per frame. A hook's error is logged with the object's name and the frame goes on.
///
///     class Spinner : public Engine::Component {
///     public:
///         float speed = 90;
///         void OnFrame() override { Object().Turn({0, speed * Time::Step(), 0}); }
///         DESCRIBE(Spinner, (Component), speed)
///     };
///     // in Spinner.cpp:
///     REGISTER_TYPE(Spinner)
///
/// The constructor sets defaults only; then the values of the scene or template are set; then come the hooks.
/// Nothing may rely on the order of components, but for classes that declare `static constexpr int order`
/// (lower first, 0 without).
class Component : public Tracked {
public:
    static constexpr int order = 0;

    SceneObject& Object() const { return *_object; }
    /// The component's own switch.
    bool IsOn() const { return _on; }
    void SetOn(bool on);
    /// On, and its object active in the scene: only then do the frame hooks run.
    bool IsLive() const { return _live; }

    /// Once, when the object first becomes active in a scene, inside the call that causes it.
    virtual void OnCreated() {}
    virtual void OnEnabled() {}
    /// Once, before the first fixed step or frame.
    virtual void OnStarted() {}
    virtual void OnFixedStep() {}
    virtual void OnFrame() {}
    virtual void OnLateFrame() {}
    virtual void OnDisabled() {}
    /// Once, after it was disabled, if it had been created.
    virtual void OnDestroyed() {}

    ~Component() override;

protected:
    Component();

private:
    friend class SceneObject;
    friend class World;
    friend class Copier;
    friend class HookList;
    friend void Destroy(Component&);
    SceneObject* _object = nullptr;
    const ComponentClass* _class = nullptr;
    /// All components in memory, in the order of their making.
    static Component *_first, *_last;
    Component *_previous = nullptr, *_next = nullptr;
    unsigned _liveStamp = 0;
    bool _on = true, _live = false, _created = false, _started = false, _doomed = false, _ended = false;

    BOOST_DESCRIBE_CLASS(Component, (), (SetOn), (), ())
};

template <class T>
const ComponentClass& ComponentClass::Of() {
    static const ComponentClass known = [] {
        ComponentClass c;
        c.order = T::order;
        if (!std::is_same_v<decltype(&T::OnFixedStep), void (Component::*)()>) c.hooks |= Fixed;
        if (!std::is_same_v<decltype(&T::OnFrame), void (Component::*)()>) c.hooks |= Frame;
        if (!std::is_same_v<decltype(&T::OnLateFrame), void (Component::*)()>) c.hooks |= LateFrame;
        if constexpr (requires { typename T::Needs; }) c.addCompanions = &T::Needs::AddTo;
        return c;
    }();
    return known;
}

}
