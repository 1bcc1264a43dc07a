#pragma once
#include <string>
#include <vector>

namespace Kelvex {

/// Where the product lives: its domain and the addresses of its services. The local school stands in for all
/// of them in development builds, through the HTTP layer's table of hosts.
struct Deployment {
    std::string domain = "kelvex.example";
    std::string siteUrl = "https://www.kelvex.example";
    /// The sign-up page of the marketing site.
    std::string signUpUrl = "https://www.kelvex.example/join";
    std::string localisationUrl = "https://localisation.kelvex.example";

    /// Another service that can carry matches, for users whom the server sends there: what the app is called there, and
    /// its address; without one, the learning server names it.
    std::string otherRoomsApplication = "7f3c1e52-8b0d-4a6e-9c41-2d5a90be6f13", otherRoomsAddress;

    /// The app's pages in the app stores.
    std::vector<std::string> storePages{"https://play.google.com/store/apps/details?id=example.kelvex.app",
                                        "https://apps.apple.com/app/kelvex"};

    /// Whether a host is one of the product's own.
    bool Owns(const std::string& host) const { return host == domain || host.ends_with("." + domain); }
    std::string AccessCheckUrl(const std::string& baseDomain) const { return "https://access." + baseDomain; }
    static const Deployment& Current();
};

}
