#pragma once

namespace Engine {

/// How the device is held: which of its edges is up.
enum class WayUp { Portrait, PortraitUpsideDown, LandscapeLeft, LandscapeRight };

/// The screen follows the device when its user turns it, in the ways that are allowed.
///
///     Turning::Allow({.landscapeLeft = true, .landscapeRight = true});
///     Turning::Hold(WayUp::Portrait);                // the user turns the device: for tests and plays
namespace Turning {

struct Ways {
    bool portrait = false, portraitUpsideDown = false, landscapeLeft = false, landscapeRight = false;
    bool operator==(const Ways&) const = default;
};
/// All unless a scene says otherwise.
void Allow(const Ways& ways);
/// Turns the screen whatever way the device is held; it then stays so.
void Set(WayUp way);
/// From now on the screen follows the device.
void SetAutomatic();

WayUp Held();
/// The user turned the device.
void Hold(WayUp way);

}

}
