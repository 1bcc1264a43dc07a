/*
 * Turns the round messages into text, with one component to take them and one to write.
 */
#pragma once
#include "games/pegboard/PegboardManager.h"

namespace Kelvex::Games::Pegboard {

/// Shows the round as "2/4".
class PegboardRoundUI : public Component {
public:
    void UpdateCurrentRound(int round);
    void UpdateTotalRounds(int rounds);

private:
    void Show() { roundText->SetText(SafeString::Format("{0}/{1}", curRound, totalRounds)); }

    Ref<Text> roundText;
    // The scene's total stands until a message brings one: a total of 5 shows "0/5", and round 1
    // then makes it "1/5".
    int totalRounds = 4, curRound = 0;
    DESCRIBE(PegboardRoundUI, (Component), roundText, totalRounds)
};

class PegboardRoundManager : public Component, public PegboardInterface {
public:
    void OnEnter() override {}
    void ProcessJob(const PegboardMessage& message) override;

private:
    Ref<PegboardRoundUI> roundUI;
    DESCRIBE(PegboardRoundManager, (Component), roundUI)
};

}
