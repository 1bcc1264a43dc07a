/*
 * Seats the players of a room and passes their scores on. AssignPlaces runs each frame: the master
 * writes a free slot into a player's network properties, and other devices read it from there.
 * Both ways end in SlotAssigned, which fills _assignedPlayers and, through AddLocal or AddRemote,
 * tells the lobby, the game and the scoreboard. Scores go out through Send, come in through
 * PropagateScore, and meet in ShowScore.
 */
#include "framework/together/MultiplayerPlayerManager.h"

#include "core/text/SafeString.h"
#include "engine/log/Log.h"
#include "framework/together/EndScoreboard.h"
#include "framework/together/MultiplayerLifecycle.h"
#include "framework/together/MultiplayerLobby.h"
#include "online/api/WebAPI.h"
#include "online/records/AvatarDefaultModels.h"
#include "online/records/GameMetadata.h"
#include "online/user/User.h"

namespace Multiplayer {

REGISTER_TYPE(MultiplayerPlayerManager)

using Common::User;

namespace {
Network::Client& Client() { return Network::Client::Now(); }
void Note(const std::string& text) { Log::Info("[Multiplayer] " + text); }
}

std::string MultiplayerPlayerManager::DefaultScreenName() { return Language::Now().Text("Common/Player"); }
std::string MultiplayerPlayerManager::DefaultRankName() { return Language::Now().Text("AnimalRanks/brown_rat__name"); }

// Forgets who sits where, but not the slot that a player carries under PLAYER_SLOT_KEY, so the
// next AssignPlaces can take that up again.
void MultiplayerPlayerManager::Initialise(int playerCount) {
    _playerCount = playerCount;
    _localPlayerIndex = -1;
    _assignedPlayers.clear();
}

bool MultiplayerPlayerManager::HasUnassignedPlayers() const {
    auto* room = Client().CurrentRoom();
    return room && !Client().IsOffline() && _assignedPlayers.size() < room->players.size();
}

void MultiplayerPlayerManager::AssignPlaces() {
    // Online but not yet in a room, neither branch below applies and nobody is seated.
    auto* room = Client().IsOffline() ? nullptr : Client().CurrentRoom();
    if (room) {
        if (Client().IsMaster()) AssignNewPlayers(room->players);
        else PlaceAssignedPlayers(room->players);
    } else if (Client().IsOffline()) {
        AssignNewPlayers({Client().Me()});
    }
}

void MultiplayerPlayerManager::AssignNewPlayers(const std::vector<Player>& players) {
    // Slots that players already carry are taken over first, so that a device which has just
    // become master gives none of them out twice.
    PlaceAssignedPlayers(players);
    for (auto& player : players) {
        if (_assignedPlayers.contains(player)) continue;
        // Finds the lowest free slot: with 0 and 2 taken, the newcomer gets 1. With four places
        // all taken it reaches 4, and the return ends the whole loop, as nobody after this player
        // could be seated either.
        int slot = 0;
        while (PlayerAt(slot)) ++slot;
        if (slot >= _playerCount) return;
        // The property tells the other devices. SlotAssigned records the slot here at once, so the
        // search for the next player already sees it as taken.
        Client().Set(player, PLAYER_SLOT_KEY, slot);
        SlotAssigned(player, slot);
    }
}

void MultiplayerPlayerManager::PlaceAssignedPlayers(const std::vector<Player>& players) {
    auto place = [this](const Player& player) {
        auto slot = (*player)[PLAYER_SLOT_KEY].As<int>();
        // Whoever is seated is skipped, so a property that changes later moves nobody.
        if (slot && !_assignedPlayers.contains(player)) SlotAssigned(player, *slot);
    };
    // Nobody else gets the own place by claiming it.
    place(Client().Me());
    for (auto& player : players) place(player);
}

std::optional<int> MultiplayerPlayerManager::GetPlayerIndex(const Player& player) const {
    auto found = _assignedPlayers.find(player);
    return found == _assignedPlayers.end() ? std::nullopt : std::optional(found->second);
}

void MultiplayerPlayerManager::SlotAssigned(const Player& player, int index) {
    // The slot may come from another device, hence the range check. Of two players who claim the
    // same slot, the first keeps it and the second stays unseated until a free one is given to
    // them.
    if (index < 0 || index >= EndScoreboard::MAX_NUMBER_OF_PLAYERS || PlayerAt(index)) return;
    // Recorded before AddRemote asks for the details, because its answer is dropped for a player
    // who isn't in this map.
    _assignedPlayers[player] = index;
    if (player == Client().Me()) AddLocal(player, index);
    else AddRemote(player, index);
}

int MultiplayerPlayerManager::UserIdOf(const Player& player) {
    auto user = User::Current();
    // The signed-in account wins for the own player. Otherwise the network's user text is read as
    // a number, and text that doesn't start with one gives 0.
    if (player == Client().Me() && user) return user->Id;
    return std::atoi(player->user.c_str());
}

MultiplayerGame::Participant MultiplayerPlayerManager::ParticipantAt(int index, const Player& player) const {
    int id = UserIdOf(player);
    return {id, index, GetNickname(id), player};
}

void MultiplayerPlayerManager::AddLocal(const Player& player, int index) {
    _localPlayerIndex = index;
    auto user = User::Current();
    auto name = user ? user->DisplayName : DefaultScreenName();
    // Stored before Announce, since ParticipantAt looks the nickname up in this map.
    _playerDetailsMap[std::to_string(UserIdOf(player))] = {name, DefaultRankCode, user ? user->AvatarModel : std::nullopt};
    Announce(player, index, name, user ? user->RankDisplayName() : "");
}

void MultiplayerPlayerManager::AddRemote(const Player& player, int index) {
    int id = UserIdOf(player);
    // A remote player is shown at once under default names; the request below replaces them when
    // its answer comes. If it fails, they stay.
    _playerDetailsMap[player->user] = {DefaultScreenName(), DefaultRankCode,
                                       Kelvex::Avatar3D::AvatarDefaultModels::ReturnRandomAvatarModelPreset(id)};
    Announce(player, index, DefaultScreenName(), DefaultRankName());
    ::Synchronisation::WebAPI::GetPlayerDetails(
        player->user,
        {this, [=, this](const ::Synchronisation::PlayerDetailsWrapper& found) {
             // A reference to the stored entry, so the name filled in below is also what
             // GetNickname finds.
             auto& details = _playerDetailsMap[player->user] = found.player_details;
             if (details.screen_name.empty()) {
                 auto format = Language::Now().Text("Common/Player_Format");
                 details.screen_name = Utils::SafeString::Format(format.empty() ? "Player {0}" : format, index + 1);
             }
             // The player may have left while the request was under way, and the slot may have a
             // new owner whose name must not be overwritten.
             if (!_assignedPlayers.contains(player)) return;
             _lobby->UpdatePlayerDetails(index, details.screen_name, details.RankDisplayName());
             if (auto board = EndScoreboard::Instance()) board->UpdatePlayerName(details.screen_name, index);
             _game->UpdatePlayer(ParticipantAt(index, player));
         }},
        {this, [=](int status, const std::string& message, const std::string& body) {
             Log::Error(Format("Failed to get player details for player with ID: {0} Error: {1}, {2}, {3}",
                               {player->user, status, message, body}));
         }});
}

void MultiplayerPlayerManager::Announce(const Player& player, int index, const std::string& name, const std::string& rank) {
    Note(Format("Player {0} has been assigned the slot {1}!", {name, index}));
    int id = UserIdOf(player);
    _lobby->AddPlayer(index, name, rank, std::to_string(id));
    // Gives the player the network ownership of the slot's object, if the game has one.
    if (auto thing = _game->ThingOf(index)) thing->Find<Network::NetworkView>()->GiveTo(player);
    _game->AddPlayer(ParticipantAt(index, player));
    if (auto board = EndScoreboard::Instance()) board->AddPlayer(name, index, id);
}

void MultiplayerPlayerManager::PlayerJoinedGame(const Player& player) {
    // Only noted here; the seat follows from AssignPlaces.
    Note(player->Nickname() + " has joined the game");
}

void MultiplayerPlayerManager::PlayerLeftGame(const Player& player) {
    Note("Player " + player->Nickname() + " is leaving the game...");
    auto found = _assignedPlayers.find(player);
    if (found == _assignedPlayers.end()) return;
    int slot = found->second;
    Note(Format("Player {0} was in slot {1}.", {player->Nickname(), slot}));
    _lobby->RemovePlayer(slot);
    // During a match the row is marked as not finished; before or after it, the row is removed.
    if (auto board = EndScoreboard::Instance()) IsPlaying() ? board->DnfPlayer(slot) : board->RemovePlayer(slot);
    _game->RemovePlayer(ParticipantAt(slot, player));
    _assignedPlayers.erase(player);
}

bool MultiplayerPlayerManager::IsPlaying() const {
    auto lifecycle = Object().FindInParents<MultiplayerLifecycle>(Also::Inactive);
    return lifecycle && lifecycle->State() == MultiplayerState::Playing;
}

void MultiplayerPlayerManager::LoseTouch() {
    // A copy, because PlayerLeftGame erases from _assignedPlayers, which would break a loop over
    // that map itself.
    auto others = _assignedPlayers;
    others.erase(Client().Me());
    auto board = EndScoreboard::Instance();
    for (auto& [player, slot] : others) {
        // Nobody plays with them who has not begun.
        if (!IsPlaying()) PlayerLeftGame(player);
        else if (board) board->LosePlayer(slot);
    }
}

const ::Synchronisation::PlayerDetails* MultiplayerPlayerManager::GetPlayerDetails(const std::string& userId) const {
    auto found = _playerDetailsMap.find(userId);
    // The pointer stays valid while other players are added, as a std::map doesn't move its
    // entries.
    return found == _playerDetailsMap.end() ? nullptr : &found->second;
}
std::string MultiplayerPlayerManager::GetNickname(const std::string& userId) const {
    auto* details = GetPlayerDetails(userId);
    return details && !details->screen_name.empty() ? details->screen_name : DefaultScreenName();
}

bool MultiplayerPlayerManager::MaySetScore(int playerIndex, bool isBot) const {
    return playerIndex == _localPlayerIndex || (isBot && Client().IsMaster());
}
void MultiplayerPlayerManager::SetPlayerScore(int playerIndex, float score, bool isBot) {
    if (!MaySetScore(playerIndex, isBot)) return;
    auto* metadata = _game->Metadata();
    // Scores travel as whole numbers: without metadata 7.9 is sent as 7.
    Send(playerIndex, metadata ? metadata->GetWebScore(score) : int(std::floor(score)));
}
void MultiplayerPlayerManager::SetPlayerDidNotFinish(int playerIndex, bool isBot) {
    if (MaySetScore(playerIndex, isBot)) Send(playerIndex, DID_NOT_FINISH);
}
void MultiplayerPlayerManager::Send(int playerIndex, int score) {
    // The name must match the one in REMOTE_CALLS. The call leaves this device out, so the score
    // is shown here separately.
    View().Call(Network::To::Others, "PropagateScore", {playerIndex, score});
    ShowScore(playerIndex, score);
}

MultiplayerPlayerManager::Player MultiplayerPlayerManager::PlayerAt(int index) const {
    for (auto& [player, slot] : _assignedPlayers)
        if (slot == index) return player;
    return nullptr;
}

void MultiplayerPlayerManager::PropagateScore(int playerIndex, int score) {
    auto sender = View().Sender(), owner = PlayerAt(playerIndex);
    // A computer's score comes from the master.
    if (!sender || sender != (owner ? owner : Client().Master())) return;
    ShowScore(playerIndex, score);
}

void MultiplayerPlayerManager::ShowScore(int playerIndex, int score) {
    auto board = EndScoreboard::Instance();
    if (!board || playerIndex < 0 || playerIndex >= EndScoreboard::MAX_NUMBER_OF_PLAYERS) return;
    if (score == DID_NOT_FINISH) return board->DnfPlayer(playerIndex);
    auto* metadata = _game->Metadata();
    // Undoes the conversion to a whole number for ranking: with a ScoreScale of 0.1, a score of
    // 125 counts as 12.5.
    board->UpdatePlayer(playerIndex, metadata ? metadata->ScoreScale * float(score) : float(score),
                        metadata ? metadata->FormatScore(score) : std::to_string(score));
}

}
