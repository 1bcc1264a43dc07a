#pragma once
#include <gtest/gtest.h>

#include "engine/drawing/Screen.h"
#include "engine/frame/Machine.h"
#include "engine/input/Input.h"
#include "engine/object/World.h"
#include "engine/object/tests/SetFields.h"
#include "engine/scenes/Scenes.h"
#include "engine/time/Time.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"

using namespace Engine;

/// The app with an empty canvas on a screen of 1280 x 720, and a child's finger.
struct UiTest : testing::Test {
    std::optional<Machine> app;
    SceneObject* canvas;

    void SetUp() override {
        Scenes::Provide("empty", [] { return std::vector<std::unique_ptr<SceneObject>>(); });
        Screen::Now().Open({.size = {1280, 720}});
        app.emplace(Engine::Setup{.firstScene = "empty", .driven = true});
        canvas = &SceneObject::Create("Canvas");
        canvas->Add<Canvas>();
    }

    /// The scene ends while what its listeners write to is still there.
    void TearDown() override { app.reset(); }

    Rectangle& Element(const char* name, SceneObject& parent, Vec2 size) {
        auto& rect = SceneObject::Create(name, &parent).Add<Rectangle>();
        rect.SetSize(size);
        return rect;
    }
    /// Adds a component with these fields; references name objects.
    template <class T>
    T& Add(SceneObject& object, const Json& fields = Json::object()) {
        return AddWith<T>(object, fields);
    }
    template <class T>
    T& With(const char* name, SceneObject& parent, Vec2 size, const Json& fields = Json::object()) {
        return Add<T>(Element(name, parent, size).Object(), fields);
    }

    void Touch(Vec2 at, TouchPhase phase) {
        Input::FeedTouch({0, phase, at});
        Frame();
    }
    void Tap(Vec2 at) {
        Touch(at, TouchPhase::Began);
        Touch(at, TouchPhase::Ended);
        Frame();
    }
    void Frame() { app->Frame(1.0 / 30); }
    void Pass(float seconds) {
        for (int frames = int(std::lround(seconds * 30)); frames-- > 0;) Frame();
    }
};
