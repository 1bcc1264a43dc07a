/*
 * Writes the hole number and the par on a board; a label that is not set, or whose format has no
 * text, is left as it stands.
 */
#include "games/minigolf/courses/MiniGolfSign.h"

#include "core/text/SafeString.h"

namespace Kelvex::Games::MiniGolf {

REGISTER_TYPE(MiniGolfSign)

void MiniGolfSign::Initialise(int courseNumber, int par) {
    auto show = [](const Ref<Text>& label, const LocalisedText& format, int number) {
        if (label && !format.Text().empty()) label->SetText(::Utils::SafeString::Format(format, number));
    };
    show(holeText, holeTextFormat, courseNumber);
    show(targetText, targetTextFormat, par);
}

}
