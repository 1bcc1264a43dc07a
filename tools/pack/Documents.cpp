/*
 * Turns declared scenes, templates, data and media into the things of a Parcel, checking them by
 * filling real objects and assets with their fields. Pack chooses the path by kind: scenes and
 * templates are expanded, have their rectangles placed and go through PackObjects, data goes
 * through PackData, and other kinds go to the media maker. Both of these paths read fields with a
 * CheckingReader, which resolves short names, notes which bundles and texts are needed, and gives
 * the fields back with full names. A Tree must hold the objects and their components before fields
 * are read, because a field may refer to an object that comes later. Many faults are collected so
 * that packing goes on and one run can report several.
 */
#include "tools/pack/Documents.h"

#include "engine/animation/StateMachine.h"
#include "engine/content/Library.h"
#include "engine/content/ObjectBuilder.h"
#include "engine/describe/IChecked.h"
#include "engine/describe/INeedsTexts.h"
#include "engine/describe/KnownChoices.h"
#include "engine/network/NetworkView.h"
#include "engine/random/Digest.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/ScreenTurn.h"
#include "tools/pack/Poses.h"

namespace Pack {

using namespace Engine;

namespace {

/// Finds what only shows when all of an asset has been read, such as transitions that lead nowhere.
void CheckWhole(const Asset& asset) {
    // Needs an asset whose fields have all been read. It throws at the first fault, so callers
    // decide whether that ends the reading or is noted.
    if (auto* checked = dynamic_cast<const IChecked*>(&asset))
        if (auto fault = checked->FindFault(); !fault.empty()) throw ReadError(fault);
    auto* machine = dynamic_cast<const StateMachine*>(&asset);
    if (!machine) return;
    for (auto& layer : machine->layers) {
        std::vector<std::string> names;
        // A state can be named alone or with its layer: state Run in layer Base gives "Run" and
        // "Base.Run". The list starts afresh for each layer, so a transition into another layer's
        // state is refused.
        for (auto& state : layer.states) names.insert(names.end(), {state.name, layer.name + "." + state.name});
        auto check = [&](const std::vector<MachineTransition>& transitions) {
            for (auto& transition : transitions)
                if (std::find(names.begin(), names.end(), transition.to) == names.end())
                    throw ReadError("there is no state " + transition.to + Suggest(transition.to, names));
        };
        check(layer.fromAny);
        for (auto& state : layer.states) check(state.transitions);
    }
}

}

/// Of several graphics on one object only one would be seen.
void CheckGraphics(const Thing& thing, SceneObject& object, Faults& faults) {
    // Moves on to the latest graphic, so with three of them the second is reported against the
    // first and the third against the second.
    const Thing::Part* seen = nullptr;
    std::map<const Type*, int> numbers;
    for (auto& part : thing.parts) {
        // The number has to go up for parts that are switched off too, before they are skipped, or
        // a later part of the same type would be matched with the wrong component.
        auto& component = ObjectBuilder::FindOrAdd(object, *part.type, numbers[part.type]++);
        if (!part.on || !dynamic_cast<Graphic*>(&component)) continue;
        if (seen)
            faults.Add(part.fields.place, thing.name + " has two graphics, " + seen->type->name + " and " + part.type->name +
                                              ", and would show only one: put the other on a child");
        seen = &part;
    }
}

/// Reads fields as the app will, finds out what they refer to, and collects the faults.
class CheckingReader : public Reader {
public:
    // A reader serves one Check, since `_places` and `_replaced` are keyed by addresses inside the
    // JSON which that call owns. Without a tree no scene objects can be found, only templates and
    // assets.
    CheckingReader(Documents& documents, Parcel& parcel, const Documents::Tree* tree)
        : _documents(documents), _parcel(parcel), _tree(tree) {}

