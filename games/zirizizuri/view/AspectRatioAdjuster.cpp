/*
 * Picks the field of view once, on creation. Both bounds are exclusive, and without a match the
 * camera keeps its own.
 */
#include "games/zirizizuri/view/AspectRatioAdjuster.h"

namespace Kelvex::Games::ZirizIzuri {

void AspectRatioAdjuster::OnCreated() {
    float ratio = Camera->Aspect();
    for (auto& setting : Settings)
        if (setting.MinRatio < ratio && ratio < setting.MaxRatio) Camera->fieldOfView = Camera->portraitFieldOfView = setting.FieldOfView;
}

REGISTER_TYPE(AspectRatioSetting)
REGISTER_TYPE(AspectRatioAdjuster)

}
