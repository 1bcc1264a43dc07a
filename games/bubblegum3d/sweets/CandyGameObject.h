#pragma once
#include "engine/drawing/Renderer.h"
#include "engine/events/Event.h"
#include "engine/input/PointerHooks.h"
#include "games/bubblegum3d/levels/LevelList.h"

namespace Kelvex::Games::Bubblegum3D {

/// A sweet of a tower.
class CandyGameObject : public Component {
public:
    CandyObjectEnum CandyEnum = CandyObjectEnum::LargeStripedCandy;
    /// Whether it is one that a child is asked to knock off. Blocks and bombs are not.
    bool IsDestructible() const;
    DESCRIBE(CandyGameObject, (Component), CandyEnum)
};
using Candies = std::vector<Ref<CandyGameObject>>;

/// One that looks different each time.
class RandomColorCandyGameObject : public CandyGameObject {
public:
    void OnCreated() override;

private:
    std::vector<AssetRef<Sprite>> SpriteList;
    DESCRIBE(RandomColorCandyGameObject, (CandyGameObject), SpriteList)
};

/// A stick that gum holds on.
class StripedCandy : public RandomColorCandyGameObject {
    DESCRIBE(StripedCandy, (RandomColorCandyGameObject))
};

/// Lets those who make levels take a sweet away by pressing it.
class DestructibleOnClick : public Component, public IPointerDown {
public:
    Event<SceneObject&> Destroy;
    void OnPointerDown(PointerEvent& event) override {
        if (event.IsPrimary()) Destroy(Object());
    }
    DESCRIBE(DestructibleOnClick, (Component))
};

}
