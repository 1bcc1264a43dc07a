/*
 * Places the avatar at the ball and plays its part in a kick. The parent object stands on the ball
 * and faces the target, and the avatar stands beside it at a set offset. The last ball and target
 * are remembered, so the avatar can be placed when its model comes late and put back before each
 * kick. An avatar in a wheelchair also rolls to the ball.
 */
#include "avatars/look/AvatarEyesRig.h"
#include "engine/log/Log.h"
#include "engine/maths/Rotation.h"
#include "games/virav/ViravGame.h"
#include "games/virav/kick/Launcher.h"
#include "online/metrics/Metrics.h"

/// The child's own avatar, who stands at the ball and kicks it.
namespace Kelvex::Games::Virav {

void ViravGame::OnModelReturned() {
    visualiser = avatarParent->Avatar();
    if (!visualiser) return Log::Error("[ViravGame] AvatarAssetBundleLoader.Collection is null.");
    visualiser->Object().SetLocalScale(avatarLocalScale);
    avatarParent->Object().SetActive(_useAvatar);
    // Far below, until there is a ball.
    visualiser->Object().SetLocalPosition({0, -100, 0});
    // The ball may have been set up before the model came, and then the avatar takes its place
    // now.
    LoadLastConfiguration();
}

void ViravGame::SetAvatarVisible(bool value) {
    _useAvatar = value;
    avatarButtonImage->SetSprite(value ? avatarOn : avatarOff);
    avatarParent->Object().SetActive(value);
}

void ViravGame::ToggleAvatar() {
    SetAvatarVisible(!_useAvatar);
    TellOfChoice("in_game_choice");
}

void ViravGame::OriginalSetAvatarVisible(bool value) {
    // CorrectAnswerLockoutEnded left the clock paused while it showed the question about the
    // avatar.
    _countdownClock->Resume();
    SetAvatarVisible(value);
    TellOfChoice("initial_choice");
}

void ViravGame::TellOfChoice(const std::string& eventName) {
    auto payload = std::make_shared<GoalsMetricsPayload>();
    payload->avatar = _useAvatar;
    ::Common::Metrics::RecordEventAWS({{"virav_avatar", 1, eventName, payload}}, true);
}

void ViravGame::SetAvatarTrigger(const std::string& name) {
    if (visualiser) visualiser->SetTrigger(name);
}

void ViravGame::SetUpForConfiguration(SceneObject& ball, Vec3 lookAt) {
    // Remembered even when there is no avatar yet, because OnModelReturned needs them later.
    lastBall = ball;
    lastLookAt = lookAt;
    if (!visualiser) return;
    SetAvatarTrigger("Idle");
    auto& place = avatarParent->Object();
    place.SetPosition(ball.Position());
    // The target is taken at the ball's own height, so the parent turns but doesn't tilt.
    place.LookAt({lookAt.x, ball.Position().y, lookAt.z});
    auto& child = visualiser->Object();
    Animate::StopAllOf(child);
    child.SetLocalPosition(offsetRelativeToBall);
    Vec3 stands = child.Position();
    // The offset's x and z turn with the parent, but its y is used as a height in the world,
    // whatever the height of the ball.
    child.SetPosition({stands.x, offsetRelativeToBall.y, stands.z});
    child.SetLocalEuler({0, yRotationRelativeToBall, 0});
}

void ViravGame::LoadLastConfiguration() {
    if (lastBall) SetUpForConfiguration(*lastBall, lastLookAt);
}

void ViravGame::PlayKickAnimation() {
    if (!visualiser) return;
    LoadLastConfiguration();
    SetAvatarTrigger("Kick");
    if (auto chair = visualiser->WheelchairScript(); chair && chair->Object().IsActive()) RollToBall();
}

/// In a bow, since a wheelchair comes from the side.
void ViravGame::RollToBall() {
    auto& child = visualiser->Object();
    Vec3 from = child.Position(), to = avatarParent->Object().Position();
    to.y = from.y;
    // To the right of the way: for a way along +z this is +x. Rolling from (0, 0, 0) to (0, 0, 2),
    // the first point of the path is then (0.5, 0, 1).
    Vec3 right = glm::cross(Vec3(0, 1, 0), Normalise(to - from));
    visualiser->WheelchairRun();
    auto lookAhead = [&child, last = from]() mutable {
        Vec3 now = child.Position();
        // Two places that are almost the same give no direction to look in, so the last rotation
        // is kept.
        if (!AreNear(now, last)) child.SetRotation(LookRotation(now - last));
        last = now;
    };
    auto stop = [this, &child] {
        visualiser->WheelchairIdle();
        // Keeps the heading that the path ended with, and levels out any tilt.
        Animate::Rotation(child, FromEuler({0, child.Euler().y, 0}), 0.5f);
    };
    Animate::Along(child, {(from + to) / 2.0f + right / 2.0f, to}, Launcher::KICK_ANIMATION_DURATION,
                   {.easing = Easing::InQuad, .onStep = {this, lookAhead}, .onComplete = {this, stop}});
}

}
