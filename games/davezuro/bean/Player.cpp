/*
 * Contacts drive the bean: a landing on a leaf throws it up again or, once the game wants it to
 * wait, holds it there until onPlayerContinued lets it go. Gems that it touches are harvested on
 * the way. Late in the frame its vertical speed decides how the mesh is stretched and when a
 * somersault begins.
 */
#include "games/davezuro/bean/Player.h"

#include "core/log/EditorDebug.h"
#include "engine/maths/Vectors.h"
#include "engine/physics/Collider.h"
#include "engine/random/Random.h"
#include "engine/time/Time.h"
#include "framework/kit/objects/Harvest.h"
#include "games/davezuro/BounceGameConstants.h"
#include "games/davezuro/BounceGameEvents.h"
#include "games/davezuro/BounceGameSingleton.h"
#include "games/davezuro/stalk/Platform.h"

namespace Kelvex::Games::DaveZuro {

void Player::Subscribe() { BounceGameEvents::Instance()->onPlayerContinued.Add({this, &Player::ResumeMoving}); }

void Player::Refresh() {
    _hasStoppedMoving = false;
    Object().SetPosition(_originalPosition);
    rb->SetVelocity(Vec3(0));
    Object().SetActive(true);
    // The first Refresh is no respawn; announced as one, it would move BounceTreesDisplay on to
    // the second picture before the first stalk is climbed.
    if (!std::exchange(_isInitialSpawn, false)) BounceGameEvents::Instance()->onPlayerRespawned();
}

void Player::ResumeMoving() {
    rb->kind = BodyKind::Free;
    _hasStoppedMoving = false;
}

void Player::OnTriggerBegin(Contact& contact) {
    auto& game = *BounceGameSingleton::Instance();
    auto& met = contact.other->Object();
    // Harvested() keeps a gem that is touched again from counting twice.
    if (auto gem = met.FindInParents<Common::HarvestableObject>(); gem && !gem->Harvested()) {
        BounceGameEvents::Instance()->onCollectibleObtained(game.Config().collectiblesMultiplier);
        gem->Harvest();
    }
    // A bean whose middle is below the leaf comes from beneath and isn't stopped or thrown.
    if (met.Tag() != BounceGameConstants::Layers::PLATFORM || Object().Position().y < met.Position().y) return;
    auto& leaf = *met.FindInParents<Platform>();
    if (game.ShouldStopMoving()) StopMoving(leaf);
    else if (!IsRising()) Bounce(leaf);
    // On its way up it passes through.
    else ::Common::EditorDebug::Log("Not processing bounce because rb.velocity.y was " + std::to_string(rb->Velocity().y));
}

void Player::Bounce(Platform& leaf) {
    auto difficulty = BounceGameSingleton::Instance()->Difficulty();
    bool isFlung = leaf.Type() == LeafType::Bouncy;
    // A chance of 0 is caught first, so no number is drawn for it.
    _shouldBackFlipThisJump = backFlipChance != 0 && isFlung && Random::Int(0, backFlipChance) == 0;
    leaf.ProcessBounce(Object().Position() - Vec3(0, playerHeight, 0));
    // The speed is set, not added, so a jump is as strong after a long fall as after a short one.
    rb->SetVelocity({0, isFlung ? difficulty->bouncePadJumpForce : difficulty->jumpForce, 0});
    BounceGameEvents::Instance()->onPlayerJumped(Object().Position());
}

void Player::StopMoving(Platform& leaf) {
    // Further contacts while it waits are ignored, so onPlayerStopped is raised once for a stop.
    if (std::exchange(_hasStoppedMoving, true)) return;
    rb->kind = BodyKind::Standing;
    auto place = leaf.StopTf()->Position();
    Object().SetPosition({Object().Position().x, place.y, place.z});
    BounceGameEvents::Instance()->onPlayerStopped(*this, leaf);
}

void Player::OnLateFrame() {
    Stretch();
    if (!_shouldBackFlipThisJump || rb->Velocity().y > backFlipVelocityMin) return;
    _shouldBackFlipThisJump = false;
    animator->Play(BounceGameConstants::Animations::PLAYER_BACK_FLIP);
    BounceGameSingleton::Instance()->PlaySound(BounceGameConstants::Sounds::PLAYER_BACK_FLIP);
}

void Player::Stretch() {
    // Rising at 2 gives 0.08: 1.08 tall and 0.92 wide. From 3 on the limit of 0.12 holds. Falling
    // makes it negative, so the bean gets short and wide.
    float stretch = std::clamp(rb->Velocity().y * meshStretchEffect, -meshStretchEffectLimit, meshStretchEffectLimit);
    mesh->SetLocalScale(MoveTowards(mesh->LocalScale(), {1 - stretch, 1 + stretch, 1 - stretch}, meshStretchEffectSpeed * Time::Step()));
}

REGISTER_TYPE(Player)

}
