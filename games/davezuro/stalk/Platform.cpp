/*
 * Runs one leaf of the stalk, from its look to its answer to each bounce. A fragile leaf goes
 * through a cycle: Break hides it and sets a timer, GrowBack shows it again and lets it grow, and
 * _growingBack is true from the first step to the last.
 */
#include "games/davezuro/stalk/Platform.h"

#include "engine/animation/Animate.h"
#include "games/davezuro/BounceGameConstants.h"
#include "games/davezuro/BounceGameSingleton.h"

namespace Kelvex::Games::DaveZuro {

namespace Sounds = BounceGameConstants::Sounds;

void Platform::Initialise(bool hasCollectible, const LeafConfig* look, float scale) {
    collectibleHolder->SetActive(hasCollectible);
    if (look) {
        _type = look->type;
        leafPulseImage->colour = look->pulseCol;
        leafMeshRenderer->mesh = look->mesh;
        if (look->mat) leafMeshRenderer->materials = {look->mat};
    }
    // Multiplies the scale a part already has, so a second call with a scale other than 1 widens
    // it further.
    for (auto& part : platformScalables) part->SetLocalScale(part->LocalScale() * Vec3(scale, 1, scale));
}

void Platform::ProcessBounce(Vec3 contactPoint) {
    bounceAnim->SetTrigger("Bounce");
    leafPulseAnimator->SetTrigger("Play");
    if (_type == LeafType::Bouncy) BounceGameSingleton::Instance()->PlaySound(Sounds::BOUNCE_PAD);
    bounceParticles->Object().SetPosition(contactPoint);
    bounceParticles->Restart();
    // While it grows the leaf can be landed on, but a break then would store the half-grown scale
    // as the whole one.
    if (_type == LeafType::Fragile && !_growingBack) Break();
}

void Platform::Break() {
    _growingBack = true;
    leafAndColliderParent->SetActive(false);
    BounceGameSingleton::Instance()->PlaySound(Sounds::LEAF_BREAK);
    fragileLeafParticles->Restart();
    _wholeScale = leafAndColliderParent->LocalScale();
    // Growth starts from nothing, so the whole scale has to be stored first. The leaf is whole
    // again 5 + 0.5 seconds after it broke.
    leafAndColliderParent->SetLocalScale(0);
    Animate::Call(*this, REMAIN_BROKEN_TIME, {this, &Platform::GrowBack});
}

void Platform::GrowBack() {
    leafAndColliderParent->SetActive(true);
    BounceGameSingleton::Instance()->PlaySound(Sounds::LEAF_GROW);
    Animate::Scale(*leafAndColliderParent, _wholeScale, GROW_BACK_DURATION, {.onComplete = {this, [this] { _growingBack = false; }}});
}

REGISTER_TYPE(LeafConfig)
REGISTER_TYPE(Platform)

}
