#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/events/Event.h"
#include "engine/object/SceneObject.h"

/// Which scenes are open. A scene that is asked for opens at the beginning of the next frame, whole:
/// the old objects hear that they are over, the new ones are created and enabled, then `OnLoaded` is
/// raised. Of two scenes asked for in one frame the later one wins.
///
///     Scenes::Load("garden");
///
///     auto load = Scenes::LoadInBackground("garden", {this, &Door::Entered});
///     load->HoldBack(true);                   // ready, but waiting: progress stays at 0.9
///     ...
///     load->HoldBack(false);
namespace Engine::Scenes {

/// Replaces the open scenes. Objects that are kept across scenes stay.
void Load(std::string name);
/// Opens a scene beside the open ones; it becomes the active one.
void LoadBeside(std::string name);
/// Ends a scene that is open beside others; the last one stays.
void Unload(std::string name);
void Reload();
/// Whether a scene of that name can be opened: it is built in, or its bundle is loaded.
bool Has(const std::string& name);
/// The scene that new objects go to.
std::string ActiveName();
/// Game seconds since the active scene was opened.
double SecondsSinceLoad();
/// Raised with the scene's name, once its objects are created and enabled but not yet started.
Event<const std::string&>& OnLoaded();

/// The objects at the top of a scene, no hook of which has run.
struct MadeScene {
    std::vector<std::unique_ptr<SceneObject>> roots;
    /// Does a little of what is left to do and says how much is done, from 0 to 1; empty when nothing is left.
    std::function<float()> goOn;
    MadeScene() = default;
    MadeScene(std::vector<std::unique_ptr<SceneObject>> made, std::function<float()> rest = {})
        : roots(std::move(made)), goOn(std::move(rest)) {}
};

/// A scene that is being made ready, a little in each frame. To wait for it in a routine, keep the reference there:
///
///     auto load = Scenes::LoadInBackground("garden");
///     co_await Until([done = load.get()] { return done->IsDone(); });
class BackgroundLoad {
public:
    /// From 0 to 1; 0.9 once only the switch is missing.
    float Progress() const { return _progress; }
    /// The scene is open, or can't be.
    bool IsDone() const { return _progress == 1; }
    bool HasFailed() const { return _failed; }
    /// Whether the scene waits before it opens.
    void HoldBack(bool held) { _held = held; }

private:
    friend class Switcher;
    std::string _name;
    Callback<> _whenDone;
    std::optional<MadeScene> _scene;
    float _progress = 0;
    bool _held = false, _failed = false;
};
using BackgroundLoadRef = std::shared_ptr<BackgroundLoad>;
BackgroundLoadRef LoadInBackground(std::string name, Callback<> whenDone = {});

// For the frame loop.
/// Opens the first scene, with the start hooks before and after it.
void OpenFirst(const std::string& name);
/// At the beginning of each frame: opens what was asked for.
void SwitchIfDue();

/// Makes a scene, without running any hook.
using Maker = std::function<MadeScene()>;
/// Makes a scene known by name; bundles do this for theirs, tests for scenes made by code.
void Provide(const std::string& name, Maker maker);
void Withdraw(const std::string& name);

/// A static function that runs each time the engine is started: before the first scene's objects are made
/// (the scene is already the active one), or after they were created and enabled. In a .cpp:
///
///     BEFORE_FIRST_SCENE(AssetBundleManager::OnBeforeSceneLoad)
using StartHook = void (*)();
bool RunBeforeFirst(StartHook hook);
bool RunAfterFirst(StartHook hook);

}

#define BEFORE_FIRST_SCENE(Function) SCENE_START_HOOK_AT(RunBeforeFirst, Function, __COUNTER__)
#define AFTER_FIRST_SCENE(Function) SCENE_START_HOOK_AT(RunAfterFirst, Function, __COUNTER__)
#define SCENE_START_HOOK_AT(When, Function, Number) SCENE_START_HOOK_NAMED(When, Function, Number)
#define SCENE_START_HOOK_NAMED(When, Function, Number) \
    namespace {                                        \
    [[maybe_unused]] const bool startHook##Number = ::Engine::Scenes::When(Function); \
    }
