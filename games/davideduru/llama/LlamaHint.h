#pragma once
#include "games/davideduru/LlamaDashGame.h"

namespace Kelvex::Games::DavidEduru {

/// A hand on the sand shows where to press: below what comes down next, until the llama has run for the first time.
class LlamaHint : public Component {
public:
    void OnStarted() override { _start = llama->Position().x; }
    void OnFrame() override;

private:
    Ref<LlamaDashGame> game;
    Ref<SceneObject> llama, hand;
    float _start = 0;
    DESCRIBE(LlamaHint, (Component), game, llama, hand)
};

}
