/*
 * Only registers the answer and coin counter; its methods are inline.
 */
#include "questions/session/QuestionTracker.h"

namespace Kelvex::GamesFramework::Tracking {
REGISTER_TYPE(QuestionTracker)
}
