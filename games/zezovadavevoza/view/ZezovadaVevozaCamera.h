#pragma once
#include "engine/routines/Routine.h"
#include "framework/game/Kit.h"

namespace Kelvex::Games::ZezovadaVevoza {
using namespace Engine;

class Stoner;

/// Comes up to the child from behind as the race begins, and stays above and behind it from then on.
class ZezovadaVevozaCamera : public Component {
public:
    /// Also before anybody is followed: then it waits.
    void InitialSwoop(Callback<> onSwoopComplete);
    void Follow(Stoner& stoner) { _stoner = stoner; }
    void OnLateFrame() override;

private:
    enum class State { Ready, Swooping, Following };

    Routine Swoop();
    Vec3 Behind(float z) const;

    /// In seconds, and along z.
    float _swoopDuration = 3, _swoopDistance = 0;
    /// Above the water, along z, and how many degrees it looks down.
    float _followHeight = 0, _followDistance = 0, _followAngle = 0;

    Ref<Stoner> _stoner;
    State _state = State::Ready;
    Vec3 _swoopStart{0}, _swoopEnd{0};
    float _swoopProgress = 0;
    Callback<> _onSwoopComplete;
    DESCRIBE(ZezovadaVevozaCamera, (Component), _swoopDuration, _swoopDistance, _followHeight, _followDistance, _followAngle)
};

}
