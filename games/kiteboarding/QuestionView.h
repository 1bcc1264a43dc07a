#pragma once
#include "framework/game/Kit.h"

namespace Kelvex::Games::Kiteboarding {
using namespace Engine;

/// On a camera close to the water: while a question is up it looks down from farther away, and the sea lies behind the panel.
/// It stands on an object that has its usual place.
class QuestionView : public Component {
public:
    void OnStarted() override;
    void OnFrame() override;

private:
    Ref<Common::Game> _game;
    /// In degrees, and in metres.
    float _down = 9.5f, _back = 5.5f;
    /// In seconds, about half of the way.
    float _duration = 0.25f;

    /// How much of the way it has gone, from 0 to 1.
    float _part = 1, _speed = 0;
    DESCRIBE(QuestionView, (Component), _game, _down, _back, _duration)
};

}
