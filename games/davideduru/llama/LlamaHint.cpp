/*
 * Keeps a hand below the first thrown thing still in the air until the llama has moved more than 1
 * from its start.
 */
#include "games/davideduru/llama/LlamaHint.h"

#include "games/davideduru/food/VegetableMovement.h"

namespace Kelvex::Games::DavidEduru {

void LlamaHint::OnFrame() {
    constexpr float farEnough = 1;
    bool hasRun = std::abs(llama->Position().x - _start) > farEnough;
    auto inTheAir = World::Now().FindAll<VegetableMovement>();
    std::erase_if(inTheAir, [](auto& item) { return item->Despawning; });
    hand->SetActive(!hasRun && !inTheAir.empty());
    if (!inTheAir.empty())
        hand->SetPosition({inTheAir[0]->Target().x, hand->Position().y, hand->Position().z});
    // Comes after the hand has been hidden above, as a hint that is off would no longer do so.
    if (hasRun) SetOn(false);
}

REGISTER_TYPE(LlamaHint)

}