    /// Checks one part's or asset's fields and gives them with full names in place of short ones. `index` is
    /// the object that it belongs to.
    Json Check(const Type& type, void* target, const Node& fields, int index, Json& references) {
        // Writing the gathered fields to `data` also fills `_places`, which later tells the file
        // of each value. From then until WithFullNames has run, the values must stay at their
        // addresses. `references` receives what the fields mention by name: an index for an object
        // of the tree, a full name for a template.
        KnownChoices only;
        Json data;
        Gathered(fields).Write(data, _places);
        _index = index;
        _references = &references;
        if (data.is_null()) data = Json::object();
        for (auto& [name, value] : data.items()) {
            // Each may come from another file, whose folder its short names belong to.
            _place = PlaceOf(value);
            type.ReadMember(name, value, target, *this);
        }
        // Comes after all members were read, because only reading them fills `_replaced`.
        return WithFullNames(data);
    }

    // Objects of the same tree win over templates of that name. The result is also kept in
    // `_found`, so that OnUnreadable can suggest the operations of the object that was meant.
    SceneObject* FindObject(const std::string& name) const override {
        if (int found = FindNearest(name); found >= 0) {
            (*_references)[name] = found;
            return _found = _tree->objects[found];
        }
        if (auto* declared = _documents._sources.Find(name, Folder(), "template")) {
            // May throw, when something built in refers to a template that is not, and then no
            // reference is written.
            Use(*declared);
            (*_references)[name] = declared->FullName();
            return _found = _documents.TemplateObject(*declared);
        }
        // Kept so that OnUnreadable can tell whether the problem it is given is about this name.
        _missing = name;
        return nullptr;
    }

    // Takes either a name, or an asset written out in place as {Class: {fields}}. In both cases
    // the full name ends up in the packed fields, or in the references when the value read is a
    // copy.
    std::shared_ptr<const Asset> ReadAsset(const Json& data, const std::type_info& type) const override {
        if (data.is_string()) {
            auto name = data.get<std::string>();
            std::string fullName;
            // The folder is that of the value itself, not of the whole member, since parts of one
            // member may come from different files.
            auto found = Find(name, _documents._sources.FolderOf(PlaceOf(data)), type, fullName);
            // Fixed arguments of scene events are read from a copy and find their names in the list.
            if (_places.contains(&data)) _replaced[&data] = fullName;
            else (*_references)[name] = fullName;
            return found;
        }
        if (!data.is_object() || data.size() != 1) RefuseData("an asset's name or {Class: {fields}}", data);
        // What is written out in place refers to no object of the scene, and keeps its own references.
        Json references = Json::object();
        // Puts the outer references and tree back even when reading the inner fields throws.
        // Otherwise `_references` would go on pointing to a local that is gone.
        struct Outside {
            const CheckingReader& reader;
            Json* references;
            const Documents::Tree* tree;
            ~Outside() {
                reader._references = references;
                reader._tree = tree;
            }
        };
        std::shared_ptr<const Asset> asset;
        {
            // With the tree set to null, FindNearest gives -1 and only templates can be found by
            // name in here.
            Outside outside{*this, std::exchange(_references, &references), std::exchange(_tree, nullptr)};
            auto& described = OwnClass(data);
            auto made = described.makeAsset();
            if (!data.front().is_null()) described.Read(data.front(), described.FromAsset(*made), *this);
            CheckWhole(*made);
            asset = made;
        }
        // Assets nested in this one were read first and already have their names in `_replaced`,
        // so the document made here holds their names and not their contents.
        _replaced[&data] = PackInPlace(data, references);
        return asset;
    }

    // A class that exists but can't make assets, such as that of a component, is refused like an
    // unknown one, and the suggestions leave such classes out.
    static const Type& FindAssetClass(const Classes& classes, const std::string& name, const std::string& folder) {
        auto* type = classes.Find(name, folder);
        if (type && type->makeAsset) return *type;
        std::vector<std::string> right;
        for (auto* known : classes.SeenFrom(folder))
            if (known->makeAsset) right.push_back(known->name);
        throw ReadError("there is no kind of asset called " + name + Suggest(name, right));
    }

    // The term is noted before it is looked up, so the parcel lists it even when there is no such
    // text.
    void OnTerm(const std::string& term) const override {
        auto& texts = _documents._sources.Texts();
        _parcel.terms.insert(term);
        if (texts.contains(term)) return;
        std::vector<std::string> right;
        for (auto& [known, text] : texts) right.push_back(known);
        throw ReadError("there is no text " + term + Suggest(term, right));
    }

