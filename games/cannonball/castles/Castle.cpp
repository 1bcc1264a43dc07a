/*
 * Builds a castle from its data and counts its blocks until enough have gone. Construct takes the
 * blocks from the pool, places them and hands them to Initialise, which makes them report to this
 * castle. The block that reaches the target makes it report its fall once; what still stands
 * remains until CleanUp.
 */
#include "games/cannonball/castles/Castle.h"

#include "core/helpers/VectorExtensions.h"
#include "games/cannonball/castles/CastleManager.h"

namespace Kelvex::Games::CannonBall {

using GamesFramework::Utils::Vector3Extensions::Round;

void Castle::Initialise(CastleManager& manager, std::vector<Ref<CastlePart>> blocks, std::string name, float completionPercentage) {
    _manager = manager;
    _blocks = std::move(blocks);
    _castleName = std::move(name);
    _completionPercentage = completionPercentage;
    for (auto& block : _blocks) block->Initialise(*this);
    _totalBlocks = int(std::count_if(_blocks.begin(), _blocks.end(), [](auto& block) { return block->CountTowardsCompletion(); }));
    _blocksDestroyed = 0;
    // Rounded down: 7 counting blocks at 0.5 make a target of 3. Even a target of 0 needs one
    // block to go, as the fall is checked only in BlockDestroyed.
    _targetBlocks = int(std::floor(_completionPercentage * float(_totalBlocks)));
    _alive = true;
    _manager->UpdateHealth(0, _targetBlocks);
}

void Castle::BlockDestroyed(int value) {
    // Blocks that break after the fall bring no points.
    if (!_alive) return;
    _manager->BlockDestroyed(value, ++_blocksDestroyed, _targetBlocks);
    if (_blocksDestroyed < _targetBlocks) return;
    _alive = false;
    _manager->CastleDestroyed();
}

void Castle::FreedChicken() { _manager->FreedChicken(); }

void Castle::CleanUp() {
    // The next castle is built before this one is cleaned up and may have got blocks that died
    // here, so a block must still name this castle as its parent to be released.
    for (auto& block : _blocks)
        if (block && block->IsAlive() && block->ParentCastle() == this) block->Release();
}

Castle& SerialisedCastle::Construct(CastleManager& manager, SceneObject& root) const {
    auto& castle = SceneObject::Create(DisplayName, &root).Add<Castle>();
    std::vector<Ref<CastlePart>> blocks;
    for (auto& part : Parts) {
        auto& block = CastleManager::Pool().InstantiateTemplate(part.Template);
        block.Object().SetPosition(Round(root.PointToWorld(part.Position), PRECISION));
        block.Object().SetEuler(Round(root.Euler() + part.Rotation, PRECISION));
        blocks.push_back(block);
    }
    // Each has woken those that it was put down beside.
    for (auto& block : blocks) block->Rest();
    castle.Initialise(manager, std::move(blocks), DisplayName, CompletionPercentage);
    return castle;
}

REGISTER_TYPE(Castle)
REGISTER_TYPE(SerialisedCastlePart)
REGISTER_TYPE(SerialisedCastle)

}
