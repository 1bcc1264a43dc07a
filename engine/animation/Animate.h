#pragma once
#include <functional>
#include <memory>

#include "engine/events/Callback.h"
#include "engine/maths/Curve.h"
#include "engine/maths/Easing.h"
#include "engine/object/SceneObject.h"

namespace Engine {

/// How a value changes. Give what differs: {.easing = Easing::OutBack, .onComplete = {this, &Door::Ring}}.
struct Motion {
    Engine::Easing easing = Easing::OutQuad;
    /// Takes the easing's place when it has keys.
    Engine::Curve curve;
    /// In seconds. The start value is read when it has passed.
    float delay = 0;
    /// The duration given is a speed instead: units or degrees a second.
    bool bySpeed = false;
    /// The end value is a distance from the start.
    bool relative = false;
    /// Goes on while the game is paused.
    bool realTime = false;
    /// How often; 0 goes on until it is stopped.
    int loops = 1;
    enum class Loop { Restart, BackAndForth, Onward } loop = Loop::Restart;

    Callback<> onStart, onStep;
    /// Called once, at the very end; never after a stop.
    Callback<> onComplete;
};

/// A running change. It may be kept longer than that: then it does nothing.
class Animation {
public:
    /// Leaves everything as it is now.
    void Stop();
    void Pause();
    void Resume();
    /// Neither over nor paused; one that waits for its delay plays.
    bool IsPlaying() const;
    /// Not over yet.
    bool IsActive() const;
    /// Takes the place of the callback at the end; an empty one drops it.
    void OnComplete(Callback<> callback);

private:
    friend class RunningAnimation;
    std::weak_ptr<class RunningAnimation> _running;
};

/// Values that change over time.
///
///     Animate::Position(ball, {0, 2, 0}, 0.5f, {.easing = Easing::OutBounce});
///     _fade = Animate::Value(*this, &Panel::Alpha, &Panel::SetAlpha, 0, 0.3f, {.onComplete = {this, &Panel::Close}});
///     _fade.Stop();
///
/// A change reads its start value when it starts and ends exactly on its end value. It dies with its target, quietly,
/// but goes on while the target is inactive. With a duration of 0 it is over, callbacks included, before the call
/// returns. Errors in callbacks are caught.
namespace Animate {

/// What values are worked on as; the template below turns floats, vectors and colours into it.
struct Track {
    std::function<Vec4()> get;
    std::function<void(Vec4)> set;
    Vec4 end;
    /// The values are rotations: it turns the shortest way.
    bool turns = false;
    /// Instead of going to the end: how far from the start it is at each part of the time, none at the end.
    std::function<Vec4(float)> detour = nullptr;
    /// How long the way is, where that is not the distance to the end.
    std::function<float()> length = nullptr;
};
Animation Start(const Tracked& target, Track track, float duration, const Motion& motion = {});

inline Vec4 Pack(float value) { return {value, 0, 0, 0}; }
inline Vec4 Pack(Vec2 value) { return {value, 0, 0}; }
inline Vec4 Pack(Vec3 value) { return {value, 0}; }
inline Vec4 Pack(Vec4 value) { return value; }
inline Vec4 Pack(Colour value) { return {value.r, value.g, value.b, value.a}; }
template <class T>
T Unpack(Vec4 value) {
    if constexpr (std::is_same_v<T, Colour>) return {value.x, value.y, value.z, value.w};
    else if constexpr (std::is_same_v<T, float>) return value.x;
    else return T(value);
}

/// Any float, vector or colour, by how it is read and set: members of the target, or functions without it.
template <class Target, class Get, class Set, class End>
Animation Value(Target& target, Get get, Set set, End end, float duration, const Motion& motion = {}) {
    if constexpr (std::is_invocable_v<Get>) {
        using T = std::decay_t<std::invoke_result_t<Get>>;
        return Start(target, {[get] { return Pack(get()); }, [set](Vec4 v) { set(Unpack<T>(v)); }, Pack(T(end))}, duration, motion);
    } else {
        using T = std::decay_t<std::invoke_result_t<Get, Target&>>;
        return Start(target, {[get, at = &target] { return Pack(std::invoke(get, *at)); },
                              [set, at = &target](Vec4 v) { std::invoke(set, *at, Unpack<T>(v)); }, Pack(T(end))},
                     duration, motion);
    }
}

Animation Position(SceneObject& object, Vec3 end, float duration, const Motion& motion = {});
Animation LocalPosition(SceneObject& object, Vec3 end, float duration, const Motion& motion = {});
/// The shortest way.
Animation Rotation(SceneObject& object, Quat end, float duration, const Motion& motion = {});
Animation LocalRotation(SceneObject& object, Quat end, float duration, const Motion& motion = {});
/// By angles, which may go beyond 360.
Animation LocalEuler(SceneObject& object, Vec3 end, float duration, const Motion& motion = {});
Animation LookAt(SceneObject& object, Vec3 point, float duration, const Motion& motion = {});
Animation Scale(SceneObject& object, Vec3 end, float duration, const Motion& motion = {});

enum class Through { Straight, Curved };
/// From where it stands through all these points, equally quick in every part. At each it calls with the point's
/// index; at the first one at once when it stands there already.
///
///     Animate::Along(plane, points, 30, {.easing = Easing::Linear}, {this, &Plane::Turn});
Animation Along(SceneObject& object, std::vector<Vec3> points, float duration, const Motion& motion = {},
                Callback<int> atPoint = {}, Through through = Through::Curved);
/// In so many arcs of that height; the end may lie higher or lower than the start.
Animation Jump(SceneObject& object, Vec3 end, float height, int arcs, float duration,
               const Motion& motion = {.easing = Easing::Linear});

/// What a punch or shake moves. It lasts exactly its time and ends where the object stood: one that begins while
/// another runs, or after one was stopped midway, goes back to where that one began.
enum class Of { LocalPosition, LocalEuler, Scale };
/// Swings towards `strength` and back, `vibrato` times a second; with elasticity 0 never to the other side.
Animation Punch(SceneObject& object, Of what, Vec3 strength, float duration, int vibrato = 10, float elasticity = 1,
                const Motion& motion = {});
/// Trembles at random, up to `strength` on each axis, less and less.
Animation Shake(SceneObject& object, Of what, Vec3 strength, float duration, int vibrato = 10, float randomness = 90,
                const Motion& motion = {});

/// Calls later. Without an owner nothing but its time ends it.
Animation Call(float seconds, Callback<> callback, bool realTime = false);
Animation Call(const Tracked& owner, float seconds, Callback<> callback, bool realTime = false);

void StopAllOf(const Tracked& target);
/// Those whose targets stand in that scene.
void StopAllIn(const Scene& scene);
/// Once a frame: moves everything on; called by the frame loop.
void Run();

}

/// Several changes after and beside each other. Each is started by a function when its turn comes, so that it reads
/// its start value then; what the functions capture must last, so capture values.
///
///     Sequence()
///         .Interval(2)
///         .Append([=] { return Animate::Scale(*star, Vec3(1), 0.3f); })
///         .Join([=] { return Animate::Position(*star, top, 0.3f); })
///         .Call({this, &Stars::Next})
///         .Start(*this);
class Sequence {
public:
    using Step = std::function<Animation()>;
    /// Begins when all before it is over.
    Sequence& Append(Step step);
    /// Begins together with the one before it.
    Sequence& Join(Step step);
    /// Begins so many seconds after the sequence, whatever else goes on.
    Sequence& Insert(float at, Step step);
    Sequence& Interval(float seconds);
    Sequence& Call(Callback<> callback);
    /// Of the motion, delay, loops, real time and callbacks count; the steps go by this clock too.
    Animation Start(const Tracked& target, const Motion& motion = {});

private:
    friend class RunningSequence;
    struct Entry {
        Step step;
        float wait = 0;
        Callback<> callback;
        enum { After, Beside, At } when = After;
    };
    std::vector<Entry> _entries;
};

}
