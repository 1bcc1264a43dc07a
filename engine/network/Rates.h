#pragma once

/// How often multiplayer games send, a second.
namespace Engine::Network {

/// Kept as it was set, and nothing more: calls leave with every frame.
int SendRate();
void SetSendRate(int perSecond);

/// How often views stream.
int StreamRate();
void SetStreamRate(int perSecond);

}
