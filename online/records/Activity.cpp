/*
 * Reads the tasks set for a learner from JSON and words them for display: title, deadline, what is
 * left to do and how it ended. Parse picks the class by the "type" in the text, and callers then
 * work through the virtual methods of the base class. IsStarted and IsEnded are written once over
 * Start, End and Now, so a class that changes the time zone of one must change all three. The
 * learner's chosen task is a single pointer shared by the whole process.
 */
#include "online/records/Activity.h"

#include "core/dates/DateTimeUtil.h"
#include "core/language/KelvexLocalizationHelpers.h"
#include "core/language/ScriptLocalization.h"
#include "core/text/SafeString.h"
#include "engine/base/ProcessWide.h"
#include "engine/json/JsonText.h"
#include "engine/log/Log.h"

namespace Activities {

using Engine::DateTime;
using Kelvex::GamesFramework::Utils::DateTimeUtil;
using Kelvex::GamesFramework::Utils::OrdinalsExtensions;
using Kelvex::Localization::KelvexLocalizationHelpers;
namespace SafeString = Utils::SafeString;

namespace {

// Ownership is shared: whoever holds the pointer from Current keeps that task alive after
// SetCurrent has put another in its place.
Engine::ProcessWide<std::shared_ptr<Activity>> current;

std::string Noun(const char* key, int number) {
    return KelvexLocalizationHelpers::ReturnQuantityMutatedNoun(key, number);
}

/// What never ends has no deadline.
std::string Due(const Activity& activity) {
    // Tested before End(), which turns an empty text into a default DateTime and would so give a
    // deadline to a task that has none.
    if (activity.end.empty()) return "";
    return DateTimeUtil::PrettyDeadline(activity.End(), ScriptLocalization::Common::Due() + ":");
}

/// A text that begins with a deadline, of something that has none.
std::string WithoutGap(const std::string& text) { return text.substr(std::min(text.size(), text.find_first_not_of(". "))); }

// The result of Read is not passed on, so the caller gets an object in any case and never null.
template <class T>
std::shared_ptr<Activity> ReadAs(const std::string& json) {
    auto activity = std::make_shared<T>();
    Engine::TolerantJson::Read(json, activity.get(), Engine::KindOf<T>());
    return activity;
}

using Reader = std::shared_ptr<Activity> (*)(const std::string&);
// Keys must match "type" exactly, case included: "Challenge", but "contest". A new type needs an
// entry here, or Parse makes a plain Activity of it. The map is filled during static
// initialisation, so static initialisers in other source files must not call Parse.
const std::map<std::string, Reader> readers = {
    {"training", ReadAs<TrainingActivity>},        {"tables:addition", ReadAs<TablesActivity>},
    {"tables:subtraction", ReadAs<TablesActivity>}, {"tables:times", ReadAs<TablesActivity>},
    {"tables:division", ReadAs<TablesActivity>},   {"Assessment", ReadAs<AssessmentActivity>},
    {"MTCAssessment", ReadAs<MtcAssessmentActivity>}, {"Challenge", ReadAs<ChallengeActivity>},
    {"Competition", ReadAs<CompetitionActivity>},  {"contest", ReadAs<ContestActivity>},
};

}

std::shared_ptr<Activity> Activity::Current() { return *current; }
void Activity::SetCurrent(std::shared_ptr<Activity> activity) { *current = std::move(activity); }

// The text is read twice: once as loose JSON to find the type, then again into the chosen class.
// Null comes back only for text that isn't a JSON object.
std::shared_ptr<Activity> Activity::Parse(const std::string& json) {
    auto whole = Engine::TolerantJson::Read<Engine::Json>(json);
    if (!whole || !whole->is_object()) return nullptr;
    // A "type" that is absent or no string ends as "", which has no reader, so such a task becomes
    // a plain Activity.
    auto type = whole->value("type", Engine::Json());
    auto reader = readers.find(type.is_string() ? type.get<std::string>() : "");
    return reader == readers.end() ? ReadAs<Activity>(json) : reader->second(json);
}

// Items are written back to text because Parse takes text. Those that aren't objects are dropped,
// so the result can be shorter than the list: an object and a number give one task. Text that is
// no array gives an empty list.
std::vector<std::shared_ptr<Activity>> Activity::ParseList(const std::string& json) {
    std::vector<std::shared_ptr<Activity>> all;
    auto list = Engine::TolerantJson::Read<Engine::Json>(json);
    if (list && list->is_array())
        for (auto& item : *list)
            if (auto activity = Parse(Engine::WriteJson(item))) all.push_back(activity);
    return all;
}

// Keeps the order of the list, and gives null when it is empty or holds no supported task. Entries
// must not be null, which ParseList ensures.
std::shared_ptr<Activity> Activity::FirstAccessibleActivity(const std::vector<std::shared_ptr<Activity>>& all) {
    auto found = std::find_if(all.begin(), all.end(), [](auto& activity) { return activity->IsSupported(); });
    return found == all.end() ? nullptr : *found;
}

// Parse uses the base class itself just for types without a reader, so an object that is exactly
// an Activity is of an unknown type. The virtual methods make typeid look at the real class.
bool Activity::IsSupported() const { return typeid(*this) != typeid(Activity); }

std::string Activity::KnownText(const char* suffix, const std::string& otherwise) const {
    static const std::map<std::string, std::string> known = {
        {"training:maths", "MathsFluencyBooster"},
        {"training:english", "GrammarTraining"},
        {"training:spelling", "SpellingTraining"},
        {"tables:maths:addition", "AdditionTablesPractice"},
        {"tables:maths:subtraction", "SubtractionTablesPractice"},
        {"tables:maths:times", "MultiplicationTablesPractice"},
        {"tables:maths:division", "DivisionTablesPractice"},
    };
    auto found = known.find(id);
    if (found == known.end()) return otherwise;
    // The id selects the text, not the type: "tables:maths:times" with "_Title" looks up
    // "Activities/MultiplicationTablesPractice_Title".
    auto text = Engine::Language::Now().Text("Activities/" + found->second + suffix);
    return text.empty() ? otherwise : text;
}

std::string Activity::Title() const { return KnownText("_Title", title); }
std::string Activity::Description() const { return KnownText("_Description", description); }
DateTime Activity::Start() const { return DateTime::Read(start).value_or(DateTime()); }
DateTime Activity::End() const { return DateTime::Read(end).value_or(DateTime()); }
// Both comparisons are strict: at the very moment of Start a task hasn't started, and at that of
// End it hasn't ended. An empty start counts as started, an empty end as never ended.
bool Activity::IsStarted() const { return start.empty() || Start() < Now(); }
bool Activity::IsEnded() const { return !end.empty() && End() < Now(); }

// Assessments

std::string AssessmentActivity::TimeRemaining() const {
    // Minutes are rounded down: 59 seconds give "59", 60 give "1" and 119 still "1".
    // TimeRemainingScale must switch at the same limit, or number and noun no longer fit together.
    return std::to_string(SecondsRemaining() < 60 ? SecondsRemaining() : FullMinutesRemaining());
}

std::string AssessmentActivity::TimeRemainingScale() const {
    return SecondsRemaining() < 60 ? Noun("seconds", SecondsRemaining()) : Noun("minutes", FullMinutesRemaining());
}

std::string AssessmentActivity::Questions(const std::string& withProgress, const std::string& without) const {
    // The noun follows the total and not the remainder: with 4 of 10 answered, the format gets 6,
    // 10 and the noun for 10.
    auto noun = Noun("questions", total_questions);
    return HasProgress() ? SafeString::Format(withProgress, QuestionsRemaining(), total_questions, noun)
                         : SafeString::Format(without, total_questions, noun);
}

std::string AssessmentActivity::QuestionsRemainingDescription() const {
    return Questions(ScriptLocalization::Assessment::QuestionsRemainingDescription_HasProgress_Format(),
                     ScriptLocalization::Assessment::QuestionsRemainingDescription_NoProgress_Format());
}

std::string AssessmentActivity::QuestionsLeftInstruction() const {
    return Questions(ScriptLocalization::Assessment::QuestionsLeftInstruction_HasProgress_Format(),
                     ScriptLocalization::Assessment::QuestionsLeftInstruction_NoProgress_Format());
}

std::string AssessmentActivity::Description() const {
    return Due(*this) + ". " + QuestionsRemainingDescription() + ".";
}

// This class holds no count of answers, so the whole total is given as what is left.
std::string MtcAssessmentActivity::Description() const { return GetTaskBarDescription(Due(*this), total_questions); }

// Challenges

bool ChallengeActivity::CountsAttempts() const {
    // An unknown metric is treated as correct answers. The exchange stands last, so that only an
    // unknown metric sets the flag, and each object warns once however often its texts are asked
    // for.
    if (completion_metric != COMPLETION_METRIC_ATTEMPTS && completion_metric != COMPLETION_METRIC_CORRECT &&
        !std::exchange(_warned, true))
        Engine::Log::Warning("[Challenge] Unknown completion metric: " + completion_metric);
    return completion_metric == COMPLETION_METRIC_ATTEMPTS;
}

std::string ChallengeActivity::Description() const {
    // With a target of 20 and 15 counted, 5 are left. Reaching or passing the target leads to the
    // completed text instead.
    if (int left = target - Count(); left > 0) return GetTaskBarDescription(Due(*this), left);
    // Without an end the deadline is empty, and WithoutGap removes the dots and blanks that may
    // then lead the text.
    return WithoutGap(SafeString::Format(ScriptLocalization::Vovez::ChallengeActivity_CompletedFormat(), Due(*this)));
}

std::string ChallengeActivity::ResultText() const {
    namespace Texts = ScriptLocalization;
    if (!CountsAttempts())
        return SafeString::Format("You’ve answered {0} questions correctly. ", correct_count) +
               SafeString::Format("The target was {0}.\n", target) +
               SafeString::Format("You get {0} bonus coins!", reward);
    if (reward <= 0) return Texts::Vovez::ActivityEnded_Challenge_QuestionsAttempted_NoCoinsEarned();
    // The singular nouns are for exactly 1, so 0 questions take the plural; a reward of 0 has
    // already returned above.
    return SafeString::Format(Texts::Vovez::ActivityEnded_Challenge_QuestionsAttempted_RewardFormat(),
                              questions_answered,
                              questions_answered == 1 ? Texts::Common::Question() : Texts::Common::Questions(), reward,
                              reward == 1 ? Texts::Common::Coin() : Texts::Common::Coins());
}

std::string CompetitionActivity::ResultText() const {
    return SafeString::Format(has_teams ? "Your team came {0}." : "You came {0}.", rank);
}

// Contests

std::string PersonalProgress::DisplayRank() const { return OrdinalsExtensions::ToDisplayRank(rank_numeric); }
std::string TeamProgress::DisplayRank() const { return OrdinalsExtensions::ToDisplayRank(rank_numeric); }

// Universal, as this class's Now is. Compared with local time, a contest would start and end an
// hour off in a zone one hour from universal time.
DateTime ContestActivity::Start() const {
    auto read = DateTime::Read(start, false);
    return read ? read->ToUniversal() : DateTime();
}
DateTime ContestActivity::End() const {
    auto read = DateTime::Read(end, false);
    return read ? read->ToUniversal() : DateTime();
}

std::string ContestActivity::Description() const {
    // Now() is handed over so that the time left is measured in universal time, like End().
    auto deadline = DateTimeUtil::PrettyDeadline(End(), ScriptLocalization::Common::Ends() + ":", Now());
    return GetTaskBarDescription(deadline, personal.questions_remaining);
}

std::string ContestActivity::ResultText() const {
    auto format = ScriptLocalization::Vovez::Contest_ResultText_Format();
    return SafeString::Format(format.empty() ? "Your team came {0}." : format, team.DisplayRank());
}

std::string GetTaskBarDescription(const std::string& deadline, int questionsRemaining) {
    // A translated format that can't be filled throws, and the English wording then takes its
    // place. For 1 question it ends in "1 question left.", for 12 in "12 questions left."
    try {
        return WithoutGap(Engine::Format(ScriptLocalization::Vovez::Activity_TaskBarDescription_Format(),
                                         {deadline, questionsRemaining, Noun("questions", questionsRemaining)}));
    } catch (const std::exception&) {
        return Engine::Format("{0}. {1} {2} left.", {deadline, questionsRemaining, questionsRemaining == 1 ? "question" : "questions"});
    }
}

REGISTER_TYPE(Activity)
REGISTER_TYPE(TrainingActivity)
REGISTER_TYPE(TablesActivity)
REGISTER_TYPE(AssessmentActivity)
REGISTER_TYPE(MtcAssessmentActivity)
REGISTER_TYPE(ChallengeActivity)
REGISTER_TYPE(CompetitionActivity)
REGISTER_TYPE(PersonalProgress)
REGISTER_TYPE(TeamProgress)
REGISTER_TYPE(ContestMilestone)
REGISTER_TYPE(ContestActivity)

}
