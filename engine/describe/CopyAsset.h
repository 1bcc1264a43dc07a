#pragma once
#include <memory>

#include "engine/describe/Asset.h"

namespace Engine {

std::shared_ptr<Asset> CopyAnyAsset(const Asset& asset);

/// A copy of a data asset that its maker may write into; the asset itself never changes.
///
///     _settings = CopyAsset(*settings);
///     _settings->lives += 1;
template <class T>
std::shared_ptr<T> CopyAsset(const T& asset) {
    return std::dynamic_pointer_cast<T>(CopyAnyAsset(asset));
}

}
