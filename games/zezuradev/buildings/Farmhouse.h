#pragma once
#include "framework/game/Kit.h"

namespace Kelvex::Games::Zezuradev {
using namespace Engine;

class ZezuradevGame;

/// Grows with the farm: each tier looks grander, and has better fields to choose from.
class Farmhouse : public Component {
public:
    int CurrentTier() const { return _currentTier; }
    void TierUp();
    void OnCreated() override;

private:
    Ref<ZezuradevGame> _game;
    std::vector<Ref<SceneObject>> _upgradeTiers;
    Ref<ParticleSystem> _upgradeEffect;
    Ref<AudioSource> _upgradeSound;

    int _currentTier = 0;
    DESCRIBE(Farmhouse, (Component), _game, _upgradeTiers, _upgradeEffect, _upgradeSound)
};

}
