#include "online/records/WorldRecords.h"

namespace Kelvex::Games::Garden {

REGISTER_TYPE(InventoryItemModel)
REGISTER_TYPE(Catalog)
REGISTER_TYPE(PlacedItemModel)
REGISTER_TYPE(ItemLayoutModel)
REGISTER_TYPE(SpaceModel)
REGISTER_TYPE(SpaceContentModel)
REGISTER_TYPE(SpaceVersionModel)
REGISTER_TYPE(BasicPurchaseData)
REGISTER_TYPE(PurchaseData)

}
