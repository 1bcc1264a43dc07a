/*
 * Copies an asset through its registered Type: it makes a new one of the same class, then copies
 * the name and each described field. Members that are not described keep their defaults.
 */
#include "engine/describe/CopyAsset.h"

#include <boost/core/demangle.hpp>

#include "engine/describe/Type.h"

namespace Engine {

std::shared_ptr<Asset> CopyAnyAsset(const Asset& asset) {
    auto* type = Type::Of(typeid(asset));
    // Classes without a registered way to make them end here, such as those that only a loader
    // makes.
    if (!type || !type->makeAsset)
        throw std::logic_error(boost::core::demangle(typeid(asset).name()) + " can't be copied");
    auto copy = type->makeAsset();
    copy->name = asset.name;
    void *from = type->FromAsset(const_cast<Asset&>(asset)), *to = type->FromAsset(*copy);
    for (auto& field : type->fields) field.kind->Copy(field.at(from), field.at(to));
    return copy;
}

}
