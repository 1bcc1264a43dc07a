/*
 * Copies an object tree in two passes and then puts it in its place. Copier first makes the new
 * objects and components, leaving on each original a pointer to its twin, then exchanges the
 * references in the copied fields for those twins. In both Copy functions the Copier has ended,
 * and cleared these pointers, before the tree is placed. Hooks can only run at that last step, so
 * they meet a finished copy.
 */
#include "engine/describe/Type.h"
#include "engine/log/Log.h"
#include "engine/object/World.h"

namespace Engine {

/// Copies an object tree: first everything is made, then references are pointed into the copy.
class Copier : public Redirection {
public:
    std::unique_ptr<SceneObject> Run(const SceneObject& original) {
        auto copy = CopyTree(original);
        for (auto& part : _parts)
            for (auto& field : part.type->fields) field.kind->Redirect(field.at(part.to), *this);
        return copy;
    }
    ~Copier() {
        for (auto* done : _done) done->_copy = nullptr;
    }

    // What has no twin is given back unchanged: null, an object outside the tree, or a part that
    // was passed over because it was doomed.
    Tracked* operator()(Tracked* original) const override {
        return original && original->_copy ? original->_copy : original;
    }

private:
    struct Part {
        const Type* type;
        void* to;
    };

    void Remember(const Tracked& original, Tracked& copy) {
        // The cast is for the _copy mark alone, which the destructor takes away again.
        auto& from = const_cast<Tracked&>(original);
        from._copy = &copy;
        _done.push_back(&from);
    }

    std::unique_ptr<SceneObject> CopyTree(const SceneObject& from) {
        auto to = SceneObject::Make(from._name);
        Remember(from, *to);
        to->_tag = from._tag;
        to->_layer = from._layer;
        to->_active = from._active;
        to->_position = from._position;
        to->_rotation = from._rotation;
        to->_scale = from._scale;
        to->_components.reserve(from._components.size());
        for (auto& component : from._components)
            if (!component->_doomed) CopyComponent(*component, *to);
        to->_children.reserve(from._children.size());
        for (auto& child : from._children)
            if (!child->_doomed) to->Adopt(CopyTree(*child));
        return to;
    }

    void CopyComponent(Component& from, SceneObject& owner) {
        auto* type = Type::Of(from);
        if (!type || !type->make) {
            Log::Fault(std::string("A component without a description can't be copied: ") + typeid(from).name());
            return;
        }
        auto made = type->make();
        auto& to = *made;
        to._on = from._on;
        // This runs no hooks, because the new owner is not active in a scene yet. That is why the
        // fields can still be filled afterwards.
        owner.Attach(std::move(made), *type->component);
        Remember(from, to);
        void *source = type->FromTracked(from), *target = type->FromTracked(to);
        for (auto& field : type->fields) field.kind->Copy(field.at(source), field.at(target));
        _parts.push_back({type, target});
    }

    std::vector<Part> _parts;
    std::vector<Tracked*> _done;
};

namespace {
SceneObject& AddToScene(std::unique_ptr<SceneObject> made) {
    auto& object = *made;
    std::vector<std::unique_ptr<SceneObject>> roots;
    roots.push_back(std::move(made));
    World::Now().Fill(World::Now().ActiveScene(), std::move(roots));
    return object;
}
}

SceneObject& Copy(const SceneObject& original, SceneObject* parent) {
    auto copy = Copier().Run(original);
    if (parent) return parent->Adopt(std::move(copy));
    // At the top of a scene the local pose is the world pose. An original at x = 1 below an
    // unturned, unscaled parent at x = 10 gives a copy at x = 11; below a given parent the copy
    // keeps x = 1.
    copy->SetLocalPosition(original.Position());
    copy->SetLocalRotation(original.Rotation());
    copy->SetLocalScale(original.WorldScale());
    return AddToScene(std::move(copy));
}

SceneObject& Copy(const SceneObject& original, Vec3 position, Quat rotation, SceneObject* parent) {
    auto copy = Copier().Run(original);
    if (parent) {
        // Takes the parent's turn out: with a parent at 90 degrees about y and 120 wanted, 30
        // remain.
        copy->SetLocalRotation(glm::inverse(parent->Rotation()) * rotation);
        copy->SetLocalPosition(parent->PointToLocal(position));
        return parent->Adopt(std::move(copy));
    }
    copy->SetLocalRotation(rotation);
    copy->SetLocalPosition(position);
    return AddToScene(std::move(copy));
}

}
