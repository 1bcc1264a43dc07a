#include "engine/animation/Animate.h"

#include "engine/animation/RunningAnimation.h"
#include "engine/base/ProcessWide.h"
#include "engine/maths/Rotation.h"
#include "engine/object/Guard.h"
#include "engine/object/World.h"
#include "engine/random/Random.h"
#include "engine/time/Time.h"

namespace Engine {

struct AnimationList {
    std::vector<std::shared_ptr<RunningAnimation>> all;
    void Run();
    template <class Chosen>
    void Stop(const Chosen& chosen) {
        for (auto& running : all)
            if (auto* target = running->Target(); target && chosen(*target)) running->Stop();
    }
};
namespace {
ProcessWide<AnimationList> animations;
}

// Handles

void Animation::Stop() {
    if (auto running = _running.lock()) running->Stop();
}
void Animation::Pause() {
    if (auto running = _running.lock()) running->_paused = true;
}
void Animation::Resume() {
    if (auto running = _running.lock()) running->_paused = false;
}
bool Animation::IsActive() const {
    auto running = _running.lock();
    return running && !running->IsOver();
}
bool Animation::IsPlaying() const { return IsActive() && !_running.lock()->_paused; }
void Animation::OnComplete(Callback<> callback) {
    if (auto running = _running.lock()) running->_motion.onComplete = std::move(callback);
}

// Running

float RunningAnimation::Advance(float seconds) {
    if (IsOver()) return seconds;
    if (_paused) return -1;
    float left = seconds;
    // One that can't go on is at its end: whoever waits for that must not wait for ever.
    if (!Guard("animation", Target(), [&] { left = Move(seconds); })) left = seconds;
    if (left < 0 || _over) return _over ? std::max(0.0f, left) : -1;
    _over = true;
    // It may have been told to do something else at its end while it came there.
    auto atEnd = std::exchange(_motion.onComplete, {});
    Guard("end of an animation", Target(), [&] { atEnd(); });
    return left;
}

Animation RunningAnimation::Launch(std::shared_ptr<RunningAnimation> running) {
    running->_born = Time::FrameNumber();
    Animation handle;
    if (running->Advance(0) < 0) {
        handle._running = running;
        animations->all.push_back(std::move(running));
    }
    return handle;
}

void RunningAnimation::Tell(const Callback<>& callback) const {
    Guard("callback of an animation", Target(), [&] { callback(); });
}

void AnimationList::Run() {
    for (auto& running : std::vector(all)) {
        float step = running->_motion.realTime ? Time::RealStep() : Time::Step();
        if (!running->_inSequence && running->_born != Time::FrameNumber() && step > 0) running->Advance(step);
    }
    std::erase_if(all, [](auto& running) { return running->IsOver(); });
}

namespace {

Vec4 PackTurn(Quat turn) { return {turn.x, turn.y, turn.z, turn.w}; }
Quat UnpackTurn(Vec4 v) { return Quat(v.w, v.x, v.y, v.z); }

/// One value on its way.
class RunningValue : public RunningAnimation {
public:
    RunningValue(const Tracked& target, Animate::Track track, float duration, Motion motion)
        : RunningAnimation(&target, std::move(motion)), _track(std::move(track)), _duration(duration),
          _elapsed(-std::max(0.0f, _motion.delay)) {}

protected:
    float Move(float seconds) override {
        _elapsed += seconds;
        if (_elapsed < 0) return -1;
        if (!std::exchange(_started, true)) Begin();
        if (_elapsed == 0 && _duration > 0) return -1;

        double rounds = _duration > 0 ? _elapsed / _duration : 1;
        bool endless = _motion.loops <= 0 && _duration > 0;
        int last = std::max(_motion.loops, 1) - 1;
        bool over = !endless && (_duration <= 0 || rounds > last + 1 - 1e-6);
        int round = over ? last : int(rounds);
        float t = over ? 1 : float(rounds - round);
        bool back = _motion.loop == Motion::Loop::BackAndForth && round % 2 == 1;
        Show(back ? 1 - t : t, _motion.loop == Motion::Loop::Onward ? round : 0);
        Tell(_motion.onStep);
        return over ? std::max(0.0f, float(_elapsed - std::max(0.0f, _duration) * (last + 1))) : -1;
    }

private:
    void Begin() {
        _start = _track.get();
        if (_motion.relative) _track.end += _start;
        if (_motion.bySpeed) _duration = _duration > 0 ? Distance() / _duration : 0;
        Tell(_motion.onStart);
    }

