#pragma once
#include "engine/animation/Animate.h"

namespace Engine {

/// A change while it runs. Those that belong to a sequence are moved on by it, all others once a frame.
class RunningAnimation {
public:
    RunningAnimation(const Tracked* target, Motion motion) : _motion(std::move(motion)), _target(target), _owned(target) {}
    virtual ~RunningAnimation() = default;

    /// Starts it; it is over already when it takes no time.
    static Animation Launch(std::shared_ptr<RunningAnimation> running);
    static std::shared_ptr<RunningAnimation> Behind(const Animation& animation) { return animation._running.lock(); }

    /// Gives the seconds that it did not need, or less than 0 while it is not over. An error in it brings it to its end.
    float Advance(float seconds);
    void Stop() { _over = true; }
    bool IsOver() const { return _over || (_owned && !_target); }
    const Tracked* Target() const { return _target.Get(); }

protected:
    virtual float Move(float seconds) = 0;
    /// An error in a callback keeps nothing else back.
    void Tell(const Callback<>& callback) const;
    Motion _motion;

private:
    friend class Animation;
    friend struct AnimationList;
    Ref<const Tracked> _target;
    bool _owned, _over = false, _paused = false, _inSequence = false;
    int _born = 0;
    friend class RunningSequence;
};

}
