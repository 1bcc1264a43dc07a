/*
 * Keeps the rows of a multiplayer end screen, one for each slot, and orders them by score.
 * AddPlayer fills a row; UpdatePlayer and DnfPlayer change it and call Rank, which moves the row
 * objects on screen. `_scoreElements` itself stays in slot order, since Row uses the slot as its
 * index. Row also makes the rows on its first call, so no separate set-up is needed.
 */
#include "framework/together/EndScoreboard.h"

#include "core/language/ScriptLocalization.h"
#include "core/messaging/MessageBroker.h"
#include "engine/log/Log.h"
#include "engine/object/World.h"
#include "framework/game/IGameLifecycle.h"
#include "framework/results/MainScoreHandler.h"
#include "framework/together/PlayerColours.h"
#include "framework/together/PlayerPortrait.h"
#include "online/records/GameMetadata.h"
#include "online/user/User.h"

namespace EndScreen {

REGISTER_TYPE(PlayerScoreElement)
REGISTER_TYPE(MultiplayerGameEndScoreboard)

std::string PlayerScoreElement::NoScoreText() { return Language::Now().Text("Common/DidNotFinish_Multiplayer"); }

void PlayerScoreElement::SetStillPlaying(const std::string& text) {
    _stillPlayingText = text;
    _score->SetText(text);
}
void PlayerScoreElement::SetAvatar(int userId) {
    Kelvex::GamesFramework::Manager::ShowPlayerPortrait(_avatarIcon, userId);
}
void PlayerScoreElement::SetIsLocal(int userId) {
    auto user = Common::User::Current();
    _isLocalPlayer = user && user->Id == userId;
}
void PlayerScoreElement::SetScore(float value, const std::string& text) {
    Score = value;
    _score->SetText(text);
}
void PlayerScoreElement::SetRank(int rank) {
    // With 3 icons a rank of 5 becomes 2, so later ranks share the last icon. The inner max keeps
    // the upper bound at 0 when there are no icons, as clamp must not get a reversed range; the
    // size checks below cover the empty lists.
    auto r = std::size_t(std::clamp(rank, 0, std::max(0, int(_rankIcons.size()) - 1)));
    if (_rankBar) {
        if (r < _rankColours.size()) _rankBar->SetColour(_rankColours[r]);
        _rankBar->SetOn(true);
    }
    if (_rankIcon) {
        auto sign = r < _rankIcons.size() ? _rankIcons[r] : nullptr;
        _rankIcon->SetSprite(sign);
        _rankIcon->SetOn(sign != nullptr);
    }
}
void PlayerScoreElement::RemoveRank() {
    if (_rankIcon) _rankIcon->SetOn(false);
    if (_rankBar) _rankBar->SetOn(false);
}
void PlayerScoreElement::SetOffsets(float position, float degrees) {
    if (!_background) return;
    auto& object = _background->Object();
    object.Turn({0, 0, degrees});
    // Adds to the present position: two calls with 10 move the background by 20.
    object.SetLocalPosition(object.LocalPosition() + Vec3(position, 0, 0));
}
void PlayerScoreElement::SetColour(Colour colour) {
    if (_background) _background->SetColour(colour);
}

void PlayerScoreElement::SetPlayerColour(Colour colour) {
    if (!_playerRing) return;
    _playerRing->SetColour(colour);
    _playerRing->Object().SetActive(true);
}

Ref<MultiplayerGameEndScoreboard> MultiplayerGameEndScoreboard::Instance() {
    return World::Now().Find<MultiplayerGameEndScoreboard>(Also::Inactive);
}

PlayerScoreElement& MultiplayerGameEndScoreboard::Row(int slot) {
    if (_scoreElements.empty()) {
        for (int i = 0; i < _scoreElementsParent->ChildCount(); ++i) Destroy(_scoreElementsParent->Child(i));
        // The rows are all made at once and hidden, so slots from 0 to MAX_NUMBER_OF_PLAYERS - 1
        // can be used in any order; `at` throws for others.
        for (int i = 0; i < MAX_NUMBER_OF_PLAYERS; ++i) {
            auto& row = Copy(_scoreElementTemplate, _scoreElementsParent.Get());
            row.Object().SetActive(false);
            _scoreElements.push_back(row);
        }
    }
    return *_scoreElements.at(std::size_t(slot));
}

std::string MultiplayerGameEndScoreboard::DefaultScoreText() const {
    auto lifecycle = World::Now().Find<Kelvex::Games::Common::IGameLifecycle>();
    if (lifecycle && lifecycle->Metadata()) return lifecycle->Metadata()->DefaultScoreText.Text();
    Log::Warning("No GameMetadata found; using default for default score text");
    return "No Score";
}

void MultiplayerGameEndScoreboard::AddPlayer(const std::string& name, int slot, int userId) {
    auto& row = Row(slot);
    row.Object().SetActive(true);
    row.SetName(name);
    row.SetPlayerColour(Kelvex::Games::PlayerColour(slot));
    row.SetStillPlaying(DefaultScoreText());
    // A negative id, as AddBot passes, stands for no user. The portrait then goes by slot: slot 2
    // asks for -2, slot 3 for -3.
    row.SetAvatar(userId < 0 ? -slot : userId);
    row.SetIsLocal(userId);
    if (!row.IsLocalPlayer()) return;
    if (auto best = row.Object().FindBelow<MainScoreHandler>(Also::Inactive)) best->Active = true;
}

void MultiplayerGameEndScoreboard::AddBot(int slot) {
    if (auto board = Instance()) board->AddPlayer(ScriptLocalization::Common::Challenger(), slot, -1);
}

void MultiplayerGameEndScoreboard::UpdatePlayer(int slot, float value, const std::string& scoreText) {
    auto& row = Row(slot);
    row.Object().SetActive(true);
    row.SetScore(value, scoreText);
    Rank();
    using namespace Kelvex::Core::Messaging;
    // Sent after Rank, so the index is the one the row has once the objects have been moved.
    MessageBroker::Instance().PublishMessage(IntegerMessage("Player Score Updated", row.Object().Index()));
}

void MultiplayerGameEndScoreboard::DnfPlayer(int slot) {
    auto& row = Row(slot);
    // A row that is no longer playing keeps what it has.
    if (!row.StillPlaying()) return;
    row.SetDnf();
    row.Object().SetActive(true);
    Rank();
}

void MultiplayerGameEndScoreboard::LosePlayer(int slot) {
    if (Row(slot).StillPlaying()) Row(slot).SetUnknown();
}

// Sorts by the game's order, lower first when there is no metadata, with rows without a score
// last. Equal scores share a rank and leave no gap: 10, 10 and 20 with lower first get 0, 0 and 1.
// The stable sort keeps tied rows in slot order.
void MultiplayerGameEndScoreboard::Rank() {
    auto lifecycle = World::Now().Find<Kelvex::Games::Common::IGameLifecycle>();
    auto* metadata = lifecycle ? lifecycle->Metadata() : nullptr;
    bool lessIsBetter = !metadata || metadata->ScoreSortOrder == ::Synchronisation::SortOrder::Ascending;
    auto rows = _scoreElements;
    using Row = Ref<PlayerScoreElement>;
    std::stable_sort(rows.begin(), rows.end(), [&](const Row& a, const Row& b) {
        if (!a->Score || !b->Score) return a->Score.has_value() > b->Score.has_value();
        return lessIsBetter ? *a->Score < *b->Score : *a->Score > *b->Score;
    });
    int rank = -1;
    std::optional<float> last;
    for (auto& row : rows) {
        // Moving each object to the end in turn leaves them in sorted order.
        row->Object().MoveToLast();
        if (!row->Score) {
            row->RemoveRank();
            continue;
        }
        // `last` is empty at first, so the first score raises the rank from -1 to 0.
        if (last != row->Score) ++rank;
        last = row->Score;
        row->SetRank(rank);
    }
}

// Places count from 1, highest score first, with one entry for equal scores: 30, 30 and 10 give
// place 1 for 30 and place 2 for 10. The places are filled in a second pass, since they are known
// only once the map holds all the scores.
std::map<float, int, std::greater<float>> MultiplayerGameEndScoreboard::ReturnPlacesForScores() const {
    std::map<float, int, std::greater<float>> places;
    for (auto& row : _scoreElements)
        if (row->Score) places[*row->Score] = 0;
    int place = 0;
    for (auto& [score, own] : places) own = ++place;
    return places;
}

}
