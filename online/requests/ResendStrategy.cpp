#include "online/requests/ResendStrategy.h"

#include "core/updates/UpdateManager.h"
#include "engine/log/Log.h"
#include "engine/routines/Routine.h"
#include "online/requests/NetworkingUtil.h"

namespace Synchronisation {

namespace {

struct Resend : std::enable_shared_from_this<Resend> {
    std::string url;
    Networking::OnText onComplete;
    Networking::OnError onError;
    Networking::Headers headers;
    int retriesLeft = 0;

    void Try() {
        Networking::NetworkingUtil::Get(url, onComplete,
                                        Networking::OnError([self = shared_from_this()](int code, auto& message) {
                                            self->Failed(code, message);
                                        }),
                                        headers);
    }

    void Failed(int code, const std::string& message) {
        Engine::Log::Error("Error: (" + std::to_string(code) + ") " + message);
        if (retriesLeft-- == 0) return onError(code, message);
        Engine::StartRoutine(Kelvex::Core::UpdateManager::Instance(), TryLater(shared_from_this()));
    }

    static Engine::Routine TryLater(std::shared_ptr<Resend> self) {
        co_await Engine::Seconds(ResendStrategy::RetryDelay);
        self->Try();
    }
};

}

void ResendStrategy::Start(const std::string& url, Networking::OnText onComplete, Networking::OnError onError,
                           int maxRetries, Networking::Headers headers) {
    auto resend = std::make_shared<Resend>();
    resend->url = url;
    resend->onComplete = std::move(onComplete);
    resend->onError = std::move(onError);
    resend->headers = std::move(headers);
    resend->retriesLeft = maxRetries;
    resend->Try();
}

}
