/*
 * Works out what the plain question records imply: which texts they hold, how they are presented,
 * whether they can do without sound and whether two are the same. Equality and hash leave out the
 * id and the list of answers, and must keep to the same fields. AskableQuestion adds a start time
 * and turns each try into an Answer.
 */
#include "questions/records/Question.h"

#include <cmath>

#include "engine/random/StringHash.h"
#include "online/records/Activity.h"

namespace Kelvex::GamesFramework::Comms {

REGISTER_TYPE(OrderedAnswer)
REGISTER_TYPE(Question)

bool OrderedAnswer::IsValid() const {
    static const std::string emptyPicture = "image(picture_questions/empty.png)";
    std::string rest = body;
    // Each turn cuts out one empty picture, so a body of such pictures and spaces ends as mere
    // spaces and is invalid.
    for (std::size_t at; (at = rest.find(emptyPicture)) != rest.npos;) rest.erase(at, emptyPicture.size());
    return rest.find_first_not_of(' ') != rest.npos;
}

std::vector<std::string> Question::AllTextItems() const {
    std::vector<std::string> all{textNoAnswer, answer};
    for (auto& option : answers) all.push_back(option.body);
    return all;
}

bool Question::IsFreeText() const { return presentationType == "free_text" || presentationType == "free_text_tests"; }

bool Question::IsFloat(const std::string& text) {
    char* end = nullptr;
    std::strtof(text.c_str(), &end);
    // strtof must have read up to the end: "1.5" passes, "1.5x" does not. Empty text would pass
    // that test, so it is ruled out first.
    return !text.empty() && *end == 0;
}

PresentationType Question::ExtractPresentationType(const std::string& wireName) {
    for (auto [name, type] : {std::pair{"cover", PresentationType::Cover}, {"audio_only", PresentationType::AudioOnly},
                              {"numeric_input", PresentationType::NumericInput},
                              {"free_text_tests", PresentationType::FreeTextTests}})
        if (wireName == name) return type;
    // Names not listed above, and an empty one, fall back to this.
    return PresentationType::MultipleChoice;
}

bool Question::NeedsAudioAssets() const {
    // Outside an assessment, or with no activity at all, the sound is required.
    if (!std::dynamic_pointer_cast<Activities::AssessmentActivity>(Activities::Activity::Current())) return true;
    auto type = ExtractPresentationType();
    return type == PresentationType::Cover || type == PresentationType::AudioOnly;
}

bool operator==(const Question& a, const Question& b) {
    return a.textNoAnswer == b.textNoAnswer && a.answer == b.answer && a.hasNext == b.hasNext &&
           a.priority == b.priority && a.value == b.value && a.presentationType == b.presentationType &&
           a.audioPath == b.audioPath;
}

namespace {

std::uint32_t HashOf(const std::string& text) { return text.empty() ? 0 : std::uint32_t(Engine::StringHash(text)); }

}

// Unsigned arithmetic wraps on overflow. An empty body gives 41 * 41 = 1681, and 1682 when it is
// correct.
std::int32_t OrderedAnswer::Hash() const { return std::int32_t(41 * (41 + HashOf(body)) + isCorrect); }

std::int32_t Question::Hash() const {
    std::uint32_t hash = 41 + HashOf(textNoAnswer);
    for (auto next : {HashOf(answer), std::uint32_t(hasNext), HashOf(priority), std::uint32_t(value),
                      HashOf(presentationType), HashOf(audioPath)})
        hash = hash * 41 + next;
    return std::int32_t(hash);
}

}

namespace Kelvex::GamesFramework::Questions {

AskableQuestion::AskableQuestion(const Question& question) : _question(question), _askedAt(Engine::DateTime::UniversalNow()) {}

int AskableQuestion::Elapsed() const {
    // Rounded, not cut: 1.2346 s gives 1235.
    return int(std::nearbyint((Engine::DateTime::UniversalNow() - _askedAt).TotalSeconds() * 1000));
}

// Later attempts are timed from the same start. The question's value goes along for wrong answers
// too.
Answer AskableQuestion::Mark(bool correct, const std::string& answerText, int attempt) const {
    return {Id(), answerText, correct, _question.value, Elapsed(), attempt};
}

}
