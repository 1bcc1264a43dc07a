/*
 * Builds one table that leads from a picture's plain path to the path it is stored under, and
 * answers lookups from it. The table is made out of the constant pairs below when it is first
 * asked for, and later calls share it unchanged. A lookup reports its result by calling one of two
 * functions, so there is nothing to set up first.
 */
#include "avatars/flat/AvatarAssetsManifest.h"

#include "engine/log/Log.h"

namespace Kelvex::GamesFramework::Characters {

namespace {
/// Each picture and its mark. The pictures themselves are made in content/characters/Heads.yaml.
constexpr std::pair<const char*, const char*> marks[] = {
    {"head_shape/bald/1/1/1A", "a5761dbb8aaf"},
    {"head_shape/bald/1/1/1B", "07b090d3ae90"},
    {"head_shape/bald/1/1/1C", "7e7617e3b5ec"},
    {"head_shape/bald/1/1/1D", "d024fe2e6eb1"},
    {"head_shape/bald/1/1/1E", "3c64c629bb4b"},
    {"head_shape/bald/1/1/1F", "629397271716"},
    {"head_shape/bald/1/1/1G", "4158b225ccbb"},
    {"head_shape/bald/1/1/1H", "c7ad61f93237"},
    {"head_shape/bald/1/11/11A", "b8baf01054fb"},
    {"head_shape/bald/1/11/11B", "f35fc34d1995"},
    {"head_shape/bald/1/11/11C", "de8532f44f12"},
    {"head_shape/bald/1/11/11D", "e9a9b2c5f33e"},
    {"head_shape/bald/1/11/11E", "78c1ff0c6cba"},
    {"head_shape/bald/1/11/11F", "eb26f6ff16b2"},
    {"head_shape/bald/1/11/11G", "80458294a6d9"},
    {"head_shape/bald/1/11/11H", "f861211feed8"},
    {"head_shape/bald/1/13/13A", "c9ebcc18af17"},
    {"head_shape/bald/1/13/13B", "1e803fbce85f"},
    {"head_shape/bald/1/13/13C", "06f911c61742"},
    {"head_shape/bald/1/13/13D", "13961c0f1a26"},
    {"head_shape/bald/1/13/13E", "ec01fee482fb"},
    {"head_shape/bald/1/13/13F", "4a7667c99da8"},
    {"head_shape/bald/1/13/13G", "6eabaf6e4d61"},
    {"head_shape/bald/1/13/13H", "da8c341f53d1"},
    {"head_expressions/1/1/1_hap", "2758aeb3ab30"},
    {"head_expressions/1/11/11_hap", "d6257db4779a"},
    {"head_expressions/1/13/13_hap", "9062928a707f"},
    {"hair/1/1_b_l", "37c68e65a7ac"},
    {"hair/1/1_b_c", "52bd3d58a6aa"},
    {"hair/1/1_f_l", "222d549a0cb1"},
    {"hair/1/1_f_c", "92fbafccdf2c"},
    {"hair/1/2_b_l", "1121c5dc9e64"},
    {"hair/1/2_b_c", "42d82fcf5b22"},
    {"hair/1/2_f_l", "c76e7679c8c1"},
    {"hair/1/2_f_c", "8078fcd65ce7"},
    {"hair/1/3_b_l", "77dfa8fb9e47"},
    {"hair/1/3_b_c", "bff8d841b0e6"},
    {"hair/1/3_f_l", "d99318be87ed"},
    {"hair/1/3_f_c", "87b63ed9123c"},
    {"hair/1/4_b_l", "f287b2cfefb9"},
    {"hair/1/4_b_c", "eae7a833e169"},
    {"hair/1/4_f_l", "8d73b5acf336"},
    {"hair/1/4_f_c", "68cc76b46917"},
    {"hair/1/5_b_l", "79dff5540520"},
    {"hair/1/5_b_c", "f67f9c59e41b"},
    {"hair/1/5_f_l", "40f1838f462b"},
    {"hair/1/5_f_c", "48062de6aeb5"},
    {"hair/1/6_b_l", "f1fe1595278c"},
    {"hair/1/6_b_c", "8f1fcfefb950"},
    {"hair/1/6_f_l", "493f7c6a3418"},
    {"hair/1/6_f_c", "6751ef88ce8f"},
    {"hair/1/7_b_l", "b238a800122b"},
    {"hair/1/7_b_c", "d9c0bb34c90e"},
    {"hair/1/7_f_l", "70959d74b47d"},
    {"hair/1/7_f_c", "d94ad7d41af1"},
};
}

// The table is a static of this function, so it is filled once, even when several threads ask for
// it at the same time, and the reference stays good until the program ends.
const std::map<std::string, std::string, std::less<>>& AvatarAssetsManifest::LegacyAvatarManifest() {
    static const auto manifest = [] {
        std::map<std::string, std::string, std::less<>> all;
        for (auto& [picture, mark] : marks) {
            std::string path = picture;
            // One past the last slash is where the name begins. For "hair/1/1_b_l" the slash is at
            // 6 and the name at 7, so the stored path becomes "hair/1/37c68e65a7ac.1_b_l.png".
            // Without a slash rfind gives npos, adding one wraps to 0, and the whole path is the
            // name.
            auto name = path.rfind('/') + 1;
            all[path + ".png"] = path.substr(0, name) + mark + "." + path.substr(name) + ".png";
        }
        return all;
    }();
    return manifest;
}

void AvatarAssetsManifest::Lookup(const std::string& asset,
                                  const std::function<void(const std::string& storedPath)>& onSuccess,
                                  const std::function<void()>& onFailure) {
    // Only the exact key is found: the ending ".png" belongs to it, the mark does not.
    auto found = LegacyAvatarManifest().find(asset);
    if (found != LegacyAvatarManifest().end()) return onSuccess(found->second);
    // An unknown picture is logged here, so onFailure has only the consequences to deal with.
    Engine::Log::Error("Failed to lookup " + asset + " in manifest");
    onFailure();
}

}
