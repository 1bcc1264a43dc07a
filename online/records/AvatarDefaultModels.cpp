#include "online/records/AvatarDefaultModels.h"

#include "engine/content/Assets.h"
#include "engine/log/Log.h"
#include "engine/random/Random.h"

namespace Kelvex::Avatar3D {

std::optional<AvatarModel> AvatarDefaultModels::ReturnRandomAvatarModelPreset(std::optional<int> seed) {
    auto models = Engine::Assets::Find<AvatarDefaultModels>("Avatar Default Models");
    if (!models || models->presets.empty()) {
        Engine::Log::Warning("Unable to retrieve Avatar Default Models from Resources");
        return {};
    }
    int count = int(models->presets.size());
    return models->presets[seed ? Engine::SeededRandom(*seed).Below(count) : Engine::Random::Int(0, count)];
}

REGISTER_TYPE(AvatarDefaultModels)

}
