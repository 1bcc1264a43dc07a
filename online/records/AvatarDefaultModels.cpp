/*
 * Picks a ready-made avatar look from the presets asset, by seed or by chance. The static entry
 * point finds the asset, checks that it has presets, and only then asks it for an index; a missing
 * asset or an empty list gives no model.
 */
#include "online/records/AvatarDefaultModels.h"

#include "engine/content/Assets.h"
#include "engine/log/Log.h"
#include "engine/object/World.h"
#include "engine/random/Random.h"
#include "engine/random/StringHash.h"
#include "online/records/IGameSession.h"

namespace Kelvex::Avatar3D {

namespace {

/// Computer opponents have seeds below 0: they look alike to all who play together, and otherwise in the next game.
std::int32_t SeedInThisGame(std::int32_t seed) {
    auto session = seed < 0 ? Engine::World::Now().Find<GamesFramework::IGameSession>() : nullptr;
    if (!session) return seed;
    // Unsigned arithmetic wraps where signed overflow would be undefined. With a token hash of
    // 100, seed -3 gives 0 - (100 + 9), which is -109.
    auto square = std::uint32_t(seed) * std::uint32_t(seed);
    return std::int32_t(0 - (std::uint32_t(Engine::StringHash(session->GameToken())) + square));
}

}

Engine::AssetRef<AvatarDefaultModels> AvatarResources::ReturnDefaultModels() {
    auto models = Engine::Assets::Find<AvatarDefaultModels>(AvatarDefaultModelsPath);
    if (!models) Engine::Log::Warning("Unable to retrieve Avatar Default Models from Resources");
    return models;
}

std::optional<AvatarModel> AvatarDefaultModels::ReturnRandomAvatarModelPreset(std::optional<int> seed) {
    auto models = AvatarResources::ReturnDefaultModels();
    if (!models) return {};
    if (!models->avatarJSONPresets.empty()) return models->avatarJSONPresets[std::size_t(models->GetTempIndex(seed))].json;
    Engine::Log::Warning("AvatarDefaultModels is unable to return random avatar model: no avatarJSONPresets have been provided");
    return {};
}

// Needs at least one preset, which ReturnRandomAvatarModelPreset checks first, since the result is
// used as an index.
int AvatarDefaultModels::GetTempIndex(std::optional<int> seed) const {
    int count = int(avatarJSONPresets.size());
    return seed ? Engine::SeededRandom(SeedInThisGame(*seed)).Below(count) : Engine::Random::Int(0, count);
}

REGISTER_TYPE(AvatarJSONPreset)
REGISTER_TYPE(AvatarDefaultModels)

}