    float Distance() const {
        if (_track.length) return _track.length();
        if (!_track.turns) return glm::length(_track.end - _start);
        return glm::degrees(2 * std::acos(std::min(1.0f, std::abs(glm::dot(UnpackTurn(_start), UnpackTurn(_track.end))))));
    }

    void Show(float t, int roundsBefore) {
        if (_track.detour) return _track.set(t >= 1 ? _start : _start + _track.detour(t));
        if (t == 1 && roundsBefore == 0) return _track.set(_track.end);
        float eased = _motion.curve.IsEmpty() ? Ease(_motion.easing, t) : _motion.curve.At(t);
        if (_track.turns) return _track.set(PackTurn(glm::slerp(UnpackTurn(_start), UnpackTurn(_track.end), eased)));
        _track.set(_start + (_track.end - _start) * (float(roundsBefore) + eased));
    }

    Animate::Track _track;
    float _duration;
    double _elapsed;
    Vec4 _start{0};
    bool _started = false;
};

/// Waits and does nothing else.
class RunningWait : public RunningAnimation {
public:
    RunningWait(const Tracked* owner, float seconds, Motion motion) : RunningAnimation(owner, std::move(motion)), _left(seconds) {}

protected:
    float Move(float seconds) override {
        _left -= seconds;
        return _left > 1e-6 ? -1 : float(std::max(0.0, -_left));
    }
    double _left;
};

}

// Ready-made

namespace Animate {

Animation Start(const Tracked& target, Track track, float duration, const Motion& motion) {
    return RunningAnimation::Launch(std::make_shared<RunningValue>(target, std::move(track), duration, motion));
}

Animation Position(SceneObject& object, Vec3 end, float duration, const Motion& motion) {
    return Value(object, &SceneObject::Position, &SceneObject::SetPosition, end, duration, motion);
}
Animation LocalPosition(SceneObject& object, Vec3 end, float duration, const Motion& motion) {
    return Value(object, &SceneObject::LocalPosition, &SceneObject::SetLocalPosition, end, duration, motion);
}

Animation Rotation(SceneObject& object, Quat end, float duration, const Motion& motion) {
    return Start(object, {[&object] { return PackTurn(object.Rotation()); },
                          [&object](Vec4 v) { object.SetRotation(UnpackTurn(v)); }, PackTurn(end), true}, duration, motion);
}
Animation LocalRotation(SceneObject& object, Quat end, float duration, const Motion& motion) {
    return Start(object, {[&object] { return PackTurn(object.LocalRotation()); },
                          [&object](Vec4 v) { object.SetLocalRotation(UnpackTurn(v)); }, PackTurn(end), true}, duration, motion);
}
Animation LocalEuler(SceneObject& object, Vec3 end, float duration, const Motion& motion) {
    return Value(object, &SceneObject::LocalEuler, &SceneObject::SetLocalEuler, end, duration, motion);
}
Animation LookAt(SceneObject& object, Vec3 point, float duration, const Motion& motion) {
    // What changes is how far it still looks aside from the point.
    auto towards = [&object, point] { return LookRotation(point - object.Position()); };
    return Start(object, {[&object, towards] { return PackTurn(glm::inverse(towards()) * object.Rotation()); },
                          [&object, towards](Vec4 v) { object.SetRotation(towards() * UnpackTurn(v)); },
                          PackTurn(Quat(1, 0, 0, 0)), true}, duration, motion);
}
Animation Scale(SceneObject& object, Vec3 end, float duration, const Motion& motion) {
    return Value(object, &SceneObject::LocalScale, static_cast<void (SceneObject::*)(Vec3)>(&SceneObject::SetLocalScale),
                 end, duration, motion);
}

namespace {

/// Where an object stood before it was shaken, while it still is or where a stop left it.
struct Rest {
    Vec3 start{0}, shaken{0};
};
ProcessWide<std::map<std::pair<int, Of>, Rest>> rests;

Vec3 Get(const SceneObject& object, Of what) {
    return what == Of::LocalPosition ? object.LocalPosition() : what == Of::Scale ? object.LocalScale() : object.LocalEuler();
}
void Set(SceneObject& object, Of what, Vec3 value) {
    if (what == Of::LocalPosition) object.SetLocalPosition(value);
    else if (what == Of::Scale) object.SetLocalScale(value);
    else object.SetLocalEuler(value);
}

Animation Sway(SceneObject& object, Of what, float duration, const Motion& motion, std::function<Vec4(float)> detour) {
    auto key = std::pair(object.Id(), what);
    auto start = std::make_shared<Vec3>();
    auto get = [&object, what, key, start] {
        Vec3 now = Get(object, what);
        auto rest = rests->find(key);
        return Pack(*start = rest != rests->end() && rest->second.shaken == now ? rest->second.start : now);
    };
    auto set = [&object, what, key, start](Vec4 value) {
        Set(object, what, value);
        if (Vec3(value) == *start) rests->erase(key);
        else (*rests)[key] = {*start, Get(object, what)};
    };
    return Start(object, {get, set, {}, false, std::move(detour)}, duration, motion);
}

}

Animation Punch(SceneObject& object, Of what, Vec3 strength, float duration, int vibrato, float elasticity, const Motion& motion) {
    // Half swings, the last of which comes back to rest.
    float swings = std::max(2.0f, std::round(float(vibrato) * duration));
    return Sway(object, what, duration, motion, [=](float t) {
        float out = std::sin(t * swings * 3.14159265f) * (1 - t);
        return Pack(strength * (out < 0 ? out * elasticity : out));
    });
}

Animation Shake(SceneObject& object, Of what, Vec3 strength, float duration, int vibrato, float randomness, const Motion& motion) {
    int count = std::max(2, int(std::round(float(vibrato) * duration)));
    std::vector<Vec3> places{Vec3(0)};
    float angle = Random::Float(0, 360);
    for (int i = 1; i < count; ++i) {
        angle += 180 + Random::Float(-randomness, randomness);
        float left = 1 - float(i) / float(count);
        Vec3 way(std::cos(glm::radians(angle)), std::sin(glm::radians(angle)), Random::Float(-1, 1));
        places.push_back(strength * way * left);
    }
    places.push_back(Vec3(0));
    return Sway(object, what, duration, motion, [places](float t) {
        float at = t * float(places.size() - 1);
        auto before = std::min(std::size_t(at), places.size() - 2);
        return Pack(glm::mix(places[before], places[before + 1], glm::smoothstep(0.0f, 1.0f, at - float(before))));
    });
}

Animation Call(float seconds, Callback<> callback, bool realTime) {
    return RunningAnimation::Launch(std::make_shared<RunningWait>(
        nullptr, seconds, Motion{.realTime = realTime, .onComplete = std::move(callback)}));
}
Animation Call(const Tracked& owner, float seconds, Callback<> callback, bool realTime) {
    return RunningAnimation::Launch(std::make_shared<RunningWait>(
        &owner, seconds, Motion{.realTime = realTime, .onComplete = std::move(callback)}));
}

void StopAllOf(const Tracked& target) {
    animations->Stop([&](const Tracked& other) { return &other == &target; });
}
void StopAllIn(const Scene& scene) {
    animations->Stop([&](const Tracked& other) {
        auto* component = dynamic_cast<const Component*>(&other);
        auto* object = component ? &component->Object() : dynamic_cast<const SceneObject*>(&other);
        return object && object->HomeScene() == &scene;
    });
}
void Run() { animations->Run(); }

}

// Sequences

class RunningSequence : public RunningAnimation {
public:
    RunningSequence(const Tracked& target, std::vector<Sequence::Entry> entries, Motion motion)
        : RunningAnimation(&target, std::move(motion)), _entries(std::move(entries)), _delay(_motion.delay) {}
    ~RunningSequence() override {
        for (auto* steps : {&_group, &_aside})
            for (auto& step : *steps) step->Stop();
    }

protected:
    float Move(float seconds) override {
        if (!Pass(_delay, seconds)) return -1;
        if (!std::exchange(_started, true)) Tell(_motion.onStart);
        _elapsed += seconds;
        Advance(_aside, seconds);
        for (auto& entry : _entries)
            if (entry.when == Sequence::Entry::At && entry.wait <= _elapsed && _begun.insert(&entry).second) {
                std::vector<std::shared_ptr<RunningAnimation>> begun;
                Begin(entry, begun);
                Advance(begun, float(_elapsed - entry.wait));
                _aside.insert(_aside.end(), begun.begin(), begun.end());
            }
        Tell(_motion.onStep);
        return MoveRow(seconds);
    }

private:
    using Steps = std::vector<std::shared_ptr<RunningAnimation>>;

