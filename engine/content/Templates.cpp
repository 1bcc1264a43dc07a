#include <unordered_set>

#include "engine/content/Library.h"
#include "engine/describe/Type.h"

namespace Engine {

namespace {

/// Templates whose bundle is gone while something may still refer to them.
struct Leftovers {
    std::vector<std::unique_ptr<SceneObject>> trees;
};
ProcessWide<Leftovers> leftovers;

template <class Visit>
void VisitTree(SceneObject& object, const Visit& visit) {
    visit(object);
    for (int i = 0; i < object.ComponentCount(); ++i) visit(object.ComponentAt(i));
    for (int i = 0; i < object.ChildCount(); ++i) VisitTree(object.Child(i), visit);
}

/// Finds out how many references to some trees come from those trees themselves.
class Counter : public Redirection {
public:
    std::unordered_map<Tracked*, int> found;
    Tracked* operator()(Tracked* original) const override {
        if (original) ++const_cast<Counter*>(this)->found[original];
        return original;
    }
    void Count(SceneObject& tree) {
        VisitTree(tree, [&](Tracked& part) {
            auto* type = Type::Of(part);
            if (!type || !type->fromTracked) return;
            for (auto& field : type->fields) field.kind->Redirect(field.at(type->FromTracked(part)), *this);
        });
    }
};

bool IsHeld(SceneObject& tree, const Counter& inner) {
    int fromOutside = 0;
    VisitTree(tree, [&](Tracked& part) {
        auto own = inner.found.find(&part);
        fromOutside += part.HolderCount() - (own == inner.found.end() ? 0 : own->second);
    });
    return fromOutside > 0;
}

}

Template::Template(std::unique_ptr<SceneObject> object) : _object(std::move(object)) {}

Template::~Template() { leftovers->trees.push_back(std::move(_object)); }

void FreeUnusedTemplates() {
    if (!leftovers.InUse() || leftovers->trees.empty()) return;
    // A template that only unused ones refer to is unused too. What is still held keeps what it refers to:
    // each round takes the held ones out of the count, until no more of them turn up.
    auto unused = std::exchange(leftovers->trees, {});
    for (bool changed = true; changed;) {
        Counter inner;
        for (auto& tree : unused) inner.Count(*tree);
        auto held = std::stable_partition(unused.begin(), unused.end(),
                                          [&](auto& tree) { return !IsHeld(*tree, inner); });
        changed = held != unused.end();
        std::move(held, unused.end(), std::back_inserter(leftovers->trees));
        unused.erase(held, unused.end());
    }
}

}
