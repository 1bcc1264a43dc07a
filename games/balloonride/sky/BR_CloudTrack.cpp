/*
 * Keeps lanes of clouds drifting from their start to their end. The manager gives each track a
 * layout and the shared templates; Initialise empties the lane, places a first cloud and lets Fill
 * add more behind it. From then on OnFrame calls Fill at intervals, and a cloud that arrives at
 * the end leaves the list and is destroyed.
 */
#include "games/balloonride/sky/BR_CloudTrack.h"

#include <algorithm>

namespace Kelvex::Games::BalloonRide {

void BR_Cloud::Drift(float endXPos, float cloudSpeed, SortingLayer layer, Callback<> atEnd) {
    if (auto picture = Object().Find<SpriteRenderer>()) picture->drawLayer = int(layer);
    Vec3 at = Object().LocalPosition();
    Animate::LocalPosition(Object(), {endXPos, at.y, at.z}, cloudSpeed, {.easing = Easing::Linear, .bySpeed = true, .onComplete = std::move(atEnd)});
}

void BR_CloudTrack::Initialise(const StartPositionCollection& positions, const std::vector<Ref<BR_Cloud>>& templates) {
    DestroyChildren(Object());
    cloudInstances.clear();
    availableCloudTemplates.clear();
    // A track's own templates win over the shared ones.
    if (cloudTemplates.empty()) cloudTemplates = templates;
    if (cloudTemplates.empty()) return;
    minDistanceBetweenClouds = std::abs(positions.minDistanceBetweenClouds);
    maxDistanceBetweenClouds = std::abs(positions.maxDistanceBetweenClouds);
    initialPositionOffset = std::abs(positions.offset);
    Spawn(endXPos + initialPositionOffset);
    Fill();
}

void BR_CloudTrack::Fill() {
    while (!cloudTemplates.empty() && int(cloudInstances.size()) <= MAX_CLOUDS) {
        float last = endXPos;
        for (auto& cloud : cloudInstances) last = std::max(last, cloud->Object().LocalPosition().x);
        // A gap that doesn't fit yet is kept for the next look, not drawn again, or short gaps
        // would win too often. With the start at 50, the last cloud at 42 and a gap of 12, nothing
        // comes; once that cloud is at 36, a new one appears at 48.
        if (!nextDistanceBetweenClouds) nextDistanceBetweenClouds = Random::Float(minDistanceBetweenClouds, maxDistanceBetweenClouds);
        if (last + *nextDistanceBetweenClouds > startXPos) return;
        Spawn(last + *nextDistanceBetweenClouds);
        nextDistanceBetweenClouds.reset();
    }
}

void BR_CloudTrack::Spawn(float x) {
    // Templates are dealt like cards: each is used once before a new shuffle.
    if (availableCloudTemplates.empty()) {
        auto shuffled = cloudTemplates;
        Shuffle(shuffled);
        availableCloudTemplates.assign(shuffled.begin(), shuffled.end());
    }
    auto& cloud = Copy(availableCloudTemplates.front(), &Object());
    availableCloudTemplates.pop_front();
    cloud.Object().SetLocalPosition({x, Random::Float(minYPos, maxYPos), cloud.Object().LocalPosition().z});
    cloudInstances.push_back(cloud);
    cloud.Drift(endXPos, cloudSpeed, sortingLayer, {this, [this, &cloud] {
        // The entry must go before the object does, as Fill reads the position of every cloud in
        // the list.
        std::erase(cloudInstances, Ref<BR_Cloud>(cloud));
        Destroy(cloud.Object());
    }});
}

void BR_CloudTrack::OnFrame() {
    if (delay > currentVal) {
        currentVal += Time::Step();
    } else {
        currentVal = 0;
        Fill();
    }
}

void BR_CloudManager::OnStarted() {
    if (cloudTracks.empty() || startPositions.empty()) return;
    auto shuffled = startPositions;
    Shuffle(shuffled);
    // With more tracks than layouts they are shared: given 2 layouts, tracks 0 and 2 get the same
    // one.
    for (std::size_t i = 0; i < cloudTracks.size(); ++i) cloudTracks[i]->Initialise(shuffled[i % shuffled.size()], cloudTemplates);
}

REGISTER_TYPE(StartPositionCollection)
REGISTER_TYPE(BR_Cloud)
REGISTER_TYPE(BR_CloudTrack)
REGISTER_TYPE(BR_CloudManager)

}
