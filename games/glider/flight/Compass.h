#pragma once
#include "core/helpers/KelvexGameObject.h"
#include "engine/ui/Rectangle.h"

namespace Kelvex::Games::Glider {

/// A round instrument with a needle that others turn.
class Compass : public KelvexGameObject {
public:
    Engine::Ref<Engine::Rectangle> RectTransform, Needle;
    void OnCreated() override;
    DESCRIBE(Compass, (KelvexGameObject))
};

}
