/*
 * Finds the template for each kind of cell object, and checks that boosts and obstacles can fill
 * the centre lane.
 */
#include "games/zazarudeda/street/ZazaruDedaObjects.h"

namespace Kelvex::Games::ZazaruDeda {

Ref<SceneObject> ZazaruDedaObjects::GetCellObjectTemplate(CellObject object) const {
    switch (object) {
        case CellObject::Road: return _road;
        case CellObject::Wall1: return _wall1;
        case CellObject::Wall2: return _wall2;
        case CellObject::Wall3: return _wall3;
        case CellObject::Wall4: return _wall4;
        case CellObject::Wall5: return _wall5;
        case CellObject::WallBridge: return _wallBridge;
        case CellObject::WallEmpty: return _wallEmpty;
        case CellObject::DeadEnd: return _deadEnd;
        case CellObject::DeadEnd1: return _deadEnd1;
        case CellObject::DeadEnd2: return _deadEnd2;
    }
    // With no default case above, a compiler can warn when a new CellObject has no template.
    return nullptr;
}

std::string ZazaruDedaObjects::FindFault() const {
    auto fitsAnywhere = [](const Ref<ObjectView>& view) { return view && !view->DoNotSpawnInCentreLane; };
    // ObstaclesController drops views barred from the centre lane when it places something there,
    // so one of each kind must remain. An empty list fails here too, as none_of is then true.
    if (std::ranges::none_of(_boosts, fitsAnywhere)) return "no boost may lie in the middle of the street";
    if (std::ranges::none_of(_obstacles, fitsAnywhere)) return "no obstacle may lie in the middle of the street";
    return "";
}

REGISTER_TYPE(ObjectView)
REGISTER_TYPE(BoostView)
REGISTER_TYPE(ObstacleView)
REGISTER_TYPE(ZazaruDedaObjects)

}
