#pragma once
#include <string>
#include <unordered_map>
#include <utility>
#include <vector>

#include "engine/describe/Kind.h"
#include "tools/pack/Faults.h"

namespace Pack {

using Engine::Json;

/// A piece of a content file that knows where it stands.
class Node {
public:
    enum class Kind { Nothing, Value, List, Map };

    Node() = default;
    Node(Kind k, Place p) : kind(k), place(p) {}
    static Node Of(Json value, Place place);
    /// The same for a value with values inside.
    static Node OfTree(const Json& value, Place place);

    Kind kind = Kind::Nothing;
    Place place;
    Json value;
    std::vector<Node> items;
    std::vector<std::pair<std::string, Node>> members;

    bool IsMap() const { return kind == Kind::Map; }
    bool IsList() const { return kind == Kind::List; }
    bool IsText() const { return kind == Kind::Value && value.is_string(); }
    /// A single value as text, as it was written.
    std::string Text() const;
    const Node* Find(std::string_view member) const;
    Node& Member(const std::string& name, Place at);

    /// Lays another one over this: members are merged at every depth, all else is replaced.
    void Merge(const Node& over);

    using Places = std::unordered_map<const Json*, Place>;
    /// The values alone, and where each stood by its address; the result must not be changed or moved after.
    void Write(Json& into, Places& places) const;
    Json ToJson() const;

private:
    void Remember(const Json& written, Places& places) const;
};

/// Reads a YAML file; what can't be read becomes a fault.
Node ReadYaml(const std::string& text, const std::string& file, Faults& faults);

}
