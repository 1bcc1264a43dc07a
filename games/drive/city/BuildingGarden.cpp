#include "games/drive/city/BuildingGarden.h"

#include "core/collections/RandomExtension.h"
#include "framework/kit/buildings/DrawAsOne.h"

namespace Kelvex::Games::Drive {

void BuildingGarden::OnStarted() {
    for (int left = Random::Int(MinDecorations, MaxDecorations); left > 0; --left) Decorate();
    DrawAsOne(Object());
}

void BuildingGarden::Decorate() {
    auto place = [this](float from, float to) { return std::floor(Random::Float(from, to) * DecorationCellSize) / DecorationCellSize; };
    auto chosen = GamesFramework::Utils::RandomExtension::RandomItem(templates);
    auto& decoration = Copy(*chosen, &Object());
    decoration.SetName(chosen->Name());
    float x = place(DecorationAreaMin.x, DecorationAreaMax.x), z = place(DecorationAreaMin.y, DecorationAreaMax.y);
    decoration.SetLocalPosition({x, 0, z});
    Vec2 ahead = Random::InsideUnitCircle();
    decoration.SetLocalEuler({0, glm::degrees(std::atan2(ahead.x, ahead.y)), 0});
    decoration.SetLocalScale(Random::Float(MinScale, MaxScale));
}

REGISTER_TYPE(BuildingGarden)

}
