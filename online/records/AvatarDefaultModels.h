#pragma once
#include <optional>
#include <vector>

#include "online/records/AvatarRecords.h"

namespace Kelvex::Avatar3D {

/// A look, with the name that designers call it by.
struct AvatarJSONPreset {
    std::string name;
    AvatarModel json;
    DESCRIBE(AvatarJSONPreset, (), name, json)
};

/// The looks of learners who have not chosen one yet, and of computer opponents.
class AvatarDefaultModels : public Engine::DataAsset {
public:
    std::vector<AvatarJSONPreset> avatarJSONPresets;

    /// One of them: always the same for a seed, by chance without one. None, with a log line, when there are none.
    static std::optional<AvatarModel> ReturnRandomAvatarModelPreset(std::optional<int> seed = {});
    /// Which one that is.
    int GetTempIndex(std::optional<int> seed) const;
    DESCRIBE(AvatarDefaultModels, (), avatarJSONPresets)
};

/// The looks that ship with the app, before anything has been fetched.
namespace AvatarResources {
constexpr const char* AvatarDefaultModelsPath = "Avatar Default Models";
/// None, with a warning, when they are missing.
Engine::AssetRef<AvatarDefaultModels> ReturnDefaultModels();
}

}
