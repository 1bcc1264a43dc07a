/*
 * Gathers what the YAML and CSV files in the folders under one root describe, and answers by name.
 * The constructor compares a stamp of each folder with the summaries of the last run: where they
 * agree it takes over texts and scene names without reading, otherwise it reads the folder and
 * fills a new summary. Folders left unread are read by In as soon as Find, Names or AllOf ask for
 * them. Read, ReadFile and Declare turn files into entries, which are then reached by folder and
 * by full name, and Find notes which folder used which. Faults are collected and reading goes on.
 */
#include "tools/pack/Sources.h"

#include <fstream>

#include "engine/language/Language.h"
#include "engine/random/Digest.h"

namespace fs = std::filesystem;

namespace Pack {

namespace {

/// The headings under which a file lists what it describes by name, and what kind that is.
const std::vector<std::pair<std::string, std::string>> headings = {
    {"templates", "template"}, {"assets", "data"}, {"pictures", "picture"},
    {"sounds", "sound"},       {"fonts", "font"},
};

/// The first one stands in for a language that a text lacks.
const std::vector<std::string> languages = {"en-GB", "en-US", "cy"};

/// Other after any change to one of the files.
std::string StampOf(const std::vector<fs::path>& files) {
    // Built from path, size and time of writing, not from the content, so a file that is merely
    // saved again changes the stamp too. The order of the files counts, which is why they have to
    // come sorted from FilesIn.
    std::string all;
    for (auto& file : files)
        all += file.string() + " " + std::to_string(fs::file_size(file)) + " " +
               std::to_string(fs::last_write_time(file).time_since_epoch().count()) + "\n";
    return Engine::Sha256(all);
}

}

// "asset" covers data, pictures, sounds and fonts: a picture is both a "picture" and an "asset", a
// template only a "template".
bool Declared::Is(const std::string& wanted) const {
    return kind == wanted || (wanted == "asset" && kind != "scene" && kind != "template");
}

std::string ReadWhole(const std::string& path) {
    // Binary, so that no line ending is converted. A file that can't be opened gives an empty
    // text, not an error.
    std::ifstream file(path, std::ios::binary);
    return {std::istreambuf_iterator<char>(file), {}};
}

std::vector<fs::path> FilesIn(const fs::path& folder) {
    std::vector<fs::path> files;
    for (auto& entry : fs::recursive_directory_iterator(folder))
        if (entry.is_regular_file()) files.push_back(entry.path());
    // The iterator promises no order; without this the same folder could get another stamp, and
    // files would be declared in another order.
    std::sort(files.begin(), files.end());
    return files;
}

Sources::Sources(std::string root, Faults& faults, const Json& known, const std::set<std::string>& without)
    : _root(std::move(root)), _faults(faults) {
    if (!fs::is_directory(_root)) {
        _faults.Add({}, "there is no folder " + _root);
        return;
    }
    for (auto& entry : fs::directory_iterator(_root))
        if (entry.is_directory() && !without.contains(entry.path().filename())) _folders.push_back(entry.path().filename());
    // Has looks with a binary search and relies on this order.
    std::sort(_folders.begin(), _folders.end());
    // What has not changed comes first: of two equal names the new one is at fault.
    std::vector<std::string> changed;
    for (auto& folder : _folders) {
        auto stamp = StampOf(FilesIn(_root + "/" + folder));
        auto same = known.find(folder);
        // On the first run `known` holds nothing, so every folder counts as changed.
        bool isKnown = same != known.end() && same->at("stamp") == stamp;
        // All summaries are entered before the first folder is read, so that _summary can point
        // into them while Read fills them.
        _summaries[folder] = isKnown ? *same : Json{{"stamp", stamp}, {"texts", Json::object()}, {"scenes", Json::array()}, {"data", Json::array()}};
        if (!isKnown) {
            changed.push_back(folder);
            continue;
        }
        for (auto& [term, texts] : same->at("texts").items()) _texts[term] = texts;
        for (auto& scene : same->at("scenes")) _scenes[scene] = folder;
    }
    for (auto& folder : changed) {
        _summary = &_summaries[folder];
        Read(folder);
    }
    // From here on a folder that is read late no longer writes to a summary: its texts and scenes
    // came in with the old one. The pictures for each scene come last, since only now the scenes
    // of all folders are known.
    _summary = nullptr;
    DeclareOfEach();
}

bool Sources::Has(const std::string& folder) const { return std::binary_search(_folders.begin(), _folders.end(), folder); }

const std::vector<const Declared*>& Sources::In(const std::string& folder) const {
    // Reading is put off, not a change.
    if (!_byFolder.contains(folder) && Has(folder)) {
        // While _summary is set the scenes are still being gathered, so the pictures for each wait
        // for the end of the constructor. Later they are declared right after the reading that
        // brought them.
        const_cast<Sources*>(this)->Read(folder);
        if (!_summary) const_cast<Sources*>(this)->DeclareOfEach();
    }
    static const std::vector<const Declared*> none;
    auto found = _byFolder.find(folder);
    return found == _byFolder.end() ? none : found->second;
}

void Sources::Read(const std::string& folder) {
    // Enters the folder even if it turns out empty. In then takes it as read, so that Find, which
    // Declare calls during this very reading, does not start it again.
    _byFolder[folder];
    std::vector<Node> files;
    for (auto& path : FilesIn(_root + "/" + folder)) {
        if (path.extension() == ".csv") ReadTable(path);
        bool misnamed = path.extension() == ".yml";
        if (path.extension() != ".yaml" && !misnamed) continue;
        // Each name has its own allocation, so that the places pointing to it stay valid when the
        // vector grows.
        _files.push_back(std::make_unique<std::string>(path));
        if (misnamed) _faults.Add({_files.back().get()}, "content files end in .yaml");
        auto file = ReadYaml(ReadWhole(path), *_files.back(), _faults);
        if (file.IsMap()) files.push_back(std::move(file));
        else if (file.kind != Node::Kind::Nothing) _faults.Add(file.place, "expected headings such as 'scene:' or 'templates:'");
    }
    auto builtIn = [&](const Node& file) {
        auto* word = file.Find("built-in");
        if (word && !word->value.is_boolean()) _faults.Add(word->place, "built-in: expected true or false");
        return word && word->value == true;
    };
    // A file named after nothing, Folder.yaml, speaks for the whole folder.
    bool all = false;
    // A round of its own before anything is declared, because each entry keeps its built-in flag
    // from the start and Folder.yaml need not sort first. One in a folder further down speaks for
    // the whole content folder as well.
    for (auto& file : files) {
        if (fs::path(*file.place.file).filename() != "Folder.yaml") continue;
        all |= builtIn(file);
        if (auto* game = file.Find("game")) _games[folder] = game->Text();
    }
    for (auto& file : files) ReadFile(file, folder, all || builtIn(file));
}

void Sources::ReadFile(const Node& file, const std::string& folder, bool builtIn) {
    if (auto* scene = file.Find("scene")) {
        auto* objects = file.Find("objects");
        if (!scene->IsText()) _faults.Add(scene->place, "expected the scene's name");
        else if (!objects || !objects->IsList()) _faults.Add(scene->place, "a scene needs a list of 'objects:'");
        else Declare(folder, scene->Text(), "scene", *objects, builtIn);
    } else if (auto* objects = file.Find("objects")) {
        _faults.Add(objects->place, "these objects need a 'scene:' with its name");
    }
    for (auto& [heading, node] : file.members) {
        auto known = std::find_if(headings.begin(), headings.end(), [&](auto& h) { return h.first == heading; });
        // A picture called "*" is put aside for DeclareOfEach. An asset goes through DeclareInside
        // first, which may declare a template or a picture from its fields and gives back the
        // asset with names in their place.
        if (known != headings.end()) {
            if (!node.IsMap()) _faults.Add(node.place, "expected names with what they mean below '" + heading + ":'");
            for (auto& [name, meaning] : node.members)
                if (heading == "pictures" && name == "*") _ofEach.push_back({folder, name, known->second, meaning, builtIn});
                else Declare(folder, name, known->second,
                             heading == "assets" ? DeclareInside(folder, name, meaning, builtIn) : meaning, builtIn);
        } else if (heading == "texts") {
            ReadTexts("", node);
        } else if (heading != "scene" && heading != "objects" && heading != "built-in" && heading != "game") {
            std::vector<std::string> right{"scene", "objects", "built-in", "game", "texts"};
            for (auto& [word, kind] : headings) right.push_back(word);
            _faults.Add(node.place, "there is no heading '" + heading + "'" + Suggest(heading, right));
        }
    }
}

// Works on its own copy of the asset. With Cat: {Animal: {model: {Shape: ...}, photo: {of:
// model}}} the template Cat and the picture Cat are declared, and both fields then read Cat. Since
// both take the asset's name, a second object or a second photo in one asset is reported as
// described already.
Node Sources::DeclareInside(const std::string& folder, const std::string& name, Node asset, bool builtIn) {
    if (asset.members.empty()) return asset;
    auto& fields = asset.members[0].second;
    for (auto& [field, value] : fields.members) {
        bool isObject = value.Find("use") || value.Find("Shape") || value.Find("children"), isPhoto = value.Find("of");
        if (!isObject && !isPhoto) continue;
        // If `of` names a field that holds a text, that text is what is photographed. If the field
        // still holds an object, because it comes later, the asset's name is put in, under which
        // that object will be declared.
        auto described = value;
        if (isPhoto)
            if (auto* other = fields.Find(value.Find("of")->Text()))
                described.Member("of", value.place) = other->IsText() ? *other : Node::Of(name, value.place);
        Declare(folder, name, isPhoto ? "picture" : "template", described, builtIn);
        value = Node::Of(name, value.place);
    }
    return asset;
}

void Sources::DeclareOfEach() {
    // The list is emptied as it is taken, so that no picture is declared twice when this is called
    // again.
    for (auto& picture : std::exchange(_ofEach, {})) {
        auto* of = picture.node.Find("of");
        // "*-print" leaves the ending "-print". A lone "*" leaves nothing and is refused like a
        // missing `of`, since every scene would end so.
        auto ending = of && of->IsText() && of->Text().starts_with("*") ? of->Text().substr(1) : "";
        if (ending.empty()) {
            _faults.Add(picture.node.place, "a picture for each needs the ending of the scenes' names: 'of: \"*-picture\"'");
            continue;
        }
        for (auto& [scene, folder] : _scenes) {
            if (!scene.ends_with(ending)) continue;
            // With that ending the scene lark-print in birds gives a picture lark of
            // birds/lark-print, declared in the folder that asked for it. The full name is needed
            // because the scene may lie in another folder.
            auto node = picture.node;
            node.Member("of", of->place) = Node::Of(folder + "/" + scene, of->place);
            Declare(picture.folder, scene.substr(0, scene.size() - ending.size()), picture.kind, node, picture.builtIn);
        }
    }
}

void Sources::ReadTexts(const std::string& group, const Node& texts) {
    for (auto& [name, node] : texts.members) {
        auto term = group.empty() ? name : group + "/" + name;
        auto isLanguage = [](auto& member) {
            return std::find(languages.begin(), languages.end(), member.first) != languages.end();
        };
        // A map without a single known language is a group: {Buttons: {Quit: {en-GB: Quit}}}
        // becomes the term Buttons/Quit. As soon as one language is right the map is an entry, and
        // a misspelt one beside it is reported below.
        if (node.IsMap() && !std::any_of(node.members.begin(), node.members.end(), isLanguage)) {
            ReadTexts(term, node);
            continue;
        }
        std::map<std::string, std::string> entry;
        if (!node.IsMap()) entry[languages[0]] = node.Text();
        for (auto& member : node.members) {
            entry[member.first] = member.second.Text();
            if (!isLanguage(member)) _faults.Add(member.second.place, "there is no language " + member.first + Suggest(member.first, languages));
        }
        AddText(term, entry, node.place);
    }
}

/// A table as spreadsheets write it: a row of "Key" and languages, then a row for each term.
void Sources::ReadTable(const std::string& path) {
    _files.push_back(std::make_unique<std::string>(path));
    Place place{_files.back().get(), 0};
    auto rows = Engine::SplitTable(ReadWhole(path));
    for (auto& row : rows) {
        // Counted per row, so a fault names the row. The first holds the languages, and rows
        // without a key are skipped.
        ++place.line;
        if (place.line == 1 || row[0].empty()) continue;
        std::map<std::string, std::string> entry;
        // Cells beyond the heading row have no language and are passed over. Empty ones are left
        // out, so that TextTable puts the first language in their place.
        for (std::size_t column = 1; column < std::min(row.size(), rows[0].size()); ++column)
            if (!row[column].empty()) entry[rows[0][column]] = row[column];
        AddText(row[0], entry, place);
    }
}

void Sources::AddText(const std::string& term, std::map<std::string, std::string> texts, const Place& place) {
    // A folder read late has its texts in _texts already, from its old summary.
    if (!_summary) return;
    if (!texts.contains(languages[0])) _faults.Add(place, term + " needs a text in " + languages[0]);
    (*_summary)["texts"][term] = texts;
    // Two games may say the same.
    auto [known, isNew] = _texts.emplace(term, texts);
    if (!isNew && known->second != texts) _faults.Add(place, "the text " + term + " has been written already");
}

std::string Sources::TextTable() const {
    std::string table = "Key";
    for (auto& language : languages) table += "," + language;
    auto cell = [](const std::string& text) {
        std::string quoted = "\"";
        for (char letter : text) quoted += letter == '"' ? "\"\"" : std::string(1, letter);
        return quoted + "\"";
    };
    // A language that a term lacks gets its en-GB text; without that one `at` throws, which is why
    // AddText reports its absence. A quote inside a cell is doubled: Okay, "go" becomes "Okay,
    // ""go""".
    for (auto& [term, texts] : _texts) {
        table += "\n" + cell(term);
        for (auto& language : languages)
            table += "," + cell(texts.contains(language) ? texts.at(language) : texts.at(languages[0]));
    }
    return table + "\n";
}

void Sources::Declare(const std::string& folder, const std::string& name, const std::string& kind, const Node& node,
                      bool builtIn) {
    // A scene's name must be unique across all folders, the others only within their folder and
    // kind. Find has to run before the entry is added, or it would meet the new one itself. A
    // repeated name is reported and still entered, behind the first.
    auto made = std::make_unique<Declared>(Declared{folder, name, kind, node, builtIn});
    if (kind == "scene") {
        if (_summary) {
            auto [other, isNew] = _scenes.emplace(name, folder);
            if (!isNew) _faults.Add(node.place, "another scene is called " + name + ": see " + _root + "/" + other->second);
            (*_summary)["scenes"].push_back(name);
        }
    } else if (auto* other = Find(made->FullName(), folder, kind)) {
        _faults.Add(node.place, made->FullName() + " has been described already: " + *other->node.place.file + ":" +
                                    std::to_string(other->node.place.line));
    }
    // Full name, class and built-in flag, in the order in which AllOf reads them.
    if (_summary && kind == "data" && !node.members.empty())
        (*_summary)["data"].push_back({made->FullName(), node.members[0].first, builtIn});
    _byFullName.emplace(made->FullName(), made.get());
    _byFolder[folder].push_back(made.get());
    _all.push_back(std::move(made));
}

// From wood, "birds/Robin" is tried as wood/birds/Robin and then as birds/Robin, so what the own
// folder has goes first.
const Declared* Sources::Find(const std::string& name, const std::string& fromFolder, const std::string& kind) const {
    for (auto& full : {fromFolder + "/" + name, name}) {
        // Called for its effect: it reads the folder if that was put off, which has to happen
        // before the search by full name.
        In(full.substr(0, full.find('/')));
        auto [from, to] = _byFullName.equal_range(full);
        for (auto at = from; at != to; ++at) {
            if (!at->second->Is(kind)) continue;
            // Only a hit is noted, also one in the own folder. UsedBy hands this out.
            _uses[fromFolder].insert(at->second->folder);
            return at->second;
        }
    }
    return nullptr;
}

// Goes through In for each folder and thereby reads all that were put off.
std::vector<std::string> Sources::Names(const std::string& kind, const std::string& fromFolder) const {
    std::vector<std::string> names;
    for (auto& folder : _folders)
        for (auto* one : In(folder)) {
            if (!one->Is(kind)) continue;
            names.push_back(one->FullName());
            if (folder == fromFolder) names.push_back(one->name);
        }
    return names;
}

std::vector<std::string> Sources::AllOf(const std::string& className, const std::string& own, bool builtInOnly) const {
    std::vector<std::string> names;
    if (className == "pictures") {
        for (auto* one : In(own))
            if (one->kind == "picture" && (one->builtIn || !builtInOnly)) names.push_back(one->FullName());
        return names;
    }
    // Answered from the summaries, so no folder has to be read. Built-in assets count from
    // anywhere, others only from the own folder and only when builtInOnly is false.
    for (auto& [folder, summary] : _summaries.items())
        for (auto& data : summary["data"])
            if (data[1] == className && (data[2] == true || (!builtInOnly && folder == own))) names.push_back(data[0]);
    return names;
}

const std::string& Sources::GameOf(const std::string& folder) const {
    // Read fills _games, so a folder that has not been read yet passes for its own game. Without
    // an entry the reference returned is the caller's own string and lives no longer than that.
    auto found = _games.find(folder);
    return found == _games.end() ? folder : found->second;
}

std::string Sources::FolderOf(const Place& place) const {
    if (!place.file || !place.file->starts_with(_root + "/")) return "";
    // With the root "content", content/birds/Birds.yaml gives "birds". Places without a file or
    // outside the root give an empty name.
    auto start = _root.size() + 1;
    return place.file->substr(start, place.file->find('/', start) - start);
}

}
