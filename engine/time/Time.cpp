/*
 * Keeps one shared set of clocks and moves them on frame by frame. BeginFrame adds real and scaled
 * time; BeginFixedStep is then called until it returns false, with EndFixedStep after each true,
 * so that fixed time catches up with game time. Between those two calls Step and Seconds answer
 * from the fixed clock.
 */
#include "engine/time/Time.h"

#include <chrono>

#include "engine/base/ProcessWide.h"

namespace Engine::Time {

namespace {

using Clock = std::chrono::steady_clock;

struct State {
    double seconds = 0, realSeconds = 0, fixedSeconds = 0;
    float step = 0, realStep = 0, scale = 1, fixedStep = 0.02f;
    int frame = 0;
    bool inFixedStep = false, driven = false;
    Clock::time_point start = Clock::now();
};
ProcessWide<State> state;

}

float Step() { return state->inFixedStep ? state->fixedStep : state->step; }
double Seconds() { return state->inFixedStep ? state->fixedSeconds : state->seconds; }
float Scale() { return state->scale; }
void SetScale(float scale) { state->scale = scale < 0 ? 0 : scale; }
float RealStep() { return state->realStep; }
double RealSeconds() {
    return state->driven ? state->realSeconds
                         : std::chrono::duration<double>(Clock::now() - state->start).count();
}
float FixedStep() { return state->fixedStep; }
void SetFixedStep(float seconds) {
    // Zero would leave BeginFixedStep returning true without end, and PartOfFixedStep divides by
    // it.
    if (seconds > 0) state->fixedStep = seconds;
}
float PartOfFixedStep() {
    // With 0.05 seconds of game time and steps of 0.02, two steps bring the fixed clock to 0.04,
    // so this gives 0.01 / 0.02 = 0.5.
    return std::clamp(float((state->seconds - state->fixedSeconds) / state->fixedStep), 0.0f, 1.0f);
}
int FrameNumber() { return state->frame; }

void BeginFrame(double realSeconds) {
    ++state->frame;
    state->realStep = float(realSeconds);
    state->realSeconds += realSeconds;
    state->step = float(realSeconds * state->scale);
    state->seconds += realSeconds * state->scale;
}

bool BeginFixedStep() {
    // A hair of tolerance: sums of steps such as 0.1 must not lose a step to rounding.
    if (state->fixedSeconds + state->fixedStep > state->seconds + 1e-9) return false;
    state->fixedSeconds += state->fixedStep;
    return state->inFixedStep = true;
}
void EndFixedStep() { state->inFixedStep = false; }
void Drive(bool driven) { state->driven = driven; }
bool IsDriven() { return state->driven; }

}
