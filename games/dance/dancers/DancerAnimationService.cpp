/*
 * Picks dances that suit level and dancer, and passes them to the animator as parameters. Choosing
 * and starting are separate steps: SetRandomDanceAnimation sets the number and NextDanceQueued,
 * and StartDancing pulls the trigger and clears the flag. The state behaviours further down work
 * the other way, called as the animator enters and leaves states. DanceTransitionState reports a
 * finished dance to the Dancer, which may then start the next, while the others set flags and
 * layer weights.
 */
#include "games/dance/dancers/DancerAnimationService.h"

#include "core/collections/RandomExtension.h"
#include "engine/log/Log.h"
#include "games/dance/dancers/Dancer.h"
#include "games/dance/levels/DancerLevelController.h"

namespace Kelvex::Games::Dance {

// Dances

LevelDanceAvailability DanceAvailability::ReturnDanceAvailabilityForLevel(int level) {
    using enum LevelDanceAvailability;
    // Level 0 counts as level 1; anything below 0 or above 4 gets every dance that has a level at
    // all.
    switch (level) {
        case 0:
        case 1: return Level1;
        case 2: return Level2;
        case 3: return Level3;
        case 4: return Level4;
        default: return Everything;
    }
}

bool DanceInfo::IsFor(LevelDanceAvailability levels) const {
    // The flags are compared bit by bit: a dance listed for Level2 and Level4 fits the mask 2, as
    // 2 & 2 is not 0, but not Level3, as 2 & 4 and 8 & 4 are both 0.
    return std::any_of(levelDanceAvailability.begin(), levelDanceAvailability.end(), [&](auto one) { return int(one) & int(levels); });
}

std::optional<DanceInfo> DancerAnimationService::ReturnAvailableDance(const Dancer& dancer, LevelDanceAvailability levels,
                                                                      bool differentEachTime) const {
    // This is a copy, so erasing from it leaves the shared collection whole.
    auto fitting = danceCollection->dances;
    std::erase_if(fitting, [&](auto& dance) {
        // If the previous dance is the only one that fits, nothing remains and the result is
        // empty.
        return !dance.IsFor(levels) || (dancer.HasWheelchair() && !dance.wheelchairFriendly) || (differentEachTime && dance == dancer.PreviousDance);
    });
    if (fitting.empty()) return {};
    return GamesFramework::Utils::RandomExtension::RandomItem(fitting);
}

void DancerAnimationService::SetRandomDanceAnimation(Dancer& dancer, bool differentEachTime) {
    // Several hits during one dance choose just one successor; without this, each would overwrite
    // the number already set.
    if (dancer.NextDanceQueued) return;
    auto levels = DanceAvailability::ReturnDanceAvailabilityForLevel(levelController->CurrentLevel);
    auto dance = ReturnAvailableDance(dancer, levels, differentEachTime);
    // Number, previous dance and queue flag stay as they were, so a later hit tries again.
    if (!dance) return Log::Info("No dances available");
    SetAnimationInteger(AnimatorVariables::DanceAnimationNum, dancer, dance->danceAnimationNum);
    dancer.PreviousDance = *dance;
    dancer.NextDanceQueued = true;
}

// The tempo is set before the trigger, so the dance starts at the track's speed: 90 beats a minute
// give 0.75.
void DancerAnimationService::StartDancing(Dancer& dancer) {
    // The dances are made for 120 beats a minute.
    if (auto animator = dancer.Animator()) animator->SetNumber("Tempo", float(levelController->BeatsPerMinute) / 120);
    SetAnimationTrigger(AnimatorVariables::StartDancing, dancer);
    dancer.NextDanceQueued = false;
}

// Animators

namespace {
// The enumerator's own name is the parameter's name, so renaming one means renaming it in the
// animators too.
std::string NameOf(AnimatorVariables parameter) { return boost::describe::enum_to_string(parameter, ""); }
}

void DancerAnimationService::SetAnimationInteger(AnimatorVariables parameter, Dancer& dancer, int value) {
    if (auto animator = dancer.Animator()) animator->SetNumber(NameOf(parameter), float(value));
}
void DancerAnimationService::SetAnimationTrigger(AnimatorVariables parameter, Dancer& dancer) {
    if (auto animator = dancer.Animator()) animator->SetTrigger(NameOf(parameter));
}

void DanceTransitionState::OnStateExit(Animator& animator, const At& at) {
    // Only a state left after its full length counts as danced to the end; one cut short, by a
    // stop for instance, must not start another dance.
    if (at.part <= 1) return;
    // Looked up once and then kept for later exits.
    if (!_dancer) _dancer = animator.Object().FindInParents<Dancer>();
    if (_dancer) _dancer->OnAnimationFinish();
}

void DanceAnimationFlipper::OnStateEnter(Animator& animator, const At&) {
    animator.SetBool(flipAnimationBoolName, Random::Float() < flipChance);
}

void SetAnimationLayerWeights::Set(Animator& animator, bool exits) const {
    // Both events come through here, and onExit decides which one of them applies the weights.
    if (exits != onExit) return;
    for (auto& [layer, weight] : layerWeights) animator.SetWeight(layer, weight);
}

void WholeBodyAnimationHandler::Set(Animator& animator, int own, bool alone) {
    // With three layers and own = 1, entering gives the weights 0, 1, 0 and leaving gives 1, 0, 1.
    // Weights that other layers had before are not restored.
    for (int layer = 0; layer < animator.LayerCount(); ++layer) animator.SetWeight(layer, (layer == own) == alone ? 1 : 0);
}

REGISTER_TYPE(DanceInfo)
REGISTER_TYPE(DanceCollection)
REGISTER_TYPE(LayerWeight)
REGISTER_TYPE(DancerAnimationService)
REGISTER_TYPE(DanceTransitionState)
REGISTER_TYPE(DanceAnimationFlipper)
REGISTER_TYPE(FlagOfState)
REGISTER_TYPE(SetAnimationLayerWeights)
REGISTER_TYPE(WholeBodyAnimationHandler)

}
