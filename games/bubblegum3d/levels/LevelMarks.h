#pragma once
#include "core/helpers/KelvexGameObject.h"
#include "games/bubblegum3d/levels/LevelList.h"

/// What marks objects of a level that is laid out in a scene; they do nothing by themselves.
namespace Kelvex::Games::Bubblegum3D {

class CandySpawner : public Component {
    CandyObjectEnum SpawnType = CandyObjectEnum::LargeStripedCandy;
    DESCRIBE(CandySpawner, (Component), SpawnType)
};

class CandyDestructionObject : public KelvexGameObject {
    DESCRIBE(CandyDestructionObject, (KelvexGameObject))
};

class LoadLevelButton : public KelvexGameObject {
    DESCRIBE(LoadLevelButton, (KelvexGameObject))
};

}
