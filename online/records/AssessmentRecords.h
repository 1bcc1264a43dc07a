/*
 * Plain records for fetching an assessment's questions, saving answers and reading results, with
 * separate ones for previewing a question. Questions and given answers both carry question_id, so
 * an answer can be matched to its question whatever the order of the lists. Each DESCRIBE repeats
 * the field names of its struct, so a new field has to be added in both places.
 */
#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/describe/Type.h"

/// Assessments and the multiplication tables check.
namespace Assessments {

// Carries the text alone: nothing here tells whether the answer is right, unlike in
// PreviewQuestionAnswer.
struct AssessmentQuestionAnswer {
    std::string body;
    DESCRIBE(AssessmentQuestionAnswer, (), body)
};

struct AssessmentQuestion {
    int question_id = 0;
    std::string body, audio_path, presentation_type, step_key;
    std::vector<AssessmentQuestionAnswer> answers;
    DESCRIBE(AssessmentQuestion, (), question_id, body, audio_path, presentation_type, step_key, answers)
};

struct AssessmentQuestionsResponse {
    std::vector<AssessmentQuestion> questions;
    DESCRIBE(AssessmentQuestionsResponse, (), questions)
};

// The answer is kept as text, not as an index into the question's own answers.
struct AssessmentAnswer {
    int question_id = 0;
    std::string answer;
    DESCRIBE(AssessmentAnswer, (), question_id, answer)
};

struct AssessmentAnswersResponse {
    std::vector<AssessmentAnswer> answers;
    DESCRIBE(AssessmentAnswersResponse, (), answers)
};

/// Draft or final answers; the time is in seconds.
struct SaveAssessmentRequestBody {
    std::vector<AssessmentAnswer> answers;
    int time_taken = 0;
    DESCRIBE(SaveAssessmentRequestBody, (), answers, time_taken)
};

struct AssessmentResults {
    int total_questions_in_assessment = 0;
    int total_questions_attempted = 0;
    int total_questions_correct = 0;
    int total_coins_awarded = 0;
    DESCRIBE(AssessmentResults, (), total_questions_in_assessment, total_questions_attempted,
             total_questions_correct, total_coins_awarded)
};

struct AssessmentResultsResponse {
    AssessmentResults results;
    DESCRIBE(AssessmentResultsResponse, (), results)
};

}

namespace Kelvex::Questions {

struct PreviewQuestionAnswer {
    std::string body;
    bool correct = false;
    DESCRIBE(PreviewQuestionAnswer, (), body, correct)
};

/// A question from the public questions host, for looking at.
struct PreviewQuestion {
    int id = 0;
    std::string body, audio_path, presentation_type;
    std::vector<PreviewQuestionAnswer> answers;
    DESCRIBE(PreviewQuestion, (), id, body, audio_path, presentation_type, answers)
};

}