    // Adds a fault without throwing, so the other fields are still read.
    void OnUnknown(const Type& type, const std::string& key, const Json& value) const override {
        std::vector<std::string> right;
        for (auto& field : type.fields) right.push_back(field.name);
        _documents._faults.Add(PlaceOf(value), type.name + " has no field " + key + Suggest(key, right));
    }

    void OnUnreadable(const std::string& key, const Json& value, const std::string& problem) const override {
        std::string help;
        // 17 is the length of "has no operation ", so from "Door has no operation Opne" the name
        // "Opne" is compared with the operations of the object found last. Otherwise, a problem
        // that quotes the missing name gets suggestions from the objects and templates in reach.
        if (auto at = problem.find("has no operation "); at != problem.npos)
            help = Suggest(problem.substr(at + 17), Operations(*_found));
        else if (!_missing.empty() && problem.find("'" + _missing + "'") != problem.npos)
            help = Suggest(_missing, Names());
        _documents._faults.Add(PlaceOf(value), key + ": " + problem + help);
    }

private:
    /// With the list of all assets of a class, built into the app or of the same bundle, for {all: Class}; each in a
    /// record for {all: Class, as: field}.
    Node Gathered(Node node) const {
        // Goes through the inside first, so a list can be asked for at any depth.
        for (auto& item : node.items) item = Gathered(std::move(item));
        for (auto& [name, member] : node.members) member = Gathered(std::move(member));
        auto *all = node.Find("all"), *as = node.Find("as");
        // Only these exact shapes count. A map with `all` and some other member is left as it is
        // and read like ordinary fields.
        if (!all || !all->IsText() || node.members.size() != (as ? 2u : 1u)) return node;
        _parcel.lists.insert(all->Text());
        Node list(Node::Kind::List, all->place);
        // With assets a and b, {all: Level} becomes [a, b], and {all: Level, as: level} becomes
        // [{level: a}, {level: b}]. The new nodes take the place of `all`, so faults in them point
        // to that line.
        for (auto& name : _documents._sources.AllOf(all->Text(), _parcel.folder, _parcel.builtIn)) {
            auto item = Node::Of(name, all->place);
            if (as) {
                Node record(Node::Kind::Map, all->place);
                record.Member(as->Text(), all->place) = std::exchange(item, {});
                item = record;
            }
            list.items.push_back(item);
        }
        return list;
    }

    // Values that were copied while reading have an unknown address. For these the place of the
    // member being read is used.
    Place PlaceOf(const Json& value) const {
        auto found = _places.find(&value);
        return found == _places.end() ? _place : found->second;
    }
    std::string Folder() const { return _documents._sources.FolderOf(_place); }

    // What is built in can be used from everywhere and needs no bundle. Something built in may not
    // use what is not, even from its own folder, while other parcels note the foreign folder as
    // needed.
    void Use(const Declared& declared) const {
        if (declared.builtIn) return;
        if (_parcel.builtIn)
            throw ReadError(declared.FullName() + " is not built into the app, but this is: see 'built-in:'");
        if (declared.folder != _parcel.folder) _parcel.needs.insert(declared.folder);
    }

