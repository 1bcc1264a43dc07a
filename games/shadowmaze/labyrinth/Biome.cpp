/*
 * Keeps the biome manager created last in one process-wide place, and finds the set of a season in
 * it.
 */
#include "games/shadowmaze/labyrinth/Biome.h"

#include "engine/base/ProcessWide.h"

namespace Kelvex::Games::Labyrinth {

namespace {
ProcessWide<Ref<LabyrinthBiomeManager>> instance;
}

Ref<LabyrinthBiomeManager> LabyrinthBiomeManager::Instance() { return *instance; }
void LabyrinthBiomeManager::OnCreated() { *instance = this; }

// The result points into biomeSets, so it holds only as long as that list is unchanged.
const BiomeSet* LabyrinthBiomeManager::GetBiomeSet(BiomeType type) const {
    auto found = std::ranges::find(biomeSets, type, &BiomeSet::biomeType);
    return found == biomeSets.end() ? nullptr : &*found;
}

REGISTER_TYPE(BiomeSet)
REGISTER_TYPE(LabyrinthBiomeManager)
REGISTER_TYPE(LabyrinthBiomeInvoker)
REGISTER_TYPE(LabyrinthWinterInvoker)

}
