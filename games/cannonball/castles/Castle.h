#pragma once
#include "games/cannonball/castles/CastlePart.h"

namespace Kelvex::Games::CannonBall {
using namespace Engine;

class CastleManager;

/// A castle that stands, or has fallen. Its blocks stand by themselves.
class Castle : public Component {
public:
    void Initialise(CastleManager& manager, std::vector<Ref<CastlePart>> blocks, std::string name, float completionPercentage);
    void BlockDestroyed(int value);
    void FreedChicken();
    /// What is left of it goes back to the pool.
    void CleanUp();

    const std::string& CastleName() const { return _castleName; }
    float CompletionPercentage() const { return _completionPercentage; }
    /// How far its blocks may get, in metres.
    float MaximumBlockRange() const { return _maximumBlockRange; }

private:
    int _totalBlocks = 0, _targetBlocks = 0, _blocksDestroyed = 0;
    Ref<CastleManager> _manager;
    bool _alive = false;
    std::vector<Ref<CastlePart>> _blocks;
    std::string _castleName;
    float _maximumBlockRange = 10, _completionPercentage = 0.5f;
    DESCRIBE(Castle, (Component), _maximumBlockRange)
};

struct SerialisedCastlePart {
    Ref<CastlePart> Template;
    /// As the place of the castle sees it; the turn is added to that of the place.
    Vec3 Position{0}, Rotation{0};
    DESCRIBE(SerialisedCastlePart, (), Template, Position, Rotation)
};

/// How a castle is built.
class SerialisedCastle : public DataAsset {
public:
    Castle& Construct(CastleManager& manager, SceneObject& root) const;

private:
    /// Places are exact to so many parts of a metre.
    static constexpr float PRECISION = 1000;

    /// Which part of the blocks has to go.
    float CompletionPercentage = 0.5f;
    std::string DisplayName;
    std::vector<SerialisedCastlePart> Parts;
    DESCRIBE(SerialisedCastle, (), CompletionPercentage, DisplayName, Parts)
};

}
