/*
 * Lets a cactus answer a hit, wraps clouds between two margins and tilts the camera during
 * questions; each component works on its own.
 */
#include "games/davideduru/scenery/Scenery.h"

namespace Kelvex::Games::DavidEduru {

void CactusAnimation::OnContactBegin(Contact&) {
    animator->SetTrigger("Hit");
    gameManager->AddCactusHit();
    audioSource->Play();
}

void CloudMovement::OnFrame() {
    Vec3 position = Object().Position();
    position.x += speed * Time::Step();
    float left = marginLeft->Position().x, right = marginRight->Position().x;
    // With margins at -10 and 10, a cloud that gets to 10.1 goes on from -10; the overshoot is
    // dropped.
    if (position.x > right)
        position.x = left;
    else if (position.x < left)
        position.x = right;
    Object().SetPosition(position);
}

void QuestionTilt::OnFrame() {
    constexpr float smoothTime = 0.2f;
    // _speed carries over from frame to frame, so it has to stay a field.
    _angle = Follow(_angle, game->IsQuestionTime() ? lower : 0, _speed, smoothTime, Time::RealStep());
    Object().SetLocalEuler({_angle, 0, 0});
}

REGISTER_TYPE(CactusAnimation)
REGISTER_TYPE(CloudMovement)
REGISTER_TYPE(QuestionTilt)

}
