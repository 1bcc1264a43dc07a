#pragma once
#include "engine/describe/Type.h"

namespace Kelvex::Games::TowerDefense {

/// What a right answer can bring.
enum class ItemType { Hoop, SandSpit, Ball, Gnome, BuildingBlocks, WaterPistol };
DESCRIBE_ENUM(ItemType, Hoop, SandSpit, Ball, Gnome, BuildingBlocks, WaterPistol)

}
