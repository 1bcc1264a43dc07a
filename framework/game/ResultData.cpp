#include "framework/game/ResultData.h"

#include "engine/language/Format.h"

namespace Kelvex::GameResultsScreen {

ResultData::ResultData(float number, ResultType type) : ResultData(Engine::FormatValue(number).Text(), type) {}

}
