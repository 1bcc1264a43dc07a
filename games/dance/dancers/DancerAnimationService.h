#pragma once
#include "engine/animation/Animator.h"
#include "games/dance/dancers/DanceCollection.h"

namespace Kelvex::Games::Dance {

class Dancer;
class DancerLevelController;

/// What dancers' animators are told; each has a parameter of the same name.
enum class AnimatorVariables { StartDancing, StopDancing, DanceAnimationNum, Success, Wobble, WalkForward, WalkBackward };
DESCRIBE_ENUM(AnimatorVariables, StartDancing, StopDancing, DanceAnimationNum, Success, Wobble, WalkForward, WalkBackward)

/// Chooses dances and tells the dancers' animators. Who has no avatar yet is passed over.
class DancerAnimationService : public Component {
public:
    /// None when no dance fits.
    std::optional<DanceInfo> ReturnAvailableDance(const Dancer& dancer, LevelDanceAvailability levels, bool differentEachTime) const;
    /// The next one, unless one waits already.
    void SetRandomDanceAnimation(Dancer& dancer, bool differentEachTime);
    void StartDancing(Dancer& dancer);
    void StopDancing(Dancer& dancer) { SetAnimationTrigger(AnimatorVariables::StopDancing, dancer); }
    void SetSuccess(Dancer& dancer) { SetAnimationInteger(AnimatorVariables::Success, dancer, 1); }
    void ResetSuccess(Dancer& dancer) { SetAnimationInteger(AnimatorVariables::Success, dancer, 0); }
    void TriggerWobble(Dancer& dancer) { SetAnimationTrigger(AnimatorVariables::Wobble, dancer); }
    void TriggerWalkForward(Dancer& dancer) { SetAnimationTrigger(AnimatorVariables::WalkForward, dancer); }
    void TriggerWalkBackward(Dancer& dancer) { SetAnimationTrigger(AnimatorVariables::WalkBackward, dancer); }
    void SetAnimationInteger(AnimatorVariables parameter, Dancer& dancer, int value);
    void SetAnimationTrigger(AnimatorVariables parameter, Dancer& dancer);

private:
    AssetRef<DanceCollection> danceCollection;
    Ref<DancerLevelController> levelController;
    DESCRIBE(DancerAnimationService, (Component), danceCollection, levelController)
};

/// For the state that lasts as long as a dance: when it was played to its end, the next dance begins.
class DanceTransitionState : public StateBehaviour {
public:
    void OnStateExit(Animator& animator, const At& at) override;

private:
    Ref<Dancer> _dancer;
    DESCRIBE(DanceTransitionState, ())
};

/// Lets an animator choose between two sides of a move each time.
class DanceAnimationFlipper : public StateBehaviour {
public:
    std::string flipAnimationBoolName = "FlipAnimation";
    float flipChance = 0.5f;

    void OnStateEnter(Animator& animator, const At&) override;
    void OnStateExit(Animator& animator, const At&) override { animator.SetBool(flipAnimationBoolName, false); }
    DESCRIBE(DanceAnimationFlipper, (), flipAnimationBoolName, flipChance)
};

/// A flag that holds as long as its state is played.
class FlagOfState : public StateBehaviour {
public:
    void OnStateEnter(Animator& animator, const At&) override { animator.SetBool(flag, true); }
    void OnStateExit(Animator& animator, const At& at) override { animator.SetBool(flag, animator.StateOf(at.layer) == at.name); }

private:
    std::string flag;
    DESCRIBE(FlagOfState, (), flag)
};

struct LayerWeight {
    std::string layer;
    float weight = 1;
    DESCRIBE(LayerWeight, (), layer, weight)
};

/// Says how much some layers count from here on.
class SetAnimationLayerWeights : public StateBehaviour {
public:
    std::vector<LayerWeight> layerWeights;
    /// When the state is left, not when it is entered.
    bool onExit = false;

    void OnStateEnter(Animator& animator, const At&) override { Set(animator, false); }
    void OnStateExit(Animator& animator, const At&) override { Set(animator, true); }

private:
    void Set(Animator& animator, bool exits) const;
    DESCRIBE(SetAnimationLayerWeights, (), layerWeights, onExit)
};

/// Has the whole body to itself while its state is played.
class WholeBodyAnimationHandler : public StateBehaviour {
public:
    void OnStateEnter(Animator& animator, const At& at) override { Set(animator, at.layer, true); }
    void OnStateExit(Animator& animator, const At& at) override { Set(animator, at.layer, false); }

private:
    static void Set(Animator& animator, int own, bool alone);
    DESCRIBE(WholeBodyAnimationHandler, ())
};

}
