#pragma once
#include <cstdint>
#include <memory>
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
    virtual bool IsNetworkReachable() const { return true; }
    virtual bool IsChromebook() const;
    /// Developers' builds may do more: other servers, launch links to any scene.
    virtual bool IsDevelopmentBuild() const;
    /// In bytes: what the app uses, and what the system keeps for it.
    virtual std::uint64_t MemoryInUse() const;
    virtual std::uint64_t MemoryReserved() const;
    /// What the app store knows of the user's age, as the store's own record; it may take a while, and is empty
    /// where there is no store. Developers' builds may ask for one of the store's test answers.
    virtual void AskAgeSignals(int, Callback<const std::string&> onAnswer) { onAnswer(""); }

private:
    Event<const std::string&> _onLink;
};

}
