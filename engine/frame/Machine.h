#pragma once
#include <string>

#include "engine/events/Event.h"
#include "engine/maths/Maths.h"

namespace Engine {

/// What a run of the app starts with.
struct Setup {
    std::string firstScene = "start";
    /// The link that the app was opened with, if any.
    std::string link;
    /// Where the packed content lies, and where the app may write; empty for the usual places.
    std::string contentFolder, dataFolder;
    Int2 screen{1280, 720};
    /// A real window; otherwise pictures are drawn off the screen.
    bool window = false;
    /// Time passes only with `Machine::Frame`, as in tests.
    bool driven = false;
};

/// The running app. Everything process-wide begins with it and is gone with it, so that many can follow each other
/// in one process.
///
///     Machine machine({.firstScene = "showroom", .driven = true});
///     for (int i = 0; i < 60; ++i) machine.Frame(1.0 / 30);
class Machine {
public:
    explicit Machine(const Setup& setup);
    ~Machine();
    Machine(const Machine&) = delete;

    static constexpr int framesPerSecond = 30;
    static const Setup& CurrentSetup();

    /// One frame that took so many real seconds.
    void Frame(double realSeconds);
    /// Frames as time passes, until the window is closed or `Quit` is called.
    void Run();
    static void Quit();
    static bool IsQuitting();
};

/// For components that mind whether the app is in front.
class IAppFocus {
public:
    virtual ~IAppFocus() = default;
    virtual void OnAppFocus(bool focused) = 0;
};

/// For components that mind whether the app was put to sleep. What must not be lost is saved then.
class IAppPause {
public:
    virtual ~IAppPause() = default;
    virtual void OnAppPause(bool paused) = 0;
};

/// Called by the window; tells the components and saves the preferences.
void TellAppFocus(bool focused);
void TellAppPause(bool paused);

}
