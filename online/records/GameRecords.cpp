/*
 * Translates between the server's texts and the app's subjects, categories and times, and
 * registers the game records. An unknown category becomes Default, and a timestamp that cannot be
 * read becomes the default date.
 */
#include "online/records/GameRecords.h"

#include "engine/language/Language.h"

namespace Kelvex::GamesFramework::Manager {

// A subject added to the enum comes out as "spelling" until it is handled here.
std::string WireText(Subject subject) {
    return subject == Subject::MATHS ? "maths" : subject == Subject::ENGLISH ? "english" : "spelling";
}

}

namespace Synchronisation {

Engine::DateTime GameStatisticsResponse::LastPlayedTimestamp() const {
    return Engine::DateTime::Read(last_played_timestamp).value_or(Engine::DateTime());
}
Engine::DateTime GameStatisticsResponse::BestScoreTimestamp() const {
    return Engine::DateTime::Read(best_score_timestamp).value_or(Engine::DateTime());
}

REGISTER_TYPE(GameSessionResponseOptions)
REGISTER_TYPE(GameSessionResponse)
REGISTER_TYPE(GameStatisticsResponse)
REGISTER_TYPE(GamesSettingsResponse)

}

namespace Synchronisation::Requests {

// Undoes ToWebCategory for these six categories only: "no_timer" comes back as Default. The match
// is exact, including case.
Kelvex::Games::GameCategory Game::GetGameCategory(const std::string& webCategory) {
    using Kelvex::Games::GameCategory;
    for (auto [name, category] :
         {std::pair{"simple", GameCategory::Simple}, {"sport", GameCategory::Sport}, {"life", GameCategory::Life},
          {"puzzle", GameCategory::Puzzle}, {"action", GameCategory::Action}, {"race", GameCategory::Race}})
        if (webCategory == name) return category;
    return GameCategory::Default;
}

std::string Subject::GetLocalisedDisplayName(const std::string& internalSubjectName) {
    // "maths" looks up "Common/SubjectDisplayName_maths"; no fallback text is put in here.
    return Engine::Language::Now().Text(LOCALISED_DISPLAY_NAME_KEY_BASE + internalSubjectName);
}

REGISTER_TYPE(Game)
REGISTER_TYPE(AvailableGames)
REGISTER_TYPE(Subject)

}
