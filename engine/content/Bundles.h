#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <typeinfo>

#include "engine/describe/Asset.h"

/// Parcels of content that the app fetches when it needs them. They are kept on the device by their hash, so
/// that a second visit downloads nothing.
///
///     auto request = Bundles::Request("minigolf", url, hash, crc);   // runs from now on
///     ...                                                            // each frame:
///     if (request->IsFinished() && request->Result()) Scenes::Load("minigolf");
namespace Engine {

/// A loaded bundle. It holds either scenes, which can be opened by name while it is loaded, or assets.
class Bundle {
public:
    virtual ~Bundle() = default;
    virtual bool HoldsScenes() const = 0;
    /// The asset of that name, whatever it is; a picture is given as a sprite. None when there is none.
    virtual std::shared_ptr<const Asset> Find(const std::string& name) = 0;
    virtual std::shared_ptr<const Asset> Find(const std::string& name, const std::type_info& type) = 0;
    template <class T>
    AssetRef<T> Find(const std::string& name) {
        return std::dynamic_pointer_cast<const T>(Find(name, typeid(T)));
    }
    /// Gives its memory back. Whatever was taken from it stays usable; loading it again gives new assets.
    virtual void Unload() = 0;
};

/// The fetching of one bundle. Its state changes only between frames.
class BundleRequest {
public:
    enum class Error { None, Connection, Protocol };

    virtual ~BundleRequest() = default;
    virtual const std::string& Url() const = 0;
    /// From 0 to 1.
    virtual float Progress() const = 0;
    virtual bool IsFinished() const = 0;
    virtual Error ErrorKind() const = 0;
    virtual std::string ErrorText() const = 0;
    /// None while it runs, after an error, and when the content does not fit its checksum.
    virtual std::shared_ptr<Bundle> Result() const = 0;
    virtual void Abort() = 0;
};

namespace Bundles {

/// Fetches a bundle, from the device when it is kept there under this hash (32 hexadecimal digits). A hash of
/// zeros means: don't keep it; checksum 0 means: don't check it.
std::shared_ptr<BundleRequest> Request(const std::string& name, const std::string& url, const std::string& hash,
                                       std::uint32_t crc);
/// Deletes every version of the bundle that is kept on the device.
void DeleteKept(const std::string& name);
/// Gives back what nobody uses any more.
void FreeUnused();

}

}
