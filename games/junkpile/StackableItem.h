#pragma once
#include "engine/animation/FlatFigure.h"
#include "engine/sound/AudioClip.h"

namespace Kelvex::Games::Junkpile {

/// Which flat figure stands for a thing that can come to life.
struct ItemArmatureRef {
    std::string ArmatureName;
    Engine::AssetRef<Engine::FlatFigures> AnimationDataName;
};

}

/// What a thing of the pile is worth, how it looks when it can come to life, and how it sounds then.
class StackableItem : public Engine::Component {
public:
    enum class Theme { Junk, Beach, NightOut, Food };
    BOOST_DESCRIBE_NESTED_ENUM(Theme, Junk, Beach, NightOut, Food)

    int Score() const { return _score; }
    const Engine::AssetRef<Engine::AudioClip>& SoundEffect() const { return _soundEffect; }
    /// None for a thing that always lies still.
    std::optional<Kelvex::Games::Junkpile::ItemArmatureRef> GetArmatureRef() const;

private:
    int _score = 1;
    std::string _armatureRefName;
    Engine::AssetRef<Engine::AudioClip> _soundEffect;
    Theme _theme = Theme::Junk;
    Engine::AssetRef<Engine::FlatFigures> _animationData;
    DESCRIBE(StackableItem, (Engine::Component), _score, _armatureRefName, _soundEffect, _theme, _animationData)
};
