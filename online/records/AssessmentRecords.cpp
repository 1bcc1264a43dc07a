/*
 * Registers the described records of the header, each in the namespace where it is declared, and
 * holds no other logic.
 */
#include "online/records/AssessmentRecords.h"

namespace Assessments {

REGISTER_TYPE(AssessmentQuestionAnswer)
REGISTER_TYPE(AssessmentQuestion)
REGISTER_TYPE(AssessmentQuestionsResponse)
REGISTER_TYPE(AssessmentAnswer)
REGISTER_TYPE(AssessmentAnswersResponse)
REGISTER_TYPE(SaveAssessmentRequestBody)
REGISTER_TYPE(AssessmentResults)
REGISTER_TYPE(AssessmentResultsResponse)

}

namespace Kelvex::Questions {

REGISTER_TYPE(PreviewQuestionAnswer)
REGISTER_TYPE(PreviewQuestion)

}
