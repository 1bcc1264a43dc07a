/*
 * Looks up the build's record on first use and caches it for the process. A failed lookup is not
 * cached, so the next call tries and logs again.
 */
#include "core/build/BuildData.h"

#include "engine/base/ProcessWide.h"
#include "engine/content/Assets.h"
#include "engine/log/Log.h"

namespace Kelvex {

namespace {
ProcessWide<AssetRef<BuildData>> instance;
}

AssetRef<BuildData> BuildData::Instance() {
    if (!*instance) *instance = Assets::Find<BuildData>("BuildData");
    if (!*instance) Log::Fault("The build has no BuildData: neither its version nor its content bundles are known");
    return *instance;
}

const BuildData& BuildData::Current() {
    static const BuildData none;
    // Instance must run first, because it fills the reference read after it.
    return Instance() ? **instance : none;
}

REGISTER_TYPE(BundleMetadata)
REGISTER_TYPE(BuildData)

}
