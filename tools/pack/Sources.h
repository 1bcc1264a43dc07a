#pragma once
#include <filesystem>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "tools/pack/Node.h"

namespace Pack {

/// Something that a content file describes under a name.
struct Declared {
    std::string folder, name;
    /// "scene", "template", "data", "picture", "sound" or "font"
    std::string kind;
    /// For a scene the list of its objects, for the others what stands behind the name.
    Node node;
    /// Part of the app, not of a bundle that is fetched.
    bool builtIn = false;
    std::string FullName() const { return folder + "/" + name; }
    bool Is(const std::string& kind) const;
};

/// Everything that the folders of content describe, by name. A folder that has not changed since it was last packed
/// is read only when another one needs it.
class Sources {
public:
    /// `known` is what `Summaries` gave the last time; the folders in `without` count as missing.
    Sources(std::string root, Faults& faults, const Json& known = {}, const std::set<std::string>& without = {});

    const std::vector<std::string>& Folders() const { return _folders; }
    /// What a folder offers to all: {"stamp", "texts", "scenes", "data"}. The stamp changes with any of its files.
    const Json& Summaries() const { return _summaries; }
    const std::vector<const Declared*>& In(const std::string& folder) const;

    /// By "Name" as seen from a folder, or by "folder/Name"; "asset" stands for all kinds but scenes and templates.
    /// Things of different kinds may share a name. Null when there is none.
    const Declared* Find(const std::string& name, const std::string& fromFolder, const std::string& kind) const;
    /// Full and short names of that kind, as they may be written in a folder.
    std::vector<std::string> Names(const std::string& kind, const std::string& fromFolder) const;
    /// The full names of all assets of a class that are built into the app, or that a folder has itself; for "pictures"
    /// all of the folder.
    std::vector<std::string> AllOf(const std::string& className, const std::string& folder, bool builtInOnly) const;
    /// The table of texts of all folders: terms with a text for each language.
    const std::map<std::string, std::map<std::string, std::string>>& Texts() const { return _texts; }
    std::string TextTable() const;
    /// The folders in which things for this one were found.
    const std::set<std::string>& UsedBy(const std::string& folder) const { return _uses[folder]; }
    /// The folder that a place belongs to.
    std::string FolderOf(const Place& place) const;
    /// The folder's own name, or that of the game whose classes it uses.
    const std::string& GameOf(const std::string& folder) const;

private:
    bool Has(const std::string& folder) const;
    void Read(const std::string& folder);
    void ReadFile(const Node& file, const std::string& folder, bool builtIn);
    void Declare(const std::string& folder, const std::string& name, const std::string& kind, const Node& node,
                 bool builtIn);

    /// An object or a photo that an asset describes in place of a name gets the asset's own; `of` may name another field.
    Node DeclareInside(const std::string& folder, const std::string& name, Node asset, bool builtIn);

    /// What is described once for many scenes becomes a picture of each: "*": {of: "*-picture"}.
    void DeclareOfEach();

    void ReadTexts(const std::string& group, const Node& texts);
    void ReadTable(const std::string& path);
    void AddText(const std::string& term, std::map<std::string, std::string> texts, const Place& place);

    std::string _root;
    Faults& _faults;
    std::vector<std::string> _folders;
    Json _summaries = Json::object();
    /// While a folder is read that nobody knows yet: what it offers to all.
    Json* _summary = nullptr;
    std::map<std::string, std::map<std::string, std::string>> _texts;
    /// Each with its folder.
    std::map<std::string, std::string> _scenes;
    /// Pictures of scenes that may still come.
    std::vector<Declared> _ofEach;
    /// Of folders that are not called like their game.
    std::map<std::string, std::string> _games;

    std::map<std::string, std::vector<const Declared*>> _byFolder;
    std::vector<std::unique_ptr<Declared>> _all;
    std::multimap<std::string, const Declared*> _byFullName;
    mutable std::map<std::string, std::set<std::string>> _uses;
    /// File names live as long as this, since every place points to one.
    std::vector<std::unique_ptr<std::string>> _files;
};

std::string ReadWhole(const std::string& path);
/// All files of a folder and of those in it, sorted.
std::vector<std::filesystem::path> FilesIn(const std::filesystem::path& folder);

}
