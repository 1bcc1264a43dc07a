#pragma once
#include "engine/describe/Type.h"
#include "engine/sound/AudioClip.h"

/// What a thing of the pile is worth, and how it sounds when it comes to life.
class StackableItem : public Engine::Component {
public:
    int Score() const { return _score; }
    const Engine::AssetRef<Engine::AudioClip>& SoundEffect() const { return _soundEffect; }

private:
    int _score = 1;
    Engine::AssetRef<Engine::AudioClip> _soundEffect;
    DESCRIBE(StackableItem, (Engine::Component), _score, _soundEffect)
};
