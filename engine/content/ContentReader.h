#pragma once
#include <string>
#include <vector>

#include "engine/describe/Kind.h"

namespace Engine {

/// Looks up what packed fields refer to. References to objects stand in a list beside the fields, as the
/// number of an object of the same document or as the full name of a template.
class ContentReader : public Reader {
public:
    explicit ContentReader(std::string owner, const std::vector<SceneObject*>* objects = nullptr)
        : _owner(std::move(owner)), _objects(objects) {}

    /// `place` is named in log lines, behind the owner.
    void Begin(std::string place, const Json* references) {
        _place = std::move(place);
        _references = references;
    }
    SceneObject* FindObject(const std::string& name) const override;
    /// What is missing is logged, and left out or replaced by its stand-in.
    std::shared_ptr<const Asset> FindAsset(const std::string& name, const std::type_info& type) const override;
    void OnUnreadable(const std::string& key, const Json&, const std::string& problem) const override;

private:
    std::string _owner, _place;
    const std::vector<SceneObject*>* _objects;
    const Json* _references = nullptr;
};

}
