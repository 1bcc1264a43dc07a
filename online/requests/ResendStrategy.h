#pragma once
#include <string>

#include "online/requests/Callbacks.h"

namespace Synchronisation {

/// Repeats a failed GET after a second of game time, up to `maxRetries` times, and only then reports the failure. It
/// survives changes of scene.
class ResendStrategy {
public:
    static constexpr float RetryDelay = 1;
    static void Start(const std::string& url, Networking::OnText onComplete, Networking::OnError onError,
                      int maxRetries, Networking::Headers headers);
};

}
