/*
 * Registers the kinds of message that stand on things as components.
 */
#include "games/pegboard/PegboardMessages.h"

namespace Kelvex::Games::Pegboard {

REGISTER_TYPE(PegboardScoreStateMessage)
REGISTER_TYPE(PegboardAudioStateMessage)
REGISTER_TYPE(PegboardAudioStopStateMessage)

}
