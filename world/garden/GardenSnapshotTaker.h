#pragma once
#include "online/records/WorldRecords.h"

namespace Kelvex::Games::Garden {

class GardenSceneItem;

/// Turns what stands in the open space back into what the learning server keeps.
namespace GardenSnapshotTaker {

constexpr int FORMAT_VERSION = 1;

ItemLayoutModel GetGardenSnapshot();
/// One wallpaper's code a wall, the empty text for a bare one; none where there are no walls.
std::optional<std::vector<std::string>> GetWallsSnapshot();
LayoutItem FromSceneItem(const GardenSceneItem& item);
void AddChildren(LayoutItem& layoutItem, const GardenSceneItem& item);

}

}
