#pragma once
#include "framework/game/Kit.h"

namespace Kelvex::Games::Bubblegum3D {
using namespace Engine;

/// A label for a score, for scenes that have one apart from the game's own.
class BubblegumScoreboard : public Component {
public:
    void Initialise(int score) { _scoreLabel->SetText(std::to_string(score)); }

private:
    Ref<Text> _scoreLabel;
    DESCRIBE(BubblegumScoreboard, (Component), _scoreLabel)
};

}
