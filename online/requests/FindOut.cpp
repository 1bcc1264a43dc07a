#include "online/requests/FindOut.h"

#include <memory>

#include "engine/animation/Animate.h"

namespace Networking {

namespace {

/// In seconds after the failure. Most of what is late arrives soon.
constexpr float times[] = {0, 1.5f, 4, 8};
/// A look that is not answered by then never will be.
constexpr float longEnough = 11;

struct Search {
    OnMade then;
    /// The learning server never got it, or is still at it.
    bool mayStillCome;
    std::optional<bool> known = {};
    std::size_t looks = 0;
    bool isOver = false;

    void End() {
        if (!std::exchange(isOver, true)) then(known);
    }
    void Take(std::optional<bool> made) {
        if (made) known = made;
        if (known == true || (made && !mayStillCome) || ++looks == std::size(times)) End();
    }
};

}

void FindOut(const Engine::Tracked& owner, int status, std::function<void(OnMade)> look, OnMade then) {
    constexpr int none = 0, badGateway = 502, gatewayTimeout = 504;
    bool mayStillCome = status == none || status == badGateway || status == gatewayTimeout;
    auto search = std::make_shared<Search>(Search{std::move(then), mayStillCome});
    for (float at : times)
        Engine::Animate::Call(owner, at, [search, look] {
            if (!search->isOver) look([search](std::optional<bool> made) { search->Take(made); });
        });
    Engine::Animate::Call(owner, longEnough, [search] { search->End(); });
}

}
