#pragma once
#include <optional>

#include "engine/describe/Type.h"
#include "online/records/FriendRecords.h"

namespace Kelvex::Core {

/// Where something that was bought or given goes.
enum class RewardArea { Garden, House, Avatar };
DESCRIBE_ENUM(RewardArea, Garden, House, Avatar)

}

namespace Kelvex::Gifting {

/// A gift that is being chosen: for whom, and for which of their places.
struct GiftingContext {
    Core::RewardArea GiftingArea;
    ::Synchronisation::Friendship friendship;
};

/// Begins a scene in which something can be chosen, for a friend or for oneself. Derive from it and say what either
/// means there. The gift in progress outlives scenes:
///
///     GiftingManager::StartGifting(RewardArea::Avatar, friendship);     // then open the avatar editor
///     if (auto& gift = GiftingManager::Context()) Greet(gift->friendship.screen_name);
class GiftingManager : public Engine::Component {
public:
    /// Takes the place of a gift that was being chosen before.
    static void StartGifting(Core::RewardArea giftingArea, const ::Synchronisation::Friendship& friendship);
    static void ClearGiftingContext() { Context().reset(); }
    static bool HasGiftingContext() { return Context().has_value(); }
    static std::optional<GiftingContext>& Context();

    void OnStarted() override { HasGiftingContext() ? OnContextFound() : OnContextNotFound(); }

protected:
    virtual void OnContextFound() = 0;
    virtual void OnContextNotFound() {}

private:
    DESCRIBE(GiftingManager, (Engine::Component))
};

}
