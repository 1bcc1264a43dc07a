#include "engine/scenes/Scenes.h"

#include "engine/content/Library.h"
#include "engine/log/Log.h"
#include "engine/object/Guard.h"
#include "engine/object/World.h"
#include "engine/time/Time.h"

namespace Engine::Scenes {

namespace {

/// Filled while the program starts, before main().
struct StartHooks {
    std::vector<StartHook> before, after;
};
StartHooks& TheStartHooks() {
    static StartHooks hooks;
    return hooks;
}

}

class Switcher {
public:
    std::map<std::string, Maker> makers;
    Event<const std::string&> onLoaded;
    double openedAt = 0;

    void Replace(std::string name) {
        _next = {Order{std::move(name), false}};
    }
    void Add(std::string name) { _next.push_back({std::move(name), true}); }
    BackgroundLoadRef AddInBackground(std::string name, Callback<> whenDone) {
        auto load = std::make_shared<BackgroundLoad>();
        load->_name = std::move(name);
        load->_whenDone = std::move(whenDone);
        _background.push_back(load);
        return load;
    }

    void RunDue() {
        for (auto& order : std::exchange(_next, {})) {
            std::vector<std::unique_ptr<SceneObject>> roots;
            if (Make(order.name, roots)) Open(order.name, std::move(roots), order.beside);
        }
        // Those that the hooks of a new scene ask for wait for the next frame.
        auto loads = _background;
        for (auto& load : loads) Advance(*load);
        std::erase_if(_background, [](auto& load) { return load->IsDone(); });
    }

    void OpenFirst(const std::string& name) {
        auto& world = World::Now();
        auto& scene = world.OpenEmpty(name);
        openedAt = Time::Seconds();
        for (auto hook : TheStartHooks().before) Guard("start hook before the first scene", nullptr, hook);
        std::vector<std::unique_ptr<SceneObject>> roots;
        if (Make(name, roots)) world.Fill(scene, std::move(roots));
        for (auto hook : TheStartHooks().after) Guard("start hook after the first scene", nullptr, hook);
        Guard("scene loaded", nullptr, [&] { onLoaded(name); });
    }

private:
    struct Order {
        std::string name;
        bool beside;
    };

    bool Make(const std::string& name, std::vector<std::unique_ptr<SceneObject>>& roots) {
        auto found = makers.find(name);
        if (found == makers.end()) {
            Log::Error("There is no scene called '" + name + "'; the open one stays");
            return false;
        }
        auto maker = found->second;
        return Guard("making the scene " + name, nullptr, [&] { roots = maker(); });
    }

    void Open(const std::string& name, std::vector<std::unique_ptr<SceneObject>> roots, bool beside) {
        auto& world = World::Now();
        while (!beside && world.Scenes().size() > 1) world.Close(*world.Scenes().back());
        openedAt = Time::Seconds();
        world.Open(name, std::move(roots));
        FreeUnusedTemplates();
        Guard("scene loaded", nullptr, [&] { onLoaded(name); });
    }

    void Advance(BackgroundLoad& load) {
        if (load._progress < 0.9f) {
            load._failed = !Make(load._name, load._roots);
            load._progress = load._failed ? 1 : 0.9f;
            if (load._failed) return;
        }
        if (load._held) return;
        Open(load._name, std::move(load._roots), false);
        load._progress = 1;
        Guard("scene load's completion", nullptr, [&] { load._whenDone(); });
    }

    std::vector<Order> _next;
    std::vector<BackgroundLoadRef> _background;
};

namespace {
ProcessWide<Switcher> switcher;
}

void Load(std::string name) { switcher->Replace(std::move(name)); }
void LoadBeside(std::string name) { switcher->Add(std::move(name)); }
void Reload() { Load(ActiveName()); }
bool Has(const std::string& name) { return switcher->makers.contains(name); }
std::string ActiveName() { return World::Now().ActiveScene().Name(); }
double SecondsSinceLoad() { return Time::Seconds() - switcher->openedAt; }
Event<const std::string&>& OnLoaded() { return switcher->onLoaded; }
BackgroundLoadRef LoadInBackground(std::string name, Callback<> whenDone) {
    return switcher->AddInBackground(std::move(name), std::move(whenDone));
}
void OpenFirst(const std::string& name) { switcher->OpenFirst(name); }
void SwitchIfDue() { switcher->RunDue(); }
void Provide(const std::string& name, Maker maker) { switcher->makers[name] = std::move(maker); }
void Withdraw(const std::string& name) { switcher->makers.erase(name); }
bool RunBeforeFirst(StartHook hook) { return TheStartHooks().before.push_back(hook), true; }
bool RunAfterFirst(StartHook hook) { return TheStartHooks().after.push_back(hook), true; }

}
