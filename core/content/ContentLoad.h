#pragma once
#include <cstdint>
#include <memory>
#include <string>

#include "engine/content/Bundles.h"

namespace Kelvex::GamesFramework::Assets {
using namespace Engine;

/// A content bundle that is being fetched or has been. A new request makes a new load.
class IContentLoad {
public:
    virtual ~IContentLoad() = default;
    virtual const std::string& Name() const = 0;
    /// It ended without a usable bundle.
    virtual bool Failed() const = 0;
    /// It ended, well or not.
    virtual bool IsDone() const = 0;
    /// Looks at the download; `IsDone` changes only here.
    virtual bool CheckProgress() = 0;
    /// From 0 to 1.
    virtual float Progress() const = 0;
    /// Gives the bundle back, or ends its download. What was taken from it stays usable.
    virtual void Unload() = 0;
};

/// One that gives out the objects of its bundle.
class ITemplatesLoad : public IContentLoad {
public:
    /// A template, picture, material or data asset of the loaded bundle; null when there is none, and for a
    /// bundle of scenes.
    virtual std::shared_ptr<const Asset> GetTemplate(const std::string& name) = 0;
};

/// Downloads a bundle, or takes it from the device when it is kept there under its hash.
class TemplateBundleLoad : public ITemplatesLoad {
public:
    /// The download begins at once.
    static std::shared_ptr<ITemplatesLoad> LoadTemplates(const std::string& bundleName, const std::string& url,
                                                         const std::string& hash, std::uint32_t crc);

    const std::string& Name() const override { return _name; }
    bool Failed() const override { return _failed; }
    bool IsDone() const override { return _isDone; }
    bool CheckProgress() override;
    float Progress() const override;
    void Unload() override;
    std::shared_ptr<const Asset> GetTemplate(const std::string& name) override;

    bool IsLoaded() const { return _isDone && _bundle; }
    /// Deletes every version of the bundle that the device keeps.
    void EvictBundleFromCache() { Bundles::DeleteKept(_name); }

private:
    void Fail(const std::string& error);

    std::string _name;
    bool _failed = false, _isDone = false;
    std::shared_ptr<Bundle> _bundle;
    std::shared_ptr<BundleRequest> _download;
};

}
