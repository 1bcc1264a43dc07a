/*
 * Keeps the list of open bundles and makes assets from their entries when they are asked for. A
 * search by full name goes through Library to the bundles of that folder, which pick entries by
 * name and kind and make them with a registered loader, a described class or an ObjectBuilder.
 * Reading fields can start the same search again for what they refer to, so data and templates are
 * recorded before their fields are filled. Scenes are only announced by name, and built when they
 * are opened.
 */
#include "engine/content/Library.h"

#include <boost/core/demangle.hpp>
#include <fstream>
#include <set>

#include "engine/content/ContentReader.h"
#include "engine/content/ObjectBuilder.h"
#include "engine/log/Log.h"
#include "engine/object/Guard.h"
#include "engine/scenes/Scenes.h"

namespace Engine {

namespace {

ProcessWide<Library> library;

/// Filled while the program starts, before main(): kind of file, class, loader.
struct Loader {
    std::string kind, className;
    const std::type_info* type;
    AssetLoader load;
};
// A static inside a function is made at its first use, so registrations may come from other files
// in whatever order these are initialised.
std::vector<Loader>& Loaders() {
    static std::vector<Loader> loaders;
    return loaders;
}

/// The loader for the class, or for any class when it is `Asset`.
const Loader* FindLoader(const std::string& kind, const std::type_info& type) {
    for (auto& loader : Loaders())
        if (loader.kind == kind && (type == typeid(Asset) || *loader.type == type)) return &loader;
    return nullptr;
}

/// Whether a data asset may be of the class: one that is also made of files must be named exactly.
bool MayBe(const Json& className, const std::type_info& type) {
    // A class without a loader passes unexamined, so the asset found may be of another class; the
    // dynamic cast in Bundle::Find<T> then gives none.
    if (std::none_of(Loaders().begin(), Loaders().end(), [&](auto& loader) { return *loader.type == type; })) return true;
    auto* described = className.is_string() ? Type::Named(className.get<std::string>()) : nullptr;
    return described && *described->id == type;
}

/// Whether the folder of content is that of a game, whose classes stand in `Games.NAME`.
bool IsOfGame(const std::string& folder) {
    static const auto games = [] {
        std::set<std::string> all;
        for (auto& name : Type::Names())
            if (auto at = name.find("Games."); at != name.npos && (at == 0 || name[at - 1] == '.')) {
                // In "App.Games.MiniGolf.Ball" the match is at 4, the name starts at 10 and the
                // next dot is at 18, so 8 letters are taken: "minigolf" once lowered. Without a
                // further dot the rest of the name is taken.
                auto game = name.substr(at + 6, name.find('.', at + 6) - at - 6);
                for (char& letter : game) letter = char(std::tolower(letter));
                all.insert(game);
            }
        return all;
    }();
    // Only the part before the first dash counts: "minigolf-levels" belongs to the game
    // "minigolf". The folder isn't lowered, so it has to be written in small letters to match.
    return games.contains(folder.substr(0, folder.find('-')));
}

std::shared_ptr<const Asset> Load(const BundleFile::Entry& entry, const Loader& loader) {
    auto made = loader.load({entry.name, entry.bytes, entry.options});
    if (made) made->name = entry.name;
    return made;
}

}

bool RegisterLoader(const std::type_info& type, const char* kind, AssetLoader load) {
    Loader loader{kind, boost::core::demangle(type.name()), &type, load};
    auto& all = Loaders();
    // Always in the same order, so that "any class" means the same one in every build.
    auto at = std::find_if(all.begin(), all.end(), [&](auto& l) { return l.className > loader.className; });
    all.insert(at, loader);
    return true;
}

namespace {
std::map<std::type_index, StandInMaker>& StandIns() {
    static std::map<std::type_index, StandInMaker> all;
    return all;
}
}

bool RegisterStandIn(const std::type_info& type, StandInMaker make) { return StandIns().emplace(type, make).second; }

std::shared_ptr<const Asset> StandInFor(const std::type_info& type) {
    auto found = StandIns().find(type);
    return found == StandIns().end() ? nullptr : found->second();
}

bool CanLoad(const std::string& kind, const std::type_info& type) { return FindLoader(kind, type) != nullptr; }

// One bundle

OpenBundle::OpenBundle(std::string name, std::unique_ptr<BundleFile> file)
    : _name(std::move(name)), _file(std::move(file)) {
    for (auto& entry : _file->Entries()) {
        // The pointers lead into the entries that _file owns, so they hold only until Unload().
        // Entries of different kinds may share a name, hence the multimap.
        _byName.emplace(entry.name, &entry);
        if (entry.kind == "scene") _scenes.push_back(entry.name);
    }
}
OpenBundle::~OpenBundle() = default;

std::shared_ptr<const Asset> OpenBundle::Find(const std::string& name) { return Find(name, typeid(Asset)); }

std::shared_ptr<const Asset> OpenBundle::Find(const std::string& name, const std::type_info& type) {
    if (!_file) return nullptr;
    auto [from, to] = _byName.equal_range(name);
    for (auto at = from; at != to; ++at)
        if (auto found = Get(*at->second, type)) return found;
    return nullptr;
}

std::shared_ptr<const Asset> OpenBundle::Get(const BundleFile::Entry& entry, const std::type_info& type) {
    bool any = type == typeid(Asset);
    if (entry.kind == "scene") return nullptr;
    if (entry.kind == "template") return any || type == typeid(Template) ? MakeTemplate(entry) : nullptr;
    if (type == typeid(Template)) return nullptr;
    auto* loader = FindLoader(entry.kind, type);
    // Data needs no loader, only a class that may match; the other kinds need a loader for the
    // wanted class.
    if (entry.kind == "data" ? !any && !MayBe(entry.options, type) : !loader) return nullptr;
    // One file can be made into assets of several classes, so the class is part of the key. It is
    // the loader's class and not the wanted one, so that a search for any Asset shares the result
    // with a search for the exact class.
    auto key = std::pair(&entry, std::type_index(loader ? *loader->type : typeid(Asset)));
    // Only a weak pointer is kept: once nobody uses the asset any more, it is made anew.
    if (auto made = _made[key].lock()) return made;
    std::shared_ptr<const Asset> made;
    Guard("making " + _name + "/" + entry.name, nullptr, [&] { made = loader ? Load(entry, *loader) : MakeData(entry); });
    // When nothing was made, this also clears the early record that MakeData may have left under
    // the same key.
    _made[key] = made;
    return made;
}

std::shared_ptr<const Asset> OpenBundle::MakeData(const BundleFile::Entry& entry) {
    Json document = entry.Document();
    auto* described = Type::Named(document.at("type").get<std::string>());
    if (!described || !described->makeAsset)
        throw ReadError("this app has no asset " + document.at("type").get<std::string>());
    auto made = described->makeAsset();
    made->name = entry.name;
    // Known before its fields are read, since two may refer to each other.
    _made[{&entry, typeid(Asset)}] = made;
    ContentReader reader(_name + "/" + entry.name);
    reader.Begin("", document.contains("refs") ? &document["refs"] : nullptr);
    // Reading may come back to this bundle through the Library. It then gets the asset recorded
    // above, whose fields are perhaps not all set yet.
    described->Read(document.at("fields"), described->FromAsset(*made), reader);
    return made;
}

std::shared_ptr<const Asset> OpenBundle::MakeTemplate(const BundleFile::Entry& entry) {
    auto& made = _templates[&entry];
    if (made) return made;
    Guard("making the template " + _name + "/" + entry.name, nullptr, [&] {
        ObjectBuilder builder(entry.Document(), _name + "/" + entry.name);
        auto roots = builder.TakeRoots();
        // Only the first root is used, and a document without objects throws. Moving the pointer
        // leaves the object where it is, so the builder's own pointers to it still hold.
        auto whole = std::make_shared<Template>(std::move(roots.at(0)));
        whole->name = entry.name;
        // Stored before the fields are read, so that templates that refer to each other in a
        // circle find this one instead of making it again.
        _templates[&entry] = whole;
        builder.ReadFields();
    });
    return _templates[&entry];
}

const BundleFile::Entry* OpenBundle::FindScene(const std::string& name) const {
    auto [from, to] = _byName.equal_range(name);
    for (auto at = from; at != to; ++at)
        if (at->second->kind == "scene") return at->second;
    return nullptr;
}

void OpenBundle::Unload() {
    if (!_file) return;
    // The Library may hold the last share of this bundle, and Close() drops it; without this one
    // the rest would run on a destroyed object.
    auto self = shared_from_this();
    Library::Now().Close(*this);
    _byName.clear();
    // Templates that nobody else holds are destroyed here and hand their objects to the leftovers,
    // where FreeUnusedTemplates() decides about them.
    _templates.clear();
    _made.clear();
    _file.reset();
}

// All of them

Library& Library::Now() { return *library; }
Library::~Library() = default;

std::shared_ptr<OpenBundle> Library::Open(std::string name, std::unique_ptr<BundleFile> file, bool builtIn) {
    auto bundle = std::make_shared<OpenBundle>(std::move(name), std::move(file));
    auto& open = builtIn ? _builtIn : _loaded;
    // What a game calls "ErrorScreen" does not replace the app's own: what all share comes first.
    auto isShared = [](auto& other) { return !IsOfGame(other->Name()); };
    // A shared built-in bundle goes before the first one of a game: with shared A and game M open,
    // a shared B gives A, B, M. All others go to the end.
    auto at = builtIn && isShared(bundle) ? std::find_if_not(open.begin(), open.end(), isShared) : open.end();
    open.insert(at, bundle);
    // The name is captured and not the entry, so the scene is looked up when it is opened and
    // comes from the newest bundle that has it.
    for (auto& scene : bundle->Scenes()) Scenes::Provide(scene, [this, scene] { return MakeScene(scene); });
    return bundle;
}

void Library::Close(OpenBundle& bundle) {
    // Taken out first, or FindScene() below would still find the scenes in this bundle and none
    // would be withdrawn.
    std::erase_if(_loaded, [&](auto& open) { return open.get() == &bundle; });
    for (auto& scene : bundle.Scenes())
        if (!FindScene(scene)) Scenes::Withdraw(scene);
}

const BundleFile::Entry* Library::FindScene(const std::string& name) const {
    // The newest first: a bundle may be loaded again while the old one is still in use.
    for (auto* bundles : {&_loaded, &_builtIn})
        for (auto at = bundles->rbegin(); at != bundles->rend(); ++at)
            if (auto* scene = (*at)->FindScene(name)) return scene;
    return nullptr;
}

Scenes::MadeScene Library::MakeScene(const std::string& name) const {
    // FindScene() must succeed here, which holds as long as a scene is withdrawn with the last
    // bundle that has it. The builder owns its document and is shared with the returned function,
    // so it lasts until the reading is over.
    auto builder = std::make_shared<ObjectBuilder>(FindScene(name)->Document(), "scene " + name);
    return {builder->TakeRoots(), [builder] { return builder->ReadNext(); }};
}

std::shared_ptr<const Asset> Library::Find(const std::string& fullName, const std::type_info& type) {
    auto slash = fullName.find('/');
    auto folder = fullName.substr(0, slash), name = slash == fullName.npos ? "" : fullName.substr(slash + 1);
    for (auto* bundles : {&_loaded, &_builtIn})
        for (auto at = bundles->size(); at-- > 0;)
            if (auto bundle = (*bundles)[at]; bundle->Name() == folder)
                if (auto found = bundle->Find(name, type)) return found;
    auto className = boost::core::demangle(type.name());
    Log::Fault("There is no " + className.substr(className.rfind(':') + 1) + " called " + fullName);
    return nullptr;
}

std::shared_ptr<const Asset> Library::FindBuiltIn(std::string_view fullName, const std::type_info& type) {
    auto slash = fullName.find('/');
    for (auto& bundle : _builtIn) {
        // Goes from front to back, so the order made in Open() decides between equal names. The
        // whole text is tried as a name before it is split at its first slash, and a miss is not
        // logged.
        if (auto found = bundle->Find(std::string(fullName), type)) return found;
        if (slash != fullName.npos && bundle->Name() == fullName.substr(0, slash))
            if (auto found = bundle->Find(std::string(fullName.substr(slash + 1)), type)) return found;
    }
    return nullptr;
}

bool OpenBundleOf(const std::string& scene, std::string folder) {
    if (Scenes::Has(scene)) return true;
    if (folder.empty()) folder = Assets::BesideProgram();
    std::ifstream list(folder + "/bundles.json");
    // Parsing without exceptions: a list that is missing or broken gives a value that is no array,
    // and so false.
    Json record = Json::parse(list, nullptr, false);
    if (!record.is_array()) return false;
    auto open = [&](const Json& facts) {
        return BundleFile::Open(folder + "/bundles/" + facts.value("FingerprintedName", ""));
    };
    for (auto& facts : record) {
        auto file = open(facts);
        if (std::none_of(file->Entries().begin(), file->Entries().end(),
                         [&](auto& entry) { return entry.kind == "scene" && entry.name == scene; }))
            continue;
        // Only what this bundle's own record lists is opened, not what those bundles need in turn,
        // so the list has to be complete.
        for (auto& needed : record)
            for (auto& name : facts["Dependencies"])
                if (needed["Name"] == name) Library::Now().Open(name, open(needed));
        Library::Now().Open(facts["Name"], std::move(file));
        return true;
    }
    return false;
}

}
