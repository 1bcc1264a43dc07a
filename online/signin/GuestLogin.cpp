/*
 * Fetches a feature flag under a time limit and keeps the last answer for the whole process. Timer
 * and reply race each other: the first to finish runs onComplete, and OnGotResponse tells from the
 * timer whether it is still in time. A late reply only updates the stored answer and, in the
 * sign-in scene, the unlocker.
 */
#include "online/signin/GuestLogin.h"

#include "core/tasks/PersistentTaskRunner.h"
#include "engine/base/ProcessWide.h"
#include "engine/log/Log.h"
#include "engine/object/World.h"
#include "engine/scenes/Scenes.h"
#include "online/api/WebAPI.h"
#include "online/records/AccountRecords.h"
#include "online/user/UserManagement.h"

namespace Kelvex::Login::GuestLogin {

using Core::Tasks::PersistentTaskRunner;

namespace {

constexpr float longestWait = 3;

struct State {
    bool unlocked = false;
    Engine::RunningRoutine timer;
};
Engine::ProcessWide<State> state;

void OnGotResponse(bool unlocked, const Engine::Callback<>& onComplete) {
    // Stored before onComplete runs, so that Unlocked() gives the new answer inside the callback.
    state->unlocked = unlocked;
    if (state->timer.IsRunning()) {
        state->timer.Stop();
        return onComplete();
    }
    // Too late for the start; the sign-in scene may still follow.
    if (Engine::Scenes::ActiveName() != "mobile-login") return;
    // The unlocker may have started with the old answer, so it has to evaluate the flag again.
    if (auto unlocker = Engine::World::Now().Find<GuestLoginUnlocker>(Engine::Also::Inactive)) unlocker->LockOrUnlock();
}

}

bool GuestLoginFeatureFlagChecker::Unlocked() { return state->unlocked; }

void GuestLoginFeatureFlagChecker::CheckForFeatureFlag(Engine::Callback<> onComplete) {
    const char* flag = Core::FeatureFlags::GUEST_LOGIN;
    // The timer starts before the request, because a reply that found no running timer would be
    // treated as late.
    state->timer = PersistentTaskRunner::WaitForSecondsRealtime(longestWait, onComplete);
    ::Synchronisation::WebAPI::GetFeatureFlag(
        flag, [onComplete](const Core::FeatureFlagResponse& reply) { OnGotResponse(reply.enabled_for_user, onComplete); },
        [onComplete, flag](int code, const std::string& error, const std::string& body) {
            Engine::Log::Warning("Error getting a feature flag: " + std::string(flag) + " (" + std::to_string(code) +
                                 ", " + error + ", " + body + ")");
            // A failed request counts as locked, even if an earlier answer was true.
            OnGotResponse(false, onComplete);
        });
}

void GuestLoginUnlocker::LockOrUnlock() { GuestLoginFeatureFlagChecker::Unlocked() ? Unlock() : Lock(); }

REGISTER_TYPE(GuestLoginUnlocker)

}