    /// The object of that name that is nearest: below the own one, else below its parent, and so on. Of several there,
    /// one that is called so is meant before one whose template is.
    int FindNearest(const std::string& path) const {
        // In a tree where A has the children B and D, and B has C, the indices are 0 for A, 1 for
        // B, 2 for C and 3 for D. From C the ranges searched are 2 to 3, 1 to 3, 0 to 4, and at
        // last the whole tree, which also takes in other roots. The upper end is excluded.
        if (!_tree) return -1;
        auto first = path.substr(0, path.find('/'));
        for (int around = _index; ; around = _tree->parents[around]) {
            int from = around < 0 ? 0 : around, to = around < 0 ? int(_tree->things.size()) : _tree->ends[around];
            // A candidate counts only if the rest of the path can be followed from it. If not, the
            // search goes on with the next of that name.
            for (bool own : {true, false})
                for (int i = from; i < to; ++i)
                    if (own ? _tree->things[i]->name == first : _tree->things[i]->IsCalled(first))
                        if (int found = Follow(i, path); found >= 0) return found;
            if (around < 0) return -1;
        }
    }
    // Walks the steps after the first slash, each to a direct child, and gives -1 when a step
    // leads nowhere. A path without a slash gives `at` itself.
    int Follow(int at, const std::string& path) const {
        for (auto slash = path.find('/'); slash != path.npos;) {
            auto start = slash + 1;
            slash = path.find('/', start);
            auto step = path.substr(start, slash == path.npos ? slash : slash - start);
            int next = -1;
            // The first child stands right behind its parent, and the end of one child is the
            // index of the next, so this passes over grandchildren.
            for (int child = at + 1; child < _tree->ends[at]; child = _tree->ends[child]) {
                if (_tree->things[child]->name == step) {
                    next = child;
                    break;
                }
                // Remembers only the first child whose template is called so, and keeps looking,
                // because a later one with that name of its own wins.
                if (next < 0 && _tree->things[child]->IsCalled(step)) next = child;
            }
            if (next < 0) return -1;
            at = next;
        }
        return at;
    }

    std::shared_ptr<const Asset> Find(const std::string& name, const std::string& folder, const std::type_info& type,
                                      std::string& fullName) const {
        auto& sources = _documents._sources;
        // Emoji are drawn on demand and not declared, so they never reach the lookup in the
        // sources.
        if (name.starts_with("emoji/")) {
            fullName = PackEmoji(name);
            RequireLoader("picture", name, type);
            return nullptr;
        }
        std::string kind = type == typeid(Template) ? "template" : "asset";
        const Declared* declared = nullptr;
        // A picture and a sound may share a name: the one that fits here is meant.
        for (auto* file : {"picture", "sound", "font"})
            if (!declared && type != typeid(Asset) && CanLoad(file, type)) declared = sources.Find(name, folder, file);
        // Data is preferred to other kinds of asset. The wider lookup after it can give a kind
        // that doesn't fit, which lets RequireLoader say what the name is instead of that it
        // doesn't exist.
        if (!declared) declared = sources.Find(name, folder, kind == "asset" ? "data" : kind);
        if (!declared) declared = sources.Find(name, folder, kind);
        if (!declared) throw ReadError("there is no " + kind + " " + name + Suggest(name, sources.Names(kind, folder)));
        Use(*declared);
        fullName = declared->FullName();
        if (declared->kind == "data") {
            auto* described = declared->node.members.empty() ? nullptr : _documents._classes.Find(declared->node.members[0].first, sources.GameOf(declared->folder));
            if (!described || !described->makeAsset) return nullptr;  // a fault of its own
            // The asset given back has the right class and its name, but its fields are not read
            // here. They are checked when its own declaration is packed.
            auto asset = described->makeAsset();
            asset->name = declared->name;
            return asset;
        }
        if (kind == "asset") RequireLoader(declared->kind, name, type);
        return nullptr;
    }
    static void RequireLoader(const std::string& kind, const std::string& name, const std::type_info& type) {
        if (!CanLoad(kind, type)) throw ReadError(name + " is a " + kind + ", which does not fit here");
    }

    // Needs an object with at least one member, and takes the first key as the class. ReadAsset
    // makes sure that there is exactly one.
    const Type& OwnClass(const Json& data) const {
        return FindAssetClass(_documents._classes, data.begin().key(), _documents._sources.GameOf(Folder()));
    }

    /// The folder may have a picture of its own by the name that follows "emoji/".
    std::string PackEmoji(const std::string& name) const {
        // Only the first use in a parcel makes the picture. For "emoji/star" the media maker is
        // asked for "star", as the prefix has six characters.
        if (_parcel.inPlace.insert(name).second) {
            auto thing = _documents._media.Picture(Node::Of(name.substr(6), _place));
            if (!thing) return "";
            thing->name = name;
            _parcel.things.push_back(std::move(*thing));
        }
        return _parcel.folder + "/" + name;
    }

