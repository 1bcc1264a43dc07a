#pragma once
#include <deque>
#include <optional>

#include "framework/game/Kit.h"
#include "games/balloonride/sky/SortingLayer.h"

namespace Kelvex::Games::BalloonRide {
using namespace Engine;

/// A cloud that drifts by.
class BR_Cloud : public Component {
public:
    /// In so many units a second.
    void Drift(float endXPos, float cloudSpeed, SortingLayer layer, Callback<> atEnd);

private:
    DESCRIBE(BR_Cloud, (Component))
};

/// How loosely clouds follow each other, and where the first one is.
struct StartPositionCollection {
    float offset = 5, minDistanceBetweenClouds = 0, maxDistanceBetweenClouds = 0;
    DESCRIBE(StartPositionCollection, (), offset, minDistanceBetweenClouds, maxDistanceBetweenClouds)
};

/// A lane of clouds. They come at its start and are gone at its end, which lies to the left.
class BR_CloudTrack : public Component {
public:
    void Initialise(const StartPositionCollection& positions, const std::vector<Ref<BR_Cloud>>& templates);
    void OnFrame() override;

private:
    static constexpr int MAX_CLOUDS = 10;
    /// Seconds from one look for gaps to the next.
    static constexpr float delay = 5;
    void Fill();
    void Spawn(float x);

    float cloudSpeed = 2.5f;
    /// In the track's own space.
    float startXPos = 0, endXPos = 0, minYPos = 0, maxYPos = 0;
    SortingLayer sortingLayer = SortingLayer::Background;
    /// Its own, instead of those that all tracks share.
    std::vector<Ref<BR_Cloud>> cloudTemplates;

    float initialPositionOffset = 0, minDistanceBetweenClouds = 10, maxDistanceBetweenClouds = 15;
    std::vector<Ref<BR_Cloud>> cloudInstances;
    std::deque<Ref<BR_Cloud>> availableCloudTemplates;
    std::optional<float> nextDistanceBetweenClouds;
    float currentVal = 0;
    DESCRIBE(BR_CloudTrack, (Component), cloudSpeed, startXPos, endXPos, minYPos, maxYPos, sortingLayer, cloudTemplates)
};

/// Lets the clouds of all tracks begin, each time in another way.
class BR_CloudManager : public Component {
public:
    void OnStarted() override;

private:
    std::vector<StartPositionCollection> startPositions;
    std::vector<Ref<BR_CloudTrack>> cloudTracks;
    std::vector<Ref<BR_Cloud>> cloudTemplates;
    DESCRIBE(BR_CloudManager, (Component), startPositions, cloudTracks, cloudTemplates)
};

}
