/*
 * Starts one run of the app, plays its frames and takes it down again. The constructor opens the
 * screen, the content and the first scene; `Run` then calls `Frame` at a steady pace until the
 * quitting flag is set. The setup and that flag lie in one process-wide state, which the static
 * methods read and write.
 */
#include "engine/frame/Machine.h"

#include <chrono>
#include <thread>

#include "engine/animation/Animate.h"
#include "engine/base/ProcessWide.h"
#include "engine/content/Library.h"
#include "engine/drawing/Drawing.h"
#include "engine/drawing/Screen.h"
#include "engine/frame/Inbox.h"
#include "engine/http/Http.h"
#include "engine/input/Input.h"
#include "engine/input/PointerHooks.h"
#include "engine/network/Client.h"
#include "engine/object/Guard.h"
#include "engine/object/World.h"
#include "engine/physics/Physics.h"
#include "engine/routines/Routine.h"
#include "engine/scenes/Scenes.h"
#include "engine/sound/SoundOutput.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "engine/time/Time.h"
#include "engine/ui/Canvas.h"

namespace Engine {

namespace {

/// A frame that took longer, because the device slept or stuttered, counts as this.
constexpr double longestFrame = 1.0 / 3;

struct State {
    Setup setup;
    bool quitting = false;
};
ProcessWide<State> state;

template <class Listener, class Call>
void TellAll(const char* what, const Call& call) {
    // The list is made once, before the first call. An earlier listener may destroy a later one,
    // so each entry is tested just before its own turn.
    for (auto& listener : World::Now().FindAll<Listener>())
        if (listener) Guard(what, dynamic_cast<Tracked*>(listener.Get()), [&] { call(*listener); });
}

}

Machine::Machine(const Setup& setup) {
    state->setup = setup;
    Time::Drive(setup.driven);
    if (!setup.dataFolder.empty()) Files::SetDataFolder(setup.dataFolder);
    Screen::Now().Open({.size = setup.screen, .hidden = !setup.window});
    Assets::Open(setup.contentFolder);
    Guard("opening the bundle of " + setup.firstScene, nullptr,
          [&] { OpenBundleOf(setup.firstScene, setup.contentFolder); });
    Scenes::OpenFirst(setup.firstScene);
}

Machine::~Machine() {
    // The world closes first, while everything process-wide is still there, so what components
    // write to the preferences as they close is still saved.
    World::Now().CloseAll();
    if (Preferences::InUse()) Preferences::Now().Save();
    ProcessWideValues::EmptyAll();
}

const Setup& Machine::CurrentSetup() { return state->setup; }
// Only sets the flag: the frame under way runs to its end, and `Run` looks at the flag between
// frames.
void Machine::Quit() { state->quitting = true; }
bool Machine::IsQuitting() { return state->quitting; }

/// The order of everything that happens in a frame.
void Machine::Frame(double realSeconds) {
    auto& world = World::Now();
    Time::BeginFrame(realSeconds);
    Screen::Now().FollowWindow();

    Scenes::SwitchIfDue();
    Input::BeginFrame();
    // Before the timeouts are checked, so that a reply that already waits here is delivered and
    // not taken for overdue.
    Inbox::Deliver();
    Http::CheckTimeouts();
    Network::Client::Now().BeginFrame();
    Pointers::Dispatch();
    world.RunStarts();

    Physics::BeginSteps();
    // Runs as often as `BeginFixedStep` says, so the fixed steps are not tied to one per frame.
    while (Time::BeginFixedStep()) {
        world.RunFixedSteps();
        Physics::Step();
        Time::EndFixedStep();
    }
    Physics::EndSteps();
    world.RunFrames();
    Routines::RunDue();
    Animate::Run();
    world.RunLateFrames();
    // What the stages above destroyed is gone before layout and drawing; the second call below
    // takes what the end-of-frame routines destroyed.
    world.RunDestruction();
    Network::Client::Now().EndFrame();

    Ui::LayoutAll();
    // Driven time has no viewer: whoever wants to see a frame then has it drawn.
    if (!state->setup.driven) Drawing::RenderFrame();
    SoundOutput::Now().Update();
    Routines::RunEndOfFrame();
    world.RunDestruction();
}

void Machine::Run() {
    using Clock = std::chrono::steady_clock;
    constexpr std::chrono::duration<double> wanted(1.0 / framesPerSecond);
    auto last = Clock::now();
    while (!IsQuitting()) {
        // Counted from the start of the last frame, so the work is part of the wait. After a frame
        // of 50 ms the moment has passed, there is no sleep, and the next frame gets about 0.05
        // seconds.
        std::this_thread::sleep_until(last + std::chrono::duration_cast<Clock::duration>(wanted));
        auto now = Clock::now();
        Frame(std::min(std::chrono::duration<double>(now - last).count(), longestFrame));
        last = now;
    }
}

void TellAppFocus(bool focused) {
    TellAll<IAppFocus>("app focus", [&](IAppFocus& listener) { listener.OnAppFocus(focused); });
}

void TellAppPause(bool paused) {
    TellAll<IAppPause>("app pause", [&](IAppPause& listener) { listener.OnAppPause(paused); });
    SoundOutput::Now().Sleep(paused);
    // After the listeners, so that what they store in `OnAppPause` is in the saved file.
    if (paused) Preferences::Now().Save();
}

}
