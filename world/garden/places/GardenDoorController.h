#pragma once
#include "engine/input/PointerHooks.h"
#include "engine/sound/AudioSource.h"

namespace Kelvex::Games::Garden {
using namespace Engine;

class SpaceStorageService;

/// The door between garden and house: a tap opens it for somebody who stands before it.
class GardenDoorController : public Component, public IPointerClick {
public:
    void OnPointerClick(PointerEvent& event) override;
    bool PlayerIsWithinRange() const;
    /// The body in which the learner walks now.
    Ref<SceneObject> PlayerRef() const;

private:
    Ref<AudioSource> doorOpenedSound;
    Ref<SpaceStorageService> storageService;
    Ref<SceneObject> player;
    /// In metres.
    float clickDistance = 2;
    bool _clicked = false;
    DESCRIBE(GardenDoorController, (Component), doorOpenedSound, storageService, player, clickDistance)
};

}
