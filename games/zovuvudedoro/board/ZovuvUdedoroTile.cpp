/*
 * Shows a claim on the tile, and reports presses to whoever listens to Clicked without judging
 * them by the rules of planting.
 */
#include "games/zovuvudedoro/board/ZovuvUdedoroTile.h"

#include "engine/random/Random.h"
#include "framework/exit/MayPlay.h"

namespace Kelvex::Games::ZovuvUdedoro {

void ZovuvUdedoroTile::Claim(int playerIndex, const SceneObject& plant, const AssetRef<Material>& soil) {
    OwnerPlayerIndex = playerIndex;
    SetMaterial(soil);
    auto& pivot = _plantScaler->Object();
    // Hung below the scaler's object, so that Appear acts on the plant.
    Copy(plant, &pivot);
    pivot.SetLocalEuler({0, Random::Float(0, 360), 0});
    _plantScaler->Appear();
    _soilRiser->MoveTo({0, _soilRiseHeight, 0}, _soilRiseDuration);
    // The highlight goes at once, without waiting for the next update.
    SetAvailability(false);
}

void ZovuvUdedoroTile::OnPointerDown(PointerEvent& event) {
    if (event.CanPress() && GamesFramework::MayPlay()) Clicked(this);
}

REGISTER_TYPE(ZovuvUdedoroTile)

}
