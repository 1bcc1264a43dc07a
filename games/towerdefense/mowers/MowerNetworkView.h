#pragma once
#include "engine/network/NetworkView.h"

namespace Kelvex::Games::TowerDefense {
using namespace Engine;

class LaneController;
class MowerController;

/// Keeps the copies of a mower near it. They drive by themselves; what comes once in a while leads them back, also when
/// something on the lawn met the mower and not the copy.
class MowerNetworkView : public Component, public Network::IStreamed {
public:
    void OnCreated() override;
    void OnFrame() override;
    Network::Values WriteStream() override;
    void ReadStream(const Network::Values& values, double sent) override;

private:
    /// So many messages in a row must say otherwise before a copy changes lanes or comes back to life: it may only be
    /// a little ahead.
    static constexpr int MOST_DISAGREEMENTS = 3;
    /// What a copy has to follow.
    Vec3 Target() const;
    void Agree(const Ref<LaneController>& lane, int ownerPlayer);

    /// How far the copy must move until the next message.
    float m_Distance = 0;
    float xDirectionNormalised = 0, yDirection = 0;
    /// As a part of the lane; y is the mower's own.
    float networkPositionX = 0, networkPositionY = 0, storedPositionX = 0, storedPositionY = 0;
    bool m_firstTake = true;
    int _disagreements = 0;
    Ref<MowerController> controller;
    DESCRIBE(MowerNetworkView, (Component))
};

}
