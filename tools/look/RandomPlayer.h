#pragma once
#include <map>
#include <random>
#include <string>
#include <vector>

#include "tools/look/Child.h"

/// All scenes that ship with the app.
std::vector<std::string> AllScenes();

/// Chance that is the same for the same seed.
class Dice {
public:
    explicit Dice(unsigned seed) : _made(seed) {}
    /// From 0 up to, not including, the given number.
    int operator()(int below) { return below < 1 ? 0 : int(_made() % unsigned(below)); }
    template <class List>
    auto& Of(List& list) { return list[std::size_t((*this)(int(std::size(list))))]; }
    /// From 0 up to 1.
    float Part() { return float(_made() % 100000) / 100000; }

private:
    std::mt19937 _made;
};

/// Plays at random and says what the app does not survive. The school misbehaves, the device turns, sleeps and loses its
/// network, and the app is opened anew in between. The same seed plays the same again.
///
///     RandomPlayer player(seed, "start");
///     player.Play(300);
///     if (player.Faults()) ...
class RandomPlayer {
public:
    RandomPlayer(unsigned seed, std::string scene) : _seed(seed), _dice(seed), _scene(std::move(scene)) {}

    void Play(int actions);
    /// How many kinds of fault were found; each was printed with how it came about.
    int Faults() const { return int(_faults.size()); }

private:
    template <class Action>
    void Do(const std::string& what, const Action& action);
    void Note(const std::string& kind, const std::string& what);
    void Learn();
    void Enter();
    void PlayToTheEnd();
    Engine::Vec2 Pixel();
    std::vector<Engine::Vec2> Targets() const;
    Engine::Vec2 Target();
    void Act();
    void Misbehave();
    void SignIn();
    void Recover();

    unsigned _seed;
    Dice _dice;
    std::string _scene;
    Child* _child = nullptr;
    bool _online = true;
    int _played = 0;
    std::map<std::string, int> _faults;
    /// The answers of a healthy school, to be spoilt.
    std::map<std::string, std::string> _answers;
    std::vector<std::string> _last;
};

/// Plays new seeds for so many seconds, each in a process of its own, and prints those that fail. False when one did.
bool PlayAtRandom(double seconds);
/// Plays one seed; without a scene in the one that belongs to it.
bool PlaySeed(unsigned seed, std::string scene = "");
