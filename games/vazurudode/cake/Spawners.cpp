/*
 * Templates are offered under their objects' names at the start, and things are then made by name,
 * so a name has to be offered before it is asked for.
 */
#include "games/vazurudode/cake/Spawners.h"

#include "engine/network/Things.h"
#include "engine/object/World.h"
#include "games/vazurudode/cake/CakeController.h"

namespace Kelvex::Games::VazuRudode {

REGISTER_TYPE(CakeSpawner)
REGISTER_TYPE(ToppingSpawner)

namespace {

Network::Things& Shared() { return Network::Client::Now().Shared(); }
void Offer(const std::vector<Ref<SceneObject>>& templates) {
    for (auto& original : templates) Shared().Offer(original->Name(), original);
}

}

void CakeSpawner::OnStarted() { Offer(m_Cakes); }
void ToppingSpawner::OnStarted() { Offer(m_Toppings); }

SceneObject& CakeSpawner::SpawnCakeTemplate(const std::string& name, Vec3 position, Quat rotation) {
    return Shared().Make(name, position, {}, rotation, true);
}
SceneObject& ToppingSpawner::SpawnToppingTemplate(const std::string& name, Vec3 position, Quat rotation) {
    // The cake's number travels along, so that a topping meant for an earlier cake can be told
    // apart.
    return Shared().Make(name, position, {World::Now().Find<CakeController>(Also::Inactive)->CakeNumber()}, rotation, true);
}

}
