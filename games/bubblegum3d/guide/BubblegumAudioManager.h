/*
 * Declares the component that turns events into one-shot sounds: most methods play one fixed clip,
 * while the rating sound is picked from a list by the number of stars. Some are run by listeners
 * bound in OnCreated, others are called directly, as the detonator does.
 */
#pragma once
#include "engine/sound/AudioSource.h"

namespace Kelvex::Games::Bubblegum3D {
using namespace Engine;

// Names are enough here, where only references are held; the .cpp includes the full types before
// it binds to their events.
class CandyObjectCreator;
class GumDraggingController;
class StarRatingController;

/// What is heard of gum, bombs, sweets and stars.
class BubblegumAudioManager : public Component {
public:
    void PlayGlassShatterSound() { _audioSource->PlayOneShot(GlassShatter); }
    void PlayStarShatterSound() { _audioSource->PlayOneShot(StarShatter); }
    void PlayGumBombSound() { _audioSource->PlayOneShot(BubblePop); }
    void PlayDetonationSound() { _audioSource->PlayOneShot(DetonatorPump); }
    void PlayRatingSound(int stars);

    void OnCreated() override;

private:
    Ref<AudioSource> _audioSource;
    Ref<StarRatingController> _ratingEvents;
    Ref<GumDraggingController> _gumDragEvents;
    Ref<CandyObjectCreator> _creationEvents;
    /// For one, two and three stars.
    std::vector<AssetRef<AudioClip>> Stars;
    AssetRef<AudioClip> BubblePop, DetonatorPump, GlassShatter, StarShatter;
    DESCRIBE(BubblegumAudioManager, (Component), _audioSource, _ratingEvents, _gumDragEvents, _creationEvents, Stars, BubblePop, DetonatorPump,
             GlassShatter, StarShatter)
};

}
