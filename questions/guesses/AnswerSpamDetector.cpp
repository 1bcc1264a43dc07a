/*
 * Groups attempts by question and judges the latest groups: a child guesses if few attempts are
 * right and the wrong ones come quickly. RecordAnswer fills the list that IsSpammer reads, and
 * Reset empties it.
 */
#include "questions/guesses/AnswerSpamDetector.h"

#include <algorithm>
#include <numeric>
#include <vector>

#include "engine/base/ProcessWide.h"
#include "online/config/GlobalConfiguration.h"

namespace Kelvex::Questions::AnswerSpamDetector {

namespace {

/// The attempts at one question.
using Group = std::vector<Answer>;
Engine::ProcessWide<std::vector<Group>> answers;

/// How long each wrong attempt took.
void AddResponseTimes(const Group& group, std::vector<int>& times) {
    // Elapsed runs on through a question's attempts. Wrong at 3000 and 5000, then right at 9000,
    // gives 3000 and 2000; the right attempt adds no time.
    int before = 0;
    for (auto& answer : group) {
        if (!answer.Correct) times.push_back(answer.Elapsed - before);
        before = answer.Elapsed;
    }
}

}

void RecordAnswer(const Answer& answer, bool repeatIncorrectQuestions) {
    bool isRepeat = repeatIncorrectQuestions && answer.Attempt > 1;
    // A repeat joins the last group. After a Reset there is none, so even a repeat must open one
    // before back() is used.
    if (!isRepeat || answers->empty()) answers->emplace_back();
    answers->back().push_back(answer);
}

Verdict IsSpammer() {
    auto& limits = GamesFramework::App::GlobalConfiguration::Now();
    // At least 1, so that neither division below can be by zero.
    auto sample = std::size_t(std::max(limits.SpamSampleSize, 1));
    if (answers->size() < sample) return {};
    std::size_t attempts = 0, right = 0;
    std::vector<int> times;
    for (auto group = answers->end() - std::ptrdiff_t(sample); group != answers->end(); ++group) {
        attempts += group->size();
        right += std::size_t(std::ranges::count_if(*group, &Answer::Correct));
        AddResponseTimes(*group, times);
    }
    // The wrong attempts must reach the sample size too: with a size of 5, five questions with
    // four wrong attempts give no verdict.
    if (times.size() < sample) return {};
    double mean = std::accumulate(times.begin(), times.end(), 0.0) / double(times.size());
    // Both limits are inclusive. Accuracy counts attempts, not questions: 2 right out of 10
    // attempts is 0.2, even over five questions.
    bool guesses = float(right) <= limits.SpamAccuracyThreshold * float(attempts) && mean <= limits.SpamResponseTimeThreshold;
    return {guesses, mean, float(right) / float(attempts)};
}

void Reset() { answers->clear(); }

}
