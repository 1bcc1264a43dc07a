/*
 * Turns the numbers in the details of past activities into what the panels show: whole per cents
 * and ranks.
 */
#include "hub/past/PastActivityModels.h"

#include "core/language/KelvexLocalizationHelpers.h"

namespace Kelvex::Core::Achievements::Progress::PastActivityModels {

// With the default rounding mode 0.125 becomes 12.5 and then 12, while 0.375 becomes 37.5 and then
// 38.
int InPercent(double part) { return int(std::nearbyint(part * 100)); }
int Details::AccuracyInPercent() const { return accuracy ? InPercent(*accuracy) : -1; }
std::string Competition::DisplayPosition() const { return GamesFramework::Utils::OrdinalsExtensions::ToDisplayRank(position_numeric); }

REGISTER_TYPE(Details)
REGISTER_TYPE(Assessment)
REGISTER_TYPE(Challenge)
REGISTER_TYPE(Competition)
REGISTER_TYPE(Contest)
REGISTER_TYPE(PastAssessmentQuestionData)
REGISTER_TYPE(PastAssessmentQuestionsData)

}
