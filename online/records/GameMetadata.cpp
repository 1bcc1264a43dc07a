/*
 * Converts scores between a game's units, the server's whole numbers and the text shown, and
 * builds the keys of its texts.
 */
#include "online/records/GameMetadata.h"

#include <limits>

#include "engine/language/Format.h"

namespace Kelvex::GamesFramework::Common {

std::string GameMetadata::DisplayName() const {
    return Engine::LocalisedText{std::string(DISPLAY_NAMES_TAB) + "/" + GameId, DisplayNameFallback}.Text();
}

std::string GameMetadata::FormatScore(int score) const {
    float value = ScoreScale * float(score);
    // The "One" term is tried only when the scaled value is exactly 1: at a scale of 0.5 that is a
    // score of 2.
    auto one = value == 1 ? Engine::Language::Now().Text(ScoreFormat.term + "One") : "";
    return Engine::FormatValue(value).Text(one.empty() ? ScoreFormat.Text() : one);
}

int GameMetadata::GetWebScore(float score) const {
    // Rounds down: at a scale of 0.5 a score of 7.8 becomes 15, which is shown as 7.5.
    float whole = std::floor(score / ScoreScale);
    // Converting a float outside the range of int is undefined, so such values, and NaN, give the
    // smallest int.
    return std::abs(whole) < 2147483648.0f ? int(whole) : std::numeric_limits<int>::min();
}

std::vector<std::string> GameMetadata::NeededTexts() const {
    std::string instructions = "GameInstructions/" + GameId;
    return {std::string(DISPLAY_NAMES_TAB) + "/" + GameId, instructions + "_Goal", instructions + "_Instructions_Mobile", instructions + "_Instructions_Desktop"};
}

REGISTER_TYPE(GameMetadata)

}