    /// Gives an asset that was written out in place a name of its own.
    std::string PackInPlace(const Json& data, const Json& references) const {
        // The references must be in the document before it is hashed: two assets with the same
        // fields may mean different things by a name and must not share one document.
        Json document = {{"type", OwnClass(data).fullName}, {"fields", WithFullNames(data.front())}};
        if (document["fields"].is_null()) document["fields"] = Json::object();
        if (!references.empty()) document["refs"] = references;
        // The name depends on the content alone, so equal assets get the same name and the second
        // finds it already in `inPlace`.
        auto name = "~" + Sha256(document.dump()).substr(0, 12);
        if (_parcel.inPlace.insert(name).second)
            _parcel.things.push_back(BundleFile::Thing::Of(name, "data", document));
        return _parcel.folder + "/" + name;
    }

    Json WithFullNames(const Json& data) const {
        // Checked before going deeper, so an asset written out in place is replaced as a whole by
        // its name. Everything else is copied, and `data` stays as it was.
        if (auto found = _replaced.find(&data); found != _replaced.end()) return found->second;
        if (!data.is_structured()) return data;
        Json out = data.is_array() ? Json::array() : Json::object();
        for (auto& [key, item] : data.items()) {
            if (data.is_array()) out.push_back(WithFullNames(item));
            else out[key] = WithFullNames(item);
        }
        return out;
    }

    // What a mistyped object name may have meant: a template that the folder sees or an object of
    // the tree.
    std::vector<std::string> Names() const {
        auto names = _documents._sources.Names("template", Folder());
        if (_tree)
            for (auto* thing : _tree->things) names.push_back(thing->name);
        return names;
    }
    static std::vector<std::string> Operations(SceneObject& object) {
        std::vector<std::string> names;
        auto add = [&](const Type* type) {
            if (!type) return;
            for (auto& operation : type->operations) names.push_back(operation.name);
        };
        // Gathers from the object and from its components, since an operation may belong to
        // either. Those without a described type add nothing.
        add(Type::Of(object));
        for (int i = 0; i < object.ComponentCount(); ++i) add(Type::Of(object.ComponentAt(i)));
        return names;
    }

