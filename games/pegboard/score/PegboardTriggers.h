#pragma once
#include "engine/physics/Body.h"
#include "engine/physics/PhysicsHooks.h"
#include "games/pegboard/PegboardManager.h"

namespace Kelvex::Games::Pegboard {

/// On a thing of the board that pays when the marble touches it. Its messages stand beside it unless the scene names others.
class PegboardPointsBase : public Component {
public:
    void OnStarted() override;

protected:
    bool IsDisk(const Contact& contact) const;
    /// Shows what it pays now.
    void ShowPoints();
    void SendAudio();

    Ref<Text> pointText;
    Ref<PegboardScoreStateMessage> scoreStateMessage;
    Ref<PegboardAudioStateMessage> audioStateMessage;
    bool showPointsDuringGameplay = true;
    Ref<PegboardManager> pegboardManager;
    Ref<FlatBody> pegboardDisk;
    DESCRIBE(PegboardPointsBase, (Component), pointText, scoreStateMessage, audioStateMessage, showPointsDuringGameplay, pegboardManager, pegboardDisk)
};

/// A bucket: what falls into it is paid for, and over.
class PegboardPointTrigger : public PegboardPointsBase, public IContactBegin {
public:
    void UpdateTextScore() { ShowPoints(); }
    void OnContactBegin(Contact& contact) override;
    DESCRIBE(PegboardPointTrigger, (PegboardPointsBase))
};

/// A gem, which is there once a game.
class PegboardGemTrigger : public PegboardPointsBase, public ITriggerBegin {
public:
    void OnTriggerBegin(Contact& contact) override;

private:
    bool triggered = false;
    DESCRIBE(PegboardGemTrigger, (PegboardPointsBase))
};

/// A peg pays for every blow.
class PegboardPegsTrigger : public PegboardPointsBase, public IContactBegin {
public:
    void OnContactBegin(Contact& contact) override;
    DESCRIBE(PegboardPegsTrigger, (PegboardPointsBase))
};

}
