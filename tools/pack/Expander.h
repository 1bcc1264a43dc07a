#pragma once
#include <map>
#include <string>
#include <vector>

#include "tools/pack/Classes.h"
#include "tools/pack/Sources.h"

namespace Pack {

/// An object as content describes it, after everything from templates has been laid together.
struct Thing {
    struct Part {
        const Engine::Type* type;
        Node fields;
        bool on = true;
    };
    std::string name;
    /// Other names that references may use: those that it had in its templates.
    std::vector<std::string> formerNames;
    Place place;
    std::string tag, layer;
    bool active = true;
    /// Members of `at:`, such as position or anchor.
    Node at;
    std::vector<Part> parts;
    /// What differs while the screen stands upright, or lies: "portrait" and "landscape".
    std::map<std::string, Node> turned;
    std::vector<Thing> children;
    /// Words that a user of this template may set, and what they set: "Label.Text.text", a list of such paths, or
    /// {Label.active: true} for what changes along with it.
    std::vector<std::pair<std::string, Node>> options;
    /// The object inside that a user's children go to.
    std::string slot;

    bool IsCalled(std::string_view wanted) const;
};

/// Lays templates, changes to them and repetitions together into plain trees of objects.
class Expander {
public:
    Expander(const Sources& sources, const Classes& classes, Faults& faults)
        : _sources(sources), _classes(classes), _faults(faults) {}

    /// All objects that one description in a list stands for.
    std::vector<Thing> Expand(const Node& description);
    /// Null when there is none.
    const Thing* Template(const Declared& declared);

private:
    Thing Begin(const Node& description);
    void Lay(Thing& thing, const Node& over);
    /// Lays changes over an object that is there already.
    void Change(Thing& thing, const Node& changes);
    void LayPart(Thing& thing, const Engine::Type& type, const Node& fields, int number = 0);
    void LayPose(Thing& thing, const Node& at);
    /// What differs while the screen stands upright (or lies), for the object itself or for something inside.
    void LayTurned(Thing& thing, const std::string& way, const std::string& word, const Node& value);
    void AddChildren(Thing& thing, const Node& list);
    /// The single word that is expected there.
    std::string Word(const std::string& name, const Node& node);
    /// Sets what a path such as "Panel/Label.Text.text" or "Text.text" names.
    void Assign(Thing& thing, const std::string& path, const Node& value);
    void SetOption(Thing& thing, const std::string& word, const Node& value);
    void CheckOptions(Thing& thing);
    const Engine::Type* FindComponent(Thing& thing, const std::string& name, const Place& place);
    std::vector<Thing> Repeat(const Thing& thing, const Node& how);

    const Sources& _sources;
    const Classes& _classes;
    Faults& _faults;
    std::map<const Declared*, Thing> _templates;
    std::vector<const Declared*> _underWay;
    int _optionDepth = 0;
    /// "portrait" or "landscape" while what is assigned holds only then.
    std::string _way;
};

}
