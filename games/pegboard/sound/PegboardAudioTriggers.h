#pragma once
#include "engine/physics/PhysicsHooks.h"
#include "games/pegboard/PegboardManager.h"

namespace Kelvex::Games::Pegboard {

/// Is heard while the marble is near.
class PegboardAudioInRange : public Component {
public:
    void OnStarted() override;
    void OnFrame() override;

private:
    Ref<PegboardManager> pegboardManager;
    Ref<SceneObject> player, soundObject;
    float hearDistance = 1;
    Ref<PegboardAudioStateMessage> audioStateMessage;
    Ref<PegboardAudioStopStateMessage> stopStateMessage;
    bool isHeard = false;
    DESCRIBE(PegboardAudioInRange, (Component), pegboardManager, player, soundObject, hearDistance, audioStateMessage, stopStateMessage)
};

/// Is heard when the marble hits it, but only once while it rolls along.
class PegboardAudioPlayOnCollision : public Component, public IContactBegin {
public:
    void OnEnabled() override;
    void OnFrame() override;
    void OnContactBegin(Contact& contact) override;

private:
    /// How far away the marble must have been, beyond its own width.
    float exitDistance = 0.25f;
    Ref<PegboardManager> pegboardManager;
    Ref<SceneObject> pegboardDisk;
    Ref<PegboardAudioStateMessage> audioStateMessage;
    bool hasExited = false;
    DESCRIBE(PegboardAudioPlayOnCollision, (Component), exitDistance, pegboardManager, pegboardDisk, audioStateMessage)
};

/// Is heard as soon as it is there.
class PegboardAudioPlayOnStart : public Component {
public:
    void OnEnabled() override;

private:
    Ref<PegboardManager> pegboardManager;
    std::vector<Ref<PegboardAudioStateMessage>> audioStateMessages;
    DESCRIBE(PegboardAudioPlayOnStart, (Component), pegboardManager, audioStateMessages)
};

}
