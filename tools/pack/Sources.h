#pragma once
#include <map>
#include <memory>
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

/// Everything that the folders of content describe, by name.
class Sources {
public:
    Sources(std::string root, Faults& faults);

    const std::vector<std::unique_ptr<Declared>>& All() const { return _all; }
    const std::vector<std::string>& Folders() const { return _folders; }
    /// By "Name" as seen from a folder, or by "folder/Name"; "asset" stands for all kinds but scenes and templates.
    /// Things of different kinds may share a name. Null when there is none.
    const Declared* Find(const std::string& name, const std::string& fromFolder, const std::string& kind) const;
    /// Full and short names of that kind, as they may be written in a folder.
    std::vector<std::string> Names(const std::string& kind, const std::string& fromFolder) const;
    /// The table of texts of all folders: terms with a text for each language.
    const std::map<std::string, std::map<std::string, std::string>>& Texts() const { return _texts; }
    std::string TextTable() const;
    /// The folder that a place belongs to.
    std::string FolderOf(const Place& place) const;
    const std::string& Root() const { return _root; }

private:
    void ReadFolder(const std::string& folder);
    void ReadFile(const Node& file, const std::string& folder, bool builtIn);
    void Declare(const std::string& folder, const std::string& name, const std::string& kind, const Node& node,
                 bool builtIn);

    void ReadTexts(const std::string& group, const Node& texts);
    void ReadTable(const std::string& path);
    void AddText(const std::string& term, std::map<std::string, std::string> texts, const Place& place);

    std::string _root;
    Faults& _faults;
    std::map<std::string, std::map<std::string, std::string>> _texts;
    std::vector<std::string> _folders;
    std::vector<std::unique_ptr<Declared>> _all;
    std::multimap<std::string, const Declared*> _byFullName;
    /// File names live as long as this, since every place points to one.
    std::vector<std::unique_ptr<std::string>> _files;
};

std::string ReadWhole(const std::string& path);

}
