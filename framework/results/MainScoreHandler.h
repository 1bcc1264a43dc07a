#pragma once
#include "core/richtext/TextEffects.h"
#include "online/records/LeaderboardRecords.h"

/// Stands on the line of a game's score and says when it is a new best.
class MainScoreHandler : public Engine::Component {
public:
    /// The line shows the main score.
    bool Active = false;
    void Initialise(int score);
    static bool IsNewBest(int newScore, int previousBestScore, Synchronisation::SortOrder sortOrder);

private:
    void Show(bool isNewBest);
    /// Either may be missing.
    Engine::Ref<Engine::SceneObject> newBestObj;
    Engine::Ref<Common::Components::RichText::TextColorWaveAnimator> textAnimator;
    DESCRIBE(MainScoreHandler, (Engine::Component), newBestObj, textAnimator)
};
