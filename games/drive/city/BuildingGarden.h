#pragma once
#include "engine/describe/Type.h"
#include "engine/object/SceneObject.h"

namespace Kelvex::Games::Drive {
using namespace Engine;

/// Puts some small things round a house, which is then drawn together with them.
class BuildingGarden : public Component {
public:
    void OnStarted() override;

private:
    void Decorate();

    std::vector<Ref<SceneObject>> templates;
    /// The most itself never comes.
    int MinDecorations = 0, MaxDecorations = 0;
    float MinScale = 1, MaxScale = 1;
    /// Where they may stand: x and z.
    Vec2 DecorationAreaMin{0}, DecorationAreaMax{0};
    /// So many places to a metre.
    float DecorationCellSize = 1;
    DESCRIBE(BuildingGarden, (Component), templates, MinDecorations, MaxDecorations, MinScale, MaxScale, DecorationAreaMin,
             DecorationAreaMax, DecorationCellSize)
};

}
