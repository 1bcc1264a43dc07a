#pragma once
#include <span>
#include <string_view>
#include <typeinfo>

#include "engine/describe/Asset.h"
#include "engine/describe/Kind.h"
#include "engine/object/SceneObject.h"

namespace Engine {

/// A tree of objects that content describes once and code copies as often as it likes. A reference to it may
/// be kept like one to any other object; it lasts as long as somebody keeps one.
class Template final : public Asset {
public:
    explicit Template(std::unique_ptr<SceneObject> object);
    ~Template() override;
    SceneObject& Object() const { return *_object; }

private:
    std::unique_ptr<SceneObject> _object;
};

/// What is built into the app, by name and type. None when it is missing or of another type.
///
///     auto coin = Assets::Find<Sprite>("coin");
///     auto metadata = Assets::Find<GameMetadata>("minigolf/Metadata");   // where several folders have one
///     auto& popup = Copy(*Assets::FindTemplate("ErrorScreen"));
namespace Assets {

std::shared_ptr<const Asset> Find(std::string_view name, const std::type_info& type);
template <class T>
AssetRef<T> Find(std::string_view name) {
    return std::dynamic_pointer_cast<const T>(Find(name, typeid(T)));
}
Ref<SceneObject> FindTemplate(std::string_view name);

/// Where the packed content lies beside the running program.
std::string BesideProgram();
/// Takes the built-in bundles from the folder that the packer wrote; without one, from `content` beside the
/// program.
void Open(std::string folder = "");

}

/// A file inside a bundle: what a loader makes an asset of.
struct AssetFile {
    std::string name;
    std::span<const std::uint8_t> bytes;
    /// What the designer said about it beside its name.
    const Json& options;
};

/// How to make an asset of type T out of one kind of file. Each area registers its own, in a .cpp:
///
///     REGISTER_LOADER(Sound, "sound", [](const AssetFile& file) { return Sound::Decode(file.bytes); })
///
/// Kinds of files: "picture" (PNG), "sound" (WAV, OGG or FLAC), "font" (TTF). The result gets the file's name. A loader may throw; the error is
/// logged with the asset's name and the asset is missing.
using AssetLoader = std::shared_ptr<Asset> (*)(const AssetFile& file);
bool RegisterLoader(const std::type_info& type, const char* kindOfFile, AssetLoader loader);

/// What everybody sees in the place of an asset of that type that content names and that is missing or broken.
using StandInMaker = std::shared_ptr<const Asset> (*)();
bool RegisterStandIn(const std::type_info& type, StandInMaker make);

}

#define REGISTER_LOADER(Class, KindOfFile, ...) REGISTER_LOADER_AT(__COUNTER__, Class, KindOfFile, __VA_ARGS__)
#define REGISTER_LOADER_AT(Number, Class, KindOfFile, ...) \
    REGISTER_LOADER_NAMED(Number, Class, KindOfFile, __VA_ARGS__)
#define REGISTER_LOADER_NAMED(Number, Class, KindOfFile, ...) \
    namespace {                                               \
    [[maybe_unused]] const bool loader##Number =              \
        ::Engine::RegisterLoader(typeid(Class), KindOfFile, __VA_ARGS__); \
    }
