#pragma once
#include "engine/drawing/Sprite.h"
#include "engine/object/SceneObject.h"
#include "engine/sound/AudioClip.h"

namespace Kelvex::Games::VazuRudode {
using namespace Engine;

/// Something to put on a cake.
class ToppingData : public DataAsset {
public:
    /// By which its look is found.
    const std::string& Name() const { return _name; }
    const AssetRef<Sprite>& Icon() const { return _icon; }
    /// What hangs from the finger, and what then lies on everybody's cake.
    const Ref<SceneObject>& BaseTemplate() const { return _baseTemplate; }
    const Ref<SceneObject>& Template() const { return _template; }
    /// It paints the tier that it lands on, instead of lying there.
    bool IsColouring() const { return _isColouring; }
    Engine::Colour Color() const { return _color; }
    Vec3 GetColorAsVector() const { return {_color.r, _color.g, _color.b}; }
    const AssetRef<AudioClip>& PlacementSFX() const { return _placementSFX; }

private:
    std::string _name;
    AssetRef<Sprite> _icon;
    Ref<SceneObject> _baseTemplate, _template;
    bool _isColouring = false;
    Colour _color{0, 1, 0, 1};
    AssetRef<AudioClip> _placementSFX;
    DESCRIBE(ToppingData, (), _name, _icon, _baseTemplate, _template, _isColouring, _color, _placementSFX)
};

}
