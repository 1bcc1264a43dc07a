#pragma once
#include "core/messaging/Message.h"

namespace Kelvex::Games::Garden {

/// Where keys lead, sideways and forwards. Two that mean the same lead twice as fast.
Engine::Vec2 DirectionOf(const Core::Messaging::KeyPressMessage& keys);

}
