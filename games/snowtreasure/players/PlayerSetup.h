/*
 * Gathers the references for one player's area, hands out some of them and works the others
 * through small methods.
 */
#pragma once
#include "engine/ui/Text.h"
#include "framework/kit/objects/Objects.h"

namespace Kelvex::Games::SnowTreasure {
using namespace Engine;

class Cache;
class Player;

/// One player's part of the snow: igloo, way, child and treasure.
class PlayerSetup : public Component {
public:
    // The namespace is needed because inside the class Player names this method, not the type.
    const Ref<SnowTreasure::Player>& Player() const { return player; }
    const Ref<SnowTreasure::Cache>& Cache() const { return cache; }
    /// Points at the igloo.
    const Ref<Common::ObjectScaler>& BaseHint() const { return baseHint; }
    void EnableRaycastDetector();
    void DisableRaycastDetector();
    // nameText must be set before this is called.
    void SetName(const std::string& name) { nameText->SetText(name); }
    void OnPlayerWin();

    void OnCreated() override;

private:
    Ref<SnowTreasure::Player> player;
    Ref<SnowTreasure::Cache> cache;
    /// Touched to walk.
    Ref<SceneObject> raycastDetector;
    Ref<SceneObject> fireworksParent;
    Ref<Text> nameText;
    Ref<Common::ObjectScaler> baseHint;
    DESCRIBE(PlayerSetup, (Component), player, cache, raycastDetector, fireworksParent, nameText, baseHint)
};

}
