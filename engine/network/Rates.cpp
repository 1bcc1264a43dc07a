/*
 * Holds both rates for the whole process; a stream rate below one is raised to one, because
 * SharedMotion and Things divide by it.
 */
#include "engine/network/Rates.h"

#include "engine/base/ProcessWide.h"

namespace Engine::Network {

namespace {
struct State {
    int sendRate = 20, streamRate = 10;
};
ProcessWide<State> state;
}

int SendRate() { return state->sendRate; }
void SetSendRate(int perSecond) { state->sendRate = perSecond; }
int StreamRate() { return state->streamRate; }
void SetStreamRate(int perSecond) { state->streamRate = std::max(1, perSecond); }

}
