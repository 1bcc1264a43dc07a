/*
 * Answers the lookups made while fields are read: objects by number or by template name, assets
 * through the Library.
 */
#include "engine/content/ContentReader.h"

#include "engine/content/Library.h"
#include "engine/log/Log.h"

namespace Engine {

SceneObject* ContentReader::FindObject(const std::string& name) const {
    if (!_references) return nullptr;
    auto found = _references->find(name);
    if (found == _references->end()) return nullptr;
    // The number is a position in the list that ObjectBuilder fills in document order; at() throws
    // for one beyond its end.
    if (found->is_number()) return _objects ? _objects->at(found->get<std::size_t>()) : nullptr;
    auto made = std::dynamic_pointer_cast<const Template>(
        Library::Now().Find(found->get<std::string>(), typeid(Template)));
    // A raw pointer is enough, since the bundle keeps its templates while it is loaded.
    return made ? &made->Object() : nullptr;
}

std::shared_ptr<const Asset> ContentReader::FindAsset(const std::string& name, const std::type_info& type) const {
    auto found = Library::Now().Find(name, type);
    return found ? found : StandInFor(type);
}

void ContentReader::OnUnreadable(const std::string& key, const Json&, const std::string& problem) const {
    Log::Fault(_owner + ": " + _place + (_place.empty() ? "" : ".") + key + ": " + problem);
}

}
