/*
 * Plays a maze for the tests: Explorer finds its way with the game's own pathfinder and turns it
 * into held keys or thumbs, and ExplorerTest brings it into a scene. Walking goes in steps of 0.05
 * seconds: look at the angle, change what is held, let time pass. It moves only during playing
 * time, so a test must first earn that or call GiveTurn.
 */
#pragma once
#include <gtest/gtest.h>

#include "core/tests/The.h"
#include "engine/maths/Vectors.h"
#include "engine/object/World.h"
#include "engine/object/tests/SetFields.h"
#include "games/shadowmaze/ShadowMazeGame.h"
#include "games/shadowmaze/maze/ShadowMazeGenerator.h"
#include "games/shadowmaze/shadow/DepthFirstPathfinder.h"
#include "tools/look/Answering.h"
#include "tools/look/Child.h"

namespace Kelvex::Games::ShadowMaze {

/// A child in a maze that knows the way. It walks with keys, or with two thumbs on the screen.
struct Explorer {
    Child& child;
    bool hasKeys = false;
    std::map<std::string, int> held{};

    // Looked up at each call, so nothing is kept over a change of scene.
    static ShadowMazeGenerator& Maze() { return The<ShadowMazeGenerator>(); }
    static SceneObject& Me() { return *World::Now().Find("Child"); }
    // The child must stand inside the maze.
    static Coordinate Place() { return Maze().GetMazeCell(Me().Position())->Position; }
    static std::vector<Coordinate> PathTo(Coordinate end) {
        std::vector<Coordinate> path;
        DepthFirstPathfinder().FindPath(Place(), end, path, [](Coordinate at, int side) { return Maze().IsOpen(at, side); });
        return path;
    }

    void Press(const std::string& key, bool isHeld) {
        // Does nothing when the key is already as wanted, so the loops below can call it at every
        // step.
        if (isHeld == held.contains(key)) return;
        auto& hands = child.TheHands();
        // Turning and walking have a thumb each, so they go together. Left and right share one, so
        // the first must be let go before the other is pressed.
        int thumb = key == "Up" || key == "Down" ? 2 : 1;
        if (isHeld) {
            held[key] = thumb;
            hasKeys ? hands.HoldKey(key) : hands.Hold(thumb, child.PlaceOf(key));
        } else {
            held.erase(key);
            hasKeys ? hands.LetKeyGo(key) : hands.LetGo(thumb);
        }
    }
    void LetGo() {
        for (auto* key : {"Up", "Left", "Right"}) Press(key, false);
    }
    /// In degrees, to the right.
    static float AngleTo(Vec3 place) { return SignedAngle(Me().Forward(), place - Me().Position(), {0, 1, 0}); }
    void TurnTo(Vec3 place) {
        // The 180 is only there to get into the loop; the real angle is taken at once. It stops
        // within 8 degrees, or when playing time is over.
        for (float turn = 180; std::abs(turn) > 8 && The<ShadowMazeGame>().PlayTime(); child.Wait(0.05)) {
            turn = AngleTo(place);
            if (turn <= 8) Press("Right", false);
            // If Left was held and the angle is now 20, this lets it go before the next line
            // presses Right.
            Press("Left", turn < -8);
            Press("Right", turn > 8);
        }
        LetGo();
    }
    void StepTowards(Vec3 place) {
        float turn = AngleTo(place);
        // One thumb does both.
        if (turn <= 8) Press("Right", false);
        Press("Left", turn < -8);
        Press("Right", turn > 8);
        // At 20 degrees it turns and walks at once; at 90 it only turns, so it does not run into
        // the wall at a corner.
        Press("Up", std::abs(turn) < 30);
        child.Wait(0.05);
    }
    /// As long as it may walk, or until it is there.
    void WalkTo(Coordinate end, double atMost = 25) {
        Vec3 target = Maze().GetWorldPosition(end);
        for (double time = 0; time < atMost && The<ShadowMazeGame>().PlayTime(); time += 0.05) {
            // Found anew at each step, so it suits wherever the child really got to and whatever
            // doors are open now.
            auto path = PathTo(end);
            if (path.size() == 1 && glm::distance(Me().Position(), target) < .3f) break;
            // The first cell of the path is its own, so the second is the next to reach. In the
            // last cell, or without a path, it heads for the target itself.
            StepTowards(path.size() > 1 ? Maze().GetWorldPosition(path[1]) : target);
        }
        LetGo();
    }
    /// Two right answers are enough.
    void EarnTurn() {
        while (The<ShadowMazeGame>().QuestionTime) {
            Answering::RightIfAsked(child);
            child.Wait(1);
            child.PressIfThere("Okay");
        }
    }
};

/// In one of the mazes, at its first question.
struct ExplorerTest : testing::Test {
    Child child;
    // Refers to the child above, which must therefore be declared first. It uses thumbs unless a
    // test sets hasKeys.
    Explorer explorer{child};

    void Begin(const std::string& scene) {
        child.Open();
        child.SignIn("sa12", "apple");
        child.WaitToSee("No thanks");
        child.Press("No thanks");
        child.WaitToSee("City");
        Enter(scene);
    }
    void Enter(const std::string& scene) {
        child.GoTo(scene);
        child.Wait(1);
    }
    static ShadowMazeGame& Game() { return The<ShadowMazeGame>(); }
    static Vec3 PlaceOf(Coordinate cell) { return Explorer::Maze().GetWorldPosition(cell); }
    /// Walking time, without its answers.
    void GiveTurn() {
        Common::Answer answer;
        answer.Value = 5;
        // Tells the game directly of a right answer and then of the end of its lockout, in the
        // order in which they follow each other in play.
        Game().QuestionAnsweredCorrectly(answer);
        Game().CorrectAnswerLockoutEnded(answer);
        child.Wait(0.1);
        child.PressIfThere("Okay");
        child.Wait(0.1);
    }
    void WaitFor(const std::function<bool()>& holds, double atMost = 20) {
        // Tested before each wait, so it returns at once if it holds already.
        for (double time = 0; time < atMost && !holds(); time += 0.1) child.Wait(0.1);
        // Asked once more, so the condition must still hold and should change nothing itself. A
        // failure is noted, and the test goes on.
        EXPECT_TRUE(holds());
    }
};

}
