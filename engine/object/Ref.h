#pragma once
#include <utility>
#include <functional>
#include <stdexcept>
#include <type_traits>
#include <typeinfo>

namespace Engine {

/// Thrown by using a `Ref` that reads as none.
class NoneError : public std::logic_error {
public:
    explicit NoneError(const std::type_info& type);
};

/// Whatever a `Ref` can point to: scene objects and components.
class Tracked {
public:
    Tracked(const Tracked&) = delete;
    Tracked& operator=(const Tracked&) = delete;
    virtual ~Tracked();
    /// How many references to it are kept.
    int HolderCount() const { return int(_life->holders) - 1; }

protected:
    Tracked() : _life(new Life) {}

private:
    friend class RefBase;
    friend class Copier;
    struct Life {
        unsigned holders = 1;
        bool over = false;
        static void* operator new(std::size_t size);
        static void operator delete(void* life);
    };
    Life* _life;
    /// While a tree is being copied: what this one became.
    Tracked* _copy = nullptr;
};

/// The part of `Ref` that does not depend on its type.
class RefBase {
protected:
    RefBase() = default;
    explicit RefBase(const Tracked* target) : _life(target ? target->_life : nullptr) { Hold(); }
    RefBase(const RefBase& other) : _life(other._life) { Hold(); }
    RefBase(RefBase&& other) noexcept : _life(std::exchange(other._life, nullptr)) {}
    ~RefBase() { Release(); }
    void Swap(RefBase& other) noexcept { std::swap(_life, other._life); }
    bool Alive() const noexcept { return _life && !_life->over; }
    [[noreturn]] static void ThrowNone(const std::type_info& type);

private:
    void Hold() {
        if (!_life) return;
        CheckThread();
        ++_life->holders;
    }
    void Release() {
        if (!_life) return;
        CheckThread();
        if (--_life->holders == 0) delete _life;
    }
    /// References are counted without locks. Elsewhere than on the main thread they miscount once in a while, and nobody
    /// finds out why: development builds end at once instead.
#ifdef KELVEX_RELEASE
    static void CheckThread() {}
#else
    static void CheckThread() {
        if (!isOnMainThread) [[unlikely]] EndOnWrongThread();
    }
    static constinit thread_local bool isOnMainThread;
    static const bool marked;
    [[noreturn]] static void EndOnWrongThread();
#endif
    Tracked::Life* _life = nullptr;
};

/// The way to keep an object across frames. It reads as none once the object has been destroyed, and
/// using a none throws instead of crashing. T may be a class or an interface that the object implements.
///
///     Ref<Door> _door = Object().FindBelow<Door>();
///     if (_door) _door->Open();
template <class T>
class Ref : private RefBase {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* target) : RefBase(AsTracked(target)), _target(target) {}
    Ref(T& target) : Ref(&target) {}
    template <class U>
        requires(std::is_convertible_v<U*, T*> && !std::is_same_v<U, T>)
    Ref(U* target) : RefBase(AsTracked(target)), _target(target) {}
    template <class U>
        requires(std::is_convertible_v<U*, T*> && !std::is_same_v<U, T>)
    Ref(const Ref<U>& other) : Ref(static_cast<T*>(other.Get())) {}
    Ref(const Ref&) = default;
    Ref(Ref&& other) noexcept : RefBase(std::move(other)), _target(std::exchange(other._target, nullptr)) {}
    Ref& operator=(Ref other) noexcept {
        Swap(other);
        std::swap(_target, other._target);
        return *this;
    }

    /// The object, or null when there is none: for passing on at once, never for keeping.
    T* Get() const noexcept { return Alive() ? _target : nullptr; }
    T* operator->() const { return &**this; }
    T& operator*() const {
        if (!Alive()) ThrowNone(typeid(T));
        return *_target;
    }
    explicit operator bool() const noexcept { return Alive(); }

    friend bool operator==(const Ref& a, const Ref& b) { return a.Get() == b.Get(); }
    friend bool operator==(const Ref& a, const T* b) { return a.Get() == b; }
    friend bool operator==(const Ref& a, std::nullptr_t) { return !a; }

private:
    template <class U>
    static const Tracked* AsTracked(U* target) {
        if constexpr (std::is_convertible_v<U*, const Tracked*>)
            return target;
        else
            return dynamic_cast<const Tracked*>(target);
    }
    T* _target = nullptr;
};

}

template <class T>
struct std::hash<Engine::Ref<T>> {
    std::size_t operator()(const Engine::Ref<T>& ref) const { return std::hash<T*>()(ref.Get()); }
};
