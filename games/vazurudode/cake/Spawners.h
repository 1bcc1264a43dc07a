#pragma once
#include "engine/describe/Type.h"
#include "engine/object/SceneObject.h"

namespace Kelvex::Games::VazuRudode {
using namespace Engine;

/// Makes cakes on the tables of all who bake along. They stay when their maker leaves.
class CakeSpawner : public Component {
public:
    static SceneObject& SpawnCakeTemplate(const std::string& name, Vec3 position, Quat rotation);
    void OnStarted() override;

private:
    std::vector<Ref<SceneObject>> m_Cakes;
    DESCRIBE(CakeSpawner, (Component), m_Cakes)
};

/// The same for toppings. Each goes with the cake that is on the table now.
class ToppingSpawner : public Component {
public:
    static SceneObject& SpawnToppingTemplate(const std::string& name, Vec3 position, Quat rotation);
    void OnStarted() override;

private:
    std::vector<Ref<SceneObject>> m_Toppings;
    DESCRIBE(ToppingSpawner, (Component), m_Toppings)
};

}
