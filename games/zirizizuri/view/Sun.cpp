/*
 * Gives the evening sky its fade time before switching it on.
 */
#include "games/zirizizuri/view/Sun.h"

namespace Kelvex::Games::ZirizIzuri {

void Sun::StartSunset() {
    Evening->fade = SunsetDuration;
    Evening->Object().SetActive(true);
}

REGISTER_TYPE(Sun)

}
