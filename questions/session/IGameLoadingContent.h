#pragma once

namespace Kelvex::Questions {

/// What a game's loading leaves on the screen until the game begins. Whatever comes instead of the game takes it away.
class IGameLoadingContent {
public:
    virtual ~IGameLoadingContent() = default;
    virtual void EndLoading() = 0;
};

}
