#pragma once
#include "core/timer/Timer.h"
#include "engine/log/Log.h"
#include "engine/object/SceneObject.h"
#include "online/records/GameMetadata.h"

/// For testers: do all games start?
namespace Kelvex::Common::TestTools {
using namespace Engine;

/// Starts one game after the other, each for some seconds, then tells in the log what went wrong, and opens the hub.
class AllGameLauncher : public Component {
public:
    void OnCreated() override;
    void OnDestroyed() override;
    void OnFrame() override;

private:
    void LaunchNextGame();
    void OnSceneLoaded(const std::string& scene);
    void RecordLog(const Log::Entry& entry);
    void CompleteTest();

    /// The last one comes first.
    std::vector<AssetRef<GamesFramework::Common::GameMetadata>> _games;
    AssetRef<GamesFramework::Common::GameMetadata> _currentLoadingGame;
    Games::Common::Timer _timer;
    std::vector<std::string> _errors;
    int _listener = 0;
    DESCRIBE(AllGameLauncher, (Component))
};

/// Starts that, for a button.
class FSTButton : public Component {
public:
    void LaunchAllGames() { SceneObject::Create("tester").Add<AllGameLauncher>(); }
    DESCRIBE(FSTButton, (Component), LaunchAllGames)
};

}
