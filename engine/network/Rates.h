#pragma once

/// How often multiplayer games send, a second.
namespace Engine::Network {

int SendRate();
void SetSendRate(int perSecond);

/// How often views stream. Calls leave with every frame.
int StreamRate();
void SetStreamRate(int perSecond);

}
