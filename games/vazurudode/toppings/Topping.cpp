/*
 * While it is held, a topping looks down in each frame and notes where it would land. Once let go,
 * it uses the last place noted to make the real one for everybody, and destroys itself.
 */
#include "games/vazurudode/toppings/Topping.h"

#include "engine/physics/Collider.h"
#include "engine/physics/Questions.h"
#include "games/vazurudode/cake/CakeController.h"
#include "games/vazurudode/cake/Spawners.h"

namespace Kelvex::Games::VazuRudode {

REGISTER_TYPE(Topping)

void Topping::InitializeTopping(const AssetRef<ToppingData>& toppingData, const Ref<SceneObject>& model) {
    _toppingData = toppingData;
    if (model) Copy(*model, &*_graphics);
}

void Topping::Aim() {
    constexpr float sight = 100, above = 0.2f;
    IsReadyToSpawn = false;
    if (!IsSelected) return;
    Vec3 from = Object().Position();
    if (auto hit = Solid::Ray(from, -Object().Up(), sight)) {
        SpawnPosition = {from.x, hit->Object().Position().y + above, from.z};
        _canvas->SetPosition(SpawnPosition);
        _canvas->SetActive(true);
        if (auto part = hit->Object().Find<CakeCollision>()) {
            // A later miss does not clear this, so only IsReadyToSpawn tells whether it is
            // current.
            HitPosition = part;
            IsReadyToSpawn = true;
        }
    }
    m_CrossImage->SetColour(IsReadyToSpawn ? m_PlacementOKColor : m_PlacementWrongColor);
}

bool Topping::HandleToppingCollisionLogic() {
    auto cake = HitPosition ? HitPosition->Cake() : nullptr;
    // Another cake may stand there by now, so the part has to belong to the present one.
    if (!_canSpawn || !cake || !cake->IsPartOfCake(*HitPosition)) return false;
    _canSpawn = false;
    cake->HandleLogicBeforeAddition(*HitPosition);
    ToppingSpawner::SpawnToppingTemplate(_toppingData->Template()->Name(), SpawnPosition, {1, 0, 0, 0});
    cake->HandleLogicAfterAddition();
    Destroy(Object());
    return true;
}

}
