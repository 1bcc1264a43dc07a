#pragma once
#include "engine/describe/Type.h"

namespace Kelvex::Games::BalloonRide {

/// What is drawn over what: later ones hide earlier ones.
enum class SortingLayer { Background, Midground, Balloon, Game };
DESCRIBE_ENUM(SortingLayer, Background, Midground, Balloon, Game)

}
