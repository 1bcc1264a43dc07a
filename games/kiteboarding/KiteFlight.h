#pragma once
#include "engine/drawing/Ribbon.h"
#include "games/kiteboarding/KiteboardingGame.h"

namespace Kelvex::Games::Kiteboarding {

/// The kite pulls its rider: it flies before it, and over its head when it turns. The camera goes along sideways, so that
/// both are seen.
class KiteFlight : public Component {
public:
    void OnStarted() override;
    void OnLateFrame() override;

private:
    Ref<KiteboardingGame> _game;
    Ref<SceneObject> _rider, _view;
    /// From one end of the kite over the rider's hands to the other end.
    Ref<Line> _lines;
    Ref<SceneObject> _oneEnd, _otherEnd;
    /// How far it leans from straight above, in degrees; how far away it is, and how high the rider's hands are.
    float _lean = 55, _length = 6, _handHeight = 1.3f;
    /// The part of the rider's height that it rises in a jump.
    float _rises = 0.35f;
    /// In seconds, about half of what a turn takes it.
    float _swingTime = 0.4f;

    float _angle = 0, _angleSpeed = 0;
    DESCRIBE(KiteFlight, (Component), _game, _rider, _view, _lines, _oneEnd, _otherEnd, _lean, _length, _handHeight, _rises, _swingTime)
};

}
