#pragma once
#include <functional>
#include <map>
#include <string>

namespace Kelvex::GamesFramework::Characters {

/// Tells under which names the app keeps the pictures of flat characters: each has a mark of its content before its name.
class AvatarAssetsManifest {
public:
    static const std::map<std::string, std::string, std::less<>>& LegacyAvatarManifest();
    /// Calls one of the two before it returns.
    static void Lookup(const std::string& asset, const std::function<void(const std::string& storedPath)>& onSuccess,
                       const std::function<void()>& onFailure);
};

}
