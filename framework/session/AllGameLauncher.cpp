/*
 * Runs through the games of the build list and collects the errors logged on the way. Each game
 * scene that has loaded sets a timer whose event launches the next game; once the list is empty,
 * the result is logged, the hub opened and the object destroyed. The object is kept across scenes
 * because the run spans many of them.
 */
#include "framework/session/AllGameLauncher.h"

#include "core/scenes/KelvexCore.h"
#include "engine/content/Assets.h"
#include "engine/scenes/Scenes.h"
#include "engine/time/Time.h"
#include "framework/session/BuildGameList.h"
#include "framework/session/GameSession.h"

namespace Kelvex::Common::TestTools {

using GamesFramework::Manager::GameSession;

void AllGameLauncher::OnCreated() {
    KeepAcrossScenes(Object());
    Scenes::OnLoaded().Add({this, &AllGameLauncher::OnSceneLoaded});
    // Listening starts before the first launch, so that errors from that load count too.
    _listener = Log::Listen([this](const Log::Entry& entry) { RecordLog(entry); });
    if (auto list = Assets::Find<GamesFramework::BuildGameList>("BuildGameList")) _games = list->Games;
    LaunchNextGame();
}

void AllGameLauncher::OnDestroyed() { Log::StopListening(_listener); }

void AllGameLauncher::LaunchNextGame() {
    if (_games.empty()) return CompleteTest();
    _currentLoadingGame = _games.back();
    _games.pop_back();
    GameSession::LoadGame(_currentLoadingGame, "maths", GameSession::SCOPE_SINGLEPLAYER);
}

void AllGameLauncher::OnFrame() { _timer.Tick(Time::Step()); }

void AllGameLauncher::OnSceneLoaded(const std::string& scene) {
    constexpr float seconds = 5;
    // Other scenes on the way, such as the loading scene, must not set the timer.
    if (_currentLoadingGame && scene == _currentLoadingGame->GameSceneName)
        _timer.AddEvent(seconds, {this, &AllGameLauncher::LaunchNextGame});
}

void AllGameLauncher::RecordLog(const Log::Entry& entry) {
    if (entry.level == Log::Level::Error || entry.level == Log::Level::Exception) _errors.push_back(entry.message);
}

void AllGameLauncher::CompleteTest() {
    // The errors logged below would otherwise come back through RecordLog and grow `_errors` while
    // the loop walks it.
    Log::StopListening(_listener);
    if (_errors.empty()) Log::Info("Test Succeeded");
    else Log::Error("Failed test due to " + std::to_string(_errors.size()) + " errors");
    for (auto& error : _errors) Log::Error(error);
    KelvexCore::Scenes::TransitionToVovez();
    Destroy(Object());
}

REGISTER_TYPE(AllGameLauncher)
REGISTER_TYPE(FSTButton)

}
