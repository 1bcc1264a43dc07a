/*
 * Runs a request and, on each failure, logs it and waits before running it again, until the
 * retries are used up. The failure callback and the waiting routine each hold a shared pointer to
 * the state, which keeps it alive from one attempt to the next after Start has returned.
 */
#include "online/requests/ResendStrategy.h"

#include "core/updates/UpdateManager.h"
#include "engine/log/Log.h"
#include "engine/routines/Routine.h"

namespace Synchronisation {

namespace {

struct Resend : std::enable_shared_from_this<Resend> {
    ResendStrategy::Attempt attempt;
    Networking::OnError onError;
    int retriesLeft = 0;

    void Try() {
        attempt([self = shared_from_this()](int code, const std::string& message) { self->Failed(code, message); });
    }

    void Failed(int code, const std::string& message) {
        Engine::Log::Error("Error: (" + std::to_string(code) + ") " + message);
        // Compares first and decrements afterwards: with maxRetries 4, the fifth failure finds 0
        // and is the one reported.
        if (retriesLeft-- == 0) return onError(code, message);
        Engine::StartRoutine(Kelvex::Core::UpdateManager::Instance(), TryLater(shared_from_this()));
    }

    static Engine::Routine TryLater(std::shared_ptr<Resend> self) {
        co_await Engine::Seconds(ResendStrategy::RetryDelay);
        self->Try();
    }
};

}

void ResendStrategy::Start(Attempt attempt, Networking::OnError onError, int maxRetries) {
    auto resend = std::make_shared<Resend>();
    resend->attempt = std::move(attempt);
    resend->onError = std::move(onError);
    resend->retriesLeft = maxRetries;
    resend->Try();
}

}
