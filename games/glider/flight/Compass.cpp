/*
 * Finds its own rectangle and its needle's, which stays unset without a child "Needle".
 */
#include "games/glider/flight/Compass.h"

namespace Kelvex::Games::Glider {

REGISTER_TYPE(Compass)

void Compass::OnCreated() {
    RectTransform = Object().Find<Engine::Rectangle>();
    if (auto needle = Object().Child("Needle")) Needle = needle->Find<Engine::Rectangle>();
}

}
