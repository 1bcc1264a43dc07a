/*
 * A cake sets itself up when it is made: it finds the controller, looks up its data by its
 * object's name and gathers its parts, and only then is it accepted or handed back. Toppings find
 * the controller through the part that they hit, and paint goes by a part's place in the list.
 */
#include "games/vazurudode/cake/CakeModel.h"

#include "engine/network/NetworkView.h"
#include "framework/game/Kit.h"
#include "games/vazurudode/CakeBakersGame.h"
#include "games/vazurudode/cake/CakeController.h"

namespace Kelvex::Games::VazuRudode {

REGISTER_TYPE(CakeCollision)
REGISTER_TYPE(CakeModel)

void CakeCollision::OnCreated() { _cakeModel = Object().FindInParents<CakeModel>(); }
Ref<CakeController> CakeCollision::Cake() const { return _cakeModel ? _cakeModel->Cake() : nullptr; }

int CakeCollision::GetIndexPositionToRender() const {
    auto& parts = _cakeModel->CakeCollision();
    auto same = std::ranges::find(parts, _rendererToColouring, [](auto& part) { return part->RendererToColouring(); });
    // Parts that share a renderer get the number of the first: with paints A, A, B the second part
    // gives 0 and the third 2.
    return same == parts.end() ? -1 : int(same - parts.begin());
}

void CakeModel::OnMade(const Network::Values&) {
    _cake = World::Now().Find<CakeController>(Also::Inactive);
    _cakeData = _cake->Game().GameConfiguration().CakeMadeFrom(Object().Name());
    _cakeCollisions = Object().FindAllBelow<VazuRudode::CakeCollision>();
    // A refused cake stops here, before it is given to the controller as the current one.
    if (!_cake->MayOrder(*this)) return _cake->TakeAway(Object());
    SetCakeModel();
    SetParentAfterSpawn();
    SetCakeRepresentation();
    Animate::Shake(Object(), Animate::Of::Scale, Vec3(0.3f), 1, 5);
}

void CakeModel::SetCakeModel() { _cake->SetCakeModel(*this); }
void CakeModel::SetParentAfterSpawn() { Object().SetParent(&_cake->Object()); }
void CakeModel::SetCakeRepresentation() { _cake->SetCakeRepresentation(_cakeData->Representation()); }

Ref<SceneObject> CakeModel::GetRandomSpawnPoint() {
    auto point = RandomItem(_spawnPoints);
    // IsAvailableToSpawnTopping turns false with the last one.
    std::erase(_spawnPoints, point);
    return point;
}

Ref<CakeCollision> CakeModel::GetRandomCakeCollision() const {
    return _cakeCollisions.at(std::size_t(Random::Int(0, int(_cakeCollisions.size()) - 1)));
}

void CakeModel::ColorRenderCollision(int index, Colour colour) {
    // This also catches the -1 of GetIndexPositionToRender before the cast.
    if (index < 0 || index >= int(_cakeCollisions.size())) return;
    _cakeCollisions[std::size_t(index)]->RendererToColouring()->OwnMaterial().Set("_Color", colour);
}

}
