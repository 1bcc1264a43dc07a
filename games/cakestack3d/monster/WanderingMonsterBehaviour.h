#pragma once
#include "games/cakestack3d/monster/CakeMonster.h"
#include "games/cakestack3d/room/ScreenBorders2D.h"

namespace Kelvex::Games::CakeStack3D {

/// What the monster wants: it wanders to and fro until a slice is free of the cake, then runs and jumps after that.
class WanderingMonsterBehaviour : public Component {
public:
    /// From there on it jumps.
    static constexpr float CLOSE_ENOUGH_THRESHOLD = 0.5f;

    void OnCreated() override;
    void OnFrame() override;

private:
    void TurnAroundAtBorder(Contact& contact);
    void TrackDroppedSlices();
    void UpdateActivity();
    void MoveTowardsTargetSlice();
    void JumpAtTargetSlice();
    void ChangeWanderingBehaviour();
    bool TimeToChangeBehaviour() const;
    void SetNextBehaviourChangeTime();
    static bool RandomBool();
    /// No jump aims lower.
    float MinimumJumpTargetHeight() const;

    /// In seconds, between two ideas.
    float _behaviourChangeMinimumDelay = 1, _behaviourChangeMaximumDelay = 3;
    Ref<ScreenBorders2D> _screenBorders;

    Ref<CakeMonster> _monster;
    Ref<CakeMonsterCharacter> _character;
    Ref<CakeSlice> _targetSlice;
    double _nextBehaviourChangeTime = 0;
    DESCRIBE(WanderingMonsterBehaviour, (Component), _behaviourChangeMinimumDelay, _behaviourChangeMaximumDelay, _screenBorders)
};

}
