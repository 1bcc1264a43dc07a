#pragma once
#include "core/effects/ObjectMover.h"
#include "engine/events/Event.h"
#include "engine/input/PointerHooks.h"
#include "framework/kit/hex/HexGridBuilder.h"
#include "framework/kit/objects/Objects.h"

namespace Kelvex::Games::ZovuvUdedoro {
using namespace Engine;

/// One tile of the bed: soil, until somebody plants there. X counts the rows, from the finish to the start.
class ZovuvUdedoroTile : public GamesFramework::Generators::HexGridTile, public IPointerDown {
public:
    /// Rows along X.
    static constexpr int MAP_HEIGHT = 8;

    Event<Ref<ZovuvUdedoroTile>> Clicked;
    /// -1 while it is free.
    int OwnerPlayerIndex = -1;

    // Of the computer's last search
    int Cost = 0, Distance = 0;
    Ref<ZovuvUdedoroTile> Parent;
    int CostDistance() const { return Cost + Distance; }
    void SetDistance(int targetX, int targetY) { Distance = std::abs(targetX - Index.X) + std::abs(targetY - Index.Y); }

    bool Claimed() const { return OwnerPlayerIndex >= 0; }
    bool ClaimedBy(int playerIndex) const { return OwnerPlayerIndex == playerIndex; }
    bool IsInFinishZone() const { return Index.X == 0; }
    bool IsInStartingZone() const { return Index.X == MAP_HEIGHT - 1; }

    /// A copy of the plant grows here, on soil of its player's colour.
    void Claim(int playerIndex, const SceneObject& plant, const AssetRef<Material>& soil);
    /// Shows whether the child may plant here, which it never may where something grows.
    void SetAvailability(bool available) { _availableHighlight->SetActive(available && !Claimed()); }

    void OnPointerDown(PointerEvent& event) override;

private:
    Ref<SceneObject> _availableHighlight;
    /// What the plant hangs below.
    Ref<Common::ObjectScaler> _plantScaler;
    Ref<Kelvex::Common::Effects::ObjectMover> _soilRiser;
    float _soilRiseDuration = 0.3f, _soilRiseHeight = 0.12f;
    DESCRIBE(ZovuvUdedoroTile, (HexGridTile), _availableHighlight, _plantScaler, _soilRiser, _soilRiseDuration, _soilRiseHeight)
};

using Tiles = std::vector<Ref<ZovuvUdedoroTile>>;

}
