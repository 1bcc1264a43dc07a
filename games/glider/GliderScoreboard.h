#pragma once
#include "engine/ui/Text.h"

namespace Kelvex::Games::Glider {
using namespace Engine;

/// A flight's time and rings on two labels.
class GliderScoreboard : public Component {
public:
    /// In seconds.
    void Initialise(float duration, float ringScore);
    void InitialiseDidNotFinish(float ringScore);

    /// "83.4s"; below one second ".5s"
    static std::string DurationText(int tenths);

private:
    Ref<Text> _timeLabel, _ringLabel;
    DESCRIBE(GliderScoreboard, (Component), _timeLabel, _ringLabel)
};

}
