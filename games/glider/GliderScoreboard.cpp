/*
 * Writes a result on the labels; DurationText needs no scoreboard, so GliderGame uses it for its
 * own results.
 */
#include "games/glider/GliderScoreboard.h"

#include "core/language/ScriptLocalization.h"

namespace Kelvex::Games::Glider {

REGISTER_TYPE(GliderScoreboard)

void GliderScoreboard::Initialise(float duration, float ringScore) {
    _timeLabel->SetText(DurationText(int(std::lround(duration * 10))));
    _ringLabel->SetText(std::to_string(std::lround(ringScore)));
}

void GliderScoreboard::InitialiseDidNotFinish(float ringScore) {
    // Fills both labels, so the time of 0 must be overwritten afterwards.
    Initialise(0, ringScore);
    _timeLabel->SetText(ScriptLocalization::Common::DidNotFinish_SinglePlayer());
}

std::string GliderScoreboard::DurationText(int tenths) {
    // 834 gives "83.4s"; 7 gives ".7s", without a leading zero.
    return (tenths >= 10 ? std::to_string(tenths / 10) : "") + "." + std::to_string(tenths % 10) + "s";
}

}
