#pragma once
#include "engine/drawing/Renderer.h"

namespace Kelvex::Games::Dozeved {
using namespace Engine;

/// What is drawn over what: things of one layer hide each other by their distance.
enum class SortingLayer { Alley };
DESCRIBE_ENUM(SortingLayer, Alley)

/// Puts all that is drawn below its object on one layer.
class AlleyLayering : public Component {
public:
    void OnStarted() override;

private:
    SortingLayer _alleyLayer = SortingLayer::Alley;
    DESCRIBE(AlleyLayering, (Component), _alleyLayer)
};

}
