#pragma once
#include <functional>
#include <memory>
#include <type_traits>

#include "engine/object/Ref.h"

namespace Engine {

/// Something to call later. Two callbacks are equal when they call the same method of the same object, so
/// one can be taken off again with a freshly made twin; a lambda equals only its own copies. One whose
/// object is gone does nothing.
///
///     Callback<> tick(this, &Broker::Deliver);
///     Callback<int> paid(this, [this](int coins) { _coins = coins; });   // silent once `this` is gone
///     Callback<int> counted([](int n) { ... });
///
/// A plain object may be given as a pointer, when it outlives the callback, or as a `shared_ptr`, which the
/// callback then keeps alive.
template <class... A>
class Callback {
public:
    Callback() = default;
    Callback(std::nullptr_t) {}

    template <class Owner, class Class, class Result, class... P>
        requires std::is_base_of_v<Class, Owner>
    Callback(Owner* object, Result (Class::*method)(P...)) : Callback(MakeBound<Owner, Class>(object, method)) {}
    template <class Owner, class Class, class Result, class... P>
        requires std::is_base_of_v<Class, Owner>
    Callback(std::shared_ptr<Owner> object, Result (Class::*method)(P...))
        : Callback(std::shared_ptr<const Target>(
              std::make_shared<Shared<Owner, Result (Class::*)(P...)>>(std::move(object), method))) {}
    template <class Action>
        requires std::is_invocable_v<Action&, A...>
    Callback(const Tracked* owner, Action action)
        : _target(std::make_shared<Owned<Action>>(Ref<const Tracked>(owner), std::move(action))) {}
    template <class Action>
        requires(std::is_invocable_v<Action&, A...> && !std::is_same_v<std::decay_t<Action>, Callback>)
    Callback(Action action) : _target(std::make_shared<Free<Action>>(std::move(action))) {}

    void operator()(A... arguments) const {
        if (auto target = _target) target->Call(arguments...);
    }
    explicit operator bool() const { return _target != nullptr; }
    friend bool operator==(const Callback& a, const Callback& b) {
        return a._target == b._target || (a._target && b._target && a._target->Equals(*b._target));
    }

private:
    struct Target {
        virtual ~Target() = default;
        virtual void Call(A... arguments) const = 0;
        virtual bool Equals(const Target&) const { return false; }
    };
    explicit Callback(std::shared_ptr<const Target> target) : _target(std::move(target)) {}

    template <class Action>
    struct Free : Target {
        explicit Free(Action a) : action(std::move(a)) {}
        void Call(A... arguments) const override { action(arguments...); }
        mutable Action action;
    };
    template <class Action>
    struct Owned : Free<Action> {
        Owned(Ref<const Tracked> o, Action a) : Free<Action>(std::move(a)), owner(std::move(o)) {}
        void Call(A... arguments) const override {
            if (owner) this->action(arguments...);
        }
        Ref<const Tracked> owner;
    };
    /// A method of an object, held as `Holder`: a Ref, a plain pointer or a shared one.
    template <class Holder, class Method>
    struct Bound : Target {
        Bound(Holder o, Method m) : object(std::move(o)), method(m) {}
        void Call(A... arguments) const override {
            auto held = object;
            if (held) Invoke(*held, arguments...);
        }
        template <class Object>
        void Invoke(Object& target, A... arguments) const {
            if constexpr (std::is_invocable_v<Method, Object&, A...>)
                (target.*method)(arguments...);
            else
                (target.*method)();
        }
        bool Equals(const Target& other) const override {
            auto* same = dynamic_cast<const Bound*>(&other);
            return same && same->method == method && same->object == object;
        }
        Holder object;
        Method method;
    };
    template <class Owner, class Method>
    using Shared = Bound<std::shared_ptr<Owner>, Method>;
    /// Held as the class that the method belongs to, so that callbacks made in a base and in a derived class
    /// are equal.
    template <class Owner, class Class, class Method>
    static std::shared_ptr<const Target> MakeBound(Owner* object, Method method) {
        using Held = std::conditional_t<std::is_base_of_v<Tracked, Owner> && !std::is_base_of_v<Tracked, Class>,
                                        Owner, Class>;
        if constexpr (std::is_base_of_v<Tracked, Owner>)
            return std::make_shared<Bound<Ref<Held>, Method>>(Ref<Held>(object), method);
        else
            return std::make_shared<Bound<Held*, Method>>(object, method);
    }
    std::shared_ptr<const Target> _target;
};

}
