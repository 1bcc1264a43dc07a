/*
 * Indexes the build record by bundle name and gives a fallback where an entry is absent or a value
 * unreadable, so callers need no check of their own.
 */
#include "core/content/Manifest.h"

#include <charconv>

namespace Kelvex::GamesFramework::Assets {

// Of two entries with the same name, the later replaces the earlier.
BuildManifest::BuildManifest(const std::vector<BundleMetadata>& bundles) {
    for (auto& bundle : bundles) _bundleMetadata[bundle.Name] = bundle;
}

// The pointer leads into the map, so it must not outlive the manifest.
const BundleMetadata* BuildManifest::Find(const std::string& bundleName) const {
    auto found = _bundleMetadata.find(bundleName);
    return found == _bundleMetadata.end() ? nullptr : &found->second;
}

std::vector<std::string> BuildManifest::GetDependencies(const std::string& bundleName) const {
    auto* bundle = Find(bundleName);
    return bundle ? bundle->Dependencies : std::vector<std::string>();
}

std::string BuildManifest::GetContentHash(const std::string& bundleName) const {
    auto* bundle = Find(bundleName);
    bool readable = bundle && bundle->Hash.size() == 32 &&
                    bundle->Hash.find_first_not_of("0123456789abcdefABCDEF") == std::string::npos;
    return readable ? bundle->Hash : std::string(32, '0');
}

std::string BuildManifest::GetFingerprintedBundleName(const std::string& bundleName) const {
    auto* bundle = Find(bundleName);
    return bundle ? bundle->FingerprintedName : bundleName;
}

std::uint32_t BuildManifest::GetCrc(const std::string& bundleName) const {
    std::uint32_t crc = 0;
    auto* bundle = Find(bundleName);
    if (!bundle) return 0;
    auto* end = bundle->CRC.data() + bundle->CRC.size();
    auto read = std::from_chars(bundle->CRC.data(), end, crc);
    // Both checks are needed: "12ab" stops before the end, and 4294967296 does not fit in 32 bits.
    // Each gives 0, as does empty text.
    return read.ec == std::errc() && read.ptr == end ? crc : 0;
}

}
