#pragma once
#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>

#include "engine/events/Event.h"

namespace Engine {

/// The device and its operating system, as far as the app asks them for something.
///
///     Device::Now().OpenAddress("market://details?id=" + Device::Now().AppIdentifier());
///
/// This class is a plain computer; tests and other platforms derive their own and hand it to `Use`.
class Device {
public:
    static Device& Now();
    /// From now on this one serves.
    static void Use(std::unique_ptr<Device> device);
    virtual ~Device() = default;

    /// The link that opened the app, as it came; empty without one.
    virtual std::string LaunchLink() const;
    /// A later link has reached the running app. The host system calls it.
    void ReceiveLink(const std::string& link) { _onLink(link); }
    Event<const std::string&>& OnLink() { return _onLink; }

    /// In the system's browser, or in whatever opens such an address. Web and store addresses only.
    virtual void OpenAddress(const std::string& address);
    virtual void OpenAppSettings() {}
    virtual void SetClipboard(const std::string& text);

    /// In bundle addresses and usage metrics.
    virtual std::string PlatformName() const { return "Android"; }
    virtual std::string AppIdentifier() const { return "example.kelvex.app"; }
    virtual std::string Name() const;
    virtual std::string SystemDescription() const;
    /// Such as "en_GB".
    virtual std::string LanguageCode() const;
    /// Whether it is in any network, wherever that leads.
    virtual bool IsNetworkReachable() const;
    virtual bool IsChromebook() const;
    /// Developers' builds may do more: other servers, launch links to any scene.
    virtual bool IsDevelopmentBuild() const;
    /// In bytes: what the app uses, and what the system keeps for it.
    virtual std::uint64_t MemoryInUse() const;
    virtual std::uint64_t MemoryReserved() const;

    /// Whether the app came from an app store that can be asked for its user's age.
    virtual bool HasAppStore() const { return false; }
    /// Asks the store's service for the user's age, or for one of its test answers by number. The answer is a JSON text;
    /// it comes later, or never. Throws when the service can't be reached.
    virtual void AskAgeSignals(bool, int, Callback<const std::string&>) { throw std::runtime_error("there is no store"); }
    /// What another app offers at a "content:" address: the first row, by column; an empty one when it has no rows. A
    /// column without a value is left out. None when nobody answers there.
    using Row = std::map<std::string, std::string>;
    virtual std::optional<Row> FirstRow(const std::string&) { throw std::runtime_error("there is no store"); }

private:
    Event<const std::string&> _onLink;
};

}
