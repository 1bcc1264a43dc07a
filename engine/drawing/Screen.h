#pragma once
#include <memory>
#include <string>

#include "engine/drawing/Picture.h"

namespace Engine {

/// What the app is drawn on: a window, or, on a machine without a display, pixels in memory that behave the
/// same. It is opened at first use and stays as long as the process, so that tests share one.
///
///     Screen::Now().Open({.title = "Kelvex", .size = {1280, 720}});
///     ...draw...
///     Screen::Now().Present();
///     Screen::Now().Capture().Save("/tmp/look.png");
///
/// Pixels count from the lower left corner.
class Screen {
public:
    struct Options {
        std::string title = "Kelvex";
        Int2 size{1280, 720};
        /// Whether to draw in memory even where there is a display.
        bool hidden = true;
        /// 0 asks the device.
        float dpi = 0;
    };

    static Screen& Now();
    /// Opens it, or changes the open one.
    void Open(const Options& options);
    /// Opens it off the screen when nobody has opened it: whatever uses the graphics device needs that first.
    Screen& Ready();
    Int2 Size() { return Ready()._size; }
    float Dpi() { return Ready()._dpi; }
    bool IsHidden() { return Ready()._hidden; }
    /// Changes the size as a user does who pulls at the window or turns the device.
    void Resize(Int2 size);
    /// Takes over a size that the system gave the window; called at the beginning of a frame.
    void FollowWindow();

    /// Directs drawing at the screen.
    void Use();
    /// Shows what was drawn.
    void Present();
    /// Nothing has been shown since its size changed.
    bool IsBlank() const { return _isBlank; }
    /// The frame drawn last, or what has been drawn so far of the present one.
    Picture Capture();

private:
    Screen();
    struct Device;
    void OpenDevice(const Options& options);
    void MakeSurface();
    std::unique_ptr<Device> _device;
    Int2 _size{0};
    float _dpi = 96;
    bool _hidden = true, _isBlank = true;
};

}
