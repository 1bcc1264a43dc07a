#pragma once
#include <optional>

#include "engine/describe/Type.h"
#include "engine/time/DateTime.h"

/// The details of what was done earlier, as the server tells them.
namespace Kelvex::Core::Achievements::Progress::PastActivityModels {

struct Details {
    std::string title, set_by, subject, end_date, date;
    int questions_answered = 0, correct_answers = 0;
    /// From 0 to 1; none without an answer.
    std::optional<double> accuracy;

    /// In per cent, or -1.
    int AccuracyInPercent() const;
    DESCRIBE(Details, (), title, set_by, subject, end_date, date, questions_answered, correct_answers, accuracy)
};

struct Assessment : Details {
    int target = 0;
    bool completed = false;

    /// In local time.
    Engine::DateTime EndDateParsed() const { return Engine::DateTime::Read(end_date).value_or(Engine::DateTime()); }
    /// Others may still be at it: no answers are given away.
    bool IsActive() const { return EndDateParsed() > Engine::DateTime::Now(); }
    DESCRIBE(Assessment, (Details), target, completed)
};

struct Challenge : Details {
    /// "attempt_count" or "correct_count"
    std::string metric;
    int target = 0;
    bool completed = false;
    DESCRIBE(Challenge, (Details), metric, target, completed)
};

struct Competition : Details {
    /// "team" when teams competed
    std::string scope;
    int position_numeric = 0;

    /// "2nd"
    std::string DisplayPosition() const;
    DESCRIBE(Competition, (Details), scope, position_numeric)
};

struct Contest {
    int id = 0;
    std::string code, title;
    int attempt_count = 0, correct_count = 0;
    float speed = 0;
    int questions_remaining = 0;
    float time_remaining = 0;
    DESCRIBE(Contest, (), id, code, title, attempt_count, correct_count, speed, questions_remaining, time_remaining)
};

/// The answers that were wrong. Texts are in question markup.
struct PastAssessmentQuestionData {
    int position = 0;
    std::string body, presentation_type, correct_answer, given_answer;
    DESCRIBE(PastAssessmentQuestionData, (), position, body, presentation_type, correct_answer, given_answer)
};
struct PastAssessmentQuestionsData {
    std::vector<PastAssessmentQuestionData> corrections;
    DESCRIBE(PastAssessmentQuestionsData, (), corrections)
};

/// A part of a whole in per cent, a half to the even neighbour.
int InPercent(double part);

}
