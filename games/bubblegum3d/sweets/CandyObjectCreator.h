#pragma once
#include <map>

#include "games/bubblegum3d/sweets/CandyGameObject.h"

namespace Kelvex::Games::Bubblegum3D {

class CandyCollector;

/// Makes sweets from their templates, one for each kind.
class CandyObjectCreator : public Component {
public:
    Event<CandyGameObject&> Create;

    CandyGameObject& InstantiateCandyObjectFromWorldUnits(const CandyObject& candy, bool makeDestructible);
    /// From pixels with y pointing down, and clockwise radians.
    CandyGameObject& InstantiateCandyObjectFromFlash(const CandyObject& candy);

    const Ref<CandyGameObject>& LeftBrokenCandyTemplate() const { return _leftBrokenCandyTemplate; }
    const Ref<CandyGameObject>& RightBrokenCandyTemplate() const { return _rightBrokenCandyTemplate; }
    const Ref<SpriteRenderer>& JaggedEndTemplate() const { return _jaggedEndTemplate; }

    void OnCreated() override;

private:
    static constexpr float PIXELS_TO_UNITS = 0.01f;
    CandyGameObject& Make(const CandyObject& candy, Vec2 at, float degrees) const;

    std::vector<Ref<CandyGameObject>> _candyObjects;
    /// The halves of a stick that was cut, and what is seen where it was.
    Ref<CandyGameObject> _leftBrokenCandyTemplate, _rightBrokenCandyTemplate;
    Ref<SpriteRenderer> _jaggedEndTemplate;
    std::map<CandyObjectEnum, Ref<CandyGameObject>> _dictionary;
    DESCRIBE(CandyObjectCreator, (Component), _candyObjects, _leftBrokenCandyTemplate, _rightBrokenCandyTemplate, _jaggedEndTemplate)
};

/// Takes sweets away.
class CandyObjectDestroyer : public Component {
public:
    /// It counts as knocked off.
    void DestroyCandy(SceneObject& candy);
    void DestroyCandyWithoutRemembering(CandyGameObject& candy) { Destroy(candy.Object()); }

    void OnCreated() override;

private:
    void ListenToCandy(CandyGameObject& candy);

    Ref<CandyObjectCreator> _candyObjectCreator;
    Ref<CandyCollector> _candyCollector;
    DESCRIBE(CandyObjectDestroyer, (Component), _candyObjectCreator, _candyCollector)
};

}
