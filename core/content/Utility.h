#pragma once
#include <string>

namespace Kelvex::GamesFramework::Assets::Utility {

enum class Platform { MacEditor, MacPlayer, WindowsEditor, WindowsPlayer, IPhone, Android, Browser, Other };

/// How content addresses call a platform; empty for one that has no content.
std::string GetPlatformFromBuildTarget(Platform platform);
/// The running one: every build of this app uses the content made for Android.
inline std::string GetPlatformName() { return GetPlatformFromBuildTarget(Platform::Android); }

}
