/*
 * Makes up pages of the progress log from ten fixed templates, with rising ids and falling times,
 * so that they follow on from each other like real ones.
 */
#include "rewards/treasure/progress/DemoProgressLog.h"

#include "engine/language/Culture.h"

namespace Kelvex::Core::Achievements {

namespace {

struct {
    const char *subject, *skill, *type;
} constexpr DemoEntryTemplates[] = {
    {"maths", "Number bonds to 10", "completion"},
    {"spelling", "Long a sound words", "improvement"},
    {"grammar", "Using capital letters in sentences", "completion"},
    {"maths", "Counting in 2s and 5s", "completion"},
    {"spelling", "Silent letters in common words", "improvement"},
    {"grammar", "Identify nouns and verbs", "completion"},
    {"maths", "Add two-digit numbers", "improvement"},
    {"spelling", "Plural endings: s, es, ies", "completion"},
    {"grammar", "Conjunctions: and, but, because", "improvement"},
    {"maths", "Compare numbers to 100", "completion"},
};
// A row for each scenario in the order of the enum, a column for each page. No count may exceed
// the number of templates, which are indexed by it.
constexpr int counts[][3] = {{10, 10, 2}, {10, 10, 0}, {5, 0, 0}};

}

std::vector<Kelvex::Achievements::ProgressLogData> DemoProgressLogPage(DemoProgressLogScenario scenario, int page) {
    std::vector<Kelvex::Achievements::ProgressLogData> entries;
    for (int i = 0; i < (page <= 3 ? counts[int(scenario)][page - 1] : 0); ++i) {
        auto& made = DemoEntryTemplates[i];
        // In minutes: page 1 starts 15 minutes ago (585 - 600) and page 2 starts 615 ago, each
        // entry being 20 older than the one before.
        auto time = Engine::DateTime::UniversalNow() + Engine::TimeSpan::FromSeconds(60.0 * (585 - 600 * page - 20 * i));
        // Ids run on across full pages: 1001 to 1010, then from 1011.
        entries.push_back({.id = 10 * page + 991 + i, .skill_ref = made.skill,
                           .created_at = Engine::Culture::Of("en-GB").Date(time, "yyyy-MM-dd'T'HH:mm:ss'Z'"), .subject = made.subject,
                           .type = made.type, .seen = page == 1 && i == 1});
    }
    return entries;
}

}
