#include "tools/pack/Sources.h"

#include <filesystem>
#include <fstream>

#include "engine/language/Language.h"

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

std::vector<fs::path> Sorted(const fs::path& folder) {
    std::vector<fs::path> paths;
    for (auto& entry : fs::directory_iterator(folder)) paths.push_back(entry.path());
    std::sort(paths.begin(), paths.end());
    return paths;
}

}

bool Declared::Is(const std::string& wanted) const {
    return kind == wanted || (wanted == "asset" && kind != "scene" && kind != "template");
}

std::string ReadWhole(const std::string& path) {
    std::ifstream file(path, std::ios::binary);
    return {std::istreambuf_iterator<char>(file), {}};
}

Sources::Sources(std::string root, Faults& faults) : _root(std::move(root)), _faults(faults) {
    if (!fs::is_directory(_root)) {
        _faults.Add({}, "there is no folder " + _root);
        return;
    }
    for (auto& path : Sorted(_root))
        if (fs::is_directory(path)) {
            _folders.push_back(path.filename());
            ReadFolder(path.filename());
        }
}

void Sources::ReadFolder(const std::string& folder) {
    std::vector<Node> files;
    auto walk = [&](auto& self, const fs::path& at) -> void {
        for (auto& path : Sorted(at)) {
            if (fs::is_directory(path)) self(self, path);
            if (path.extension() == ".csv") ReadTable(path);
            if (path.extension() != ".yaml") continue;
            _files.push_back(std::make_unique<std::string>(path));
            files.push_back(ReadYaml(ReadWhole(path), *_files.back(), _faults));
            if (files.back().kind == Node::Kind::Nothing) files.pop_back();
            else if (!files.back().IsMap()) _faults.Add(files.back().place, "expected headings such as 'scene:' or 'templates:'");
        }
    };
    walk(walk, fs::path(_root) / folder);
    auto builtIn = [](const Node& file) {
        auto* word = file.Find("built-in");
        return word && word->value == true;
    };
    // A file named after nothing, Folder.yaml, speaks for the whole folder.
    bool all = false;
    for (auto& file : files) all |= builtIn(file) && fs::path(*file.place.file).filename() == "Folder.yaml";
    for (auto& file : files) ReadFile(file, folder, all || builtIn(file));
}

void Sources::ReadFile(const Node& file, const std::string& folder, bool builtIn) {
    if (auto* scene = file.Find("scene")) {
        auto* objects = file.Find("objects");
        if (!scene->IsText()) _faults.Add(scene->place, "expected the scene's name");
        else if (!objects || !objects->IsList()) _faults.Add(scene->place, "a scene needs a list of 'objects:'");
        else Declare(folder, scene->Text(), "scene", *objects, builtIn);
    }
    for (auto& [heading, node] : file.members) {
        auto known = std::find_if(headings.begin(), headings.end(), [&](auto& h) { return h.first == heading; });
        if (known != headings.end()) {
            if (!node.IsMap()) _faults.Add(node.place, "expected names with what they mean below '" + heading + ":'");
            for (auto& [name, meaning] : node.members) Declare(folder, name, known->second, meaning, builtIn);
        } else if (heading == "texts") {
            ReadTexts("", node);
        } else if (heading != "scene" && heading != "objects" && heading != "built-in") {
            std::vector<std::string> right{"scene", "objects", "built-in", "texts"};
            for (auto& [word, kind] : headings) right.push_back(word);
            _faults.Add(node.place, "there is no heading '" + heading + "'" + Suggest(heading, right));
        }
    }
}

void Sources::ReadTexts(const std::string& group, const Node& texts) {
    for (auto& [name, node] : texts.members) {
        auto term = group.empty() ? name : group + "/" + name;
        auto isLanguage = [](auto& member) {
            return std::find(languages.begin(), languages.end(), member.first) != languages.end();
        };
        if (node.IsMap() && !std::any_of(node.members.begin(), node.members.end(), isLanguage)) {
            ReadTexts(term, node);
            continue;
        }
        std::map<std::string, std::string> entry;
        if (!node.IsMap()) entry[languages[0]] = node.Text();
        for (auto& [language, text] : node.members) entry[language] = text.Text();
        AddText(term, entry, node.place);
    }
}

/// A table as spreadsheets write it: a row of "Key" and languages, then a row for each term.
void Sources::ReadTable(const std::string& path) {
    _files.push_back(std::make_unique<std::string>(path));
    Place place{_files.back().get(), 0};
    auto rows = Engine::SplitTable(ReadWhole(path));
    for (auto& row : rows) {
        ++place.line;
        if (place.line == 1 || row[0].empty()) continue;
        std::map<std::string, std::string> entry;
        for (std::size_t column = 1; column < std::min(row.size(), rows[0].size()); ++column)
            if (!row[column].empty()) entry[rows[0][column]] = row[column];
        AddText(row[0], entry, place);
    }
}

void Sources::AddText(const std::string& term, std::map<std::string, std::string> texts, const Place& place) {
    if (!texts.contains(languages[0])) _faults.Add(place, term + " needs a text in " + languages[0]);
    if (!_texts.emplace(term, std::move(texts)).second)
        _faults.Add(place, "the text " + term + " has been written already");
}

std::string Sources::TextTable() const {
    std::string table = "Key";
    for (auto& language : languages) table += "," + language;
    auto cell = [](const std::string& text) {
        std::string quoted = "\"";
        for (char letter : text) quoted += letter == '"' ? "\"\"" : std::string(1, letter);
        return quoted + "\"";
    };
    for (auto& [term, texts] : _texts) {
        table += "\n" + cell(term);
        for (auto& language : languages)
            table += "," + cell(texts.contains(language) ? texts.at(language) : texts.at(languages[0]));
    }
    return table + "\n";
}

void Sources::Declare(const std::string& folder, const std::string& name, const std::string& kind, const Node& node,
                      bool builtIn) {
    auto made = std::make_unique<Declared>(Declared{folder, name, kind, node, builtIn});
    if (kind == "scene") {
        for (auto& other : _all)
            if (other->kind == kind && other->name == name)
                _faults.Add(node.place, "another scene is called " + name + ": " + *other->node.place.file);
    } else if (auto* other = Find(made->FullName(), folder, kind)) {
        _faults.Add(node.place, made->FullName() + " has been described already: " + *other->node.place.file + ":" +
                                    std::to_string(other->node.place.line));
    }
    _byFullName.emplace(made->FullName(), made.get());
    _all.push_back(std::move(made));
}

const Declared* Sources::Find(const std::string& name, const std::string& fromFolder, const std::string& kind) const {
    for (auto& full : {fromFolder + "/" + name, name}) {
        auto [from, to] = _byFullName.equal_range(full);
        for (auto at = from; at != to; ++at)
            if (at->second->Is(kind)) return at->second;
    }
    return nullptr;
}

std::vector<std::string> Sources::Names(const std::string& kind, const std::string& fromFolder) const {
    std::vector<std::string> names;
    for (auto& one : _all) {
        if (!one->Is(kind)) continue;
        names.push_back(one->FullName());
        if (one->folder == fromFolder) names.push_back(one->name);
    }
    return names;
}

std::string Sources::FolderOf(const Place& place) const {
    if (!place.file) return "";
    return *fs::path(*place.file).lexically_relative(_root).begin();
}

}
