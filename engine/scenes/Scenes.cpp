/*
 * Opens, replaces and ends scenes, but only at the start of a frame. Requests become orders in a
 * queue, or background loads in a list, and RunDue works through both: first the orders in the
 * order they were asked for, then the loads within a few milliseconds. Each way runs a maker found
 * by name, then lets the scene do what it has left to do, and only then touches the world, so that
 * a scene that can't be made leaves the open ones alone. Errors in makers, hooks and callbacks
 * stop at a Guard.
 */
#include "engine/scenes/Scenes.h"

#ifdef __GLIBC__
#include <malloc.h>
#endif

#include "engine/content/Library.h"
#include "engine/log/Log.h"
#include "engine/object/Guard.h"
#include "engine/object/SceneEnd.h"
#include "engine/time/Time.h"

namespace Engine::Scenes {

namespace {

/// Filled while the program starts, before main().
struct StartHooks {
    std::vector<StartHook> before, after;
};
// Built at its first use, so that a hook registered by a static initializer in another .cpp finds
// the lists ready, whatever order those run in.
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

    // Drops the other orders of this frame as well: LoadBeside("b") and then Load("a") leaves only
    // "a", while the other way round opens both.
    void Replace(std::string name) { _next = {{std::move(name), &Switcher::Open}}; }
    void Add(std::string name) { _next.push_back({std::move(name), &Switcher::OpenBeside}); }
    void Remove(std::string name) { _next.push_back({std::move(name), &Switcher::Close}); }
    // The list holds the load too, so it goes on even if the caller drops the reference.
    BackgroundLoadRef AddInBackground(std::string name, Callback<> whenDone) {
        auto load = std::make_shared<BackgroundLoad>();
        load->_name = std::move(name);
        load->_whenDone = std::move(whenDone);
        _background.push_back(load);
        return load;
    }

    void RunDue() {
        // The queue is emptied before the orders run, so that a hook that asks for a scene fills a
        // new queue and not the one being walked.
        for (auto& [name, action] : std::exchange(_next, {})) (this->*action)(name);
        // Those that the hooks of a new scene ask for wait for the next frame.
        auto loads = _background;
        // One end for all loads together, not for each of them.
        double end = Time::RealSeconds() + secondsForBackground;
        for (auto& load : loads) Advance(*load, end);
        std::erase_if(_background, [](auto& load) { return load->IsDone(); });
    }

    // The scene is opened empty first, so that the hooks before it already find it active. If its
    // maker fails it stays empty, and the later hooks and onLoaded still run.
    void OpenFirst(const std::string& name) {
        auto& world = World::Now();
        auto& scene = world.OpenEmpty(name);
        openedAt = Time::Seconds();
        for (auto hook : TheStartHooks().before) Guard("start hook before the first scene", nullptr, hook);
        if (auto made = Make(name); made && Finish(name, *made)) world.Fill(scene, std::move(made->roots));
        for (auto hook : TheStartHooks().after) Guard("start hook after the first scene", nullptr, hook);
        Guard("scene loaded", nullptr, [&] { onLoaded(name); });
    }

private:
    /// How long the scenes that load in the background may take of each frame. Driven time stands still meanwhile, and
    /// so they are made at once.
    static constexpr double secondsForBackground = 0.005;

    // A request with the method that will carry it out.
    struct Order {
        std::string name;
        void (Switcher::*action)(const std::string& name);
    };

    std::optional<MadeScene> Make(const std::string& name) {
        auto found = makers.find(name);
        if (found == makers.end()) {
            Log::Error("There is no scene called '" + name + "'; the open one stays");
            return {};
        }
        // A copy, because a maker may provide or withdraw its own name while it runs.
        auto maker = found->second;
        std::optional<MadeScene> made;
        Guard("making the scene " + name, nullptr, [&] { made = maker(); });
        return made;
    }

    /// Does what is left to do, as far as it gets until then. Gives how much is done, or nothing after an error.
    static std::optional<float> GoOn(const std::string& name, MadeScene& made, double end) {
        // Stays 1 when nothing is left to do.
        float done = 1;
        // The time is looked at only after a step, so even a load whose time is already up gets
        // one step in each frame.
        bool well = Guard("making the scene " + name, nullptr, [&] {
            while (made.goOn && (done = made.goOn()) < 1 && Time::RealSeconds() < end) {
            }
        });
        return well ? std::optional(done) : std::nullopt;
    }
    static bool Finish(const std::string& name, MadeScene& made) {
        return GoOn(name, made, std::numeric_limits<double>::infinity()).has_value();
    }

    // The old scenes end only after the new one is made. The Replace with two arguments acts at
    // once; the one with a name alone just queues.
    void Open(const std::string& name) {
        if (auto made = Make(name); made && Finish(name, *made)) Replace(name, std::move(*made));
    }
    void OpenBeside(const std::string& name) {
        if (auto made = Make(name); made && Finish(name, *made)) Enter(name, std::move(*made));
    }
    void Close(const std::string& name) {
        auto& world = World::Now();
        // The search runs from the back and leaves out the first entry, so two scenes are the kept
        // one and a single real one, which has to stay.
        auto& scenes = world.Scenes();
        // The first one holds what is kept.
        auto found = std::find_if(scenes.rbegin(), scenes.rend() - 1, [&](auto& scene) { return scene->Name() == name; });
        if (found == scenes.rend() - 1) return Log::Warning("The scene " + name + " can't be unloaded: it is not open");
        if (scenes.size() == 2) return Log::Warning("The scene " + name + " can't be unloaded: there is no other");
        SceneEnd::Now(**found);
        FreeUnusedTemplates();
    }

    void Replace(const std::string& name, MadeScene made) {
        auto& world = World::Now();
        while (world.Scenes().size() > 1) SceneEnd::Now(*world.Scenes().back());
        Enter(name, std::move(made));
    }
    // The time is set before the objects enter, so that their first hooks already count from this
    // scene.
    void Enter(const std::string& name, MadeScene made) {
        openedAt = Time::Seconds();
        World::Now().Open(name, std::move(made.roots));
        FreeUnusedTemplates();
#ifdef __GLIBC__
        // What the last scene took lies in pieces between what stays; the device gets it back.
        malloc_trim(0);
#endif
        Guard("scene loaded", nullptr, [&] { onLoaded(name); });
    }

    // Making fills the progress up to 0.9: half done gives 0.45. At 0.9 the scene is whole and is
    // not made again, however long it is held. An error sets 1, which takes the load off the list
    // without calling whenDone.
    void Advance(BackgroundLoad& load, double end) {
        if (load._progress < 0.9f) {
            std::optional<float> done;
            if (!load._scene) load._scene = Make(load._name);
            if (load._scene) done = GoOn(load._name, *load._scene, end);
            load._failed = !done;
            load._progress = done ? 0.9f * *done : 1;
            if (load._failed || *done < 1) return;
        }
        if (load._held) return;
        Replace(load._name, std::move(*load._scene));
        // Set before the callback, which thus finds the load done.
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
void Unload(std::string name) { switcher->Remove(std::move(name)); }
// Like any Load, this also ends the scenes open beside the active one.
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
// Names are looked up when an order runs, so one that still waits for this name will fail, while
// an open scene stays.
void Withdraw(const std::string& name) { switcher->makers.erase(name); }
// Gives true so that the macro can register a hook by initializing a constant.
bool RunBeforeFirst(StartHook hook) { return TheStartHooks().before.push_back(hook), true; }
bool RunAfterFirst(StartHook hook) { return TheStartHooks().after.push_back(hook), true; }

}
