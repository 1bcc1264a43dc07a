#pragma once
#include <optional>
#include <vector>

#include "online/records/AvatarRecords.h"

namespace Kelvex::Avatar3D {

/// The looks of learners who have not chosen one yet, and of computer opponents.
class AvatarDefaultModels : public Engine::DataAsset {
public:
    std::vector<AvatarModel> presets;

    /// One of them: always the same for a seed, by chance without one. None, with a log line, when there are none.
    static std::optional<AvatarModel> ReturnRandomAvatarModelPreset(std::optional<int> seed = {});
    DESCRIBE(AvatarDefaultModels, (), presets)
};

}
