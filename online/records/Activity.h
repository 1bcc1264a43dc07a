#pragma once
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/describe/Type.h"
#include "engine/time/DateTime.h"

/// What teachers and parents set for a learner to work on.
namespace Activities {

/// One task, with the texts that the hub shows of it.
///
///     if (auto activity = Activity::Current()) title = activity->Title();
class Activity {
public:
    std::string id, type, subject, title, description;
    /// Date-times as sent; empty for a task without a beginning or an end.
    std::string start, end;
    std::string sanction_state;

    virtual ~Activity() = default;
    virtual std::string Title() const;
    virtual std::string Description() const;
    /// In local time.
    virtual Engine::DateTime Start() const;
    virtual Engine::DateTime End() const;
    /// What both are compared with.
    virtual Engine::DateTime Now() const { return Engine::DateTime::Now(); }
    virtual std::string ResultText() const { return ""; }

    /// Whether this version of the app knows its type.
    bool IsSupported() const;
    bool IsStarted() const;
    bool IsEnded() const;
    /// The learner is under a guessing sanction.
    bool IsSanction() const { return sanction_state == "sanction"; }
    const std::string& AdjustedSanctionState() const { return sanction_state; }

    /// The task that the learner has chosen, or null.
    static std::shared_ptr<Activity> Current();
    static void SetCurrent(std::shared_ptr<Activity> activity);

    /// From the JSON text of one task, null for what is none, or of a list; the class follows from "type".
    static std::shared_ptr<Activity> Parse(const std::string& json);
    static std::vector<std::shared_ptr<Activity>> ParseList(const std::string& json);
    static std::shared_ptr<Activity> FirstAccessibleActivity(const std::vector<std::shared_ptr<Activity>>& all);

private:
    /// The text of a practice task that the app itself knows, or the server's own.
    std::string KnownText(const char* suffix, const std::string& otherwise) const;
    DESCRIBE(Activity, (), id, type, subject, title, description, start, end, sanction_state)
};

class TrainingActivity : public Activity {
    DESCRIBE(TrainingActivity, (Activity))
};
class TablesActivity : public Activity {
    DESCRIBE(TablesActivity, (Activity))
};

class AssessmentActivity : public Activity {
public:
    static constexpr const char* SUBTYPE_DIAGNOSTIC_PRETEST = "pretest";
    static constexpr const char* SUBTYPE_DIAGNOSTIC_MAIN = "diagnostic";
    static constexpr const char* SUBTYPE_STANDARD = "standard";

    bool hide_timer = false;
    /// In seconds.
    int time_allowed = 0, time_taken = 0;
    int total_questions = 0, questions_answered = 0;
    int coins_per_correct_answer = 0, bonus_coins_for_completion = 0;
    std::string subtype;
    bool expanded_fte_keyboard = true;

    bool TimerDisabled() const { return hide_timer; }
    bool HasProgress() const { return questions_answered > 0; }
    int QuestionsRemaining() const { return total_questions - questions_answered; }
    int SecondsRemaining() const { return time_allowed - time_taken; }
    int FullMinutesRemaining() const { return SecondsRemaining() / 60; }
    /// The number, and the noun that goes with it: "45" "seconds", "3" "minutes".
    std::string TimeRemaining() const;
    std::string TimeRemainingScale() const;
    std::string QuestionsRemainingDescription() const;
    std::string QuestionsLeftInstruction() const;
    std::string Description() const override;

private:
    std::string Questions(const std::string& withProgress, const std::string& without) const;
    DESCRIBE(AssessmentActivity, (Activity), hide_timer, time_allowed, time_taken, total_questions, questions_answered,
             coins_per_correct_answer, bonus_coins_for_completion, subtype, expanded_fte_keyboard)
};

/// The multiplication tables check.
class MtcAssessmentActivity : public Activity {
public:
    int total_questions = 0;
    std::string Description() const override;
    DESCRIBE(MtcAssessmentActivity, (Activity), total_questions)
};

class ChallengeActivity : public Activity {
public:
    static constexpr const char* COMPLETION_METRIC_CORRECT = "correct_count";
    static constexpr const char* COMPLETION_METRIC_ATTEMPTS = "attempt_count";

    int target = 0, correct_count = 0, questions_answered = 0;
    std::string completion_metric;
    /// In coins.
    int reward = 0;

    /// What counts towards the target: correct answers, or all.
    int Count() const { return CountsAttempts() ? questions_answered : correct_count; }
    std::string TargetLabel() const { return CountsAttempts() ? "Questions\nAnswered" : "Correct\nAnswers"; }
    bool Complete() const { return Count() >= target; }
    std::string Description() const override;
    std::string ResultText() const override;

private:
    bool CountsAttempts() const;
    mutable bool _warned = false;
    DESCRIBE(ChallengeActivity, (Activity), target, correct_count, questions_answered, completion_metric, reward)
};

class CompetitionActivity : public Activity {
public:
    bool has_teams = false;
    int rank = 0, score = 0;
    std::string Description() const override { return ""; }
    std::string ResultText() const override;
    DESCRIBE(CompetitionActivity, (Activity), has_teams, rank, score)
};

struct PersonalProgress {
    int questions_attempted = 0, correct_answers = 0, questions_remaining = 0;
    float score = 0;
    int rank_numeric = 0;
    std::string DisplayRank() const;
    DESCRIBE(PersonalProgress, (), questions_attempted, correct_answers, questions_remaining, score, rank_numeric)
};

struct TeamProgress {
    std::string name;
    float score = 0;
    int total_answers = 0, rank_numeric = 0;
    std::string DisplayRank() const;
    DESCRIBE(TeamProgress, (), name, score, total_answers, rank_numeric)
};

/// A prize or a bonus on the way through a contest.
struct ContestMilestone {
    static constexpr const char *GIFT = "gift", *MULTIPLIER = "multiplier";

    std::string type;
    /// The right answers at which it is reached.
    int points = 0;
    /// What coins are multiplied with from then on.
    float factor = 0;
    std::string item_code, item_type;
    int reward_id = 0;
    bool seen = false;
    DESCRIBE(ContestMilestone, (), type, points, factor, item_code, item_type, reward_id, seen)
};

class ContestActivity : public Activity {
public:
    int target = 0;
    PersonalProgress personal;
    TeamProgress team;
    std::vector<ContestMilestone> milestones;
    std::string code;

    /// In universal time.
    Engine::DateTime Start() const override;
    Engine::DateTime End() const override;
    Engine::DateTime Now() const override { return Engine::DateTime::UniversalNow(); }
    std::string Description() const override;
    std::string ResultText() const override;
    DESCRIBE(ContestActivity, (Activity), target, personal, team, milestones, code)
};

/// "3 days to go. 12 questions left."
std::string GetTaskBarDescription(const std::string& deadline, int questionsRemaining);

}
