#pragma once
#include <boost/describe.hpp>
#include <boost/mp11.hpp>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/describe/Kinds.h"
#include "engine/object/Component.h"

/// Names the fields and operations of a class once, for everything that the engine does with them: reading
/// scenes and data assets, copying templates, JSON, scene events, remote calls. Inside the class:
///
///     DESCRIBE(Door, (Component), speed, _sound, Open, Close)
///
/// and once in its .cpp, inside its namespace, REGISTER_TYPE(Door).
#define DESCRIBE(Class, Bases, ...) BOOST_DESCRIBE_CLASS(Class, Bases, (), (), (__VA_ARGS__))
/// Beside an enumeration: DESCRIBE_ENUM(Side, Left, Right). Content may then use the names.
#define DESCRIBE_ENUM(Enum, ...) BOOST_DESCRIBE_ENUM(Enum, __VA_ARGS__)
#define REGISTER_TYPE(Class) REGISTER_TYPE_AT(Class, __COUNTER__)
#define REGISTER_TYPE_AT(Class, Number) REGISTER_TYPE_NAMED(Class, Number)
#define REGISTER_TYPE_NAMED(Class, Number)                                                         \
    namespace {                                                                                    \
    [[maybe_unused]] const bool registered##Number =                                               \
        ::Engine::Type::Register(typeid(Class), &::Engine::TypeBuilder<Class>::Build);             \
    }

namespace Engine {

struct Field {
    std::string name;
    const Kind* kind;
    void* (*at)(void* object);
};

struct Operation {
    std::string name;
    std::vector<const Kind*> arguments;
    void (*call)(void* object, void* const* arguments);
};

/// A value that the class works out by itself: a described method that is const and takes nothing. It is written with
/// the fields and never read.
struct Computed {
    std::string name;
    Json (*write)(const void* object, const Writer& writer);
};

/// The description of one class, made at its first use.
class Type {
public:
    /// "KelvexButton", and "Common.Components.KelvexButton"
    std::string name, fullName;
    const std::type_info* id = nullptr;
    /// Those of the base classes first.
    std::vector<Field> fields;
    std::vector<Operation> operations;
    std::vector<Computed> computed;
    /// What other players' devices may call: see engine/network/RemoteCalls.h.
    std::vector<Operation> remoteCalls;
    /// For components: their class, and how to make one.
    const ComponentClass* component = nullptr;
    std::unique_ptr<Component> (*make)() = nullptr;
    /// For data assets.
    std::shared_ptr<Asset> (*makeAsset)() = nullptr;
    void* (*fromAsset)(Asset&) = nullptr;
    void* FromAsset(Asset& asset) const { return fromAsset(asset); }
    /// The object of this class behind a reference, as fields and operations take it; null for others.
    void* (*fromTracked)(Tracked&) = nullptr;
    void* FromTracked(Tracked& object) const { return fromTracked(object); }

    const Field* FindField(std::string_view name) const;
    const Operation* FindOperation(std::string_view name) const;
    /// Sets the fields that the data names. Unknown members are passed over.
    void Read(const Json& data, void* object, const Reader& reader) const;
    void ReadMember(const std::string& key, const Json& value, void* object, const Reader& reader) const;
    Json Write(const void* object, const Writer& writer) const;

    /// Null for a class that was never registered.
    static const Type* Of(const std::type_info& id);
    static const Type* Of(const Tracked& object) { return Of(typeid(object)); }
    /// By name, or by as much of the full name as makes it the only one: "Chef.Plate". Null for none or several.
    static const Type* Named(std::string_view name);
    /// The names of all registered classes, for saying which is the nearest right one.
    static std::vector<std::string> Names();

    using Build = std::unique_ptr<Type> (*)();
    static bool Register(const std::type_info& id, Build build);
};

/// Makes a class's description out of its DESCRIBE line.
template <class T>
struct TypeBuilder {
    /// What an argument is held as until the call.
    template <class A>
    using Held = std::conditional_t<std::is_same_v<std::decay_t<A>, std::string_view>, std::string, std::decay_t<A>>;

    template <class D>
    static void* At(void* object) {
        return &(static_cast<T*>(object)->*D::pointer);
    }

    template <class D, class Result, class Class, class... A>
    static void AddOperation(Type& type, Result (Class::*)(A...)) {
        type.operations.push_back({D::name, {&KindOf<Held<A>>()...}, [](void* object, void* const* given) {
                                       Call<D, A...>(static_cast<T*>(object), given, std::index_sequence_for<A...>());
                                   }});
    }
    template <class D, class Result, class Class>
    static void AddOperation(Type& type, Result (Class::*)() const) {
        type.computed.push_back({D::name, [](const void* object, const Writer& writer) {
                                     const std::decay_t<Result>& value = (static_cast<const T*>(object)->*D::pointer)();
                                     return KindOf<std::decay_t<Result>>().Write(&value, writer);
                                 }});
    }
    template <class D, class... A, std::size_t... I>
    static void Call(T* object, [[maybe_unused]] void* const* given, std::index_sequence<I...>) {
        (object->*D::pointer)(*static_cast<Held<A>*>(given[I])...);
    }

    static std::unique_ptr<Type> Build() {
        using namespace boost::describe;
        auto type = std::make_unique<Type>();
        boost::mp11::mp_for_each<describe_members<T, mod_any_access | mod_inherited>>([&](auto d) {
            using D = decltype(d);
            using Member = std::decay_t<decltype(std::declval<T>().*D::pointer)>;
            type->fields.push_back({D::name, &KindOf<Member>(), &At<D>});
        });
        boost::mp11::mp_for_each<describe_members<T, mod_any_access | mod_inherited | mod_function>>([&](auto d) {
            using D = decltype(d);
            AddOperation<D>(*type, D::pointer);
        });
        if constexpr (requires { RemoteCallsOf(static_cast<T*>(nullptr)); }) {
            Type remote;
            boost::mp11::mp_for_each<decltype(RemoteCallsOf(static_cast<T*>(nullptr)))>(
                [&](auto d) { AddOperation<decltype(d)>(remote, d.pointer); });
            type->remoteCalls = std::move(remote.operations);
        }
        if constexpr (std::is_base_of_v<Tracked, T>)
            type->fromTracked = [](Tracked& object) -> void* { return dynamic_cast<T*>(&object); };
        if constexpr (std::is_base_of_v<Component, T>) {
            type->component = &ComponentClass::Of<T>();
            if constexpr (std::is_default_constructible_v<T> && !std::is_abstract_v<T>)
                type->make = []() -> std::unique_ptr<Component> { return std::make_unique<T>(); };
        }
        if constexpr (std::is_base_of_v<Asset, T> && std::is_default_constructible_v<T> && !std::is_abstract_v<T>) {
            type->makeAsset = []() -> std::shared_ptr<Asset> { return std::make_shared<T>(); };
            type->fromAsset = [](Asset& asset) -> void* { return dynamic_cast<T*>(&asset); };
        }
        return type;
    }
};

}
