/*
 * Sends where a mower is and leads the copies on other devices after it. WriteStream gives the
 * place along the lane as a part of its length, the height, and how far both moved since the last
 * message. ReadStream refuses impossible messages, keeps the rest as the target and measures the
 * way there, which OnFrame then covers bit by bit. Until a first message is taken, OnFrame leaves
 * the copy alone.
 */
#include "games/towerdefense/mowers/MowerNetworkView.h"

#include "engine/maths/Vectors.h"
#include "engine/network/Rates.h"
#include "engine/time/Time.h"
#include "games/towerdefense/lanes/LaneController.h"
#include "games/towerdefense/mowers/MowerController.h"
#include "games/towerdefense/mowers/MowerMovement.h"
#include "games/towerdefense/mowers/MowerView.h"

namespace Kelvex::Games::TowerDefense {

void MowerNetworkView::OnCreated() {
    controller = Object().Find<MowerController>();
    storedPositionY = Object().LocalPosition().y;
}

Network::Values MowerNetworkView::WriteStream() {
    auto& lane = *controller->Lane();
    Vec3 at = Object().LocalPosition();
    float x = (at.x - lane.StartPoint().LocalPosition().x) / lane.Length();
    // The exchange stores the new place and hands back the old one, so the difference is the step
    // since the last message.
    xDirectionNormalised = x - std::exchange(storedPositionX, x);
    yDirection = at.y - std::exchange(storedPositionY, at.y);
    auto* owner = controller->OwnerPlayer();
    return {storedPositionX, storedPositionY, xDirectionNormalised, yDirection, owner ? owner->PlayerIndex : -1};
}

void MowerNetworkView::ReadStream(const Network::Values& values, double sent) {
    // No mower is further away, and nothing is under way for longer. Physics would not bear it.
    constexpr float furthest = 2000, longest = 60;
    double way = std::abs(Network::Client::Now().SharedTime() - sent);
    // Asked this way round, a time that is not a number is refused as well, since it compares
    // false with everything.
    if (!(way <= longest)) return;
    float numbers[4];
    for (std::size_t i = 0; i < 4; ++i) {
        auto number = i < values.size() ? values[i].As<float>() : std::nullopt;
        if (!number || std::abs(*number) > furthest) return;
        numbers[i] = *number;
    }
    constexpr float parked = -500;
    // A dead one waits far below, and one that is being pushed here will be seen again.
    if (!controller->Lane() || numbers[1] < parked || controller->MowerView()->IsMoving()) return;
    networkPositionX = numbers[0], networkPositionY = numbers[1];
    xDirectionNormalised = numbers[2], yDirection = numbers[3];
    if (auto owner = values.size() > 4 ? values[4].As<int>() : std::nullopt)
        Agree(TowerDefensePlayersInfoHandler::GetRemoteLaneForPlayer(*owner), *owner);
    if (!controller->IsAlive()) return;
    // The first message, or the first after a change of lanes, is a jump. With a distance of 0
    // nothing is left to ease.
    if (std::exchange(m_firstTake, false)) {
        m_Distance = 0;
        return Object().SetLocalPosition(Target());
    }
    // Steps per message times messages a second gives a speed. At 10 messages a second, a step of
    // 0.002 that is 0.1 seconds old adds 0.002.
    float lag = float(way) * float(Network::StreamRate());
    networkPositionX += xDirectionNormalised * lag;
    networkPositionY += yDirection * lag;
    m_Distance = glm::distance(Object().LocalPosition(), Target());
}

void MowerNetworkView::Agree(const Ref<LaneController>& lane, int ownerPlayer) {
    bool same = !lane || (controller->IsAlive() && controller->Lane() == lane);
    // One message that agrees, or names a player without a lane here, starts the count again.
    _disagreements = same ? 0 : _disagreements + 1;
    if (_disagreements < MOST_DISAGREEMENTS) return;
    _disagreements = 0;
    controller->SetParent(lane->Object());
    controller->SetLane(*lane, ownerPlayer);
    m_firstTake = true;
    if (!controller->IsAlive()) controller->Revive();
}

Vec3 MowerNetworkView::Target() const {
    auto& lane = *controller->Lane();
    return {lane.StartPoint().LocalPosition().x + lane.Length() * networkPositionX, networkPositionY, float(lane.Index())};
}

void MowerNetworkView::OnFrame() {
    if (m_firstTake || !controller->IsAlive() || controller->IsMine() || controller->MowerView()->IsMoving()) return;
    // It drives on by itself, and so does the one that it follows.
    networkPositionX += controller->MovementController()->Pace() * Time::Step() / controller->Lane()->Length();
    // At this speed the measured way takes as long as the gap between two messages.
    Object().SetLocalPosition(MoveTowards(Object().LocalPosition(), Target(), m_Distance * Time::Step() * float(Network::StreamRate())));
}

REGISTER_TYPE(MowerNetworkView)

}
