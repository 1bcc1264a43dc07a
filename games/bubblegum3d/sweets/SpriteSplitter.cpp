/*
 * Cuts a sprite in two at a share of its width and passes both parts on through Split, leaving the
 * original unchanged.
 */
#include "games/bubblegum3d/sweets/SpriteSplitter.h"

#include "core/text/SafeString.h"
#include "engine/log/Log.h"

namespace Kelvex::Games::Bubblegum3D {

void SpriteSplitter::CutAtNormalizedLength(float at) {
    // Written as a negation so that NaN is refused too.
    if (!(at >= 0 && at <= 1))
        return Log::Warning(::Utils::SafeString::Format("CutAtNormalizedLength takes a value between 0 and 1, but received {0}", at));
    auto picture = Object().Find<SpriteRenderer>();
    // What each side loses at the cut, as a share of the width. If it is 0.02, a cut at 0.5 leaves
    // 0 to 0.48 and 0.52 to 1.
    float lost = PIXELS_TO_DESTROY / 100.0f / picture->Extent().x / 2;
    Split(CreateSprite(*picture->sprite, 0, at - lost, _centerLeftPivot), CreateSprite(*picture->sprite, at + lost, 1, _centerRightPivot));
}

AssetRef<Sprite> SpriteSplitter::CreateSprite(const Sprite& whole, float from, float to, Vec2 pivot) const {
    // No sprite here means no half in CreateFromSprite.
    if (to - from < MINIMUM_VISIBLE_PERCENTAGE) return nullptr;
    auto part = std::make_shared<Sprite>(whole);
    part->area.x += whole.area.width * from;
    part->area.width *= to - from;
    part->pivot = pivot;
    // The copied outline would still have the shape of the whole.
    part->outline.clear();
    return part;
}

REGISTER_TYPE(SpriteSplitter)

}
