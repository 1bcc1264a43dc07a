/*
 * Turns messages from the broker into changes on a badge record, followed by a report that lets
 * the manager save it. ListeningObserver subscribes to a fixed list, and the Receive methods tell
 * the messages apart by type. Progress that must outlast the session is written into the record,
 * while what concerns a single game stays in plain fields.
 */
#include "rewards/badges/BadgeObserver.h"

namespace Kelvex::Core::Achievements {

using Messaging::MessageBroker;

void ListeningObserver::SubscribeForMessages() {
    for (auto& message : _messages) MessageBroker::Instance().SubscribeForMessage(message, *this);
}
void ListeningObserver::UnsubscribeForMessages() {
    for (auto& message : _messages) MessageBroker::Instance().UnsubscribeForMessage(message, *this);
}

namespace {
// A missing key or a value that is not a number counts as 0.
int CountIn(const Engine::Json& progress, const char* key) {
    auto found = progress.find(key);
    return found != progress.end() && found->is_number() ? found->get<int>() : 0;
}
}

Answered1kQuestionsObserver::Answered1kQuestionsObserver(std::shared_ptr<BadgeData> badge)
    : ListeningObserver(std::move(badge), {"Question Correct", "Game Ended"}) {
    if (Badge->progress.is_object()) {
        _progress = {CountIn(Badge->progress, "correct"), CountIn(Badge->progress, "goal")};
    } else {
        _progress.goal = DefaultGoal;
        Keep();
    }
}

// Right answers are counted in memory and saved at the end of a game, which spares a request for
// each answer. From 998 of 1000, one answer gives 999 and returns, and the next reaches 1000 and
// is saved at once.
void Answered1kQuestionsObserver::Receive(const Message& message) {
    if (message.MessageType == "Question Correct") {
        if (++_progress.correct < _progress.goal) return;
        Keep();
        return Achieve();
    }
    Keep();
    Report();
}

// Judged at "Game Finished", which must come before "Game Ended", since that resets both flags.
void PerfectScoreObserver::Receive(const Message& message) {
    if (Badge->achieved) return;
    auto& type = message.MessageType;
    if (type == "Question Incorrect") noWrongAnswers = false;
    else if (type == "Question Correct") answeredAQuestion = true;
    else if (type == "Game Ended") answeredAQuestion = false, noWrongAnswers = true;
    else if (noWrongAnswers && answeredAQuestion) Achieve();
}

TenGardenItemsObserver::TenGardenItemsObserver(std::shared_ptr<BadgeData> badge)
    : ListeningObserver(std::move(badge), {"Item Placed"}) {
    if (Badge->progress.is_object()) _placed = CountIn(Badge->progress, "Placed");
    else Badge->progress = {{"Placed", 0}};
}

void TenGardenItemsObserver::Receive(const Message&) {
    // Set before the report, so one save carries both the tenth item and the award.
    if (++_placed >= 10) Badge->achieved = true;
    Badge->progress = {{"Placed", _placed}};
    Report();
}

// The score message must be an IntegerMessage, or the reference cast throws.
void WonAMultiplayerGameObserver::Receive(const Message& message) {
    if (Badge->achieved) return;
    if (message.MessageType == "Player Score Updated")
        // The payload is the row on the scoreboard: 0 is the top.
        _winning = dynamic_cast<const Messaging::IntegerMessage&>(message).Payload == 0;
    else if (message.MessageType == "Multiplayer Game Started") _isMultiplayerGame = true;
    else if (_winning && _isMultiplayerGame) Achieve();
}

}
