/*
 * Calls back at moments of the network's shared time, so that devices given the same timestamp act
 * together. WaitUntilTimestamp queues a wait and OnFrame fires those that are due.
 * RpcListReportLogger separately logs the remote call names with a hash.
 */
#include "framework/together/NetworkClock.h"

#include "engine/log/Log.h"
#include "engine/network/Client.h"
#include "engine/network/RemoteCalls.h"
#include "engine/object/World.h"
#include "engine/random/StringHash.h"

using namespace Engine;

REGISTER_TYPE(NetworkClock)
REGISTER_TYPE(RpcListReportLogger)

Ref<NetworkClock> NetworkClock::Instance() {
    if (auto found = World::Now().Find<NetworkClock>()) return found;
    return SceneObject::Create("NetworkClock").Add<NetworkClock>();
}

double NetworkClock::GetTimestamp(float seconds) { return Network::Client::Now().SharedTime() + double(seconds); }

void NetworkClock::WaitUntilTimestamp(double timestamp, Callback<> callback, bool stopLastRoutine) {
    if (stopLastRoutine) StopLastRoutine();
    _waits.push_back({++_last, timestamp, std::move(callback)});
}
void NetworkClock::StopLastRoutine() {
    // Only the newest wait has this number; if it has already fired, nothing is removed.
    std::erase_if(_waits, [this](auto& wait) { return wait.number == _last; });
}
void NetworkClock::StopAllRoutines() { _waits.clear(); }

void NetworkClock::OnFrame() {
    if (_waits.empty()) return;
    double now = Network::Client::Now().SharedTime();
    std::vector<Wait> due;
    std::erase_if(_waits, [&](auto& wait) {
        if (wait.until > now) return false;
        due.push_back(wait);
        return true;
    });
    // Runs after the due waits have left the list, so a callback may add or stop waits without
    // disturbing the loop above.
    for (auto& wait : due) wait.callback();
}

void RpcListReportLogger::OnStarted() {
    auto names = Network::RemoteCallNames();
    auto hash = std::uint32_t(names.size()) + 1;
    std::string lines;
    for (std::size_t i = 0; i < names.size(); ++i) {
        // XOR gives the same hash in whatever order the names come.
        hash ^= std::uint32_t(StringHash(names[i])) * 33;
        lines += "\n" + std::to_string(i) + ": " + names[i];
    }
    char text[16];
    std::snprintf(text, sizeof text, "%X", hash);
    Log::Info("RPC Report. RpcList count: " + std::to_string(names.size()) + " hash: " + text + lines);
}
