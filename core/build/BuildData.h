#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/describe/OrderedMap.h"
#include "engine/describe/Type.h"

namespace Kelvex {
using namespace Engine;

/// One content bundle that can be downloaded.
struct BundleMetadata {
    /// By which code asks for it, and under which the content server keeps it.
    std::string Name, FingerprintedName;
    /// The CRC-32 as decimal text.
    std::string CRC;
    /// The 128-bit content hash as 32 hexadecimal digits.
    std::string Hash;
    /// The bundles that must be loaded first.
    std::vector<std::string> Dependencies;
    DESCRIBE(BundleMetadata, (), Name, FingerprintedName, CRC, Hash, Dependencies)
};

/// What this build is; written by the build, only read by the app. The two secrets sign the posts of scores
/// and answers: they are never shown or logged.
class BuildData : public DataAsset {
public:
    /// Null when the build left it out.
    static AssetRef<BuildData> Instance();
    /// The record, or an empty one.
    static const BuildData& Current();

    /// The base address of the content bundles.
    std::string AssetBucket;
    int VersionNumber = 0;
    std::string VersionName;
    std::string BestScoresSecret, GameSessionSecret;
    /// "AmazonAppStore" selects that store's way of checking ages.
    std::string IapStore;
    std::vector<Kelvex::BundleMetadata> BundleMetadata;
    /// All scenes, each with the bundle that holds it; the empty text for those that ship with the app.
    std::map<std::string, std::string> Scenes;

    DESCRIBE(BuildData, (), AssetBucket, VersionNumber, VersionName, BestScoresSecret, GameSessionSecret, IapStore,
             BundleMetadata, Scenes)
};

}
