/*
 * Measures what a frame of the running app costs: time, triangles and draw calls. Cost::Of lets
 * the app draw a few frames unmeasured, then puts counting functions in place of OpenGL's drawing
 * functions and measures twice, with a still and with a moving camera. The counts pass through one
 * shared variable, so one measurement can run at a time.
 */
#include "tools/look/Cost.h"

#include <epoxy/gl.h>
#include <malloc.h>

#include <algorithm>
#include <chrono>
#include <vector>

#include "engine/camera/Camera.h"
#include "engine/drawing/Drawing.h"
#include "engine/drawing/Screen.h"
#include "tools/look/Child.h"

using namespace Engine;

// With the address sanitizer only this one knows.
extern "C" std::size_t __sanitizer_get_current_allocated_bytes() __attribute__((weak));

// The weak function is null in a build without the sanitizer, and then glibc's own count is used.
std::size_t BytesInUse() { return __sanitizer_get_current_allocated_bytes ? __sanitizer_get_current_allocated_bytes() : mallinfo2().uordblks; }

namespace {

Cost counted;
decltype(epoxy_glDrawElements) drawElements;
decltype(epoxy_glDrawArrays) drawArrays;
decltype(epoxy_glDrawElementsInstanced) drawCopies;

void Count(GLenum kind, long corners) {
    ++counted.drawCalls;
    // 6 corners as separate triangles make 2; in a strip or fan each corner after the second adds
    // one, so 4 make 2.
    counted.triangles += kind == GL_TRIANGLES ? corners / 3 : std::max(corners - 2, 0L);
}
void EPOXY_CALLSPEC CountElements(GLenum kind, GLsizei corners, GLenum type, const void* indices) {
    Count(kind, corners);
    drawElements(kind, corners, type, indices);
}
void EPOXY_CALLSPEC CountArrays(GLenum kind, GLint first, GLsizei corners) {
    Count(kind, corners);
    drawArrays(kind, first, corners);
}
void EPOXY_CALLSPEC CountCopies(GLenum kind, GLsizei corners, GLenum type, const void* indices, GLsizei copies) {
    // One draw call however many copies: 6 corners in 10 copies give 20 triangles. Widened before
    // multiplying, so that large numbers don't overflow an int.
    Count(kind, long(corners) * copies);
    drawCopies(kind, corners, type, indices, copies);
}

/// As long as it lives, the drawing functions count what they are asked for.
class Counting {
public:
    Counting() {
        // Each finds the driver's function with its first call.
        glDrawElements(GL_TRIANGLES, 0, GL_UNSIGNED_INT, nullptr);
        glDrawArrays(GL_TRIANGLES, 0, 0);
        glDrawElementsInstanced(GL_TRIANGLES, 0, GL_UNSIGNED_INT, nullptr, 0);
        while (glGetError()) {}
        // A second Counting beside this one would store the counting functions as the driver's,
        // and they would call themselves without end.
        drawElements = std::exchange(epoxy_glDrawElements, CountElements);
        drawArrays = std::exchange(epoxy_glDrawArrays, CountArrays);
        drawCopies = std::exchange(epoxy_glDrawElementsInstanced, CountCopies);
    }
    ~Counting() {
        epoxy_glDrawElements = drawElements;
        epoxy_glDrawArrays = drawArrays;
        epoxy_glDrawElementsInstanced = drawCopies;
    }
};

/// Milliseconds a frame.
double Measure(Child& child, Cost& most, float cameraMoves) {
    constexpr int frames = 20;
    auto camera = Camera::Main();
    std::vector<Cost> each;
    auto begin = std::chrono::steady_clock::now();
    for (int i = 0; i < frames; ++i) {
        counted = {};
        child.Wait(1.0 / Machine::framesPerSecond);
        // Down and up in turn, so after an even number of frames the camera is back where it was.
        if (camera) camera->Object().SetPosition(camera->Object().Position() + Vec3(0, i % 2 ? cameraMoves : -cameraMoves, 0));
        Drawing::RenderFrame();
        // Waits until the graphics work is done, or the time would cover little more than handing
        // it over.
        glFinish();
        each.push_back(counted);
    }
    std::chrono::duration<double, std::milli> took = std::chrono::steady_clock::now() - begin;
    // Now and then all shadows are drawn anew; the frames between tell how it runs.
    std::ranges::nth_element(each, each.begin() + frames / 2, {}, &Cost::triangles);
    most.triangles = std::max(most.triangles, each[frames / 2].triangles);
    most.drawCalls = std::max(most.drawCalls, each[frames / 2].drawCalls);
    return took.count() / frames;
}

}

Cost Cost::Of(Child& child) {
    Screen::Now().Ready().Use();
    // What is seen for the first time costs more.
    for (int i = 0; i < 3; ++i) child.Wait(1.0 / Machine::framesPerSecond), Drawing::RenderFrame();
    Cost cost;
    Counting counting;
    cost.asItIs = Measure(child, cost, 0);
    // So small a move hardly changes the picture, but the camera is in another place each frame.
    cost.milliseconds = Measure(child, cost, 0.001f);
    return cost;
}

std::string Cost::ToText() const {
    char text[140];
    std::snprintf(text, sizeof text, "%.1f ms a frame, %.1f while the camera moves, %ld triangles, %d draw calls", asItIs, milliseconds,
                  triangles, drawCalls);
    return text;
}
