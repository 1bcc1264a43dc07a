#pragma once
#include "engine/animation/Animator.h"
#include "engine/routines/Routine.h"

/// Moves of single parts of an avatar's body. The animator has a layer for each part, with a trigger, a direction and a
/// speed called after it: see `Leaning` in content/avatar-3d/Moves.yaml.
namespace Kelvex::GamesFramework::Characters {

enum class AnimationLayer { Head, Arms, Legs, Body };

/// What the animator calls each part's parameters.
namespace BodypartTriggerParam {
inline constexpr const char *Head = "Head", *Arms = "Arms", *Legs = "Legs", *Body = "Body";
}
namespace BodypartIntParam {
inline constexpr const char *HeadDirection = "HeadDirection", *ArmsDirection = "ArmsDirection", *LegsDirections = "LegsDirection",
                            *BodyDirection = "BodyDirection";
}
namespace BodypartFloatParam {
inline constexpr const char *HeadAnimationSpeed = "HeadAnimationSpeed", *ArmsAnimationSpeed = "ArmsAnimationSpeed",
                            *LegsAnimationSpeed = "LegsAnimationSpeed", *BodyAnimationSpeed = "BodyAnimationSpeed";
}

/// A clip that goes there and back, or the way back from its middle.
struct BodypartMove {
    AnimationLayer Layer;
    const char* Name;
    /// Tells the layer which one is meant.
    int Index;
    bool IsIdle = false;
};

namespace HeadAnimation {
inline constexpr BodypartMove ToIdle{AnimationLayer::Head, "idle", 0, true}, Right{AnimationLayer::Head, "head_e", 3},
    Left{AnimationLayer::Head, "head_w", 7};
}
namespace ArmsAnimation {
inline constexpr BodypartMove ToIdle{AnimationLayer::Arms, "idle", 0, true}, Reach{AnimationLayer::Arms, "arms_reach", 1};
}
namespace LegsAnimation {
inline constexpr BodypartMove ToIdle{AnimationLayer::Legs, "idle", 0, true}, Right{AnimationLayer::Legs, "legs_e", 3},
    Left{AnimationLayer::Legs, "legs_w", 7};
}

/// Leads parts of a body to the middle of a move, where they stay until they are sent back:
///
///     _body = std::make_unique<BodypartAnimationController>(*avatar.Find<Animator>());
///     _body->Animate(HeadAnimation::Right);
///     …
///     if (_body->IsLayerPaused(AnimationLayer::Head)) _body->Animate(HeadAnimation::ToIdle);
class BodypartAnimationController {
public:
    explicit BodypartAnimationController(Engine::Animator& animator);

    void Animate(const BodypartMove& animation);
    void AnimateIfNotPaused(AnimationLayer layer, const BodypartMove& animation);
    void AnimateIfNotPausedOrStarted(AnimationLayer layer, const BodypartMove& animation);
    /// In the middle of a move.
    bool IsLayerPaused(AnimationLayer layer) const { return _layerState[std::size_t(layer)]->Paused; }
    /// Since it began to move, until it is sent back.
    bool IsLayerStarted(AnimationLayer layer) const { return _layerState[std::size_t(layer)]->Started; }

private:
    struct AnimationLayerModel {
        const char *Trigger, *Direction, *Speed;
        bool Paused = false, Started = false;
    };
    Engine::Ref<Engine::Animator> _animator;
    std::array<std::shared_ptr<AnimationLayerModel>, 4> _layerState;
};

namespace AnimationUtil {

/// Among all clips of the animator's machine; none when there is none.
Engine::AssetRef<Engine::AnimationClip> FindClipByName(const std::string& clipName, const Engine::Animator& animator);
/// Calls the function at that part of a clip which begins now; at once when there is no such clip. To be started by
/// whoever wants it.
Engine::Routine RunDuringAnimationAtTime(Engine::Callback<> function, Engine::Ref<Engine::Animator> animator,
                                         std::string clipName, float normalizedTime);

}

}
