#pragma once
#include "framework/game/Kit.h"

namespace Kelvex::Games::Dozeved {
using namespace Engine;

/// Sends a pod on its way.
class ForceLaunch : public Component {
public:
    using Needs = Companions<AudioSource>;
    /// From where, and with which force.
    Event<Vec3, Vec3> Launched;

    /// The force works for one physics step.
    void Launch(Vec3 force);

private:
    AssetRef<AudioClip> SeedReleaseSound;
    DESCRIBE(ForceLaunch, (Component), SeedReleaseSound)
};

}
