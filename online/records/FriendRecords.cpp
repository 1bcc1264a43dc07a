/*
 * Registers the three records for friend codes, friendships and their details.
 */
#include "online/records/FriendRecords.h"

namespace Synchronisation {

REGISTER_TYPE(UnconfirmedFriendship)
REGISTER_TYPE(Friendship)
REGISTER_TYPE(FriendshipDetails)

}
