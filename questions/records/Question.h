#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/describe/Type.h"
#include "engine/time/DateTime.h"
#include "online/records/Answer.h"

namespace Kelvex::GamesFramework::Comms {

/// How a question is shown and answered.
enum class PresentationType { MultipleChoice, Cover, AudioOnly, NumericInput, FreeTextTests };

enum class Priority { PRIMARY, EASY };

/// One of the answers to choose from.
struct OrderedAnswer {
    std::string body;
    bool isCorrect = false;

    /// Whether there is anything to show.
    bool IsValid() const;
    std::int32_t Hash() const;
    DESCRIBE(OrderedAnswer, (), body, isCorrect)
};

/// A question as the game service sends it. Texts are in question markup.
struct Question {
    int id = 0;
    std::string textNoAnswer, answer;
    std::vector<OrderedAnswer> answers;
    /// The next one of the batch belongs to it and must follow at once.
    bool hasNext = false;
    std::string priority;
    /// In coins; games spend it as their own currency.
    int value = 0;
    std::string presentationType;
    std::string audioPath;

    bool IsEasy() const { return priority == "EASY"; }
    bool HasAudio() const { return !audioPath.empty(); }
    std::vector<std::string> AllTextItems() const;
    bool IsFreeText() const;
    static bool IsFloat(const std::string& text);
    PresentationType ExtractPresentationType() const { return ExtractPresentationType(presentationType); }
    static PresentationType ExtractPresentationType(const std::string& wireName);
    /// Whether it can't be asked without its sound.
    bool NeedsAudioAssets() const;

    /// The same question, even when it was sent under another id.
    friend bool operator==(const Question& a, const Question& b);
    std::int32_t Hash() const;

    DESCRIBE(Question, (), id, textNoAnswer, answer, answers, hasNext, priority, value, presentationType, audioPath)
};

}

namespace Kelvex::GamesFramework::Questions {
using Comms::Answer;
using Comms::Question;

/// One asking of a question, kept while it is repeated: `Elapsed` counts from the first time.
class AskableQuestion {
public:
    explicit AskableQuestion(const Question& question);

    int Id() const { return _question.id; }
    const Question& Asked() const { return _question; }
    /// In milliseconds since it was first asked.
    int Elapsed() const;
    Answer MarkCorrect(const std::string& answerText, int attempt) const { return Mark(true, answerText, attempt); }
    Answer MarkIncorrect(const std::string& answerText, int attempt) const { return Mark(false, answerText, attempt); }

private:
    Answer Mark(bool correct, const std::string& answerText, int attempt) const;
    Question _question;
    Engine::DateTime _askedAt;
};

}
