#pragma once
#include "engine/drawing/Renderer.h"
#include "engine/maths/Curve.h"
#include "engine/physics/Collider.h"
#include "framework/game/Kit.h"

namespace Kelvex::Games::ZeVuro {
using namespace Engine;

class CartObject;

/// Something to buy, under a picture drawn by chance. Once collected it flies into the trolley.
class CollectableObject : public Component {
public:
    enum class State { Idle, Collecting, Collected };
    /// In seconds.
    static constexpr float COLLECTION_DURATION = 1;
    static constexpr float COLLECTED_SCALE = 0.3f;
    /// How high it flies above the straight way into the trolley.
    static const Curve COLLECTION_CURVE;

    Ref<SpriteRenderer> _spriteRenderer;
    std::vector<AssetRef<Sprite>> Sprites;

    void Collect(const CartObject& trolley);
    State GetState() const { return _state; }

    void OnCreated() override;
    void OnFrame() override;

private:
    /// Shows where it lies; it stays behind.
    Ref<SceneObject> _spot;

    State _state = State::Idle;
    float _collectionProgress = 0;
    Vec3 _startPosition{0}, _endPosition{0};
    DESCRIBE(CollectableObject, (Component), _spriteRenderer, Sprites, _spot)
};

}
