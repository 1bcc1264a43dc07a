#pragma once
#include "engine/describe/Type.h"

namespace Kelvex::Login::GuestLogin {

/// Asks, before anybody is signed in, whether guests may play.
class GuestLoginFeatureFlagChecker {
public:
    /// The last answer; false before the first.
    static bool Unlocked();
    /// Runs `onComplete` once: with the answer, or after three seconds.
    static void CheckForFeatureFlag(Engine::Callback<> onComplete);
};

/// Shows or hides what is for guests, by its events.
class GuestLoginUnlocker : public Engine::Component {
public:
    Engine::Event<> onUnlocked, onLocked;

    void OnStarted() override { LockOrUnlock(); }
    void LockOrUnlock();
    void Unlock() { onUnlocked(); }
    void Lock() { onLocked(); }
    DESCRIBE(GuestLoginUnlocker, (Component), onUnlocked, onLocked, LockOrUnlock, Unlock, Lock)
};

}
