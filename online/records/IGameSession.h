#pragma once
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
};

}
