#pragma once
#include "framework/tracking/Trackers.h"
#include "online/records/GameRecords.h"

namespace Kelvex::GamesFramework::Manager {

/// The one way out of a game: reports it, frees the content and goes to the corrections, to the hub, or says what went
/// wrong.
class GameExiter : public Engine::Component {
public:
    using Needs = Engine::Companions<Tracking::GameEndTracker>;
    /// The message is that of an error.
    void ExitGame(GameExitReason reason, const std::string& message = "");
    // For buttons.
    void LeaveGame() { ExitGame(GameExitReason::PlayerLeave); }
    void CloseGame() { ExitGame(GameExitReason::Completed); }

private:
    void Report(GameExitReason reason, const std::string& message) const;
    static void GoOn(GameExitReason reason, const std::string& message);
    bool _hasExited = false;
    DESCRIBE(GameExiter, (Engine::Component), LeaveGame, CloseGame)
};

}
