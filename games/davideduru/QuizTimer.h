#pragma once
#include "core/progress/ProgressBar.h"
#include "engine/events/Event.h"

namespace Kelvex::Games::DavidEduru {
using namespace Engine;

/// How long the llama may still catch: a bar that runs down. Added time flows in little by little, and wakes
/// up a timer that had run out.
class QuizTimer {
public:
    /// The time has run out.
    Event<> Callback;

    void SetProgressBar(Ref<Loading::ProgressBar> bar) { progressBar = bar; }
    /// Over how many seconds added time flows in; 0 adds it at once.
    void setFillDelay(float seconds) { fillDelay = seconds; }
    void AddCallback(Engine::Callback<> callback) { Callback.Add(std::move(callback)); }
    void RemoveAllCallbacks() { Callback.RemoveAll(); }

    void StartTimer(float seconds);
    void Stop() { timerFinished = true; }
    /// Once a frame while it is to run.
    void Tick();
    void AddTime(float seconds);
    void ReduceTime(float seconds) { elapsedTime -= seconds; }
    /// Seconds a second.
    void SetDepletionSpeed(float speed) { depletionSpeed = speed; }
    float GetDepletionSpeed() const { return depletionSpeed; }
    bool TimerFinished() const { return timerFinished; }

private:
    void TimerCountdown();
    void FillUp();
    void ShowTime() { progressBar->SetProgress(elapsedTime / startTime); }

    Ref<Loading::ProgressBar> progressBar;
    float depletionSpeed = 3, fillDelay = 0;
    /// What is left, and what a full bar stands for.
    float elapsedTime = 0, startTime = 1;
    bool timerFinished = true, isFillingUp = false;
    /// What has still to flow in, and how much of it does in a second.
    float accumulatedTime = 0, fillSpeedFactor = 0;
};

}
