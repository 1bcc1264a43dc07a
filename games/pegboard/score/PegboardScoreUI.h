#pragma once
#include "framework/game/Kit.h"

namespace Kelvex::Games::Pegboard {
using namespace Engine;

/// Counts up to the new score, one point after the other, and is larger while it does.
class PegboardScoreUI : public Component {
public:
    void UpdateScoreText(int score);
    void OnCreated() override;
    void OnDisabled() override { countTextRoutine.Stop(); }

private:
    Routine CountTo(int from, int score);
    void Show(int score) { scoreText->SetText(SafeString::Format("{0}", score)); }

    Ref<Text> scoreText;
    /// The higher the score, the quicker it counts; but never more than one point a frame.
    float tweenTime = 2;
    Vec3 scaleSizeExpand{1.2f};
    /// How long it takes to grow and to shrink, in seconds.
    float scaleSpeedExpand = 2, scaleSpeedDespand = 2;

    int previousScore = 0;
    RunningRoutine countTextRoutine;
    Animation expandSequence, despandSequence;
    Vec3 startScale{1};
    DESCRIBE(PegboardScoreUI, (Component), scoreText, tweenTime, scaleSizeExpand, scaleSpeedExpand, scaleSpeedDespand)
};

}
