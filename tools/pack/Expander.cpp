/*
 * Turns the descriptions in content into finished trees of objects. Expand begins one object, as a
 * copy of its template with the description laid over it, and then multiplies it by `each` or
 * `repeat`. Lay hands the words of a description on to the functions for components, poses,
 * children and options. Paths from `set` and options go through Assign, which wraps the value in
 * maps and lays it on the object found, so nested changes take the same way as direct ones. Faults
 * are gathered while the work goes on.
 */
#include "tools/pack/Expander.h"

#include <cmath>

namespace Pack {

using Engine::Type;

namespace {

/// What every object understands, beside its components and the words of its template.
const std::vector<std::string> words = {"name", "use",  "at",       "tag",  "layer",  "active", "set",
                                        "each", "slot", "children", "repeat", "options",
                                        "portrait", "landscape"};

// A component is told from a word by its capital alone, so options must begin with a small letter.
bool IsClassName(const std::string& name) { return !name.empty() && std::isupper(static_cast<unsigned char>(name[0])); }

/// The first that fits, the thing itself included, depth first.
template <class Fits>
Thing* Search(Thing& thing, const Fits& fits) {
    if (fits(thing)) return &thing;
    for (auto& child : thing.children)
        if (auto* found = Search(child, fits)) return found;
    return nullptr;
}

/// An object by name or by a path of names. One that is called so is meant before one whose template is.
Thing* FindThing(Thing& thing, const std::string& path) {
    auto slash = path.find('/');
    auto first = path.substr(0, slash);
    // The thing itself is left out of both searches, so an object inside wins over one around it
    // of the same name; it is taken only when nothing inside fits.
    auto* found = Search(thing, [&](Thing& one) { return &one != &thing && one.name == first; });
    if (!found) found = Search(thing, [&](Thing& one) { return &one != &thing && one.IsCalled(first); });
    if (!found && thing.IsCalled(first)) found = &thing;
    // Only the first name is sought at any depth; each further one must be a direct child of the
    // last. In "Panel/Row/Label" the slashes are at 5 and 9, so the step from 6 is "Row". A
    // missing step ends the loop with null.
    while (found && slash != path.npos) {
        auto start = slash + 1;
        slash = path.find('/', start);
        auto step = path.substr(start, slash == path.npos ? slash : slash - start);
        auto& children = found->children;
        auto child = std::find_if(children.begin(), children.end(), [&](auto& c) { return c.name == step; });
        if (child == children.end())
            child = std::find_if(children.begin(), children.end(), [&](auto& c) { return c.IsCalled(step); });
        found = child == children.end() ? nullptr : &*child;
    }
    return found;
}

/// When a name means several objects inside, none of which is called so, but all by their templates: what they are called.
std::vector<std::string> Rivals(Thing& thing, const std::string& path) {
    std::vector<std::string> rivals;
    auto name = path.substr(0, path.find('/'));
    // An object whose present name fits ends the search, as it is the one meant. Others fit by a
    // former name: two uses of Button, named Yes and No, give both for "Button".
    bool isOwn = Search(thing, [&](Thing& one) {
        if (&one == &thing || !one.IsCalled(name)) return false;
        rivals.push_back(one.name);
        return one.name == name;
    });
    return isOwn || rivals.size() < 2 ? std::vector<std::string>() : rivals;
}

Thing::Part* FindPart(Thing& thing, const Type& type, int number) {
    for (auto& part : thing.parts)
        if (part.type == &type && number-- == 0) return &part;
    return nullptr;
}

/// The first component whose class is called so.
Thing::Part* NamedPart(Thing& thing, const std::string& name) {
    auto found = std::find_if(thing.parts.begin(), thing.parts.end(), [&](auto& part) { return part.type->name == name; });
    return found == thing.parts.end() ? nullptr : &*found;
}

/// The steps of a path such as "Panel/Label.Text.text".
std::vector<std::string> Steps(const std::string& path) {
    std::vector<std::string> steps;
    // The loop includes the size itself, so even an empty path gives one step and callers may take
    // the first unasked. The example gives "Panel/Label", "Text" and "text".
    for (std::size_t start = 0; start <= path.size();) {
        auto end = std::min(path.find('.', start), path.size());
        steps.push_back(path.substr(start, end - start));
        start = end + 1;
    }
    return steps;
}

/// What the first step of a path means: a component of the thing itself, an object by name, or else the first one
/// that has such a component.
struct Target {
    // Null when nothing fits. With `byName` the first step is used up by finding the object;
    // otherwise it names a component and is still part of what must be laid.
    Thing* thing;
    bool byName;
};
Target FindTarget(Thing& thing, const std::string& step) {
    if (NamedPart(thing, step)) return {&thing, false};
    if (auto* found = FindThing(thing, step)) return {found, true};
    return {Search(thing, [&](Thing& one) { return NamedPart(one, step) != nullptr; }), false};
}

std::vector<std::string> NamesIn(Thing& thing) {
    std::vector<std::string> names;
    Search(thing, [&](Thing& one) {
        names.push_back(one.name);
        for (auto& part : one.parts) names.push_back(part.type->name);
        return false;
    });
    return names;
}

std::vector<float> Numbers(const Node& node) {
    std::vector<float> numbers;
    auto add = [&](const Node& item) {
        float number = 0;
        Engine::KindOf<float>().Read(item.value, &number, Engine::Reader());
        numbers.push_back(number);
    };
    if (node.IsList()) std::for_each(node.items.begin(), node.items.end(), add);
    else add(node);
    return numbers;
}

/// `at:` with all its words: a single anchor or place may stand for itself.
Node FullPose(const Node& at) {
    if (at.IsMap()) return at;
    Node full(Node::Kind::Map, at.place);
    // `top` becomes {anchor: top}, [3, 4] becomes {offset: [3, 4]}, and a list of any other length
    // a position. As a map each can be merged with a pose that is there already.
    full.members.emplace_back(!at.IsList() ? "anchor" : at.items.size() == 2 ? "offset" : "position", at);
    return full;
}

Node ListOf(const std::vector<float>& numbers, Place place) {
    return Node::OfTree(Engine::KindOf<std::vector<float>>().Write(&numbers, {}), place);
}

}

bool Thing::IsCalled(std::string_view wanted) const {
    return name == wanted || std::find(formerNames.begin(), formerNames.end(), wanted) != formerNames.end();
}

const Thing* Expander::Template(const Declared& declared) {
    // Templates are kept by the address of their declaration, so declarations must not move while
    // this expander is used. The pointers returned stay good, since a std::map doesn't move its
    // elements.
    if (auto made = _templates.find(&declared); made != _templates.end()) return &made->second;
    // Begin comes back here for the template that this one uses. A declaration still on the list
    // leads back to itself; null ends the circle.
    if (std::find(_underWay.begin(), _underWay.end(), &declared) != _underWay.end()) {
        _faults.Add(declared.node.place, declared.name + " uses itself");
        return nullptr;
    }
    _underWay.push_back(&declared);
    Thing thing = Begin(declared.node);
    // A template is called after its declaration unless it says otherwise. When RedButton uses
    // Button, the name Button becomes a former one, so references to it still find the object.
    if (!declared.node.Find("name") && thing.name != declared.name) {
        thing.formerNames.push_back(thing.name);
        thing.name = declared.name;
    }
    // Only now is everything inside that an option may lead to.
    CheckOptions(thing);
    _underWay.pop_back();
    return &(_templates[&declared] = std::move(thing));
}

std::vector<Thing> Expander::Expand(const Node& description) {
    if (!description.IsMap()) {
        _faults.Add(description.place, "expected an object, such as '- name: Ball'");
        return {};
    }
    Thing first = Begin(description);
    std::vector<Thing> all;
    auto *each = description.Find("each"), *repeat = description.Find("repeat");
    // The fault doesn't stop the work: `each` is asked first below and wins.
    if (each && repeat) _faults.Add(repeat->place, "either each: or repeat:, not both");
    if (each && !each->IsList()) {
        _faults.Add(each->place, "each: expected a list of places or changes, such as [[0, 0, 1], [2, 0, 3]]");
    } else if (each) {
        // A map lays changes over the copy, anything else is a pose: [2, 0, 3] sets the position.
        for (auto& changes : each->items) {
            Thing one = first;
            if (changes.IsMap()) Change(one, changes);
            else LayPose(one, changes);
            all.push_back(std::move(one));
        }
    } else if (repeat) {
        all = Repeat(first, *repeat);
    } else {
        all.push_back(std::move(first));
    }
    return all;
}

Thing Expander::Begin(const Node& description) {
    Thing thing;
    // Stands for no name yet; Lay doesn't keep it among the former names.
    thing.name = "Object";
    if (auto* use = description.Find("use")) {
        auto folder = _sources.FolderOf(use->place);
        if (auto* found = _sources.Find(use->Text(), folder, "template")) {
            // A copy, so that what is laid over it never reaches the kept template. Without a base
            // the plain object still takes the description, and its faults are found too.
            if (auto* base = Template(*found)) thing = *base;
        } else {
            _faults.Add(use->place, "there is no template " + use->Text() +
                                        Suggest(use->Text(), _sources.Names("template", folder)));
        }
    }
    // After the copy, which brought the place of the template.
    thing.place = description.place;
    Lay(thing, description);
    return thing;
}

void Expander::Lay(Thing& thing, const Node& over) {
    // An empty description changes nothing and is no fault.
    if (!over.IsMap()) {
        if (over.kind != Node::Kind::Nothing) _faults.Add(over.place, "expected what is to change about " + thing.name);
        return;
    }
    // The children of the used template's user go to its slot, before it may name one of its own.
    if (auto* children = over.Find("children")) AddChildren(thing, *children);
    // Words are laid in the order in which they are written, so a `set` or `slot` sees the
    // components and names laid before it, not those that follow.
    for (auto& [word, node] : over.members) {
        if (IsClassName(word)) {
            if (auto* type = FindComponent(thing, word, node.place)) {
                // A list is for several components of one class: its second item goes to the
                // second of them, and those missing are added.
                if (!node.IsList()) LayPart(thing, *type, node);
                for (int i = 0; i < int(node.items.size()); ++i) LayPart(thing, *type, node.items[i], i);
            }
        } else if (word == "name") {
            if (thing.name != "Object") thing.formerNames.push_back(thing.name);
            thing.name = Word(word, node);
        } else if (word == "at") {
            LayPose(thing, node);
        } else if (word == "portrait" || word == "landscape") {
            if (!node.IsMap()) _faults.Add(node.place, word + ": expected what differs, such as {at: top}");
            for (auto& [name, value] : node.members) LayTurned(thing, word, name, value);
        } else if (word == "tag") {
            thing.tag = Word(word, node);
        } else if (word == "layer") {
            thing.layer = Word(word, node);
        } else if (word == "active") {
            if (!node.value.is_boolean()) _faults.Add(node.place, "active: expected true or false");
            else thing.active = node.value;
        } else if (word == "slot") {
            thing.slot = Word(word, node);
            if (!FindThing(thing, thing.slot))
                _faults.Add(node.place, "slot: there is no object " + thing.slot + Suggest(thing.slot, NamesIn(thing)));
        } else if (word == "set") {
            if (!node.IsMap()) _faults.Add(node.place, "set: expected what to change inside, such as {Label.Text.size: 40}");
            for (auto& [path, value] : node.members) Assign(thing, path, value);
        } else if (word == "options") {
            if (!node.IsMap()) _faults.Add(node.place, "options: expected words with what they set, such as {text: Label.Text.text}");
            for (auto& [option, targets] : node.members) {
                // An option declared again replaces the one from the template instead of standing
                // behind it, where SetOption, which takes the first, would not reach it.
                std::erase_if(thing.options, [&, &name = option](auto& known) { return known.first == name; });
                thing.options.emplace_back(option, targets);
            }
        } else if (std::find(words.begin(), words.end(), word) == words.end()) {
            // Words in the list without a branch above, such as `use` and `each`, are read by
            // Begin and Expand and pass silently. Whatever is left must be an option.
            SetOption(thing, word, node);
        }
    }
}

void Expander::LayTurned(Thing& thing, const std::string& way, const std::string& word, const Node& value) {
    if (IsClassName(word) || word == "at" || word == "active") {
        auto& turned = thing.turned[way];
        if (!turned.IsMap()) turned = Node(Node::Kind::Map, value.place);
        turned.Member(word, value.place).Merge(word == "at" ? FullPose(value) : value);
        return;
    }
    // `set` and options may lead to an object inside, and Assign must know there that the value
    // holds for one way only. The member carries this through SetOption.
    auto outer = std::exchange(_way, way);
    if (word == "set")
        for (auto& [path, inner] : value.members) Assign(thing, path, inner);
    else SetOption(thing, word, value);
    _way = outer;
}

std::string Expander::Word(const std::string& name, const Node& node) {
    if (node.kind != Node::Kind::Value) _faults.Add(node.place, name + ": expected a single word");
    return node.Text();
}

/// Options that lead nowhere are found here, not by the first who uses them.
void Expander::CheckOptions(Thing& thing) {
    for (auto& [word, known] : thing.options) {
        auto check = [&, &word = word](const std::string& path, const Place& place) {
            auto first = Steps(path)[0];
            if (!FindTarget(thing, first).thing)
                _faults.Add(place, "the option " + word + ": there is no " + first + " inside" + Suggest(first, NamesIn(thing)));
        };
        auto checkTarget = [&](const Node& target) {
            if (!target.IsMap()) check(target.Text(), target.place);
            for (auto& [path, fixed] : target.members) check(path, fixed.place);
        };
        if (known.IsList()) std::for_each(known.items.begin(), known.items.end(), checkTarget);
        else checkTarget(known);
    }
}

void Expander::SetOption(Thing& thing, const std::string& word, const Node& value) {
    for (auto& [option, known] : thing.options) {
        if (option != word) continue;
        // A copy, because Assign may come back to Lay for this same thing and change its options
        // during the loop.
        Node targets = known;
        if (!targets.IsList()) targets.items = {known};
        // An option can lead to another, or round to itself. Up to 21 calls may be nested; the
        // next one returns before the counter is raised, so it stays balanced.
        if (_optionDepth > 20) return _faults.Add(known.place, "the option " + word + " sets itself");
        ++_optionDepth;
        for (auto& target : targets.items) {
            // A bare path gets the user's value. A map sets its own values whatever the user
            // wrote: {Label.active: true} makes Label active for `text: Play` too.
            if (!target.IsMap()) Assign(thing, target.Text(), value);
            for (auto& [path, fixed] : target.members) Assign(thing, path, fixed);
        }
        --_optionDepth;
        return;
    }
    auto right = words;
    for (auto& [option, targets] : thing.options) right.push_back(option);
    _faults.Add(value.place, thing.name + " does not know the word '" + word + "'" + Suggest(word, right));
}

void Expander::AddChildren(Thing& thing, const Node& list) {
    Thing* parent = thing.slot.empty() ? &thing : FindThing(thing, thing.slot);
    if (!parent) parent = &thing;
    if (!list.IsList()) return _faults.Add(list.place, "expected a list of children");
    for (auto& description : list.items)
        for (auto& child : Expand(description)) parent->children.push_back(std::move(child));
}

const Type* Expander::FindComponent(Thing& thing, const std::string& name, const Place& place) {
    // What a template brings is meant before a class of the folder that uses it.
    if (auto* part = NamedPart(thing, name)) return part->type;
    auto folder = _sources.GameOf(_sources.FolderOf(place));
    auto* type = _classes.Find(name, folder);
    if (type && type->make) return type;
    std::vector<std::string> right;
    for (auto* known : _classes.SeenFrom(folder))
        if (known->make) right.push_back(known->name);
    _faults.Add(place, "there is no component " + name + Suggest(name, right));
    return nullptr;
}

void Expander::LayPart(Thing& thing, const Type& type, const Node& fields, int number) {
    auto* part = FindPart(thing, type, number);
    // Lay counts up from 0, so a missing number is always the next one, and adding at the end
    // gives it the right number.
    if (!part) {
        thing.parts.push_back({&type, Node(Node::Kind::Map, fields.place)});
        part = &thing.parts.back();
    }
    if (fields.kind == Node::Kind::Nothing) return;
    if (!fields.IsMap()) return _faults.Add(fields.place, "expected the fields of " + type.name);
    for (auto& [name, value] : fields.members) {
        if (name == "on" && !type.FindField(name)) {
            if (!value.value.is_boolean()) _faults.Add(value.place, "on: expected true or false");
            part->on = value.value != false;
        } else part->fields.Member(name, value.place).Merge(value);
    }
}

void Expander::Assign(Thing& thing, const std::string& path, const Node& value) {
    auto steps = Steps(path);
    auto [target, byName] = FindTarget(thing, steps[0]);
    if (!target)
        return _faults.Add(value.place, thing.name + " has no " + steps[0] + " inside" + Suggest(steps[0], NamesIn(thing)));
    // Several rivals are a fault, but the first object found is changed all the same.
    if (auto rivals = byName ? Rivals(thing, steps[0]) : std::vector<std::string>(); !rivals.empty())
        _faults.Add(value.place, steps[0] + " could be " + rivals[0] + " or " + rivals[1] + " inside " + thing.name +
                                     ": say which by its own name");
    // The rest of the path becomes members around the value.
    Node over = value;
    auto wrap = [&](const std::string& word) {
        Node around(Node::Kind::Map, value.place);
        around.members.emplace_back(word, std::move(over));
        over = std::move(around);
    };
    // Wrapped from the last step outwards. "Label.Text.size" with 40 gives {size: 40}, then {Text:
    // {size: 40}}, and Label is left off because it was found by name. For "Text.size" the
    // component's name stays in.
    for (; steps.size() > std::size_t(byName); steps.pop_back()) wrap(steps.back());
    if (!_way.empty()) wrap(_way);
    // Emptied during the change: the way is now written in the node, and paths assigned further in
    // would be wrapped in it again.
    auto way = std::exchange(_way, "");
    Change(*target, over);
    _way = way;
}

void Expander::Change(Thing& thing, const Node& changes) {
    // The faults are told here because Lay passes over these words in silence.
    for (auto* word : {"use", "each", "repeat"})
        if (auto* node = changes.Find(word))
            _faults.Add(node->place, std::string(word) + ": an object that is there already can't become another; add a child");
    Lay(thing, changes);
}

// Poses

void Expander::LayPose(Thing& thing, const Node& at) {
    Node full = FullPose(at);
    if (!thing.at.IsMap()) thing.at = Node(Node::Kind::Map, at.place);
    thing.at.Merge(full);
}

std::vector<Thing> Expander::Repeat(const Thing& thing, const Node& how) {
    std::vector<Thing> all;
    for (auto& [word, value] : how.members)
        if (static const std::vector<std::string> known = {"times", "step", "circle", "turn"};
            std::find(known.begin(), known.end(), word) == known.end())
            _faults.Add(value.place, "repeat: there is no " + word + Suggest(word, known));
    auto* times = how.Find("times");
    auto *step = how.Find("step"), *circle = how.Find("circle"), *turn = how.Find("turn");
    if (!times || !times->value.is_number_integer() || (!step && !circle && !turn)) {
        _faults.Add(how.place, "repeat: expected {times: 5, step: [1, 0, 0]} or {times: 8, circle: 2}");
        return all;
    }
    // Adds to what the copy has already, so the steps, the circle and the turns build on the
    // described pose and on each other.
    auto add = [&](Thing& one, const char* member, std::vector<float> change) {
        auto& node = one.at.Member(member, how.place);
        if (node.kind != Node::Kind::Nothing) {
            auto from = Numbers(node);
            // A single number is a turn around y: 90 with a change of {0, 45, 0} becomes {0, 135,
            // 0}.
            if (from.size() == 1 && change.size() == 3) from = {0, from[0], 0};
            for (std::size_t i = 0; i < std::min(from.size(), change.size()); ++i) change[i] += from[i];
        }
        node = ListOf(change, how.place);
    };
    if (times->value < 1 || times->value > 10000) _faults.Add(times->place, "times: expected 1 to 10000");
    else try {
        for (int i = 0, count = times->value; i < count; ++i) {
            all.push_back(thing);
            auto& one = all.back();
            if (!one.at.IsMap()) one.at = Node(Node::Kind::Map, how.place);
            if (step) {
                auto way = Numbers(*step);
                // Copy 0 stays where it is: five times [1, 0, 0] stand at 0 to 4 along x.
                for (float& part : way) part *= float(i);
                add(one, way.size() == 2 ? "offset" : "position", way);
            }
            if (circle) {
                // Spread evenly from the positive z axis. For eight on radius 2, copy 2 is at 90
                // degrees, x 2 and z 0, and is turned by those 90 degrees too.
                float angle = 360.0f * float(i) / float(count), radians = angle * 3.14159265f / 180;
                float radius = Numbers(*circle).at(0);
                add(one, "position", {radius * std::sin(radians), 0, radius * std::cos(radians)});
                add(one, "turn", {0, angle, 0});
            }
            if (turn) {
                auto way = Numbers(*turn);
                if (way.size() == 1) way = {0, way[0], 0};
                for (float& part : way) part *= float(i);
                add(one, "turn", way);
            }
        }
    } catch (const Engine::ReadError& error) {
        // Copies made before the fault stay in the list.
        _faults.Add(how.place, std::string("repeat: ") + error.what());
    }
    return all;
}

}
