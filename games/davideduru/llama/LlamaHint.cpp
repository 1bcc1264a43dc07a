#include "games/davideduru/llama/LlamaHint.h"

#include "games/davideduru/food/VegetableMovement.h"

namespace Kelvex::Games::DavidEduru {

void LlamaHint::OnFrame() {
    constexpr float farEnough = 1;
    bool hasRun = std::abs(llama->Position().x - _start) > farEnough;
    auto next = game->isPlaying() && !hasRun ? World::Now().Find<VegetableMovement>() : nullptr;
    hand->SetActive(bool(next));
    if (next) hand->SetPosition({next->Target().x, hand->Position().y, hand->Position().z});
    if (hasRun) SetOn(false);
}

REGISTER_TYPE(LlamaHint)

}
