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
    /// The game that the class belongs to; empty for what all share.
    std::string fullName, game;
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

/// The game of a source file below `games/`, or nothing.
std::string GameOf(std::string_view file) {
    // The compiler names all files from the same place on, in which there may be folders of any name.
    std::string_view own = __FILE__, root = own.substr(0, own.size() - std::string_view("engine/describe/Type.cpp").size());
    if (file.starts_with(root)) file.remove_prefix(root.size());
    auto at = file.rfind("games/");
    if (at == file.npos || (at > 0 && file[at - 1] != '/')) return "";
    file.remove_prefix(at + 6);
    return std::string(file.substr(0, file.find('/')));
}

bool Belongs(std::string_view contentFolder, const std::string& game) {
    return !game.empty() && contentFolder.starts_with(game) &&
           (contentFolder.size() == game.size() || contentFolder[game.size()] == '-');
}

std::string DottedName(const std::type_info& id) {
    std::string name = boost::core::demangle(id.name());
    for (std::size_t at; (at = name.find("::")) != name.npos;) name.replace(at, 2, ".");
    return name;
}

}

bool Type::Register(const std::type_info& id, Build build, const char* file) {
    return Entries().emplace(id, Entry{&id, build, DottedName(id), GameOf(file), nullptr}).second;
}

const Type* Type::Of(const std::type_info& id) {
    auto found = Entries().find(id);
    return found == Entries().end() ? nullptr : found->second.Get();
}

const Type* Type::Named(std::string_view name, std::string_view contentFolder) {
    static const auto byShortName = [] {
        std::multimap<std::string, Entry*, std::less<>> names;
        for (auto& [id, entry] : Entries())
            names.emplace(entry.fullName.substr(entry.fullName.rfind('.') + 1), &entry);
        return names;
    }();
    auto [from, to] = byShortName.equal_range(name.substr(name.rfind('.') + 1));
    // The own ones, the shared ones, those of other games; the first that there are count.
    struct Fitting {
        Entry* any = nullptr;
        int count = 0;
        bool exact = false;
    } fitting[3];
    for (auto at = from; at != to; ++at) {
        auto& entry = *at->second;
        bool exact = entry.fullName == name;
        if (exact && contentFolder.empty()) return entry.Get();
        if (!exact && (!entry.fullName.ends_with(name) || entry.fullName[entry.fullName.size() - name.size() - 1] != '.'))
            continue;
        auto& kin = fitting[Belongs(contentFolder, entry.game) ? 0 : entry.game.empty() ? 1 : 2];
        if (!kin.exact) kin = {&entry, kin.count + 1, exact};
    }
    if (!contentFolder.empty() && name.find('.') == name.npos) fitting[2] = {};
    for (auto& kin : fitting)
        if (kin.any) return kin.exact || kin.count == 1 ? kin.any->Get() : nullptr;
    return nullptr;
}

std::vector<const Type*> Type::SeenFrom(std::string_view contentFolder) {
    std::vector<const Type*> types;
    for (auto& [id, entry] : Entries())
        if (entry.game.empty() || Belongs(contentFolder, entry.game)) types.push_back(entry.Get());
    return types;
}

bool Type::IsOfGame(std::string_view contentFolder) {
    return std::any_of(Entries().begin(), Entries().end(),
                       [&](auto& entry) { return Belongs(contentFolder, entry.second.game); });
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
    if (reader.strict && checkContent) checkContent(object, reader);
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
