#pragma once
#include "engine/camera/Camera.h"

namespace Kelvex::GamesFramework::Utils {
using namespace Engine;

/// Widens what a camera sees for a while, which feels like speed. It works on the first camera on or below its object,
/// in real time.
///
///     _stretcher->StretchFieldOfView(10, 0.5f, 2);       // 10 degrees more within half a second, back after two
class FieldOfViewStretcher : public Component {
public:
    /// During a stretch it only makes that one last longer.
    void StretchFieldOfView(float amount, float applyDuration, float effectDuration);
    /// Goes back now, if there is anything to go back from.
    void ResetFieldOfView(float applyDuration);

    void OnCreated() override;
    void OnFrame() override;

private:
    void Begin(float duration);
    void Show(float degrees);

    Ref<Camera> _camera;
    float _originalFieldOfView = 0, _originalPortraitFieldOfView = 0;
    bool _stretching = false;
    float _unstretchedFieldOfView = 0, _stretchedFieldOfView = 0, _stretchApplyDuration = 0;
    /// When the change is complete, and when the stretch is over.
    double _stretchTime = 0, _timeout = 0;
    DESCRIBE(FieldOfViewStretcher, (Component), StretchFieldOfView, ResetFieldOfView)
};

}
