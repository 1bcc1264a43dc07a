/*
 * Keeps the gem count in step with what the boat collects and loses. Gems and collisions both end
 * in IncrementScore, which also shows the number and publishes the feats.
 */
#include "games/boatrace/GemCounter.h"

#include "engine/scenes/Scenes.h"

namespace Kelvex::Games::BoatRace {

void GemCounter::OnCreated() {
    harvester->RegisterTag("Gem", {this, [this](Common::HarvestableObject&) { CollectGem(); }});
    obstacleTrigger->RegisterForCollision({this, &GemCounter::Spill});
    ShowScore();
}

void GemCounter::IncrementScore(int delta) {
    _score += delta;
    ShowScore();
    auto publish = [](const char* feat) { MessageBroker::Instance().PublishMessage(Message(feat)); };
    auto scene = Scenes::ActiveName();
    if (scene == "RuvuveDevod" && _score >= SCORE_NEEDED_FOR_TOYRACER_ACHIEVEMENT) publish("180 gems in Didade Rarov");
    if (scene == "BoatRace" && _score >= SCORE_NEEDED_FOR_POWERBOAT_ACHIEVEMENT) publish("Collected 270 gems in Powerboat");
}

void GemCounter::Spill() {
    // Never more than there are: with 9 on board and a limit of 15, 9 are spilled and the score
    // stops at 0.
    int amount = std::min(maxGemDrop, _score);
    spiller->Spill(amount);
    IncrementScore(-amount);
}

REGISTER_TYPE(GemCounter)

}
