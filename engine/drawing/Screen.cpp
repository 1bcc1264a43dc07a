/*
 * Keeps one OpenGL ES context and one texture-backed surface that drawing goes into, whether or
 * not a window is shown. Ready opens the device at the first call that needs it. Resize and
 * FollowWindow settle the size, and MakeSurface then builds a new black surface. A frame runs
 * through FollowWindow, Use, the drawing and Present, which copies the surface to the window. The
 * pixels stay in the surface, so Capture works before and after Present.
 */
#include "engine/drawing/Screen.h"

#include <SDL2/SDL.h>

#include <cstdlib>

#include "engine/drawing/Gl.h"
#include "engine/log/Log.h"

namespace Engine {

struct Screen::Device {
    SDL_Window* window = nullptr;
    SDL_GLContext context = nullptr;
    unsigned colours = 0;
    Gl::Surface surface;
};

Screen::Screen() = default;

Screen& Screen::Now() {
    // Not a ProcessWide: the device outlives the app's fresh starts, and what was sent to it stays usable.
    static Screen& screen = *new Screen;
    return screen;
}

Screen& Screen::Ready() {
    if (!_device) Open({});
    return *this;
}

// OpenDevice comes first: Resize calls Ready, which would open a second time with default options
// if there were no device yet.
void Screen::Open(const Options& options) {
    if (!_device) OpenDevice(options);
    if (options.dpi > 0) _dpi = options.dpi;
    SDL_SetWindowTitle(_device->window, options.title.c_str());
    Resize(options.size);
}

void Screen::OpenDevice(const Options& options) {
    _device = std::make_unique<Device>();
    _hidden = options.hidden || (!std::getenv("DISPLAY") && !std::getenv("WAYLAND_DISPLAY"));
    if (_hidden) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    // Without this, asking the process to end from outside would do nothing.
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
    // A phone's back button is a key like any other (see `Input`): it would close the app in the middle of a game.
    SDL_SetHint(SDL_HINT_ANDROID_TRAP_BACK_BUTTON, "1");
    auto fail = [this](const char* what) {
        // Leaves no half-open device behind, so a later Ready starts from the beginning.
        _device.reset();
        throw std::runtime_error(std::string("Nothing can be drawn on this machine: ") + what + ": " +
                                 SDL_GetError());
    };
    if (SDL_InitSubSystem(SDL_INIT_VIDEO)) fail("no display");
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
    _device->window = SDL_CreateWindow(options.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                                       options.size.x, options.size.y,
                                       SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (!_device->window) fail("no window");
    _device->context = SDL_GL_CreateContext(_device->window);
    if (!_device->context) fail("no OpenGL ES 3");
    if (!_hidden) SDL_GL_SetSwapInterval(1);
    float dpi = 0;
    _dpi =
        !_hidden && SDL_GetDisplayDPI(SDL_GetWindowDisplayIndex(_device->window), &dpi, nullptr, nullptr) == 0
            ? dpi
            : 160;
}

void Screen::Resize(Int2 size) {
    Ready();
    if (!_hidden) {
        Int2 pixels(0), points(0);
        SDL_GL_GetDrawableSize(_device->window, &pixels.x, &pixels.y);
        SDL_GetWindowSize(_device->window, &points.x, &points.y);
        // SDL sizes windows in points, not pixels. If 800 points cover 1600 pixels, a wish for
        // 1280 pixels asks for 1280 * 800 / 1600 = 640 points. FollowWindow then takes over
        // whatever the system granted.
        if (pixels != size && pixels.x > 0 && pixels.y > 0)
            SDL_SetWindowSize(_device->window, size.x * points.x / pixels.x, size.y * points.y / pixels.y);
        return FollowWindow();
    }
    if (size == _size) return;
    _size = size;
    MakeSurface();
}

void Screen::FollowWindow() {
    if (IsHidden()) return;
    Int2 size(0);
    SDL_GL_GetDrawableSize(_device->window, &size.x, &size.y);
    // A window without an area keeps its old surface, as a texture needs at least one pixel each
    // way.
    if (size == _size || size.x <= 0 || size.y <= 0) return;
    _size = size;
    MakeSurface();
}

void Screen::MakeSurface() {
    _isBlank = true;
    if (_device->colours) glDeleteTextures(1, &_device->colours);
    _device->colours = Gl::MakeTexture(_size, GL_RGBA8, GL_RGBA, GL_UNSIGNED_BYTE);
    _device->surface.Make(_size, _device->colours);
    _device->surface.Use();
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT);
}

void Screen::Use() { Ready()._device->surface.Use(); }

// The blit leaves the window's own framebuffer bound for drawing, so Use has to come before the
// next frame is drawn. Off the screen there is nothing to swap, and glFinish waits for the drawing
// instead.
void Screen::Present() {
    _isBlank = false;
    if (IsHidden()) return glFinish();
    glBindFramebuffer(GL_READ_FRAMEBUFFER, _device->surface.Handle());
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
    glBlitFramebuffer(0, 0, _size.x, _size.y, 0, 0, _size.x, _size.y, GL_COLOR_BUFFER_BIT, GL_NEAREST);
    SDL_GL_SwapWindow(_device->window);
}

Picture Screen::Capture() {
    Ready();
    Gl::ReturnToTarget back;
    Use();
    Picture picture(_size);
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    glReadPixels(0, 0, _size.x, _size.y, GL_RGBA, GL_UNSIGNED_BYTE, picture.Row(0));
    // What was drawn may have left any alpha behind; the picture is made opaque.
    for (int y = 0; y < _size.y; ++y)
        for (int x = 0; x < _size.x; ++x) picture.Row(y)[x * 4 + 3] = 255;
    return picture;
}

}
