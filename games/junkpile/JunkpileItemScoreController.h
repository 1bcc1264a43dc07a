#pragma once
#include "engine/animation/Animate.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "engine/physics/Collider.h"

namespace Kelvex::Games::Junkpile {
using namespace Engine;

/// The number that floats over a thing in the hand.
class JunkpileItemScore : public Component {
public:
    void SetText(const std::string& text) { scoreText->SetText(text); }
    /// As it was at first.
    void Reset();
    void RiseAndFade();

private:
    static constexpr float RISE_AMOUNT = 0.5f, RISE_DURATION = 1;
    Ref<Text> scoreText;
    /// What fades it.
    Ref<CanvasGroup> scoreRenderer;
    Animation _fade, _move;
    DESCRIBE(JunkpileItemScore, (Component), scoreText, scoreRenderer)
};

/// Shows what the thing in the hand is worth.
class JunkpileItemScoreController : public Component {
public:
    void SetScore(float value);
    void FollowItem(SceneObject& item, const Collider& collider);
    void RiseAndFade();
    /// As it is when the thing stands upright.
    static float ReturnHalfOfHeight(const Collider& collider);

    void OnFrame() override;

private:
    Ref<JunkpileItemScore> itemScore;
    float heightOffset = 0.5f;
    Ref<SceneObject> _followTransform;
    Vec3 _scoreOffset{0};
    DESCRIBE(JunkpileItemScoreController, (Component), itemScore, heightOffset)
};

}
