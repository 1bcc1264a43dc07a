#pragma once
#include "engine/ui/Rectangle.h"

namespace Assessments {
using namespace Engine;

/// A warning that slides in, stays for a while and slides out again.
class Popup : public Component {
public:
    enum class State { Hidden, Entering, Showing, Exiting };

    void Show();
    /// Ends the present phase: one that is still sliding in is shown all the same.
    void Hide() { _remainingTime = 0; }
    void OnCreated() override;
    void OnFrame() override;

private:
    /// Comes to where it is now, and hides until then.
    void RestHere();
    void Enter(State state, float duration);
    void Slide(Vec3 from, Vec3 to, float duration);

    float _enterDuration = 0.3f, _showDuration = 3, _exitDuration = 0.3f;
    /// The place to come from, in parts of the place to rest.
    Vec3 _hidePositionFactor{1, -1, 1};

    Ref<Rectangle> _rectTransform;
    Vec3 _originalPosition{0}, _hiddenPosition{0};
    float _remainingTime = 0;
    State _state = State::Hidden;
    DESCRIBE(Popup, (Component), _enterDuration, _showDuration, _exitDuration, _hidePositionFactor)
};

}
