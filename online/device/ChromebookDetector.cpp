/*
 * Asks the device once, keeps the answer for the process and offers the question to core code
 * through an outlet.
 */
#include "online/device/ChromebookDetector.h"

#include <optional>

#include "core/outlets/Outlets.h"
#include "engine/base/ProcessWide.h"
#include "engine/device/Device.h"
#include "engine/log/Log.h"

namespace Kelvex::Utils {

namespace {
Engine::ProcessWide<std::optional<bool>> isChromebook;
}

bool ChromebookDetector::IsChromebook() {
    // False is stored before asking, so a device that throws counts as no Chromebook and is not
    // asked again.
    if (!*isChromebook) {
        *isChromebook = false;
        try {
            *isChromebook = Engine::Device::Now().IsChromebook();
        } catch (const std::exception& error) {
            Engine::Log::Caught("asking for the kind of device", error);
        }
    }
    return **isChromebook;
}

namespace {
[[maybe_unused]] const bool plugged = (Core::Outlets::IsChromebook = &ChromebookDetector::IsChromebook, true);
}

}
