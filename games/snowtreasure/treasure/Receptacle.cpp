/*
 * Keeps what a player carries and shows it as a box that changes between an empty and a full look.
 * Treasure counts only when its flight ends in Land; from there it goes home through Cache or is
 * lost through Drop, and both empty the box. _store changes at once while the picture may lag
 * behind, with _shown as the point it has reached. After Drop the box stays hidden until Respawn.
 */
#include "games/snowtreasure/treasure/Receptacle.h"

#include "engine/maths/Colours.h"
#include "framework/game/Kit.h"
#include "games/snowtreasure/SnowTreasureSingleton.h"
#include "games/snowtreasure/players/Player.h"
#include "games/snowtreasure/treasure/Depositer.h"

namespace Kelvex::Games::SnowTreasure {

REGISTER_TYPE(ReceptacleConfig)
REGISTER_TYPE(Receptacle)

void Receptacle::OnCreated() {
    gainText->SetText("");
    scoreDisplay->UpdateScore(0, 0);
    Show(0);
}

int Receptacle::VisualFillCapacity() const { return SnowTreasureSingleton::Instance()->GameConfig()->receptacleLimit; }
bool Receptacle::IsFull() const { return _store >= VisualFillCapacity(); }
// The store may pass the limit by the last find, so it is clamped: at a limit of 25, 29 still
// gives 1.
float Receptacle::ReturnFillAmount() const { return float(std::clamp(_store, 0, VisualFillCapacity())) / float(VisualFillCapacity()); }

// Filling it

void Receptacle::AddTo(float duration, bool isSpecial, int value, int seed, Callback<> onComplete) {
    depositer->DepositCollectable(duration, isSpecial, seed, {this, [=, this] { Land(isSpecial, value, onComplete); }});
}

void Receptacle::Land(bool isSpecial, int value, const Callback<>& onComplete) {
    // Caught while it was in the air: it is lost, and onComplete is not called.
    if (player->Spotted()) return;
    _store += value;
    scoreDisplay->UpdateScore(_store, 0, VisualFillCapacity());
    onDeposited(isSpecial);
    // An emptying still under way would pull the picture back to 0.
    _emptying.Stop();
    Show(ReturnFillAmount());
    gainText->SetText(SafeString::Format("+{0}", value));
    gainText->SetColour(isSpecial ? gainTextCol_Special : gainTextCol_Standard);
    if (gainTextAnimator) gainTextAnimator->SetTrigger("Play");
    onComplete();
}

void Receptacle::Show(float filled) {
    _shown = filled;
    boxTf->SetLocalPosition(glm::mix(depletedConfig.boxPos, filledConfig.boxPos, filled));
    boxTf->SetLocalScale(glm::mix(depletedConfig.boxScale, filledConfig.boxScale, filled));
    if (boxText) boxText->SetColour(Mix(emptyTextCol, fullTextCol, filled));
    if (!toysTf) return;
    toysTf->SetActive(filled > 0);
    toysTf->SetLocalScale(glm::mix(depletedConfig.toysScale, filledConfig.toysScale, filled));
}

// Emptying it

void Receptacle::Cache(int amount, float duration) {
    cache->AddTo(amount, duration);
    Empty(duration);
}

void Receptacle::Empty(float duration) {
    // At once, whatever the duration, so what lands during the emptying counts from 0.
    _store = 0;
    scoreDisplay->UpdateScore(0, duration);
    _emptying.Stop();
    _emptying = Animate::Value(*this, [this] { return _shown; }, [this](float filled) { Show(filled); }, 0.0f, duration);
}

void Receptacle::Drop(Vec3 playerPosition) {
    Empty(0);
    // A copy falls and is destroyed, while the box itself is only hidden and can come back in
    // Respawn.
    auto& box = Copy(*boxTf, boxTf->Parent().Get());
    // Without a parent it stays where it was dropped and doesn't move on with the player.
    box.SetParent(nullptr);
    boxTf->SetActive(false);
    // Straight below the box, at the height of the player.
    Vec3 ground{box.Position().x, playerPosition.y, box.Position().z};
    auto land = [this, ground, box = Ref(box)] {
        Destroy(box);
        if (!onDropFeedbacks) return;
        onDropFeedbacks->Object().SetPosition(ground);
        onDropFeedbacks->Restart();
    };
    constexpr int shakes = 10;
    Animate::Jump(box, ground, jumpPow, 1, dropDur, {.easing = dropEase, .onComplete = {this, land}});
    Animate::Punch(box, Animate::Of::LocalEuler, punch, dropDur / 2, shakes);
}

void Receptacle::Respawn(float duration) {
    boxTf->SetLocalScale(0);
    boxTf->SetActive(true);
    // Grows to the empty size, which fits because Drop has emptied the store.
    Animate::Scale(*boxTf, depletedConfig.boxScale, duration);
}

}
