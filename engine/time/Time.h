#pragma once

/// The app's clocks. Game time stands still at scale 0; real time never does. Both are constant within a
/// frame, but `RealSeconds`, which is read live. In tests the test drives them.
///
///     angle += speed * Time::Step();
namespace Engine::Time {

/// Length of this frame in game seconds; inside a fixed step, the fixed step's.
float Step();
/// Game seconds since the app started.
double Seconds();
float Scale();
void SetScale(float scale);

float RealStep();
double RealSeconds();

float FixedStep();
void SetFixedStep(float seconds);
/// How far the next fixed step is under way, from 0 to 1.
float PartOfFixedStep();
/// Frames since the app started.
int FrameNumber();

// For the frame loop and for tests.
/// Begins a frame that took so many real seconds.
void BeginFrame(double realSeconds);
/// Whether one more fixed step is due in this frame; it then reads as the step until `EndFixedStep`.
bool BeginFixedStep();
void EndFixedStep();
/// From now on real time only moves with `BeginFrame`.
void Drive(bool driven);
bool IsDriven();

}
