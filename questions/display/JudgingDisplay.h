#pragma once
#include "questions/coins/CoinPanel.h"
#include "questions/display/IQuestionTypeDisplay.h"

namespace Kelvex::Questions {

/// A way of answering that judges by itself, can show the outcome, and pays for it where it has a panel for coins.
class JudgingDisplay : public Component, public IQuestionTypeDisplay {
public:
    /// The callback gets the answer's text and whether it is right.
    void Initialise(Callback<std::string, bool> answerSelected);
    virtual void DisplayResult(bool answeredCorrectly) = 0;
    /// Whether its right answer can be given here at all.
    virtual bool CanBeAnswered(const Question& question) const = 0;
    void GiveCoinReward();

    const Question& CurrentQuestion() const override { return _currentQuestion; }
    void SetUpCoinPanel(bool firstAttempt) override;

protected:
    // Either may be missing.
    Ref<SceneObject> coinAndReadAloudParent;
    Ref<CoinPanel> coinPanel;

    Callback<std::string, bool> _answerSelectedCallback;
    Question _currentQuestion;
    /// Before the first one there is nothing to show.
    bool _hasQuestion = false;
    DESCRIBE(JudgingDisplay, (Component), coinAndReadAloudParent, coinPanel)
};

}
