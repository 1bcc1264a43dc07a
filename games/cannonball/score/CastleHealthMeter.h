#pragma once
#include "core/helpers/KelvexGameObject.h"
#include "framework/game/Kit.h"

namespace Kelvex::Games::Cannonball {
using namespace Engine;

/// How many blocks of the castle are gone, and how many it takes.
class CastleHealthMeter : public KelvexGameObject {
public:
    void DisplayHealth(int destroyed, int needed) { _display->SetText(SafeString::Format(_displayPattern, destroyed, needed)); }

private:
    Ref<Text> _display;
    std::string _displayPattern = "{0} / {1}";
    DESCRIBE(CastleHealthMeter, (KelvexGameObject), _display, _displayPattern)
};

/// All that was reached, number by number.
class CannonballScoreboard : public Component {
public:
    void SetContent(int score, int chickensFreed, int castlesDestroyed, int shotsFired);

private:
    Ref<Text> _scoreElement, _chickensFreedElement, _castlesDestroyedElement, _shotsFiredElement;
    DESCRIBE(CannonballScoreboard, (Component), _scoreElement, _chickensFreedElement, _castlesDestroyedElement, _shotsFiredElement)
};

}
