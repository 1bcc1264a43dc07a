/*
 * Sends logs down a river, one after the other, out of a small pool. A routine takes a log that is
 * not in use, gives it a random size and way, starts it and waits some seconds before the next.
 * From then on the log runs by itself: the end of each animation starts the next one, and the last
 * switches its object off. Being inactive is what marks a log as free.
 */
#include "games/snowtreasure/wind/LogRiver.h"

#include "core/collections/RandomExtension.h"

namespace Kelvex::Games::SnowTreasure {

REGISTER_TYPE(FloatingLog)
REGISTER_TYPE(LogRiver)

void FloatingLog::OnCreated() {
    _initialPosition = logTf->LocalPosition();
    _initialAngles = logTf->LocalEuler();
    Object().SetActive(false);
}

void FloatingLog::Float(std::vector<Vec3> path) {
    // A log can be taken again as soon as its fall has ended, while the tipping may still be
    // running and would go on turning it.
    for (auto* animation : {&_moving, &_bobbing, &_tipping}) animation->Stop();
    _path = std::move(path);
    Object().SetActive(true);
    Object().SetPosition(_path.at(0));
    logTf->SetLocalPosition(_initialPosition);
    logTf->SetLocalEuler({_initialAngles.x, float(Random::Int(0, 360)), _initialAngles.z});
    Bob(-bobAmount);
    Follow(0);
}

// Each half ends by starting the opposite one, so this goes on until Fall stops it.
void FloatingLog::Bob(float height) {
    Vec3 place = logTf->LocalPosition();
    place.y = height;
    _bobbing = Animate::LocalPosition(*logTf, place, BOB_DURATION / 2, {.easing = Easing::InOutSine, .onComplete = {this, [=, this] { Bob(-height); }}});
}

void FloatingLog::Follow(std::size_t point) {
    // The last point is left to Fall: of 4 points, 0 to 2 are followed and 3 is fallen to.
    if (point + 1 >= _path.size()) return Fall();
    _moving = Animate::Position(Object(), _path[point], moveSpeed,
                                {.easing = Easing::Linear, .bySpeed = true, .onComplete = {this, [=, this] { Follow(point + 1); }}});
}

void FloatingLog::Fall() {
    constexpr Vec3 tips{70, 0, 0};
    _bobbing.Stop();
    _tipping = Animate::LocalEuler(*logTf, tips, fallRotateDuration, {.relative = true});
    _moving = Animate::Position(Object(), _path.back(), fallMoveSpeed,
                                {.easing = fallEase, .bySpeed = true, .onComplete = {this, [this] { Object().SetActive(false); }}});
}

void LogRiver::OnStarted() {
    for (int i = 0; i < INITIAL_POOL_SIZE; ++i) AddLog();
    StartRoutine(*this, SendLogs());
}

FloatingLog& LogRiver::AddLog() {
    auto& made = Copy(log, floatingLogSpawnPoint->Position(), floatingLogSpawnPoint->Rotation());
    made.Object().SetParent(floatingLogParent.Get());
    return *_logs.emplace_back(made);
}

FloatingLog& LogRiver::FreeLog() {
    for (auto& one : _logs)
        if (!one->Object().IsActive()) return *one;
    // All are afloat, so the pool grows: its first size is no limit.
    return AddLog();
}

Routine LogRiver::SendLogs() {
    while (true) {
        auto& next = FreeLog();
        float thickness = Random::Float(MIN_LOG_AXIS, MAX_LOG_AXIS);
        next.Object().SetLocalScale({thickness, thickness, Random::Float(MIN_LOG_AXIS, MAX_LOG_AXIS)});
        std::vector<Vec3> path;
        for (auto& point : GamesFramework::Utils::RandomExtension::RandomItem(waypoints)) path.push_back(point->Position());
        // A way without points ends the routine for good; Float needs at least one.
        if (path.empty()) co_return;
        next.Float(path);
        co_await Seconds(Random::Float(delayMin, delayMax));
    }
}

}
