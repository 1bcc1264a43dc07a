/*
 * Ends a game and leads on to what follows. ExitGame reports the reason, announces the end,
 * unloads the bundles and sets time running before GoOn picks the error screen, the corrections or
 * the way out.
 */
#include "framework/exit/GameExiter.h"

#include "core/content/AssetBundleManager.h"
#include "core/errors/ErrorScreen.h"
#include "core/messaging/MessageBroker.h"
#include "core/scenes/KelvexCore.h"
#include "engine/object/World.h"
#include "engine/scenes/Scenes.h"
#include "engine/time/Time.h"
#include "framework/session/GameSession.h"
#include "questions/corrections/CorrectionsData.h"
#include "questions/session/QuestionTracker.h"

namespace Kelvex::GamesFramework::Manager {

void GameExiter::ExitGame(GameExitReason reason, const std::string& message) {
    // Only the first call counts: a timeout after completion is neither reported nor followed by
    // another change of scene.
    if (std::exchange(_hasExited, true)) return;
    Report(reason, message);
    Core::Messaging::MessageBroker::Instance().PublishMessage(Core::Messaging::Message("Game Ended"));
    Assets::AssetBundleManager::UnloadAllBundles();
    Engine::Time::SetScale(1);
    GoOn(reason, message);
}

void GameExiter::Report(GameExitReason reason, const std::string& message) const {
    // The tracker must sit on the same object.
    auto tracker = Object().Find<Tracking::GameEndTracker>();
    switch (reason) {
        case GameExitReason::PlayerLeave: return tracker->GameQuit();
        case GameExitReason::Completed: return tracker->GameCompleted();
        case GameExitReason::ErrorQuit: return tracker->GameErrorQuit(message);
        case GameExitReason::Timeout: return tracker->GameTimeout();
        default: return tracker->GameLobbyQuit();
    }
}

void GameExiter::GoOn(GameExitReason reason, const std::string& message) {
    if (reason == GameExitReason::ErrorQuit) {
        // Without a session the error screen gets an empty callback for trying again.
        auto session = Engine::World::Now().Find<GameSession>();
        return ::Common::Components::ErrorScreen::DisplayErrorScreen(
            "GameLoader failed to load due to: " + message, Engine::Language::Now().Text("Buttons/Quit"),
            [] { KelvexCore::Scenes::TransitionToVovez(); }, session ? session->Again() : Engine::Callback<>());
    }
    if (reason == GameExitReason::Completed) {
        auto questions = Engine::World::Now().Find<Kelvex::Questions::QuestionTracker>();
        // One answer, right or wrong, is enough for the corrections. With none, an empty record is
        // made and the game is left as after a timeout.
        if (questions && questions->CorrectAnswers + questions->IncorrectAnswers > 0) return Engine::Scenes::Load("corrections");
        Corrections::CorrectionsMetricPayload::Record({});
    }
    KelvexCore::Scenes::TransitionToVovez();
}

REGISTER_TYPE(GameExiter)

}
