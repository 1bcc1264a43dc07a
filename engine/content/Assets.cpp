/*
 * Looks up what the library holds by name and type, and fills it from bundle files, handing their
 * texts to the language tables on the way.
 */
#include "engine/content/Assets.h"

#include <filesystem>

#include "engine/content/Library.h"
#include "engine/language/Language.h"
#include "engine/log/Log.h"
#include "engine/object/Guard.h"

namespace Engine::Assets {

std::shared_ptr<const Asset> Find(std::string_view name, const std::type_info& type) {
    return Library::Now().FindBuiltIn(name, type);
}

Ref<SceneObject> FindTemplate(std::string_view name) {
    auto found = Find<Template>(name);
    return found ? Ref<SceneObject>(found->Object()) : nullptr;
}

std::string BesideProgram() {
    return (std::filesystem::read_symlink("/proc/self/exe").parent_path() / "content").string();
}

void Open(std::string folder) {
    std::vector<std::filesystem::path> files;
    std::error_code error;
    if (folder.empty()) folder = BesideProgram();
    // With an error code a missing folder throws nothing and yields no entries, so it ends in the
    // same fault as an empty one.
    for (auto& entry : std::filesystem::directory_iterator(folder + "/app", error))
        if (entry.path().extension() == ".bundle") files.push_back(entry.path());
    if (files.empty()) Log::Fault("There is no content in " + folder);
    // Folders list their files in no set order; sorted, the bundles open in the same order
    // everywhere.
    std::sort(files.begin(), files.end());
    for (auto& path : files)
        Guard("opening " + path.string(), nullptr, [&] {
            auto file = BundleFile::Open(path.string());
            for (auto& entry : file->Entries())
                if (entry.kind == "texts") Language::SetBuiltInTable({entry.bytes.begin(), entry.bytes.end()});
            Library::Now().Open(path.stem().string(), std::move(file), true);
        });
}

}
