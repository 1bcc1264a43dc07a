#pragma once
#include <string>

#include "engine/describe/INeedsTexts.h"
#include "engine/describe/Type.h"
#include "engine/language/Language.h"
#include "online/records/GameCategories.h"
#include "online/records/LeaderboardRecords.h"

namespace Kelvex::GamesFramework::Common {

/// What the app knows of a game without loading it.
class GameMetadata : public Engine::DataAsset, public Engine::INeedsTexts {
public:
    static constexpr const char* DISPLAY_NAMES_TAB = "GameDisplayNames";

    /// The learning server's name for it.
    std::string GameId = "defaultgame";
    std::string DisplayNameFallback = "A Beautiful Game";
    std::string GameBundleName = "default-bundle";
    std::string GameSceneName = "default-scene";
    /// Shown on the launch screen.
    std::string GameBadgeName;
    bool Multiplayer = false;
    bool HasTimer = false;
    /// A number pattern such as "0.0 m". For "1 point" its term may have a sister that ends in "One".
    Engine::LocalisedText ScoreFormat;
    /// The server keeps whole numbers; what is shown is that times this.
    float ScoreScale = 1;
    ::Synchronisation::SortOrder ScoreSortOrder = ::Synchronisation::SortOrder::Descending;
    /// For a player without a score.
    Engine::LocalisedText DefaultScoreText;
    bool HasGameLaunchScreen = true;

    /// What the learning server says about it; the school that stands in for the server reads it here.
    Games::GameCategory Category = Games::GameCategory::Simple;
    /// What other children have reached: from a score that is worth beating to one that is hard to beat.
    Engine::Int2 UsualScores{20, 116};
    /// An example for developers, which only staff are offered.
    bool IsExample = false;

    std::string DisplayName() const;
    std::string FormatScore(int score) const;
    int GetWebScore(float score) const;
    std::string FormatToWebScore(float score) const { return FormatScore(GetWebScore(score)); }
    /// Its name, its goal and how it is played by touch and with keys.
    std::vector<std::string> NeededTexts() const override;

    DESCRIBE(GameMetadata, (), GameId, DisplayNameFallback, GameBundleName, GameSceneName, GameBadgeName, Multiplayer,
             HasTimer, ScoreFormat, ScoreScale, ScoreSortOrder, DefaultScoreText, HasGameLaunchScreen,
             Category, UsualScores, IsExample)
};

}