    /// Takes the time of a wait off; whether it is over.
    static bool Pass(float& wait, float& seconds) {
        float used = std::min(wait, seconds);
        wait -= used;
        seconds -= used;
        if (wait > 1e-6f) return false;
        wait = 0;
        return true;
    }

    /// What follows on each other.
    float MoveRow(float seconds) {
        float atRoundStart = -1;
        for (;;) {
            if (!Pass(_wait, seconds)) return -1;
            seconds = Advance(_group, seconds);
            if (!_group.empty()) return -1;
            while (_next < _entries.size() && _entries[_next].when == Sequence::Entry::At) ++_next;
            if (_next == _entries.size()) {
                bool waiting = !_aside.empty() || std::any_of(_entries.begin(), _entries.end(), [&](auto& entry) {
                    return entry.when == Sequence::Entry::At && !_begun.contains(&entry);
                });
                if (waiting) return -1;
                if (_motion.loops == 1) return seconds;
                if (_motion.loops > 1) --_motion.loops;
                _next = 0;
                _elapsed = seconds;
                _begun.clear();
                // A round that takes no time must not go on for ever.
                if (std::exchange(atRoundStart, seconds) == seconds) return -1;
                continue;
            }
            auto& entry = _entries[_next++];
            _wait = entry.wait;
            Tell(entry.callback);
            if (IsOver()) return -1;
            Begin(entry, _group);
            for (; _next < _entries.size() && _entries[_next].when == Sequence::Entry::Beside; ++_next)
                Begin(_entries[_next], _group);
        }
    }

