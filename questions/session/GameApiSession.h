#pragma once
#include "online/requests/Callbacks.h"
#include "questions/records/Question.h"

namespace Kelvex::Synchronisation {

struct QuestionsResponse {
    std::vector<GamesFramework::Comms::Question> questions;
    DESCRIBE(QuestionsResponse, (), questions)
};

/// The game service's side of one game: it chooses the questions and hears how they were answered. It knows the game by
/// its token alone.
class GameApiSession {
public:
    /// So many failed polls in a row are passed over in silence.
    GameApiSession(std::string gameToken, int timeout, int maxConsecutiveSyncErrors);

    void Start(Engine::Callback<> onSuccess, Engine::Callback<> onError) const;
    void CheckForQuestions(Networking::OnSuccess<QuestionsResponse> onSuccess, Engine::Callback<> onError) const;
    /// Whether a poll is not answered yet.
    bool IsChecking() const { return _polls->isUnderWay; }
    void SetAnswer(const GamesFramework::Comms::Answer& answer) const;
    void End() const;

private:
    template <class T>
    void Post(const char* action, Engine::Json body, Networking::OnSuccess<T> onSuccess, Engine::Callback<> onError) const;

    std::string _gameToken;
    int _timeout, _maxConsecutiveSyncErrors;
    struct Polls {
        int consecutiveErrors = 0;
        bool isUnderWay = false;
    };
    /// Shared with the one under way.
    std::shared_ptr<Polls> _polls = std::make_shared<Polls>();
};

}
