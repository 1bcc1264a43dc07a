/*
 * Gives each C++ type that a field can have a Kind, through which values are made, read, written,
 * copied and redirected by untyped pointers. KindOf picks the specialisation of KindFor at compile
 * time, and BasicKind turns the untyped pointers back into typed ones. Kinds that contain others,
 * such as lists and optionals, call KindOf for the inner type, so nesting works to any depth. What
 * does not depend on the type is passed to plain functions, to keep the code made for each type
 * small.
 */
#pragma once
#include <boost/describe.hpp>
#include <boost/mp11.hpp>
#include <map>
#include <optional>
#include <vector>

#include "engine/describe/Asset.h"
#include "engine/describe/Kind.h"
#include "engine/events/Event.h"
#include "engine/maths/Maths.h"

/// The kinds of values that fields can have. An area of the engine that brings a new type of value
/// specialises `KindFor` beside it, most simply from `BasicKind`.
namespace Engine {

// Declared without a body, so a field of a type that has no kind fails to compile instead of
// failing when content is read.
template <class T>
class KindFor;

template <class T>
const Kind& KindOf() {
    // Made at the first call and kept from then on. As kinds hold no data of their own, one object
    // serves all fields of the type.
    static const KindFor<T> kind;
    return kind;
}

/// Throws the ReadError for data that is not what was expected.
[[noreturn]] void RefuseData(const std::string& expected, const Json& data);

/// Throws the ReadError for an asset of the wrong class.
[[noreturn]] void RefuseAsset(const Asset& found, const std::type_info& wanted);

/// Shares a value that a kind has made. Not a template: there are many kinds.
std::shared_ptr<void> Owned(void* value, void (*end)(void*));

/// A kind whose values are copied by assignment.
template <class T>
class BasicKind : public Kind {
public:
    const std::type_info& Id() const override { return typeid(T); }
    // T() sets plain numbers to 0. The lambda captures nothing and so becomes the plain function
    // pointer that Owned takes; it also restores the type, without which the value could not be
    // deleted properly.
    std::shared_ptr<void> Make() const override {
        return Owned(new T(), [](void* made) { delete static_cast<T*>(made); });
    }
    void Copy(const void* from, void* to) const override { *static_cast<T*>(to) = *static_cast<const T*>(from); }
    // Final, so that specialisations write ReadValue and the cast stays in one place. Nothing
    // checks it: the pointer must really point to a T.
    void Read(const Json& data, void* value, const Reader& reader) const final {
        ReadValue(data, *static_cast<T*>(value), reader);
    }
    Json Write(const void* value, const Writer& writer) const final {
        return WriteValue(*static_cast<const T*>(value), writer);
    }

protected:
    virtual void ReadValue(const Json& data, T& value, const Reader& reader) const = 0;
    virtual Json WriteValue(const T& value, const Writer& writer) const = 0;
    [[noreturn]] void Refuse(const Json& data) const { RefuseData(Name(), data); }
};

// Declares a kind whose three functions are then written in a .cpp. The rest comes from BasicKind,
// and Redirect does nothing, which suits values that hold no references.
#define ENGINE_KIND(T)                                                        \
    template <>                                                               \
    class KindFor<T> : public BasicKind<T> {                                  \
    public:                                                                   \
        std::string Name() const override;                                    \
        void ReadValue(const Json&, T&, const Reader&) const override;        \
        Json WriteValue(const T&, const Writer&) const override;              \
    };
ENGINE_KIND(bool)
ENGINE_KIND(int)
ENGINE_KIND(unsigned)
ENGINE_KIND(std::int64_t)
ENGINE_KIND(float)
ENGINE_KIND(double)
ENGINE_KIND(std::string)
ENGINE_KIND(Json)
ENGINE_KIND(Vec2)
ENGINE_KIND(Vec3)
ENGINE_KIND(Vec4)
ENGINE_KIND(Int2)
ENGINE_KIND(Colour)
ENGINE_KIND(Rect)

/// Shared by all enumerations: names and numbers, when it is described.
struct EnumNames {
    // Empty for an enumeration that is not described; Read then accepts numbers but knows no
    // names.
    std::vector<std::pair<std::string, std::int64_t>> values;
    std::int64_t Read(const Json& data) const;
};

template <class T>
    requires std::is_enum_v<T>
class KindFor<T> : public BasicKind<T> {
    // Collected at the first use and shared by all later calls. The check at compile time lets
    // enumerations without a description have a kind as well.
    static const EnumNames& Names() {
        static const EnumNames names = [] {
            EnumNames all;
            if constexpr (boost::describe::has_describe_enumerators<T>::value)
                boost::mp11::mp_for_each<boost::describe::describe_enumerators<T>>(
                    [&](auto d) { all.values.emplace_back(d.name, std::int64_t(d.value)); });
            return all;
        }();
        return names;
    }

public:
    std::string Name() const override { return "choice"; }
    void ReadValue(const Json& data, T& value, const Reader&) const override { value = T(Names().Read(data)); }
    // Written as its number, which EnumNames::Read also accepts, so a value without a name can be
    // written too.
    Json WriteValue(const T& value, const Writer&) const override { return std::int64_t(value); }
};

template <class T>
class KindFor<std::optional<T>> : public BasicKind<std::optional<T>> {
public:
    std::string Name() const override { return KindOf<T>().Name(); }
    void ReadValue(const Json& data, std::optional<T>& value, const Reader& reader) const override {
        if (data.is_null()) return value.reset();
        // A value that is already there is read into, not replaced, so a record keeps the members
        // that the data does not mention. A new one starts from its defaults.
        if (!value) value.emplace();
        KindOf<T>().Read(data, &*value, reader);
    }
    // An empty optional is written as null, which ReadValue turns back into an empty one.
    Json WriteValue(const std::optional<T>& value, const Writer& writer) const override {
        return value ? KindOf<T>().Write(&*value, writer) : Json();
    }
    void Redirect(void* value, const Redirection& to) const override {
        auto& held = *static_cast<std::optional<T>*>(value);
        if (held) KindOf<T>().Redirect(&*held, to);
    }
};

template <class T>
class KindFor<std::vector<T>> : public BasicKind<std::vector<T>> {
public:
    std::string Name() const override { return "list of " + KindOf<T>().Name(); }
    // The new list replaces the old one, it is not added to it. If an item can't be read, the
    // error passes on and the items before it stay: [1, 2, "x"] as a list of whole numbers leaves
    // 1 and 2.
    void ReadValue(const Json& data, std::vector<T>& value, const Reader& reader) const override {
        if (data.is_null()) return value.clear();
        if (!data.is_array()) this->Refuse(data);
        value.clear();
        for (auto& item : data) {
            // A fresh value for each item, so that nothing carries over from the one before. Being
            // a local, it also has an address when T is bool, which the elements of a vector<bool>
            // lack.
            T read{};
            KindOf<T>().Read(item, &read, reader);
            value.push_back(std::move(read));
        }
    }
    Json WriteValue(const std::vector<T>& value, const Writer& writer) const override {
        Json list = Json::array();
        for (const T& item : value) list.push_back(KindOf<T>().Write(&item, writer));
        return list;
    }
    void Redirect(void* value, const Redirection& to) const override {
        // A vector<bool> packs its elements and can't give a bool& to them. There is nothing to
        // redirect in them either, so the loop is left out.
        if constexpr (!std::is_same_v<T, bool>)
            for (T& item : *static_cast<std::vector<T>*>(value)) KindOf<T>().Redirect(&item, to);
    }
};

/// What all record kinds do, through the record's Type.
struct Records {
    // These take the type as type_info and the value as void*, so their code exists once and not
    // for each record.
    static std::string Name(const std::type_info& id);
    static void Read(const std::type_info& id, const Json& data, void* value, const Reader& reader);
    static Json Write(const std::type_info& id, const void* value, const Writer& writer);
    static void Redirect(const std::type_info& id, void* value, const Redirection& to);
};

/// A described record: a plain class with fields.
template <class T>
    requires(boost::describe::has_describe_members<T>::value && !std::is_enum_v<T>)
class KindFor<T> : public BasicKind<T> {
public:
    std::string Name() const override { return Records::Name(typeid(T)); }
    void ReadValue(const Json& data, T& value, const Reader& reader) const override {
        Records::Read(typeid(T), data, &value, reader);
    }
    Json WriteValue(const T& value, const Writer& writer) const override { return Records::Write(typeid(T), &value, writer); }
    // BasicKind copies a record by assignment, so its references still point into the original
    // tree until this is called.
    void Redirect(void* value, const Redirection& to) const override { Records::Redirect(typeid(T), value, to); }
};

/// Finds what a reference in content means: an object, or the first of its components that fits.
Tracked* FindReferenced(const Json& data, const Reader& reader, bool (*fits)(Tracked&), const std::type_info& wanted);

template <class T>
class KindFor<Ref<T>> : public BasicKind<Ref<T>> {
public:
    std::string Name() const override { return "reference"; }
    void ReadValue(const Json& data, Ref<T>& value, const Reader& reader) const override {
        // The lambda is all that depends on T. It captures nothing and so passes as a plain
        // function pointer to the shared search.
        auto* found = FindReferenced(
            data, reader, [](Tracked& object) { return dynamic_cast<T*>(&object) != nullptr; }, typeid(T));
        value = found ? dynamic_cast<T*>(found) : nullptr;
    }
    // An object's name is not looked up here: a reference is written as null, and reading that
    // back gives an empty one.
    Json WriteValue(const Ref<T>&, const Writer&) const override { return {}; }
    void Redirect(void* value, const Redirection& to) const override {
        auto& ref = *static_cast<Ref<T>*>(value);
        // When Ann is copied together with her child Bob, the copy's reference to Bob becomes one
        // to Bob's copy. A reference to something outside the copied tree comes back unchanged. An
        // empty one is not asked about.
        if (ref) ref = dynamic_cast<T*>(to(dynamic_cast<Tracked*>(ref.Get())));
    }
};

template <class T>
    requires std::is_base_of_v<Asset, T>
class KindFor<std::shared_ptr<const T>> : public BasicKind<std::shared_ptr<const T>> {
public:
    std::string Name() const override { return "asset"; }
    void ReadValue(const Json& data, std::shared_ptr<const T>& value, const Reader& reader) const override {
        if (data.is_null()) return value.reset();
        // The reader may look the asset up or make it in place, and in the second case its class
        // has not been checked yet. The cast gives null for a wrong class, and the error then
        // names both classes.
        auto found = reader.ReadAsset(data, typeid(T));
        value = std::dynamic_pointer_cast<const T>(found);
        if (found && !value) RefuseAsset(*found, typeid(T));
    }
    Json WriteValue(const std::shared_ptr<const T>& value, const Writer&) const override {
        // Only the name is written, not the fields.
        return value ? Json(value->name) : Json();
    }
};

/// Scene events: a wire's text, or a list of them. A copy takes the wires and no listeners added by code.
template <class... A>
class KindFor<Event<A...>> : public BasicKind<Event<A...>> {
public:
    std::string Name() const override { return "operation or list of operations"; }
    void Copy(const void* from, void* to) const override {
        static_cast<Event<A...>*>(to)->Wires() = static_cast<const Event<A...>*>(from)->Wires();
    }
    void ReadValue(const Json& data, Event<A...>& value, const Reader& reader) const override {
        // Cleared before anything is read, so null leaves an event without wires, and reading
        // twice does not double them.
        value.Wires().clear();
        if (data.is_string()) value.Wires().push_back(Wire::Read(data.get<std::string>(), reader));
        else if (data.is_array())
            for (auto& wire : data) value.Wires().push_back(Wire::Read(wire.get<std::string>(), reader));
        else if (!data.is_null()) this->Refuse(data);
        // Tells each wire the types of the event's arguments once all of them are read: an
        // Event<int> passes int, an Event<> an empty list.
        for (auto& wire : value.Wires()) wire.Expect({&typeid(A)...});
    }
    Json WriteValue(const Event<A...>&, const Writer&) const override { return {}; }
    void Redirect(void* value, const Redirection& to) const override {
        // Each wire redirects what it refers to, so that a copied object's events act on the
        // copies and not on the originals.
        for (auto& wire : static_cast<Event<A...>*>(value)->Wires()) wire.Redirect(to);
    }
};

}
