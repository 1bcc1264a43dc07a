/*
 * Works out how long a clip lasts: its set length, or else its tracks' latest final key.
 */
#include "engine/animation/AnimationClip.h"

namespace Engine {

float AnimationClip::Length() const {
    if (length > 0) return length;
    float last = 0;
    for (auto& track : tracks)
        if (!track.curve.IsEmpty()) last = std::max(last, track.curve.keys.back().time);
    return last;
}

REGISTER_TYPE(ClipTrack)
REGISTER_TYPE(AnimationClip)

}
