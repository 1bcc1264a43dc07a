#pragma once
#include <functional>

#include "online/requests/Callbacks.h"

namespace Synchronisation {

/// Repeats a failed request after a second of game time, up to `maxRetries` times, and only then reports the failure.
/// It survives changes of scene.
///
///     ResendStrategy::Start([=](auto failed) { NetworkingUtil::Get(url, onSuccess, failed, headers); }, onError, 4);
class ResendStrategy {
public:
    static constexpr float RetryDelay = 1;
    /// Sends the request, which reports its failure to the given callback.
    using Attempt = std::function<void(Networking::OnError failed)>;
    static void Start(Attempt attempt, Networking::OnError onError, int maxRetries);
};

}
