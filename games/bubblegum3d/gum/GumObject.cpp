/*
 * Shows the gum's states through its animator and, when it blows up, cuts the stick it is a child
 * of. BlowUp triggers the animation and starts a routine that is given
 * SplitParentAndSendParticleEvent, which cuts the parent where the gum sits, raises Explode and
 * destroys the gum.
 */
#include "games/bubblegum3d/gum/GumObject.h"

#include "avatars/look/BodypartAnimation.h"
#include "engine/drawing/Renderer.h"
#include "games/bubblegum3d/sweets/SpriteSplitter.h"

namespace Kelvex::Games::Bubblegum3D {

void GumObject::GoToAnimatorState(int state) {
    static const int dragState = Animator::Id("DragState");
    if (_animator) _animator->SetNumber(dragState, float(state));
}

void GumObject::BlowUp() {
    static const int explode = Animator::Id("Explode");
    if (!_animator) return;
    _animator->SetTrigger(explode);
    StartRoutine(*this, GamesFramework::Characters::AnimationUtil::RunDuringAnimationAtTime({this, &GumObject::SplitParentAndSendParticleEvent}, _animator,
                                                                         GUM_EXPLODE_ANIMATION_NAME, 1));
    // Set without waiting for the cut, so DetonateGumBomb passes over a gum that is already going
    // off.
    _hasExploded = true;
}

void GumObject::SplitParentAndSendParticleEvent() {
    if (_bits) Copy(*_bits, Object().Position(), Quat(1, 0, 0, 0));
    Object().Parent()->Find<SpriteSplitter>()->CutAtNormalizedLength(PercentageLocationInParent());
    Explode();
    Destroy();
}

float GumObject::PercentageLocationInParent() const {
    float width = Object().Parent()->Find<SpriteRenderer>()->Extent().x;
    // With a width of 4, a local x of 1 gives 0.75. The clamp keeps a gum that hangs over the end
    // within what CutAtNormalizedLength accepts.
    return std::clamp(0.5f + Object().LocalPosition().x / width, 0.0f, 1.0f);
}

REGISTER_TYPE(GumObject)

}
