#pragma once
#include <cstdint>
#include <string>
#include <unordered_map>
#include <vector>

#include "core/build/BuildData.h"

namespace Kelvex::GamesFramework::Assets {
using namespace Engine;

/// What is known of each content bundle.
class IManifest {
public:
    virtual ~IManifest() = default;
    virtual std::vector<std::string> GetDependencies(const std::string& bundleName) const = 0;
    /// 32 hexadecimal digits.
    virtual std::string GetContentHash(const std::string& bundleName) const = 0;
    /// Its file name on the content server.
    virtual std::string GetFingerprintedBundleName(const std::string& bundleName) const = 0;
    virtual std::uint32_t GetCrc(const std::string& bundleName) const = 0;
};

/// Answers from the build record. A bundle that it does not list has no dependencies, a zero hash and
/// checksum, and its own name as file name; so has an entry whose hash or checksum can't be read.
class BuildManifest : public IManifest {
public:
    explicit BuildManifest(const std::vector<BundleMetadata>& bundles);
    std::vector<std::string> GetDependencies(const std::string& bundleName) const override;
    std::string GetContentHash(const std::string& bundleName) const override;
    std::string GetFingerprintedBundleName(const std::string& bundleName) const override;
    std::uint32_t GetCrc(const std::string& bundleName) const override;

private:
    const BundleMetadata* Find(const std::string& bundleName) const;
    std::unordered_map<std::string, BundleMetadata> _bundleMetadata;
};

}