    Documents& _documents;
    Parcel& _parcel;
    // Changed by ReadAsset, which is const as the Reader demands, while it reads an asset in
    // place. The same goes for the other mutable members.
    mutable const Documents::Tree* _tree;
    // Where the member now being read was written. It decides the folder for names of objects and
    // classes.
    Place _place;
    int _index = -1;
    // Points to the JSON that the caller of Check owns, or to the local one of ReadAsset for an
    // asset in place.
    mutable Json* _references = nullptr;
    Node::Places _places;
    // Full names to write instead of the values at these addresses.
    mutable std::map<const Json*, std::string> _replaced;
    mutable SceneObject* _found = nullptr;
    mutable std::string _missing;
};

// Adds nothing to the parcel when the document is null, as PackData gives it after a fault in the
// class.
void Documents::Pack(const Declared& declared, Parcel& parcel) {
    auto add = [&](const Json& document) {
        if (document.is_null()) return;
        parcel.things.push_back(BundleFile::Thing::Of(declared.name, declared.kind, document));
    };
    if (declared.kind == "scene") {
        std::vector<Thing> things;
        for (auto& description : declared.node.items)
            for (auto& thing : _expander.Expand(description)) things.push_back(std::move(thing));
        // Pointers into `things` are taken only once it is complete, because adding to the vector
        // could move its elements.
        std::vector<const Thing*> roots;
        for (auto& thing : things) {
            PlaceRectangles(thing, _faults);
            roots.push_back(&thing);
        }
        add(PackObjects(roots, parcel, true));
    } else if (declared.kind == "template") {
        // Not marked as a scene, so network views in a template get no numbers.
        if (auto* thing = PlacedTemplate(declared)) add(PackObjects({thing}, parcel));
    } else if (declared.kind == "data") {
        add(PackData(declared.node, declared.name, parcel));
    } else if (auto thing = _media.Make(declared.kind, declared.node)) {
        thing->name = declared.name;
        parcel.things.push_back(std::move(*thing));
    }
}

// Lists objects with each parent before its children, so an object and all its descendants form
// one unbroken range. FindNearest, Follow and the packed documents rely on this order.
Documents::Tree Documents::MakeTree(const std::vector<const Thing*>& roots) {
    Tree tree;
    auto make = [&](auto& self, const Thing& thing, int parent) -> std::unique_ptr<SceneObject> {
        auto object = SceneObject::Make(thing.name);
        int index = int(tree.things.size());
        tree.things.push_back(&thing);
        tree.objects.push_back(object.get());
        tree.parents.push_back(parent);
        // Only holds the place until the children are made. A root with two childless children
        // gets the ends 3, 2 and 3.
        tree.ends.push_back(0);
        for (std::size_t i = 0; i < thing.parts.size(); ++i) {
            auto same = [&](auto& part) { return part.type == thing.parts[i].type; };
            // Counts the earlier parts of the same type: Image, Button, Image get 0, 0 and 1.
            // PackObjects and CheckGraphics count in the same way, and so reach the same
            // components.
            int number = int(std::count_if(thing.parts.begin(), thing.parts.begin() + std::ptrdiff_t(i), same));
            ObjectBuilder::FindOrAdd(*object, *thing.parts[i].type, number);
        }
        for (auto& child : thing.children) object->Adopt(self(self, child, index));
        tree.ends[index] = int(tree.things.size());
        return object;
    };
    for (auto* root : roots) tree.roots.push_back(make(make, *root, -1));
    return tree;
}

// Rectangles are placed in a copy, once for each template, so the expander's own stays as it was.
// Trees may keep pointers to the result, since elements of a map don't move.
const Thing* Documents::PlacedTemplate(const Declared& declared) {
    if (auto placed = _placed.find(&declared); placed != _placed.end()) return &placed->second;
    auto* thing = _expander.Template(declared);
    if (!thing) return nullptr;
    auto& placed = _placed[&declared] = *thing;
    PlaceRectangles(placed, _faults);
    return &placed;
}

// Makes the objects at the first reference and gives the same root to later ones. The tree stays
// in `_templates`, which keeps the object alive.
SceneObject* Documents::TemplateObject(const Declared& declared) {
    if (auto made = _templates.find(&declared); made != _templates.end()) return made->second.objects.at(0);
    auto* thing = PlacedTemplate(declared);
    if (!thing) return nullptr;
    return (_templates[&declared] = MakeTree({thing})).objects.at(0);
}

// Objects are written as a flat list of [name, number of children, parts, extras], from which the
// order and the counts give back the hierarchy. Extras are left out when empty.
Json Documents::PackObjects(const std::vector<const Thing*>& roots, Parcel& parcel, bool areScene) {
    Tree tree = MakeTree(roots);
    int views = 0;
    Json types = Json::array(), objects = Json::array();
    std::map<const Type*, int> numbers;
    auto numberOf = [&](const Type& type) {
        // Each class is listed once and parts refer to it by its position, so parts of the classes
        // A, B, A get 0, 1 and 0.
        auto [number, isNew] = numbers.emplace(&type, int(types.size()));
        if (isNew) types.push_back(type.fullName);
        return number->second;
    };
    for (std::size_t index = 0; index < tree.things.size(); ++index) {
        auto& thing = *tree.things[index];
        Json parts = Json::array();
        std::map<const Type*, int> seen;
        for (auto& part : thing.parts) {
            int number = numberOf(*part.type);
            auto& component = ObjectBuilder::FindOrAdd(*tree.objects[index], *part.type, seen[part.type]++);
            CheckingReader reader(*this, parcel, &tree);
            Json references = Json::object();
            Json fields = reader.Check(*part.type, part.type->FromTracked(component), part.fields, int(index), references);
            if (auto* checked = dynamic_cast<const IChecked*>(&component))
                if (auto fault = checked->FindFault(); !fault.empty())
                    _faults.Add(part.fields.place, thing.name + ": " + fault);
            // By these numbers the players' devices know each other's objects.
            if (areScene && dynamic_cast<Network::NetworkView*>(&component)) fields["number"] = ++views;
            // A part is [class, fields], then the references if there are any, then false if it is
            // off. A part that is off gets its references even when empty, as in [3, {}, {},
            // false], so that false stays in fourth place.
            Json packed = {number, std::move(fields)};
            if (!references.empty() || !part.on) packed.push_back(std::move(references));
            if (!part.on) packed.push_back(false);
            parts.push_back(std::move(packed));
        }
        CheckGraphics(thing, *tree.objects[index], _faults);
        // Has to follow the other parts, because PackTurns looks up in them what the fields
        // usually are.
        if (!thing.turned.empty())
            parts.push_back({numberOf(*Type::Of(typeid(ScreenTurn))), PackTurns(tree, int(index), parts, types, parcel)});
        Json object = {thing.name, thing.children.size(), std::move(parts)};
        if (auto extras = PackExtras(thing); !extras.empty()) object.push_back(std::move(extras));
        objects.push_back(std::move(object));
    }
    return {{"types", std::move(types)}, {"objects", std::move(objects)}};
}

namespace {

/// By the name of its class; null when the object has none.
Component* FindComponent(SceneObject& object, const std::string& name) {
    for (int i = 0; i < object.ComponentCount(); ++i)
        if (auto* type = Type::Of(object.ComponentAt(i)); type && type->name == name) return &object.ComponentAt(i);
    return nullptr;
}

/// What a field is while the screen is not turned: as the packed parts set it, or by the class.
Json UsualValue(Component& component, const Type& type, const std::string& field, const Json& parts, const Json& types) {
    // What was packed comes first, as it already has full names. A field that no part sets is read
    // from the component, which must not yet have been given its turned values.
    Json written;
    for (auto& part : parts)
        if (types[part[0].get<int>()] == type.fullName && part[1].contains(field)) written = part[1][field];
    if (!written.is_null()) return written;
    // Used without a check for null, so the caller must have made sure that the type has this
    // field, as PackTurns does.
    auto* described = type.FindField(field);
    return described->kind->Write(described->at(type.FromTracked(component)), {});
}

}

// For poses and component fields, what one way round changes is also written with its usual value
// for the other, so that turning back undoes it. If only landscape sets the position to [5, 0, 0],
// portrait gets the object's own position, or [0, 0, 0] if it has none.
Json Documents::PackTurns(const Tree& tree, int index, const Json& parts, const Json& types, Parcel& parcel) {
    auto& thing = *tree.things[index];
    Json values = {{"portrait", Json::object()}, {"landscape", Json::object()}};
    for (auto& [word, changes] : thing.turned) {
        auto& changed = values[word];
        auto& usual = values[word == "portrait" ? "landscape" : "portrait"];
        for (auto& [name, fields] : changes.members) {
            if (name == "active") {
                changed[name] = fields.value == true;
                if (!fields.value.is_boolean()) _faults.Add(fields.place, word + ": active: expected true or false");
                usual[name] = thing.active;
            } else if (name == "at") {
                for (auto& [member, value] : fields.members) {
                    changed[name][member] = PackPose(member, value);
                    // The other way round has already set this itself, and that must not be
                    // replaced by the usual value.
                    if (usual.contains(name) && usual[name].contains(member)) continue;
                    auto* own = thing.at.Find(member);
                    usual[name][member] = own ? PackPose(member, *own) : member == "scale" ? Json{1, 1, 1} : Json{0, 0, 0};
                }
            } else if (auto* component = FindComponent(*tree.objects[index], name)) {
                auto& type = *Type::Of(*component);
                // Must run before the reader below, which writes the turned values into this same
                // component. Afterwards UsualValue could take a turned value for the usual one.
                for (auto& [field, value] : fields.members)
                    if (type.FindField(field) && !(usual.contains(type.fullName) && usual[type.fullName].contains(field)))
                        usual[type.fullName][field] = UsualValue(*component, type, field, parts, types);
                Json references = Json::object();
                // Assets end up in the fields by their full names, so with no tree a reference
                // left over is mostly a template or the fixed argument of an event. Such
                // references can't be kept for one way round, hence the fault.
                CheckingReader reader(*this, parcel, nullptr);
                auto taken = reader.Check(type, type.FromTracked(*component), fields, -1, references);
                if (!references.empty())
                    _faults.Add(fields.place, word + ": " + references.begin().key() + ": which object is meant can't differ");
                // Copied one by one, because this object may already hold usual values that the
                // changes for the other way round put there.
                for (auto& [field, value] : taken.items()) changed[type.fullName][field] = value;
            } else {
                _faults.Add(fields.place, word + ": " + thing.name + " has no " + name);
            }
        }
    }
    return values;
}

// Writes only what differs from the plain case, so many objects need no extras at all.
Json Documents::PackExtras(const Thing& thing) {
    Json extras = Json::object();
    if (!thing.tag.empty()) extras["tag"] = thing.tag;
    if (!thing.layer.empty()) extras["layer"] = thing.layer;
    // An object that shows only one way round has to live before it can hide.
    bool turns = std::any_of(thing.turned.begin(), thing.turned.end(),
                             [](auto& changes) { return changes.second.Find("active") != nullptr; });
    if (!thing.active && !turns) extras["off"] = true;
    // A pose with a fault comes back as null and is left out. The position is packed under the
    // name "at".
    for (auto& [word, node] : thing.at.members)
        if (auto value = PackPose(word, node); !value.is_null()) extras[word == "position" ? "at" : word] = value;
    return extras;
}

Json Documents::PackPose(const std::string& word, const Node& node) {
    static const std::vector<std::string> words = {"position", "turn", "scale"};
    if (std::find(words.begin(), words.end(), word) == words.end()) {
        _faults.Add(node.place, "at: there is no " + word + Suggest(word, words));
        return {};
    }
    try {
        Json value = node.ToJson();
        // A single number is a turn about the second axis or an even scale: 90 becomes [0, 90, 0]
        // and 2 becomes [2, 2, 2]. A position has no such short form.
        if (word == "turn" && !value.is_array()) value = {0, value, 0};
        if (word == "scale" && !value.is_array()) value = {value, value, value};
        Vec3 vector;
        // Reading into a vector and writing it out again finds values that don't fit, and gives
        // the same form however it was written. A plain Reader will do, as there are no names to
        // look up.
        KindOf<Vec3>().Read(value, &vector, Reader());
        return KindOf<Vec3>().Write(&vector, {});
    } catch (const ReadError& error) {
        _faults.Add(node.place, "at: " + word + ": " + error.what());
        return {};
    }
}

// Gives null only when the class can't be determined. Later faults are noted and the document is
// still made, so that further ones can be found.
Json Documents::PackData(const Node& description, const std::string& name, Parcel& parcel) {
    if (!description.IsMap() || description.members.size() != 1) {
        _faults.Add(description.place, name + ": expected one class with its fields, such as 'GameMetadata: {…}'");
        return {};
    }
    auto& [className, fields] = description.members[0];
    const Type* type = nullptr;
    try {
        type = &CheckingReader::FindAssetClass(_classes, className, _sources.GameOf(_sources.FolderOf(fields.place)));
    } catch (const ReadError& error) {
        _faults.Add(fields.place, error.what());
        return {};
    }
    CheckingReader reader(*this, parcel, nullptr);
    Json references = Json::object();
    auto asset = type->makeAsset();
    asset->name = name;
    Json checked = reader.Check(*type, type->FromAsset(*asset), fields, -1, references);
    // Comes after Check, which fills the asset, since faults of the whole can't be seen before
    // that.
    try {
        CheckWhole(*asset);
    } catch (const ReadError& error) {
        _faults.Add(fields.place, name + ": " + error.what());
    }
    // These are texts that the asset asks for itself, beyond those met while reading fields. The
    // try stands inside the loop, so one missing text doesn't hide the next.
    if (auto* needing = dynamic_cast<const INeedsTexts*>(asset.get()))
        for (auto& term : needing->NeededTexts()) try {
                reader.OnTerm(term);
            } catch (const ReadError& error) {
                _faults.Add(fields.place, name + ": " + error.what());
            }
    Json document = {{"type", type->fullName}, {"fields", std::move(checked)}};
    if (!references.empty()) document["refs"] = std::move(references);
    return document;
}

}
