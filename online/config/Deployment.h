#pragma once
#include <string>

namespace Kelvex {

/// Where the product lives: its domain and the addresses of its services. The local school stands in for all
/// of them in development builds, through the HTTP layer's table of hosts.
struct Deployment {
    std::string domain = "kelvex.example";
    std::string siteUrl = "https://www.kelvex.example";
    /// The sign-up page of the marketing site.
    std::string signUpUrl = "https://www.kelvex.example/join";
    std::string localisationUrl = "https://localisation.kelvex.example";

    std::string AccessCheckUrl(const std::string& baseDomain) const { return "https://access." + baseDomain; }
    static const Deployment& Current();
};

}
