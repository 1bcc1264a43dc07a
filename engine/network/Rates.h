#pragma once

/// How often multiplayer games send, a second.
namespace Engine::Network {

int SendRate();
void SetSendRate(int perSecond);

}
