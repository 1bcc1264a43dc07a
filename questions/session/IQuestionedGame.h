#pragma once
#include "online/records/GameRecords.h"

namespace Kelvex::Questions {

/// The game that questions interrupt, as the questions see it: the scene's game manager.
class IQuestionedGame {
public:
    virtual ~IQuestionedGame() = default;
    virtual GamesFramework::Manager::Subject GameSubject() const = 0;
    /// After the end nothing more is asked.
    virtual bool FinishedPlaying() const = 0;
    /// There is a display that can ask.
    virtual void QuestionDisplayInitialised() = 0;
    virtual void ReceivedFirstBatchOfQuestions() = 0;
};

}
