/*
 * Shows the frame rate and memory use over the picture, and can record the frame times of a
 * stretch of play. One overlay serves the whole process and is made when first needed. OnFrame
 * gathers the numbers, a smoothed one for the display and exact ones for a recording, and
 * OnPaintOverlay turns them into text. The summary of a finished recording stays on view until the
 * next one starts.
 */
#include "online/staff/PerformanceOverlay.h"

#include <limits>

#include "engine/base/ProcessWide.h"
#include "engine/device/Device.h"
#include "engine/drawing/Screen.h"
#include "engine/input/Input.h"
#include "engine/language/Format.h"
#include "engine/log/Log.h"
#include "engine/maths/Numbers.h"
#include "engine/time/Time.h"

namespace Kelvex::Vovez {

namespace {

ProcessWide<Ref<PerformanceOverlay>> instance;

float Rate(float frameTime) { return frameTime > 0 ? 1 / frameTime : 0; }
float Megabytes(std::uint64_t bytes) { return float(double(bytes) / 1048576); }

// The limits belong to the better colour: exactly 30 is yellow and exactly 50 is green.
Colour ColourOf(float fps) {
    if (fps < 30) return {1, 0, 0, 1};
    if (fps < 50) return {1, 0.92156863f, 0.015686275f, 1};
    return {0, 1, 0, 1};
}

}

// Makes the overlay if there is none, and keeps it when scenes change.
PerformanceOverlay& PerformanceOverlay::Ensure() {
    if (!*instance) {
        auto& object = SceneObject::Create("PerformanceOverlay");
        KeepAcrossScenes(object);
        *instance = object.Add<PerformanceOverlay>();
    }
    return **instance;
}

void PerformanceOverlay::Toggle() {
    // Read before Ensure can make an overlay: if there is none, `on` is false and the new one gets
    // switched on.
    bool on = *instance && (*instance)->IsOn();
    Ensure().SetOn(!on);
}

void PerformanceOverlay::ToggleRecording() {
    auto& overlay = Ensure();
    overlay.SetOn(true);
    overlay._recording ? overlay.StopRecording() : overlay.StartRecording();
}

void PerformanceOverlay::StartRecording() {
    constexpr int minutesAtFullPace = 16384;
    _recording = true;
    _recordStart = Time::RealSeconds();
    _frames = 0;
    // Starts at the largest value, so that the first frame replaces it. BuildSummary shows 0 for
    // as long as there is no frame.
    _minFps = std::numeric_limits<float>::max();
    _maxFps = 0;
    _lastSummary.clear();
    _frameTimes.clear();
    // Room taken beforehand keeps the list from growing in the middle of a recording, which could
    // itself disturb the pace. At 60 frames a second it lasts about four and a half minutes.
    _frameTimes.reserve(minutesAtFullPace);
}

void PerformanceOverlay::StopRecording() {
    _recording = false;
    _lastSummary = BuildSummary(true);
    Log::Info("[PerformanceOverlay] " + _lastSummary);
}

void PerformanceOverlay::OnFrame() {
    if (Input::KeyWentDown(Key::R)) ToggleRecording();
    float step = Time::RealStep();
    // Moves a tenth of the way to the newest value, so the display stays calm: from 16 ms, a frame
    // of 36 ms brings it to 18.
    _smoothedDelta += (step - _smoothedDelta) * 0.1f;
    // A step of zero would mean dividing by zero below.
    if (!_recording || step <= 0) return;
    ++_frames;
    _frameTimes.push_back(step);
    _minFps = std::min(_minFps, 1 / step);
    _maxFps = std::max(_maxFps, 1 / step);
}

std::string PerformanceOverlay::BuildSummary(bool finalised) const {
    auto elapsed = float(Time::RealSeconds() - _recordStart);
    // Frames over elapsed time, not the mean of the single rates: frames of 10 and 30 ms give 50,
    // where the mean of their rates would be about 67.
    float average = elapsed > 0 ? float(_frames) / elapsed : 0, least = _frames > 0 ? _minFps : 0;
    // The summary of a running recording is built at each painting, so it leaves out the 1% low,
    // which has to copy and partly sort all the times.
    if (!finalised)
        return Format("{0:0.0}s  avg {1:0.} | min {2:0.} | max {3:0.} FPS  ({4} frames)",
                      {elapsed, average, least, _maxFps, _frames});
    return Format("{0:0.0}s  avg {1:0.} | 1% low {2:0.} | min {3:0.} | max {4:0.} FPS  ({5} frames)",
                  {elapsed, average, OnePercentLowFps(), least, _maxFps, _frames});
}

// The rate at the frame time that 99 of 100 frames don't exceed. Of 200 times it takes index 197,
// the 198th from the shortest; a single time gives index 0.
float PerformanceOverlay::OnePercentLowFps() const {
    if (_frameTimes.empty()) return 0;
    // A copy, because nth_element changes the order and the recording must stay as it is.
    auto times = _frameTimes;
    auto slow = times.begin() + std::ptrdiff_t((times.size() * 99 + 99) / 100 - 1);
    std::nth_element(times.begin(), slow, times.end());
    return Rate(*slow);
}

void PerformanceOverlay::OnPaintOverlay(Overlay& overlay) {
    float fps = Rate(_smoothedDelta);
    auto& device = Device::Now();
    auto text = Format("{0:0.} FPS  ({1:0.0} ms)\nManaged: {2:0.0} MB",
                       {fps, _smoothedDelta * 1000, Megabytes(device.MemoryInUse())});
    if (auto reserved = device.MemoryReserved()) text += Format("\nReserved: {0:0.0} MB", {Megabytes(reserved)});
    if (_recording) text += "\n● REC  " + BuildSummary(false);
    else if (!_lastSummary.empty()) text += "\n■ " + _lastSummary;

    // The letters grow with the screen, at a fortieth of its height: 27 for 1080.
    Overlay::Style style{Round(float(Screen::Now().Size().y) * 0.025f), ColourOf(fps), {10, 8, 10, 8}};
    Vec2 size = overlay.Measure(text, style);
    Rect area{10, 10, size.x, size.y};
    overlay.Box(area, {0, 0, 0, 0.6f});
    overlay.Label(area, text, style);
}

REGISTER_TYPE(PerformanceOverlay)

}
