/*
 * Maps each platform to its folder name in content addresses; editor and player share one, and
 * Other leaves the switch for the empty string.
 */
#include "core/content/Utility.h"

namespace Kelvex::GamesFramework::Assets::Utility {

std::string GetPlatformFromBuildTarget(Platform platform) {
    switch (platform) {
        case Platform::MacEditor:
        case Platform::MacPlayer: return "OSX";
        case Platform::WindowsEditor:
        case Platform::WindowsPlayer: return "Windows";
        case Platform::IPhone: return "iOS";
        case Platform::Android: return "Android";
        case Platform::Browser: return "WebGL";
        case Platform::Other: break;
    }
    return "";
}

}
