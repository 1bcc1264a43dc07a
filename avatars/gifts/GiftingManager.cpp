/*
 * Keeps one gift for the whole process; Context hands out a reference, so resetting it there ends
 * the gift for everyone.
 */
#include "avatars/gifts/GiftingManager.h"

#include "engine/base/ProcessWide.h"

namespace Kelvex::Gifting {

namespace {
Engine::ProcessWide<std::optional<GiftingContext>> context;
}

std::optional<GiftingContext>& GiftingManager::Context() { return *context; }

void GiftingManager::StartGifting(Core::RewardArea giftingArea,
                                  const ::Synchronisation::Friendship& friendship) {
    *context = GiftingContext{giftingArea, friendship};
}

}
