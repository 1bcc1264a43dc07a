#pragma once

namespace Kelvex::Utils {

/// Whether the device is a Chromebook: played with mouse and keyboard rather than by touch. The device is asked once.
class ChromebookDetector {
public:
    static bool IsChromebook();
};

}
