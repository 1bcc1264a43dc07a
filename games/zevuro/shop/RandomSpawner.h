#pragma once
#include "core/helpers/KelvexGameObject.h"

namespace Kelvex::Games::ZeVuro {
using namespace Engine;

/// Fills some of many places, drawn by chance, with things drawn by chance.
class RandomSpawner : public KelvexGameObject {
public:
    void OnStarted() override;

private:
    std::vector<Ref<SceneObject>> _spawns, _templates;
    int _quantity = 0;
    DESCRIBE(RandomSpawner, (KelvexGameObject), _spawns, _templates, _quantity)
};

}
