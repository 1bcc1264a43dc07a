/*
 * Builds a tile for each game but the sanction game and turns a tap into a run. Choose remembers
 * the game and either starts it at once or opens the choice of company, whose answer comes through
 * PlayWith. Both ways end in Start, which reads the chosen subject, sets a training activity and
 * loads the game.
 */
#include "framework/session/GameChooser.h"

#include "engine/content/Assets.h"
#include "framework/sanction/SanctionGame.h"
#include "online/records/Activity.h"

namespace Kelvex::GamesFramework {

using Manager::GameSession;

AssetRef<GameList> GameList::Now() {
    auto list = Assets::Find<GameList>("Games");
    // An empty list stands in for a missing one, so callers may use the result unchecked.
    return list ? list : std::make_shared<GameList>();
}

AssetRef<Common::GameMetadata> GameList::Find(const std::string& id) const {
    for (auto& game : games)
        if (game && game->GameId == id) return game;
    return nullptr;
}

void GameChooser::OnStarted() {
    auto list = GameList::Now();
    for (auto& game : list->games) {
        if (game->GameId == Sanction::SanctionGame::GAME_ID) continue;
        auto& button = Copy(tile, tiles.Get());
        button.Object().FindBelow<Text>(Also::Inactive)->SetText(game->DisplayName());
        button.onClick.Add({this, [this, game] { Choose(game); }});
        _tiles[game->GameId] = button;
    }
    // Comes after the loop because ShowPictures walks `_tiles`; a game without a picture keeps the
    // one from the template.
    pictures->OnCollectionLoaded({this, &GameChooser::ShowPictures});
}

void GameChooser::ShowPictures() {
    for (auto& [id, button] : _tiles)
        if (auto picture = pictures->Collection->GetSprite(id)) button->Object().Below("Picture")->Find<Image>()->SetSprite(picture);
}

void GameChooser::Choose(const AssetRef<Common::GameMetadata>& game) {
    _chosen = game;
    game->Multiplayer ? company->SetActive(true) : Start(GameSession::SCOPE_SINGLEPLAYER);
}

void GameChooser::PlayWith(const std::string& scope) {
    company->SetActive(false);
    Start(scope);
}

void GameChooser::Start(const std::string& scope) const {
    auto subject = Manager::WireText(Manager::Subject(subjects->CurrentIndex()));
    auto activity = std::make_shared<Activities::TrainingActivity>();
    activity->id = "training:" + subject;
    activity->type = "training";
    activity->subject = subject;
    // Has to come before LoadGame, which takes the activity's id and sanction state from the
    // current one.
    Activities::Activity::SetCurrent(activity);
    GameSession::LoadGame(_chosen, subject, scope);
}

REGISTER_TYPE(GameList)
REGISTER_TYPE(GameChooser)

}
