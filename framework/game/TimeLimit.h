#pragma once
#include "core/clock/CountdownClock.h"
#include "engine/frame/Machine.h"
#include "engine/sound/AudioSource.h"
#include "framework/game/IGameLifecycle.h"

namespace Kelvex::Games::Common {
using namespace Engine;

/// Ends a game after some time, and tells the child so: the last half minute shows beside the menu, over questions too,
/// its last ten seconds tick, and when it is over, "Time's up!" stands there at once. One line does it all:
///
///     TimeLimit::Start(_gameLength, {this, &ButterflyGame::TimeIsUp});
///
/// It stands still while the game does, and goes away when the game has finished before. A game whose clock is seen all the
/// time takes `framework/GameClock` instead.
class TimeLimit : public Component {
public:
    /// In seconds of the game. Starting again forgets the first time.
    static void Start(float seconds, Callback<> onEnd);
    /// The scene's; without the framework's own it counts all the same.
    static Ref<TimeLimit> OfScene();

    /// Ticks in each of the last ten seconds.
    void Tick(float left);
    void SayTimeIsUp();
    /// For how long it should still be read before something else covers it, whether the game goes on or not.
    float SecondsToRead() const;

    void OnFrame() override;

private:
    /// The game has finished by itself.
    bool IsOver();
    void ShowLeft();

    Ref<SceneObject> clock, timeIsUp;
    Ref<Text> secondsText;
    Colour lastColour;
    AssetRef<AudioClip> tickSound, endSound;

    Ref<IGameLifecycle> _game;
    Callback<> _onEnd;
    float _left = 0;
    /// The one that was heard last.
    int _second = 0;
    double _readUntil = 0;
    DESCRIBE(TimeLimit, (Component), clock, timeIsUp, secondsText, lastColour, tickSound, endSound)
};

/// Lets a clock stand while the game does, and while who plays alone is in another app.
class PausingClock : public Component, public IAppPause {
public:
    using Needs = Companions<Kelvex::Common::UI::CountdownClock>;
    void OnCreated() override;
    void OnFrame() override;
    void OnAppPause(bool paused) override;

protected:
    Ref<Kelvex::Common::UI::CountdownClock> _clock;

private:
    /// With the game.
    bool _stands = false;
    bool _isAway = false;
    DESCRIBE(PausingClock, (Component))
};

/// One that is seen all the time: it ticks in its last ten seconds, and its end is told as that of a `TimeLimit`. The game
/// itself pauses it for questions.
class GameClock : public PausingClock {
public:
    void OnCreated() override;
    void OnFrame() override;

private:
    /// Otherwise the game goes on for a moment, and then tells it.
    bool tellsEnd = true;
    DESCRIBE(GameClock, (PausingClock), tellsEnd)
};

}
