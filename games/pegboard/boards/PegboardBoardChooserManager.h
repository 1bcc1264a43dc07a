#pragma once
#include "games/pegboard/PegboardManager.h"

namespace Kelvex::Games::Pegboard {

/// The buckets or gems of a board: what stands exactly two levels below it.
std::vector<Ref<PegboardScoreStateMessage>> FindOnBoard(const SceneObject& board, PegboardScoreTypeEnum type);

/// Picks the buckets that pay more in the last round.
class PegboardPointsBucketRandomiser : public Component {
public:
    void OnEnter(SceneObject& board);
    void ProcessPegboardBucketRandomiserStateMessage(const PegboardBucketRandomiserStateMessage& message);
    /// One more, as long as there are any.
    void ChooseRandomBuckets();
    void UpdateRandomBuckets();
    /// They pay as before; what is written on them stays.
    void RevertRandomBuckets();

private:
    void TextGlowTween();

    /// What high, medium and low ones pay then.
    std::vector<int> higherScores{250, 75, 35};
    Colour glowColour, originalColour;
    int amountOfPointBuckets = 4;
    float glowTweenTime = 1;
    Vec3 doPunchScale{1.2f};
    float doPunchTweenTime = 1;

    struct Chosen {
        Ref<PegboardScoreStateMessage> bucket;
        int originalScore, newScore;
        Ref<Text> scoreText;
    };
    /// Those not chosen yet.
    std::vector<Ref<PegboardScoreStateMessage>> scoreStateDuplicateMessages;
    std::vector<Chosen> chosenRandomScores;
    DESCRIBE(PegboardPointsBucketRandomiser, (Component), higherScores, glowColour, originalColour, amountOfPointBuckets, glowTweenTime, doPunchScale,
             doPunchTweenTime)
};

/// Makes some gems special: they look it, and pay more.
class PegboardRandomStarChanger : public Component {
public:
    void OnEnter(SceneObject& board);

private:
    static constexpr int SPECIAL_POINTS = 50;
    void UpdateGem(PegboardScoreStateMessage& gem) const;

    AssetRef<Sprite> specialSprite;
    int gemAmounts = 3;
    DESCRIBE(PegboardRandomStarChanger, (Component), specialSprite, gemAmounts)
};

/// Each game is played on one of several boards.
class PegboardBoardChooserManager : public Component, public PegboardInterface {
public:
    void OnEnter() override;
    void ProcessJob(const PegboardMessage& message) override;
    void ChooseRandomBoard();

private:
    std::vector<Ref<SceneObject>> boards;
    /// What stands behind each of them, if there is a picture for it.
    std::vector<AssetRef<Sprite>> boardSprites;
    Ref<SpriteRenderer> backgroundSprite;
    Ref<PegboardPointsBucketRandomiser> pointsBucketRandomiser;
    Ref<PegboardRandomStarChanger> randomStarChanger;

    Ref<SceneObject> currentBoard;
    DESCRIBE(PegboardBoardChooserManager, (Component), boards, boardSprites, backgroundSprite, pointsBucketRandomiser, randomStarChanger)
};

}
