#pragma once
#include "engine/events/Event.h"

namespace Common {

/// Raised when another learner takes over the device: whoever keeps something of a learner drops it now.
///
///     OnSessionCleared().Add({this, &GameCategorySelector::Forget});
Engine::Event<>& OnSessionCleared();

}
