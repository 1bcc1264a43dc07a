#pragma once
#include <map>
#include <memory>
#include <set>
#include <string>

#include "engine/content/BundleFile.h"
#include "engine/object/SceneObject.h"
#include "tools/pack/Expander.h"
#include "tools/pack/Media.h"

namespace Pack {

/// What goes into one file: the things of a folder, either those that ship with the app or the others.
struct Parcel {
    std::string folder;
    bool builtIn = false;
    std::vector<Engine::BundleFile::Thing> things;
    /// Names of what was written or drawn in place, so that equal ones are packed once.
    std::set<std::string> inPlace;
    /// Other bundles that must be loaded before this one.
    std::set<std::string> needs;
    /// Texts that it shows, and classes of which it lists all assets.
    std::set<std::string> terms, lists;
};

/// Turns descriptions into the documents that the app reads, and checks each against the code on the way:
/// it makes the real objects and sets their real fields.
class Documents {
public:
    Documents(const Sources& sources, const Classes& classes, Expander& expander, Media& media, Faults& faults)
        : _sources(sources), _classes(classes), _expander(expander), _media(media), _faults(faults) {}

    void Pack(const Declared& declared, Parcel& parcel);

private:
    friend class CheckingReader;
    /// Objects made from things, with their components but without any fields.
    struct Tree {
        std::vector<const Thing*> things;
        std::vector<Engine::SceneObject*> objects;
        /// Behind the last descendant of each, and the parent or -1.
        std::vector<int> ends, parents;
        std::vector<std::unique_ptr<Engine::SceneObject>> roots;
    };
    Tree MakeTree(const std::vector<const Thing*>& roots);
    /// A template with its poses settled; null when there is none.
    const Thing* PlacedTemplate(const Declared& declared);
    /// For references to templates.
    Engine::SceneObject* TemplateObject(const Declared& declared);

    Json PackObjects(const std::vector<const Thing*>& roots, Parcel& parcel, bool areScene = false);
    /// What the object takes over when the screen turns, as fields of a ScreenTurn.
    Json PackTurns(const Tree& tree, int index, const Json& parts, const Json& types, Parcel& parcel);
    Json PackExtras(const Thing& thing);
    /// A position, turn or scale as three numbers; null after a fault.
    Json PackPose(const std::string& word, const Node& node);
    Json PackData(const Node& description, const std::string& name, Parcel& parcel);

    const Sources& _sources;
    const Classes& _classes;
    Expander& _expander;
    Media& _media;
    Faults& _faults;
    std::map<const Declared*, Thing> _placed;
    std::map<const Declared*, Tree> _templates;
};

}
