#include "core/build/BuildData.h"

#include "engine/base/ProcessWide.h"
#include "engine/content/Assets.h"

namespace Kelvex {

namespace {
ProcessWide<AssetRef<BuildData>> instance;
}

AssetRef<BuildData> BuildData::Instance() {
    if (!*instance) *instance = Assets::Find<BuildData>("BuildData");
    return *instance;
}

REGISTER_TYPE(BundleMetadata)
REGISTER_TYPE(BuildData)

}
