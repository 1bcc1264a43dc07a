/*
 * Sets off gums and replaces each stick they cut. A cut arrives as two sprites through
 * SpriteSplitter's Split; SplitObject builds a half from each, raises SplitCandy so that the
 * loader updates the shared list, and destroys the whole without counting it. OnNewLevel must run
 * for each tower, since it subscribes to the sticks.
 */
#include "games/bubblegum3d/sweets/CandyObjectSplitter.h"

#include "engine/physics/Body.h"
#include "engine/physics/FlatColliders.h"
#include "games/bubblegum3d/gum/GumObject.h"
#include "games/bubblegum3d/sweets/SpriteSplitter.h"

namespace Kelvex::Games::Bubblegum3D {

void CandyObjectSplitter::OnNewLevel(std::shared_ptr<const Candies> candies) {
    _currentLevelCandies = std::move(candies);
    for (auto& candy : *_currentLevelCandies) SubscribeToSplitting(*candy);
}

void CandyObjectSplitter::SubscribeToSplitting(CandyGameObject& candy) {
    if (auto splitter = candy.Object().Find<SpriteSplitter>())
        splitter->Split.Add({this, [this, whole = Ref(candy)](auto& left, auto& right) { SplitObject(*whole, left, right); }});
}

void CandyObjectSplitter::SplitCandiesWithBombs() {
    if (!_currentLevelCandies) return;
    // No cut may happen inside this loop: OnCandySplit erases from and adds to this same vector.
    for (auto& candy : *_currentLevelCandies)
        if (candy) DetonateGumBomb(*candy);
}

void CandyObjectSplitter::DetonateGumBomb(const CandyGameObject& candy) {
    if (auto gum = candy.Object().FindBelow<GumObject>(); gum && !gum->HasExploded()) gum->BlowUp();
}

void CandyObjectSplitter::SplitObject(CandyGameObject& whole, const AssetRef<Sprite>& left, const AssetRef<Sprite>& right) {
    auto leftHalf = CreateFromSprite(left, _candyObjectCreator->LeftBrokenCandyTemplate(), whole, End::Left);
    auto rightHalf = CreateFromSprite(right, _candyObjectCreator->RightBrokenCandyTemplate(), whole, End::Right);
    // Comes before the destruction, because listeners still use the whole, and before the loop
    // below, so that the new halves are woken too.
    SplitCandy(whole, leftHalf, rightHalf);
    _candyObjectDestroyer->DestroyCandyWithoutRemembering(whole);
    // A tower that has never moved does not notice that something is gone from below it.
    for (auto& candy : *_currentLevelCandies)
        if (candy) candy->Object().Find<FlatBody>()->Wake();
}

Ref<CandyGameObject> CandyObjectSplitter::CreateFromSprite(const AssetRef<Sprite>& sprite, const Ref<CandyGameObject>& original, const CandyGameObject& whole,
                                                           End end) const {
    if (!sprite) return {};
    auto& stick = whole.Object();
    Vec2 size = stick.Find<SpriteRenderer>()->Extent();
    Vec3 outwards = stick.Right() * float(end);
    // The half's origin lies on the outer end of the stick, not in the half's own middle.
    auto& half = Copy(original, stick.Position() + outwards * (size.x / 2), stick.Rotation(), stick.Parent().Get());

    auto picture = half.Object().Find<SpriteRenderer>();
    picture->sprite = sprite;
    picture->height = size.y;
    // Read after the sprite and the height are set, as the box and the mass follow from it.
    Vec2 halfSize = picture->Extent();
    auto box = half.Object().Find<FlatBox>();
    box->SetSize(halfSize);
    // Moves the box back towards the cut. On a stick 4 long around x = 0, a left half of 1.9
    // starts at -2, and its box is centred 0.95 further in, reaching to -0.1.
    box->SetCentre({halfSize.x * float(end) * -0.5f, 0});
    // As dense as the whole.
    half.Object().Find<FlatBody>()->mass = stick.Find<FlatBody>()->mass * halfSize.x / size.x;

    auto& ragged = Copy(_candyObjectCreator->JaggedEndTemplate(), &half.Object());
    // Sits at the cut. For a left half of 1.9 and a ragged end 0.1 wide, x is 1.9 + 0.05 - 0.003 =
    // 1.947.
    ragged.Object().SetLocalPosition({-float(end) * (halfSize.x + ragged.Extent().x / 2 - STICKING_DISTANCE), 0, 0});
    ragged.Object().SetLocalEuler({0, 0, end == End::Left ? 0 : 180});
    return half;
}

REGISTER_TYPE(CandyObjectSplitter)

}
