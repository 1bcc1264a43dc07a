#pragma once
#include "engine/ui/Text.h"

namespace Kelvex::Games::ZazaruDeda {
using namespace Engine;

class AvatarController;

/// Each whole metre that is run in play counts; what is steered sideways does not.
class ScoreController : public Component {
public:
    static constexpr int SCORE_NEEDED_FOR_ACHIEVEMENT = 900;

    void OnCreated() override;
    void OnFrame() override;
    void StartRecordingScore();
    void StopRecordingScore();
    int CurrentScore() const { return _currentScore; }

private:
    void ShowScore();

    Ref<AvatarController> _avatarController;
    Ref<SceneObject> _scoreContainer;
    Ref<Text> _scoreLabel;
    /// {0} is the metres.
    LocalisedText _scoreMessagePattern;

    Ref<SceneObject> _avatarParentTransform;
    Vec3 _previousPosition{0};
    /// The part of a metre that is still to be counted.
    float _displacementSum = 0;
    bool _scoring = false, _achievementAwarded = false;
    int _currentScore = 0;
    DESCRIBE(ScoreController, (Component), _avatarController, _scoreContainer, _scoreLabel, _scoreMessagePattern)
};

}
