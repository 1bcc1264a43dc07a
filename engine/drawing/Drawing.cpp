#include "engine/drawing/Drawing.h"

#include <bit>
#include <set>

#include "engine/base/ProcessWide.h"
#include "engine/camera/Camera.h"
#include "engine/drawing/Gl.h"
#include "engine/drawing/LiveTexture.h"
#include "engine/drawing/Painter.h"
#include "engine/drawing/SceneDrawer.h"
#include "engine/drawing/Screen.h"
#include "engine/log/Log.h"
#include "engine/object/World.h"
#include "engine/storage/Preferences.h"
#include "engine/time/Time.h"
#include "engine/ui/Canvas.h"

namespace Engine::Drawing {

namespace {

struct State {
    Quality quality = Quality::Full;
    Settings settings;
    /// How long drawing takes of late, in seconds, and in which scene.
    double pace = 0;
    std::string scene;
    /// The scenes that were open in this run.
    std::set<std::string> known;
    /// Frames since the screen was last painted, and since the interface hides all behind it.
    int rested = 0;
    unsigned hidden = 0;
};
ProcessWide<State> state;
ProcessWide<SceneDrawer> scenes;
ProcessWide<std::map<std::string, Vec4>> shared;
ProcessWide<Painter> painter;

std::string KeyOf(const std::string& scene) { return "Drawing/" + scene; }

/// Each scene begins as well as it could be drawn here before. What made it slow may be over: once in each run it tries a
/// little more.
void BeginScene() {
    auto& scene = World::Now().ActiveScene().Name();
    if (Time::IsDriven() || scene == state->scene) return;
    state->scene = scene;
    int quality = std::clamp(Preferences::Now().GetInt(KeyOf(scene)), 0, int(Quality::NoSunMap));
    if (state->known.insert(scene).second && quality > 0) Preferences::Now().SetInt(KeyOf(scene), --quality);
    state->quality = Quality(quality);
    state->pace = 0;
}

/// Gives something up when drawing keeps taking longer than a frame has.
void WatchPace(double seconds) {
    constexpr double tooSlow = 1.0 / 28, stutter = 0.3;
    if (Time::IsDriven() || seconds > stutter) return;
    state->pace += (seconds - state->pace) / 40;
    if (state->pace < tooSlow || state->quality == Quality::NoSunMap) return;
    state->quality = Quality(int(state->quality) + 1);
    state->pace = 0;
    Preferences::Now().SetInt(KeyOf(state->scene), int(state->quality));
    constexpr const char* without[] = {"", "as many lines", "antialiasing", "shadows of the sun"};
    Log::Info(std::string("Drawing ") + state->scene + " is slow: without " + without[int(state->quality)] + " from now on");
}

}

void SetQuality(Quality quality) { state->quality = quality; }
Quality CurrentQuality() { return state->quality; }
void SetShared(const std::string& name, Vec4 value) { (*shared)[name] = value; }
Vec4 Shared(const std::string& name) {
    auto found = shared->find(name);
    return found == shared->end() ? Vec4(0) : found->second;
}
Settings& CurrentSettings() { return state->settings; }

void DrawCamera(Camera& camera) { scenes->DrawOnTexture(camera); }

void PaintOn(LiveTexture& texture, const std::function<void(Painter&)>& paint) {
    static ProcessWide<Painter> onTextures;
    Gl::ReturnToTarget back;
    Gl::Surface surface;
    surface.Make(texture.Size(), texture.Handle());
    surface.Use();
    onTextures->Begin(texture.Size());
    paint(*onTextures);
    onTextures->End();
    texture.Take(std::uint64_t(Texture::NextRevision()));
}

void Fill(LiveTexture& texture, Colour colour) {
    Gl::ReturnToTarget back;
    Gl::Surface surface;
    surface.Make(texture.Size(), texture.Handle());
    surface.Use();
    glClearColor(colour.r * colour.a, colour.g * colour.a, colour.b * colour.a, colour.a);
    glClear(GL_COLOR_BUFFER_BIT);
    texture.Take(std::uint64_t(Texture::NextRevision()));
}

void RenderFrame() {
    BeginScene();
    double began = Time::RealSeconds();
    std::vector<Camera*> onScreen;
    for (auto* camera : Camera::Live()) {
        if (camera->target)
            scenes->DrawOnTexture(*camera);
        else
            onScreen.push_back(camera);
    }
    std::optional<bool> drawn;
    auto drawScenes = [&] {
        if (!drawn) drawn = scenes->Draw(onScreen);
    };
    // Only when something is painted: the interface may hide everything, or need what is behind it at once.
    painter->Begin(Screen::Now().Size(), [&] {
        if (painter->HidesAll()) return Screen::Now().Use();
        drawScenes();
        scenes->PutOnScreen();
    });
    Ui::Paint(*painter);
    // What is hidden is drawn now and then, less and less often, so that all it needs is there when it shows.
    if (!painter->HidesAll()) state->hidden = 0, drawScenes();
    else if (std::has_single_bit(++state->hidden)) drawScenes(), drawn = false;
    // A still picture costs nothing but a look from time to time, in case the system has lost it. Where only the interface
    // moves, what stands still in it stays, too.
    bool changed = drawn.value_or(false) || Screen::Now().IsBlank();
    constexpr int longestRest = 30;
    if (!changed && painter->WouldRepeat() && ++state->rested < longestRest) return painter->Drop();
    state->rested = 0;
    painter->End();
    Screen::Now().Present();
    if (changed) WatchPace(Time::RealSeconds() - began);
}

}
