#pragma once
#include "engine/animation/Animate.h"

namespace Kelvex::Games::DressUp {
using namespace Engine;

class DressUpClothesUI;
class DressUpGame;
class DressUpReferencer;

/// The computer: it puts anything on anybody, mostly on itself.
class DressUpBot : public Component {
public:
    void InitialiseBot(DressUpGame& game, DressUpReferencer& referencer, int index);
    void OnDisabled() override { _next.Stop(); }

private:
    void Attempt();

    /// Out of a hundred: how often it does something, and how often to itself.
    int answerPercentageSuccessRate = 70, changeOwnClothesPercentageRate = 70;
    float questionsAnsweredTimer = 10;

    Ref<DressUpClothesUI> dressUpClothesUI;
    Ref<DressUpGame> dressUpGame;
    Ref<DressUpReferencer> dressUpReferencer;
    int botIndex = 0;
    Animation _next;
    DESCRIBE(DressUpBot, (Component), answerPercentageSuccessRate, changeOwnClothesPercentageRate, questionsAnsweredTimer)
};

}
