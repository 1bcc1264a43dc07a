#pragma once
#include <utility>
#include <vector>

#include "engine/describe/Kinds.h"

namespace Engine {

/// A map that keeps the order in which its keys were added or read. Meant for tens of entries.
template <class Key, class Value>
class OrderedMap {
public:
    using Entry = std::pair<Key, Value>;

    Value* Find(const Key& key) {
        for (auto& entry : _entries)
            if (entry.first == key) return &entry.second;
        return nullptr;
    }
    const Value* Find(const Key& key) const { return const_cast<OrderedMap*>(this)->Find(key); }
    Value& operator[](const Key& key) {
        if (auto* found = Find(key)) return *found;
        return _entries.emplace_back(key, Value()).second;
    }
    void Remove(const Key& key) {
        std::erase_if(_entries, [&](auto& entry) { return entry.first == key; });
    }
    void clear() { _entries.clear(); }
    std::size_t size() const { return _entries.size(); }
    bool empty() const { return _entries.empty(); }
    auto begin() { return _entries.begin(); }
    auto end() { return _entries.end(); }
    auto begin() const { return _entries.begin(); }
    auto end() const { return _entries.end(); }

private:
    std::vector<Entry> _entries;
};

/// Shared by all kinds of maps; keys are texts or whole numbers.
template <class Map, class Key, class Value>
class MapKind : public BasicKind<Map> {
public:
    std::string Name() const override { return "map to " + KindOf<Value>().Name(); }
    void ReadValue(const Json& data, Map& value, const Reader& reader) const override {
        if (!data.is_object()) this->Refuse(data);
        value.clear();
        for (auto& [text, item] : data.items()) {
            Key key{};
            Value read{};
            try {
                KindOf<Key>().Read(text, &key, reader);
                KindOf<Value>().Read(item, &read, reader);
            } catch (const ReadError&) {
                if (reader.skipUnreadable) continue;
                throw;
            }
            value[key] = std::move(read);
        }
    }
    void Redirect(void* value, const Redirection& to) const override {
        for (auto& [key, item] : *static_cast<Map*>(value)) KindOf<Value>().Redirect(&item, to);
    }
    Json WriteValue(const Map& value, const Writer& writer) const override {
        Json data = Json::object();
        for (auto& [key, item] : value) {
            Json name = KindOf<Key>().Write(&key, writer);
            data[name.is_string() ? name.template get<std::string>() : name.dump()] =
                KindOf<Value>().Write(&item, writer);
        }
        return data;
    }
};

template <class Key, class Value>
class KindFor<OrderedMap<Key, Value>> : public MapKind<OrderedMap<Key, Value>, Key, Value> {};
template <class Key, class Value>
class KindFor<std::map<Key, Value>> : public MapKind<std::map<Key, Value>, Key, Value> {};

}
