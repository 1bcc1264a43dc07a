#pragma once
#include "core/messaging/MessageBroker.h"
#include "online/records/AchievementRecords.h"

namespace Kelvex::Core::Achievements {
using Kelvex::Achievements::BadgeData;
using Messaging::Message;

/// Watches for what earns a badge. It works on the record that all others see too.
class BadgeObserver : public Messaging::ISubscriber {
public:
    explicit BadgeObserver(std::shared_ptr<BadgeData> badge) : Badge(std::move(badge)) {}
    ~BadgeObserver() override = default;
    virtual void SubscribeForMessages() = 0;
    virtual void UnsubscribeForMessages() = 0;

    std::shared_ptr<BadgeData> Badge;
    /// The record has changed and wants to be saved.
    Engine::Event<const BadgeData&> BadgeDataUpdated;

protected:
    void Report() const { BadgeDataUpdated(*Badge); }
    void Achieve() {
        Badge->achieved = true;
        Report();
    }
};

/// What all rules share: they listen to a fixed list of messages.
class ListeningObserver : public BadgeObserver {
public:
    ListeningObserver(std::shared_ptr<BadgeData> badge, std::vector<std::string> messages)
        : BadgeObserver(std::move(badge)), _messages(std::move(messages)) {}
    void SubscribeForMessages() override;
    void UnsubscribeForMessages() override;

private:
    std::vector<std::string> _messages;
};

/// Earned by one message, which most games send for a feat.
class SingleMessageBadgeObserver : public ListeningObserver {
public:
    SingleMessageBadgeObserver(std::shared_ptr<BadgeData> badge, const std::string& message)
        : ListeningObserver(std::move(badge), {message}) {}
    void Receive(const Message&) override {
        if (!Badge->achieved) Achieve();
    }
};

/// A thousand right answers, counted over all games.
class Answered1kQuestionsObserver : public ListeningObserver {
public:
    static constexpr int DefaultGoal = 1000;
    explicit Answered1kQuestionsObserver(std::shared_ptr<BadgeData> badge);
    void Receive(const Message& message) override;

private:
    struct Progress {
        int correct = 0, goal = 0;
    } _progress;
    void Keep() { Badge->progress = {{"correct", _progress.correct}, {"goal", _progress.goal}}; }
};

/// A game without a wrong answer.
class PerfectScoreObserver : public ListeningObserver {
public:
    explicit PerfectScoreObserver(std::shared_ptr<BadgeData> badge)
        : ListeningObserver(std::move(badge), {"Game Finished", "Question Incorrect", "Question Correct", "Game Ended"}) {}
    void Receive(const Message& message) override;

private:
    bool answeredAQuestion = false, noWrongAnswers = true;
};

/// Ten things put into house and garden.
class TenGardenItemsObserver : public ListeningObserver {
public:
    explicit TenGardenItemsObserver(std::shared_ptr<BadgeData> badge);
    void Receive(const Message& message) override;

private:
    int _placed = 0;
};

/// A game against others, finished on top.
class WonAMultiplayerGameObserver : public ListeningObserver {
public:
    explicit WonAMultiplayerGameObserver(std::shared_ptr<BadgeData> badge)
        : ListeningObserver(std::move(badge), {"Game Finished", "Player Score Updated", "Multiplayer Game Started"}) {}
    void Receive(const Message& message) override;

private:
    bool _winning = false, _isMultiplayerGame = false;
};

}
