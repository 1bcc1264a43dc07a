#pragma once
#include "engine/maths/Curve.h"
#include "engine/physics/Joints.h"
#include "games/junkpile/demolition/TowerDemolitionController.h"

namespace Kelvex::Games::Junkpile {

/// A ball that swings down on a chain.
class DemoBallObject : public PileDestroyer {
public:
    void DestroyPile(float pileHeight) override;

private:
    static constexpr float HEIGHT_TARGET = 0.4f;
    Ref<FlatBody> BallTemplate, LinkTemplate;
    float ChainLength = 12;
    std::vector<Ref<FlatBody>> _links;
    DESCRIBE(DemoBallObject, (PileDestroyer), BallTemplate, LinkTemplate, ChainLength)
};

/// An arm that sweeps in from the right.
class HandOfGodObject : public PileDestroyer {
public:
    void DestroyPile(float pileHeight) override;
    void OnFrame() override;

private:
    static constexpr float MOVE_DURATION = 2, BOUNCE_DURATION = 3;
    Ref<FlatBody> _body;
    float _progress = BOUNCE_DURATION;
    Vec2 _startPosition{0}, _endPosition{0};
    /// The extra push.
    Curve _movementCurve{{{0, 0}, {0.5f, 1}, {1, 0}}};
    DESCRIBE(HandOfGodObject, (PileDestroyer))
};

/// A rabbit that somebody throws.
class KillerRabbitObject : public PileDestroyer {
public:
    void DestroyPile(float pileHeight) override;
    DESCRIBE(KillerRabbitObject, (PileDestroyer))
};

/// A weight that drops from high above.
class TonWeightObject : public PileDestroyer {
public:
    void DestroyPile(float pileHeight) override;
    DESCRIBE(TonWeightObject, (PileDestroyer))
};

}
