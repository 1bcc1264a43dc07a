#pragma once
#include "engine/animation/Animator.h"
#include "engine/drawing/Renderer.h"
#include "engine/maths/Easing.h"
#include "engine/ui/Text.h"

namespace Kelvex::Games::Haircut {
using namespace Engine;

class FaceGenerator;

/// Lets name and board breathe, and a "+1" jump out.
class HaircutTextPulse : public Component {
public:
    void PopPlusOne();
    void OnStarted() override;

private:
    Ref<SceneObject> nameText, scoreBoard;
    /// How large they get, in as many seconds.
    Vec2 scaleSize{2}, startSize{1};
    float scaleTimer = 1;
    Easing easeType = Easing::InOutSine;
    Ref<Text> plusOne;
    Vec2 scalePlusOneSize{2};
    float scalePlusOneTimer = 1, alphaTimer = 1;
    /// What the "+1" fades to.
    Colour alpha{1, 1, 1, 0};
    DESCRIBE(HaircutTextPulse, (Component), nameText, scoreBoard, scaleSize, startSize, scaleTimer, easeType, plusOne, scalePlusOneSize,
             scalePlusOneTimer, alphaTimer, alpha)
};

/// A small customer's new hair.
class RandomPostHairCut : public Component {
public:
    void SetRandomHair();
    void OnStarted() override { SetRandomHair(); }
    /// The key O brings another one.
    void OnFrame() override;

private:
    std::vector<AssetRef<Sprite>> postCutSprites;
    std::vector<Colour> hairColour;
    Ref<SpriteRenderer> hairCut, eyeBrows;
    DESCRIBE(RandomPostHairCut, (Component), postCutSprites, hairColour, hairCut, eyeBrows)
};

/// A player's mirror: name, points and the last happy customer. Beside it stands who plays, or the dog when that is the
/// child itself.
class HairCutPlayer : public Component {
public:
    bool isMine = false;

    void SetName(const std::string& name) { nameLabel->SetText(name); }
    /// Whose avatar stands there; 0 and below for a computer's.
    void ShowPlayer(int userId);
    int Score() const { return score; }
    /// Also brings the next customer.
    void SetScore(int value);
    void PlayCheerAnimation() { Play("cheer"); }
    void PlayFrownAnimation() { Play("hit"); }

    void OnStarted() override;

private:
    /// One of the dog's two moves of that name.
    void Play(const std::string& move);

    Ref<Text> scoreInGame, nameLabel;
    Ref<HaircutTextPulse> textAnimator;
    Ref<SceneObject> playerChar;
    Ref<RandomPostHairCut> postHaircut;
    Ref<FaceGenerator> faceGenerator;
    Ref<Animator> mascotAnimator;
    int score = 0;
    DESCRIBE(HairCutPlayer, (Component), scoreInGame, nameLabel, textAnimator, playerChar, postHaircut, faceGenerator, mascotAnimator)
};

}
