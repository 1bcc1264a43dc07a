/*
 * Reports a good haircut to the game after each random wait and then draws the next wait. Time
 * counts only while the bot is playing.
 */
#include "games/haircut/players/HairCutBot.h"

#include "engine/random/Random.h"
#include "engine/time/Time.h"
#include "games/haircut/HaircutGame.h"

namespace Kelvex::Games::Haircut {

void HairCutBot::OnStarted() { botTimer = Random::Float(minBotTime, maxBotTime); }

void HairCutBot::OnFrame() {
    if (!botPlaying) return;
    timer += Time::Step();
    if (timer < botTimer) return;
    haircutGame->HandleBotResponse(true);
    timer = 0;
    botTimer = Random::Float(minBotTime, maxBotTime);
}

REGISTER_TYPE(HairCutBot)

}
