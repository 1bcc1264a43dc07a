#pragma once
#include <map>
#include <memory>
#include <string>
#include <typeindex>

#include "engine/base/ProcessWide.h"
#include "engine/content/Assets.h"
#include "engine/content/BundleFile.h"
#include "engine/content/Bundles.h"

namespace Engine::Scenes {
struct MadeScene;
}

namespace Engine {

/// One folder of content, or the part of it that ships with the app, while it is loaded.
class OpenBundle final : public Bundle, public std::enable_shared_from_this<OpenBundle> {
public:
    OpenBundle(std::string name, std::unique_ptr<BundleFile> file);
    ~OpenBundle() override;

    const std::string& Name() const { return _name; }
    bool HoldsScenes() const override { return !_scenes.empty(); }
    const std::vector<std::string>& Scenes() const { return _scenes; }
    const BundleFile::Entry* FindScene(const std::string& name) const;
    std::shared_ptr<const Asset> Find(const std::string& name) override;
    std::shared_ptr<const Asset> Find(const std::string& name, const std::type_info& type) override;
    using Bundle::Find;
    void Unload() override;

private:
    std::shared_ptr<const Asset> Get(const BundleFile::Entry& entry, const std::type_info& type);
    std::shared_ptr<const Asset> MakeData(const BundleFile::Entry& entry);
    std::shared_ptr<const Asset> MakeTemplate(const BundleFile::Entry& entry);

    std::string _name;
    std::unique_ptr<BundleFile> _file;
    std::multimap<std::string, const BundleFile::Entry*, std::less<>> _byName;
    std::vector<std::string> _scenes;
    /// Templates live as long as the bundle, so that references to them hold; other assets as long as used.
    std::map<const BundleFile::Entry*, std::shared_ptr<const Template>> _templates;
    std::map<std::pair<const BundleFile::Entry*, std::type_index>, std::weak_ptr<const Asset>> _made;
};

/// All bundles that are loaded, the built-in ones included. Content finds what it refers to here.
class Library {
public:
    static Library& Now();
    ~Library();

    /// Makes what the bundle holds known to the app.
    std::shared_ptr<OpenBundle> Open(std::string name, std::unique_ptr<BundleFile> file, bool builtIn = false);
    void Close(OpenBundle& bundle);

    /// By full name, "folder/Name"; logged when missing.
    std::shared_ptr<const Asset> Find(const std::string& fullName, const std::type_info& type);
    /// Among the built-in bundles, by name alone or by full name; those that all share come before those of games.
    std::shared_ptr<const Asset> FindBuiltIn(std::string_view name, const std::type_info& type);

private:
    const BundleFile::Entry* FindScene(const std::string& name) const;
    Scenes::MadeScene MakeScene(const std::string& name) const;
    std::vector<std::shared_ptr<OpenBundle>> _builtIn, _loaded;
};

/// For a scene that one works on: opens the packed bundle that holds it, with those it needs, without the way over a
/// server. False when no bundle does. `folder` is where the packer wrote them.
bool OpenBundleOf(const std::string& scene, std::string folder = "");

/// What is shown instead of a missing asset; none for most types.
std::shared_ptr<const Asset> StandInFor(const std::type_info& type);

/// Whether there is a loader that makes this class out of that kind of file.
bool CanLoad(const std::string& kindOfFile, const std::type_info& type);

/// Templates of unloaded bundles stay for as long as anything refers to them; this frees the others.
void FreeUnusedTemplates();

}
