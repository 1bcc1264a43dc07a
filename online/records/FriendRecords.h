#pragma once
#include <optional>
#include <string>

#include "engine/describe/Type.h"
#include "online/records/AvatarRecords.h"

/// Friends and friend requests.
namespace Synchronisation {

/// Whom a friend code belongs to, before the request is sent.
struct UnconfirmedFriendship {
    int friend_id = 0;
    std::string screen_name;
    DESCRIBE(UnconfirmedFriendship, (), friend_id, screen_name)
};

struct Friendship {
    int friendship_id = 0;
    int friend_id = 0;
    std::string screen_name;
    bool requested_by_current_user = false;
    /// Set by the friends list, never by the server.
    bool pending = false;
    std::optional<Kelvex::Avatar3D::AvatarModel> avatarModel;
    DESCRIBE(Friendship, (), friendship_id, friend_id, screen_name, requested_by_current_user)
};

struct FriendshipDetails {
    int friendship_id = 0;
    int friend_id = 0;
    std::string screen_name;
    std::string rank;
    int coins = 0;
    /// "can_gift", "disabled_by_school" or "already_gifted"
    std::string gift_status;
    DESCRIBE(FriendshipDetails, (), friendship_id, friend_id, screen_name, rank, coins, gift_status)
};

}
