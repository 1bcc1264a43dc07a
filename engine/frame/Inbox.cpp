#include "engine/frame/Inbox.h"

#include <mutex>
#include <vector>

#include "engine/base/ProcessWide.h"
#include "engine/object/Guard.h"

namespace Engine::Inbox {

namespace {

struct Waiting {
    std::mutex mutex;
    std::vector<std::function<void()>> deliveries;
};
/// Not a ProcessWide: a late thread may still post while the engine shuts down.
Waiting& TheWaiting() {
    static Waiting waiting;
    return waiting;
}
/// What still waits when the engine ends belongs to nobody in the next run.
struct Emptier {
    ~Emptier() {
        std::lock_guard lock(TheWaiting().mutex);
        TheWaiting().deliveries.clear();
    }
};
ProcessWide<Emptier> emptier;

}

void Post(std::function<void()> delivery) {
    std::lock_guard lock(TheWaiting().mutex);
    TheWaiting().deliveries.push_back(std::move(delivery));
}

void Deliver() {
    *emptier;
    std::vector<std::function<void()>> due;
    {
        std::lock_guard lock(TheWaiting().mutex);
        due.swap(TheWaiting().deliveries);
    }
    for (auto& delivery : due) Guard("delivery from outside", nullptr, delivery);
}

}
