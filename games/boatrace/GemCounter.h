/*
 * Declares the component that holds the gem count and ties it to the harvester, the obstacles and
 * the text.
 */
#pragma once
#include "framework/game/Kit.h"
#include "framework/kit/objects/Harvest.h"
#include "framework/kit/objects/Objects.h"
#include "games/boatrace/boat/ObstacleTrigger.h"

namespace Kelvex::Games::BoatRace {

/// The gems on board: the score. What is in the way costs some.
class GemCounter : public Component {
public:
    static constexpr int SCORE_NEEDED_FOR_TOYRACER_ACHIEVEMENT = 180, SCORE_NEEDED_FOR_POWERBOAT_ACHIEVEMENT = 270;

    int Score() const { return _score; }
    void CollectGem() { IncrementScore(1); }
    void IncrementScore(int delta);
    void Spill();
    void OnCreated() override;

private:
    // The text holds its own copy of the number, so this has to follow each change of _score.
    void ShowScore() { text->SetText(std::to_string(_score)); }

    Ref<Common::Harvester> harvester;
    Ref<Text> text;
    Ref<ItemSpiller> spiller;
    Ref<ObstacleTrigger> obstacleTrigger;
    // The most that one collision costs.
    int maxGemDrop = 15;

    int _score = 0;
    DESCRIBE(GemCounter, (Component), harvester, text, spiller, obstacleTrigger, maxGemDrop)
};

}
