/*
 * Holds one shared optional, created on first use, which is filled and cleared through the
 * returned reference.
 */
#include "online/records/IGameSession.h"

#include "engine/base/ProcessWide.h"

namespace Kelvex::GamesFramework {

std::optional<::Synchronisation::GameSessionResponse>& LatestGameSession() {
    static Engine::ProcessWide<std::optional<::Synchronisation::GameSessionResponse>> latest;
    return *latest;
}

}
