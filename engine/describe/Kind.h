#pragma once
#include <memory>
#include <nlohmann/json.hpp>
#include <stdexcept>
#include <string>
#include <typeinfo>

#include "engine/object/Ref.h"

// Its code is made once, in Kinds.cpp.
extern template class nlohmann::basic_json<nlohmann::ordered_map>;

namespace Engine {

/// A tree of values with members in the order of the text: what JSON and content are read into.
using Json = nlohmann::ordered_json;

class Asset;
class SceneObject;
class Type;

/// Says what is wrong with a value, in words for the person who wrote it.
class ReadError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

/// Where the values being read come from: it looks up what they name. This one knows no objects or assets.
class Reader {
public:
    virtual ~Reader() = default;
    /// The object or template that content calls so; null when there is none.
    virtual SceneObject* FindObject(const std::string&) const { return nullptr; }
    /// The asset of that name and of the given type or one derived from it; throws when there is none.
    virtual std::shared_ptr<const Asset> FindAsset(const std::string& name, const std::type_info&) const {
        throw ReadError("there are no assets here: " + name);
    }
    /// The asset that a field names, or that is written out in place as {Class: {fields}}.
    virtual std::shared_ptr<const Asset> ReadAsset(const Json& data, const std::type_info& type) const;
    /// An unreadable member keeps its default instead of failing the whole.
    bool skipUnreadable = false;
    /// Hears of a member that can't be read.
    virtual void OnUnreadable(const std::string& key, const Json&, const std::string& problem) const {
        if (!skipUnreadable) throw ReadError(key + ": " + problem);
    }
    /// Hears of a term of the text table, before it is looked up; refuses an unknown one by throwing.
    virtual void OnTerm(const std::string&) const {}
    /// Hears of a member that the class does not have.
    virtual void OnUnknown(const Type&, const std::string&, const Json&) const {}
};

/// What is left out when values are written.
struct Writer {
    bool nulls = true;
    bool defaults = true;
};

/// Gives the copy of an object or component of the tree that is being copied, or what it was given.
class Redirection {
public:
    virtual Tracked* operator()(Tracked* original) const = 0;

protected:
    ~Redirection() = default;
};

/// What the engine can do with the values of one C++ type; `KindOf<T>()` in Kinds.h gives it.
class Kind {
public:
    virtual ~Kind() = default;
    /// In words for people: "number", "colour", "list of text".
    virtual std::string Name() const = 0;
    virtual const std::type_info& Id() const = 0;
    virtual std::shared_ptr<void> Make() const = 0;
    /// Throws a ReadError and leaves the value as it was, or partly read, when the data does not fit.
    virtual void Read(const Json& data, void* value, const Reader& reader) const = 0;
    virtual Json Write(const void* value, const Writer& writer) const = 0;
    virtual void Copy(const void* from, void* to) const = 0;
    /// Points references into the copied tree.
    virtual void Redirect(void*, const Redirection&) const {}
};

template <class T>
const Kind& KindOf();

}
