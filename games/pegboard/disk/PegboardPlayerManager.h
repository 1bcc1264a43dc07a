#pragma once
#include "engine/drawing/Ribbon.h"
#include "games/pegboard/PegboardManager.h"
#include "games/pegboard/disk/PegboardDisk.h"
#include "games/pegboard/disk/PegboardPlayerUI.h"

namespace Kelvex::Games::Pegboard {

/// Owns the marble: it slides above the board until the child lets it drop, and comes back once it has landed. Counts how
/// many are left.
class PegboardPlayerManager : public Component, public PegboardInterface {
public:
    void OnEnter() override;
    void ProcessJob(const PegboardMessage& message) override;
    void SetMoveBarWidth();
    int TotalMarblesPlayed() const { return totalMarblesPlayed; }

    void OnEnabled() override { curPlayerState = PegboardPlayerStateEnum::AnswerQuestions; }
    void OnDisabled() override { curPlayerState = PegboardPlayerStateEnum::AnswerQuestions; }
    void OnFrame() override;

private:
    /// How long the marble takes to get its own colour back.
    static constexpr float COLOUR_RETURN_TIME = 0.2f;

    void ProcessPlayerStateMessage(PegboardPlayerStateEnum state);
    void SetAmountOfTurns(int marbles);
    void WaitingToDrop();
    void DropPegboardDisk();
    void ReturnPegboardDisk();
    void UsedTurn();
    /// Whether the child says so in this frame.
    static bool IsToldToDrop();
    void SlideDisk();
    void ChangeColour(Colour to, float seconds);
    void LeaveTrail(bool on);

    Ref<PegboardManager> pegboardManager;
    Ref<PegboardPlayerUI> pegboardPlayerUI;
    Ref<FlatBody> pegboardDisk;
    Ref<Trail> trailRenderer;
    float gravityDownMultiplier = 2.5f, gravityUpMultiplier = 2;
    float widthToMoveTo = 6, movementPadding = 2;
    /// In units a second. With any other speed than 2 it swings off the middle.
    float timeToMoveTowards = 2;
    /// What the marble slides along.
    Ref<SceneObject> moveBar;
    /// A marble that has not landed after so many seconds counts as used; one that waits for so long drops.
    float stuckTimeOut = 15, autoDropTime = 10;
    /// What the marble's colour turns to before it drops by itself.
    Colour endColour{1, 0, 0, 1};

    PegboardPlayerStateEnum curPlayerState = PegboardPlayerStateEnum::AnswerQuestions;
    Vec3 pegboardDiskStartLocation{0};
    int amountOfTurns = 0, totalMarblesPlayed = 0;
    double lastStuckTimeCheck = 0, lastautoDropTimeCheck = 0;
    Ref<SpriteRenderer> pegboardDiskSprite;
    Colour startColour;
    Animation diskColourChangeSequence;
    DESCRIBE(PegboardPlayerManager, (Component), pegboardManager, pegboardPlayerUI, pegboardDisk, trailRenderer, gravityDownMultiplier,
             gravityUpMultiplier, widthToMoveTo, movementPadding, timeToMoveTowards, moveBar, stuckTimeOut, autoDropTime, endColour)
};

}