    void Begin(const Sequence::Entry& entry, Steps& into) const {
        if (!entry.step) return;
        Animation begun;
        Guard("step of a sequence", Target(), [&] { begun = entry.step(); });
        if (auto step = Behind(begun)) {
            step->_inSequence = true;
            into.push_back(std::move(step));
        }
    }

    /// Moves steps on and drops those that are over; gives the seconds that are left when all are.
    static float Advance(Steps& steps, float seconds) {
        float left = seconds;
        std::erase_if(steps, [&](auto& step) {
            float own = step->Advance(seconds);
            if (own >= 0) left = std::min(left, own);
            return own >= 0;
        });
        return left;
    }

    std::vector<Sequence::Entry> _entries;
    std::size_t _next = 0;
    std::set<const Sequence::Entry*> _begun;
    Steps _group, _aside;
    double _elapsed = 0;
    float _delay = 0, _wait = 0;
    bool _started = false;
};

Sequence& Sequence::Append(Step step) {
    _entries.push_back({std::move(step)});
    return *this;
}
Sequence& Sequence::Join(Step step) {
    _entries.push_back({std::move(step), 0, {}, _entries.empty() ? Entry::After : Entry::Beside});
    return *this;
}
Sequence& Sequence::Insert(float at, Step step) {
    _entries.push_back({std::move(step), at, {}, Entry::At});
    return *this;
}
Sequence& Sequence::Interval(float seconds) {
    _entries.push_back({nullptr, seconds});
    return *this;
}
Sequence& Sequence::Call(Callback<> callback) {
    _entries.push_back({nullptr, 0, std::move(callback)});
    return *this;
}
Animation Sequence::Start(const Tracked& target, const Motion& motion) {
    return RunningAnimation::Launch(std::make_shared<RunningSequence>(target, _entries, motion));
}

}
