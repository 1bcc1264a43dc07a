/*
 * Works out where the objects of the interface stand, walking a tree of things from the top down.
 * Settle decides which of them get a rectangle, SetRectangle has RectangleFields turn the words
 * under `at:` into anchors, pivot, position and size, and the result becomes the Rectangle part of
 * the thing. The variants in `turned` that have an `at:` of their own go through the same sums. A
 * wrong word is added to the faults and a default takes its place, so one run can report several
 * mistakes.
 */
#include "tools/pack/Poses.h"

#include "engine/ui/Text.h"

namespace Pack {

using namespace Engine;

namespace {

/// The part of the parent, from 0 to 1, that an anchor word ties each side to: left, bottom, right, top.
const std::vector<std::pair<std::string, Vec4>> anchors = {
    {"centre", {0.5f, 0.5f, 0.5f, 0.5f}}, {"left", {0, 0.5f, 0, 0.5f}},  {"right", {1, 0.5f, 1, 0.5f}},
    {"top", {0.5f, 1, 0.5f, 1}},          {"bottom", {0.5f, 0, 0.5f, 0}}, {"top-left", {0, 1, 0, 1}},
    {"top-right", {1, 1, 1, 1}},          {"bottom-left", {0, 0, 0, 0}},  {"bottom-right", {1, 0, 1, 0}},
    {"stretch", {0, 0, 1, 1}},            {"stretch-top", {0, 1, 1, 1}},  {"stretch-bottom", {0, 0, 1, 0}},
    {"stretch-left", {0, 0, 0, 1}},       {"stretch-right", {1, 0, 1, 1}}, {"stretch-middle", {0, 0.5f, 1, 0.5f}},
    {"stretch-centre", {0.5f, 0, 0.5f, 1}},
};
// Other words under `at:` are reported. `turn` and `scale` are listed because they may stand there
// too, though the object takes them and not the rectangle.
const std::vector<std::string> words = {"anchor", "offset", "size", "width", "height",
                                        "margin", "pivot",  "turn", "scale"};

const Type& RectangleType() { return *Type::Of(typeid(Rectangle)); }

/// What a component means for the place of its object.
struct Role {
    bool needsRectangle = false, placesChildren = false, knowsItsSize = false;
};

// Adds the component to an empty trial object and looks at what is there afterwards, so one that
// brings a Rectangle along counts as needing it. This is done once for each type; a map does not
// move its entries, so the reference stays valid.
const Role& RoleOf(const Type& type) {
    static std::map<const Type*, Role> known;
    auto [found, isNew] = known.emplace(&type, Role());
    if (isNew) {
        auto object = SceneObject::Make("");
        object->Add(type);
        auto& role = found->second;
        role.needsRectangle = bool(object->Find<Rectangle>());
        role.placesChildren = bool(object->Find<ILayoutGroup>());
        role.knowsItsSize = role.placesChildren || object->Find<Text>() || object->Find<LayoutElement>();
    }
    return found->second;
}

template <class Flag>
bool HasPart(const Thing& thing, Flag flag) {
    return std::any_of(thing.parts.begin(), thing.parts.end(), [&](auto& part) { return RoleOf(*part.type).*flag; });
}

// A missing word gives `otherwise`; a value that can't be read is reported at its place instead of
// ending the work.
template <class T>
T Read(const Node& at, const char* word, T otherwise, Faults& faults) {
    auto* node = at.Find(word);
    if (!node) return otherwise;
    try {
        KindOf<T>().Read(node->ToJson(), &otherwise, Reader());
    } catch (const ReadError& error) {
        faults.Add(node->place, std::string(word) + ": " + error.what());
    }
    return otherwise;
}

// A list gives the four sides directly. No word or an unknown one gives the first row of the
// table, so `centre` has to stay first.
Vec4 ReadAnchor(const Node& at, Faults& faults) {
    auto* node = at.Find("anchor");
    if (!node) return anchors[0].second;
    if (node->IsList()) return Read(at, "anchor", Vec4(0.5f), faults);
    std::vector<std::string> right;
    for (auto& [word, sides] : anchors) {
        if (word == node->Text()) return sides;
        right.push_back(word);
    }
    faults.Add(node->place, "there is no anchor " + node->Text() + Suggest(node->Text(), right));
    return anchors[0].second;
}

/// In a row, column or grid an object asks for the size that it was given, unless its content decides.
void AskForSize(Thing& thing, Vec2 size) {
    auto& at = thing.at;
    if (HasPart(thing, &Role::knowsItsSize)) return;
    Json fields = Json::object();
    // Only what was written is asked for: `width: 80` alone fixes the width at 80 and says nothing
    // of the height, rather than asking for the default of 100.
    if (at.Find("size") || at.Find("width")) fields["minWidth"] = fields["preferredWidth"] = size.x;
    if (at.Find("size") || at.Find("height")) fields["minHeight"] = fields["preferredHeight"] = size.y;
    if (!fields.empty()) thing.parts.push_back({Type::Of(typeid(LayoutElement)), Node::OfTree(fields, at.place)});
}

// The single words win over `size`: `size: [200, 50]` with `width: 80` gives 80 by 50.
Vec2 ReadSize(const Node& at, Faults& faults) {
    Vec2 size = Read(at, "size", Vec2(100), faults);
    return {Read(at, "width", size.x, faults), Read(at, "height", size.y, faults)};
}

/// The fields of a rectangle that stands so.
Node RectangleFields(const Node& at, Faults& faults) {
    for (auto& [word, node] : at.members)
        if (std::find(words.begin(), words.end(), word) == words.end())
            faults.Add(node.place, "at: rectangles have no " + word + Suggest(word, words));

    Vec4 sides = ReadAnchor(at, faults);
    Vec2 low(sides.x, sides.y), high(sides.z, sides.w);
    Vec2 size = ReadSize(at, faults), offset = Read(at, "offset", Vec2(0), faults);
    // One number is the margin of all four sides; a list goes left, bottom, right, top, like the
    // anchors.
    auto* all = at.Find("margin");
    Vec4 margin = all && !all->IsList() ? Vec4(Read(at, "margin", 0.0f, faults)) : Read(at, "margin", Vec4(0), faults);
    // Unless told, it turns and grows about the point that it hangs on.
    Vec2 hook = (low + high) * 0.5f, pivot = Read(at, "pivot", hook, faults);

    Vec2 position, delta;
    for (int axis = 0; axis < 2; ++axis) {
        float before = margin[axis], after = margin[axis + 2];
        if (low[axis] != high[axis]) {
            // Stretched along this axis, it ignores its size: the delta is what it lacks of the
            // span between the anchors. Margins of 10 before and 30 after with the pivot at 0.5
            // give a delta of -40 and a position of 10 - 20 = -10.
            delta[axis] = -before - after;
            position[axis] = offset[axis] + before + delta[axis] * pivot[axis];
        } else {
            // A margin keeps it off the edge that it hangs on.
            float inwards = hook[axis] == 0 ? before : hook[axis] == 1 ? -after : 0;
            // The last term makes up for a pivot away from the hook, so the edge stays put. At the
            // right edge with a margin of 20 and a width of 100, pivot 1 gives -20 and pivot 0.5
            // gives -20 - 50 = -70.
            delta[axis] = size[axis];
            position[axis] = offset[axis] + inwards + (pivot[axis] - hook[axis]) * size[axis];
        }
    }
    Node fields(Node::Kind::Map, at.place);
    auto set = [&](const char* name, Vec2 value) {
        fields.members.emplace_back(name, Node::OfTree(KindOf<Vec2>().Write(&value, {}), at.place));
    };
    set("anchorMin", low);
    set("anchorMax", high);
    set("pivot", pivot);
    set("anchoredPosition", position);
    set("sizeDelta", delta);
    return fields;
}

/// Leaves of `at:` what a rectangle does not take: that is for the object itself.
void KeepTurnAndScale(Node& at) {
    std::erase_if(at.members, [](auto& member) { return member.first != "turn" && member.first != "scale"; });
    for (auto& [word, node] : at.members)
        if (word == "turn" && !node.IsList()) {
            // A single number turns about the third axis: `turn: 30` becomes [0, 0, 30].
            Node turn(Node::Kind::List, node.place);
            turn.items = {Node::Of(0, node.place), Node::Of(0, node.place), node};
            node = turn;
        }
}

void SetRectangle(Thing& thing, bool inGroup, Faults& faults) {
    auto& at = thing.at;
    if (inGroup) AskForSize(thing, ReadSize(at, faults));
    Node fields = RectangleFields(at, faults);
    for (auto& [word, changes] : thing.turned)
        if (auto* other = changes.Find("at")) {
            // The variant's words are laid over the object's own and everything is worked out
            // anew, so a variant that only changes `margin` keeps the anchor.
            Node turned = at;
            if (!turned.IsMap()) turned = Node(Node::Kind::Map, other->place);
            turned.Merge(*other);
            // A copy, because `other` points into the members that the next lines change.
            Node rest = *other;
            KeepTurnAndScale(rest);
            std::erase_if(changes.members, [](auto& member) { return member.first == "at"; });
            changes.Member("Rectangle", rest.place).Merge(RectangleFields(turned, faults));
            if (!rest.members.empty()) changes.Member("at", rest.place) = rest;
        }

    // Fields written out under a Rectangle are merged over the ones worked out here.
    auto own = std::find_if(thing.parts.begin(), thing.parts.end(), [](auto& part) { return part.type == &RectangleType(); });
    if (own != thing.parts.end()) {
        fields.Merge(own->fields);
        thing.parts.erase(own);
    }
    thing.parts.insert(thing.parts.begin(), {&RectangleType(), std::move(fields)});

    // Only now, since the sums above, also those for the variants, need the whole `at:`.
    KeepTurnAndScale(at);
}

void Settle(Thing& thing, const Thing* parent, bool belowRectangle, Faults& faults) {
    // `position` takes an object out of the interface although its parent is in it, and its
    // children with it, unless they qualify by themselves.
    bool isRectangle = (belowRectangle && !thing.at.Find("position")) || thing.at.Find("anchor") || thing.at.Find("offset") ||
                       thing.at.Find("margin") || HasPart(thing, &Role::needsRectangle);
    if (isRectangle) SetRectangle(thing, parent && HasPart(*parent, &Role::placesChildren), faults);
    for (auto& child : thing.children) Settle(child, &thing, isRectangle, faults);
}

}

void PlaceRectangles(Thing& thing, Faults& faults) { Settle(thing, nullptr, false, faults); }

}
