#pragma once
#include "engine/describe/Type.h"
#include "engine/object/SceneObject.h"

namespace Kelvex::Games::DavidEduru {
using namespace Engine;

/// A hand on the sand shows where to press: below what comes down next, until the llama has run for the first
/// time.
class LlamaHint : public Component {
public:
    void OnStarted() override { _start = llama->Position().x; }
    void OnFrame() override;

private:
    Ref<SceneObject> llama, hand;
    float _start = 0;
    DESCRIBE(LlamaHint, (Component), llama, hand)
};

}
