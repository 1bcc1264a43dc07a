#include "engine/describe/Type.h"

#include <boost/core/demangle.hpp>
#include <map>
#include <typeindex>

#include "engine/log/Log.h"

namespace Engine {

namespace {

struct Entry {
    const std::type_info* id;
    Type::Build build;
    std::string fullName;
    std::unique_ptr<Type> type;

    const Type* Get() {
        if (!type) {
            type = build();
            type->id = id;
            type->fullName = fullName;
            type->name = fullName.substr(fullName.rfind('.') + 1);
        }
        return type.get();
    }
};

/// Filled while the program starts, before main().
std::map<std::type_index, Entry>& Entries() {
    static std::map<std::type_index, Entry> entries;
    return entries;
}

std::string DottedName(const std::type_info& id) {
    std::string name = boost::core::demangle(id.name());
    for (std::size_t at; (at = name.find("::")) != name.npos;) name.replace(at, 2, ".");
    return name;
}

}

bool Type::Register(const std::type_info& id, Build build) {
    return Entries().emplace(id, Entry{&id, build, DottedName(id), nullptr}).second;
}

const Type* Type::Of(const std::type_info& id) {
    auto found = Entries().find(id);
    return found == Entries().end() ? nullptr : found->second.Get();
}

const Type* Type::Named(std::string_view name) {
    static const auto byShortName = [] {
        std::multimap<std::string, Entry*, std::less<>> names;
        for (auto& [id, entry] : Entries())
            names.emplace(entry.fullName.substr(entry.fullName.rfind('.') + 1), &entry);
        return names;
    }();
    auto [from, to] = byShortName.equal_range(name.substr(name.rfind('.') + 1));
    for (auto at = from; at != to; ++at)
        if (at->second->fullName == name) return at->second->Get();
    Entry* only = nullptr;
    for (auto at = from; at != to; ++at) {
        auto& full = at->second->fullName;
        if (!full.ends_with(name) || full[full.size() - name.size() - 1] != '.') continue;
        if (only) return nullptr;
        only = at->second;
    }
    return only ? only->Get() : nullptr;
}

std::vector<std::string> Type::Names() {
    std::vector<std::string> names;
    for (auto& [id, entry] : Entries()) names.push_back(entry.fullName);
    std::sort(names.begin(), names.end());
    return names;
}

const Field* Type::FindField(std::string_view name) const {
    for (auto& field : fields)
        if (field.name == name) return &field;
    return nullptr;
}

const Operation* Type::FindOperation(std::string_view name) const {
    for (auto& operation : operations)
        if (operation.name == name) return &operation;
    return nullptr;
}

void Type::Read(const Json& data, void* object, const Reader& reader) const {
    for (auto& [key, value] : data.items()) ReadMember(key, value, object, reader);
}

void Type::ReadMember(const std::string& key, const Json& value, void* object, const Reader& reader) const {
    auto* field = FindField(key);
    if (!field) return reader.OnUnknown(*this, key, value);
    if (value.is_null()) return;
    try {
        field->kind->Read(value, field->at(object), reader);
    } catch (const std::exception& error) {
        reader.OnUnreadable(key, value, error.what());
    }
}

Json Type::Write(const void* object, const Writer& writer) const {
    Json data = Json::object();
    auto add = [&](const std::string& name, Json value) {
        if (!writer.nulls && value.is_null()) return;
        if (!writer.defaults && (value.is_null() || value == 0 || value == false)) return;
        data[name] = std::move(value);
    };
    for (auto& field : fields) add(field.name, field.kind->Write(field.at(const_cast<void*>(object)), writer));
    for (auto& value : computed) add(value.name, value.write(object, writer));
    return data;
}

}
