#pragma once
#include "engine/physics/PhysicsHooks.h"
#include "games/davideduru/LlamaDashGame.h"

namespace Kelvex::Games::DavidEduru {

/// The llama's saddlebag: what falls into it is caught.
class ScoreManager : public Component, public ITriggerBegin {
public:
    void IncreaseScore();
    void ReduceScore();
    void LaunchPhrase();

    void OnStarted() override;
    void OnTriggerBegin(Contact& contact) override;

private:
    void CatchTinCan();
    void CatchVegetable();
    void ShowScore();

    Ref<LlamaDashGame> gameManager;
    Ref<Animator> saddlebagAnimator;
    Ref<Text> scoreText;
    Ref<ObjectsPool> vegetablesPool;
    /// They take turns.
    std::vector<Ref<FloatingPhrase>> floatingPhrases;
    Ref<SceneObject> phrasaeOrigin;
    /// How far they are aslant, in degrees: at least and at most.
    Vec2 phraseRotation{0};
    Ref<AudioSource> vegetableCollect, garbageCollect;

    Ref<FaceSwap> faceSwap;
    int score = 0, lastPhrase = 0;
    DESCRIBE(ScoreManager, (Component), gameManager, saddlebagAnimator, scoreText, vegetablesPool,
             floatingPhrases, phrasaeOrigin, phraseRotation, vegetableCollect, garbageCollect)
};

}
