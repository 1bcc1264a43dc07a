/*
 * Switches between a pause and a throw, each of random length, and reports a hit or a miss to the
 * game when a throw ends.
 */
#include "games/basketball/players/BasketballBot.h"

#include "engine/random/Random.h"
#include "engine/time/Time.h"
#include "games/basketball/BasketballGame.h"

namespace Kelvex::Games::Basketball {

void BasketballBot::OnStarted() { botTimer = Random::Float(minBotTime, maxBotTime); }

void BasketballBot::OnFrame() {
    if (!botPlaying) return;
    timer += Time::Step();
    if (timer < botTimer) return;
    // The draw is at most 100, so a percentage of 100 never misses.
    if (isShooting) basketballGame->HandleBotResponse(float(Random::Int(0, 101)) <= correctAnswerPercentage);
    isShooting = !isShooting;
    timer = 0;
    botTimer = isShooting ? Random::Float(minBotShootTime, maxBotShootTime) : Random::Float(minBotTime, maxBotTime);
}

REGISTER_TYPE(BasketballBot)

}
