#pragma once
#include <optional>
#include <string>

#include "online/records/GameRecords.h"

namespace Kelvex::GamesFramework {

/// The game being played, as scores and metrics see it; its component stands in the loaded scenes.
class IGameSession {
public:
    virtual ~IGameSession() = default;
    virtual const std::string& GameId() const = 0;
    virtual const std::string& GameToken() const = 0;
    virtual Manager::Subject GameSubject() const = 0;
    virtual const std::string& GameServiceUrl() const = 0;
    /// Who plays along: "single", "class", "world" or "computer".
    virtual std::string GameScope() const { return "single"; }
};

/// What the learning server answered when the last game session was asked for, such as the coins' multipliers; none
/// while an answer is awaited. It outlives the game, for the corrections after it.
std::optional<::Synchronisation::GameSessionResponse>& LatestGameSession();

}
