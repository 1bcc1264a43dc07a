/*
 * Turns YAML text into a tree of nodes that carry the place they came from, lays such trees over
 * one another, and gives them back as plain JSON. ReadYaml parses and hands the result to Convert,
 * which gathers faults in names and goes on with the rest. Merge changes a tree in place. Write
 * makes the JSON first and then walks tree and JSON side by side, so that a value's address leads
 * back to its line.
 */
#include "tools/pack/Node.h"

#include <yaml-cpp/yaml.h>

#include <algorithm>

namespace Pack {

namespace {

/// An unquoted word is a number only when nothing of how it was written gets lost: 1.50 and 001122 stay texts,
/// which fields for numbers read just as well.
Json ReadWord(const std::string& word) {
    if (word.empty() || word == "~" || word == "null") return nullptr;
    if (word == "true") return true;
    if (word == "false") return false;
    if (word.find_first_not_of("0123456789.-") == word.npos) {
        // Parsing without exceptions gives a discarded value for a word like 1.2.3, which is no
        // number. 1.50 does parse, but is written back as 1.5 and so differs.
        Json number = Json::parse(word, nullptr, false);
        if (number.is_number() && number.dump() == word) return number;
    }
    return word;
}

Node Convert(const YAML::Node& from, const std::string& file, Faults& faults) {
    Place place{&file, from.Mark().line + 1};
    switch (from.Type()) {
        case YAML::NodeType::Scalar:
            // yaml-cpp gives quoted scalars the tag "!", so a quoted 12 stays text while a bare
            // one goes through ReadWord.
            return Node::Of(from.Tag() == "!" ? Json(from.Scalar()) : ReadWord(from.Scalar()), place);
        case YAML::NodeType::Sequence: {
            Node list(Node::Kind::List, place);
            for (auto& item : from) list.items.push_back(Convert(item, file, faults));
            return list;
        }
        case YAML::NodeType::Map: {
            Node map(Node::Kind::Map, place);
            for (auto& member : from) {
                Place at{&file, member.first.Mark().line + 1};
                auto name = member.first.IsScalar() ? member.first.Scalar() : "";
                if (name.empty()) faults.Add(at, "a name was expected before the colon");
                if (map.Find(name)) faults.Add(at, name + " stands here twice");
                map.members.emplace_back(name, Convert(member.second, file, faults));
                map.members.back().second.place = at;
            }
            return map;
        }
        default: return Node(Node::Kind::Nothing, place);
    }
}

}

Node Node::Of(Json value, Place place) {
    Node node(value.is_null() ? Kind::Nothing : Kind::Value, place);
    node.value = std::move(value);
    return node;
}

Node Node::OfTree(const Json& value, Place place) {
    if (!value.is_structured()) return Of(value, place);
    Node node(value.is_array() ? Kind::List : Kind::Map, place);
    for (auto& [name, item] : value.items()) {
        if (value.is_array()) node.items.push_back(OfTree(item, place));
        else node.members.emplace_back(name, OfTree(item, place));
    }
    return node;
}

std::string Node::Text() const { return value.is_string() ? value.get<std::string>() : value.is_null() ? "" : value.dump(); }

const Node* Node::Find(std::string_view member) const {
    for (auto& [name, node] : members)
        if (name == member) return &node;
    return nullptr;
}

Node& Node::Member(const std::string& name, Place at) {
    if (auto* found = Find(name)) return const_cast<Node&>(*found);
    members.emplace_back(name, Node(Kind::Nothing, at));
    return members.back().second;
}

void Node::Merge(const Node& over) {
    // Numbers name the items of a list.
    if (kind == Kind::List && over.kind == Kind::Map) {
        // At most four digits keep stoul from overflowing, and the index must exist already: items
        // can be changed this way, not added.
        auto known = [&](auto& member) {
            auto& word = member.first;
            return !word.empty() && std::ranges::all_of(word, [](char c) { return c >= '0' && c <= '9'; }) && word.size() < 5 &&
                   std::stoul(word) < items.size();
        };
        // Over [a, b, c], {1: x} gives [a, x, c], while {3: x} replaces the whole list. An empty
        // map passes and changes nothing.
        if (std::ranges::all_of(over.members, known)) {
            for (auto& [word, node] : over.members) items[std::stoul(word)].Merge(node);
            return;
        }
    }
    if (kind != Kind::Map || over.kind != Kind::Map) {
        *this = over;
        return;
    }
    // A new member starts as Nothing, and merging into Nothing copies the other node whole.
    for (auto& [name, node] : over.members) Member(name, node.place).Merge(node);
}

Json Node::ToJson() const {
    if (kind == Kind::Value) return value;
    Json out;
    if (kind == Kind::List) {
        out = Json::array();
        for (auto& item : items) out.push_back(item.ToJson());
    }
    if (kind == Kind::Map) {
        out = Json::object();
        for (auto& [name, node] : members) out[name] = node.ToJson();
    }
    return out;
}

void Node::Write(Json& into, Places& places) const {
    // Remember takes addresses, so the whole value must lie in its final spot first.
    into = ToJson();
    Remember(into, places);
}

void Node::Remember(const Json& written, Places& places) const {
    places[&written] = place;
    for (std::size_t i = 0; i < items.size(); ++i) items[i].Remember(written[i], places);
    for (auto& [name, node] : members) node.Remember(written.at(name), places);
}

Node ReadYaml(const std::string& text, const std::string& file, Faults& faults) {
    try {
        return Convert(YAML::Load(text), file, faults);
    } catch (const YAML::Exception& error) {
        faults.Add({&file, error.mark.line + 1}, error.msg);
        return {};
    }
}

}
