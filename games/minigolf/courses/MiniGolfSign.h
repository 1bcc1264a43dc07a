#pragma once
#include "engine/ui/Text.h"

namespace Kelvex::Games::MiniGolf {
using namespace Engine;

/// A board that says which hole this is and what par it has.
class MiniGolfSign : public Component {
public:
    void Initialise(int courseNumber, int par);

private:
    Ref<Text> holeText, targetText;
    LocalisedText holeTextFormat, targetTextFormat;
    DESCRIBE(MiniGolfSign, (Component), holeText, holeTextFormat, targetText, targetTextFormat)
};

}
