/*
 * Turns contact with slices into points, growth and, in the end, a win. A bite plays its effects,
 * hands the slice back to be removed and adds its points; OnFrame then lets the body grow towards
 * the size for that score. The character does the animations and movement, and is told here of
 * bites, speed, excitement and the burst.
 */
#include "games/cakestack3d/monster/CakeMonster.h"

#include "core/helpers/TransformExtensions.h"
#include "engine/animation/Animate.h"
#include "engine/maths/Colours.h"
#include "engine/maths/Vectors.h"
#include "engine/random/Random.h"
#include "engine/time/Time.h"
#include "games/cakestack3d/CakeStack3DGame.h"
#include "games/cakestack3d/cake/CakeSlice.h"

namespace Kelvex::Games::CakeStack3D {

void CakeMonster::OnCreated() {
    _character = Object().Find<CakeMonsterCharacter>();
    _audioSource = Object().Find<AudioSource>();
}

void CakeMonster::OnStarted() {
    // Comes before the layer is set for the whole tree, so that the armature's parts get it too.
    _character->CreateArmature();
    Object().SetLocalScale(_startScale);
    Object().SetLayerOfTree(Layers::Use(FOREGROUND_MONSTER_LAYER));
    auto torso = GamesFramework::Utils::TransformExtensions::FindDeepChild(Object(), "torso");
    torso->Find<SpriteRenderer>()->colour = FromHsv({.hue = Random::Float(), .saturation = Random::Float(0.75f, 1), .value = Random::Float()});
}

void CakeMonster::OnFrame() {
    // Growth stops with the burst, or it would undo the scale that the character gives to what is
    // left.
    if (_exploding) return;
    // From a start scale of 1, a score of 10 leads to 1.522 in width and 1.174 in height.
    Vec3 target = Vec3(Vec2(_startScale + GROWTH_STEP * float(_score)), 1), now = Object().LocalScale();
    if (now != target) Object().SetLocalScale(MoveTowards(now, target, _growthRate * Time::Step()));
}

void CakeMonster::OnContactBegin(Contact& contact) {
    if (_exploding) return;
    if (auto slice = contact.other->Object().Find<CakeSlice>()) EatSlice(*slice);
}

void CakeMonster::EatSlice(CakeSlice& slice) {
    _audioSource->PlayOneShot(_eatSound);
    _sliceConsumptionEffect->PlayAndFollowFrom(slice.Position(), slice.MainColour, *_mouthTarget, _sliceConsumptionHomingSpeed);
    // Before the points are added: if they are the last ones needed, Explode finds the monster
    // eating and waits for the end of the bite.
    _character->Eat();
    ResetExcitement();
    slice.Eat();
    IncrementScore(slice.PointValue);
}

void CakeMonster::IncrementScore(int points) {
    // After the end slices are still eaten, but bring no points.
    if (_game->IsOver()) return;
    _score += points;
    if (_score >= _maximumScore) return KillMonster();
    // With 12 of 25 points and 0.5, it is 1 - 0.48 * 0.5 = 0.76.
    _character->SetSpeedMultiplier(1 - float(_score) / float(_maximumScore) * _minimumSpeedMultiplier);
}

void CakeMonster::KillMonster() {
    _exploding = true;
    Animate::Call(*this, _explosionOffset, {this, &CakeMonster::PlayExplosionSound});
    _character->Explode();
    _game->WinGame();
}

void CakeMonster::PlayExplosionSound() { _audioSource->PlayOneShot(_explosionSound); }

// Excitement

void CakeMonster::Excite(int level) {
    // Tells the character only of a change, since each call may start its animation again.
    if (std::exchange(_excitementLevel, level) != level) _character->SetExcitementLevel(level);
}

void CakeMonster::EnterGrabMode() {
    _minimumExcitementLevel = EXCITED_MODERATELY;
    Excite(EXCITED_MODERATELY);
}
void CakeMonster::MakeVeryExcited() { Excite(EXCITED_VERY); }
// Falls back to the minimum, which is moderate in grab mode. ExitGrabMode lowers only that
// minimum, so the level itself follows with the next reset.
void CakeMonster::ResetExcitement() { Excite(_minimumExcitementLevel); }

REGISTER_TYPE(CakeMonster)

}
