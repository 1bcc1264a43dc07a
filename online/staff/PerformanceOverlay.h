#pragma once
#include "engine/object/SceneObject.h"
#include "engine/ui/Overlay.h"

namespace Kelvex::Vovez {
using namespace Engine;

/// Shows testers how many frames a second there are and how much memory is used, on top of everything and for the rest
/// of the run. The key R starts and ends a recording, which then tells how even the pace was.
///
///     PerformanceOverlay::Toggle();
class PerformanceOverlay : public Component, public IOverlayPainter {
public:
    /// The one overlay, made at the first call.
    static PerformanceOverlay& Ensure();
    static void Toggle();
    static void ToggleRecording();

    /// Of the recording: while it runs, or once it is over.
    std::string BuildSummary(bool finalised) const;
    /// The pace that all but the slowest hundredth of the frames kept.
    float OnePercentLowFps() const;

    void OnFrame() override;
    void OnPaintOverlay(Overlay& overlay) override;

private:
    void StartRecording();
    void StopRecording();

    /// The frame's time, in seconds.
    float _smoothedDelta = 0;
    bool _recording = false;
    double _recordStart = 0;
    int _frames = 0;
    float _minFps = 0, _maxFps = 0;
    std::vector<float> _frameTimes;
    std::string _lastSummary;
    DESCRIBE(PerformanceOverlay, (Component))
};

}
