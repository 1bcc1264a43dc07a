#pragma once
#include <gtest/gtest.h>

#include "engine/base/ProcessWide.h"
#include "engine/drawing/Screen.h"
#include "engine/input/Input.h"
#include "engine/object/World.h"
#include "engine/object/tests/SetFields.h"
#include "engine/time/Time.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"

using namespace Engine;

/// An empty canvas on a screen of 1280 x 720, and a child's finger.
struct UiTest : testing::Test {
    SceneObject* canvas;

    void SetUp() override {
        ProcessWideValues::EmptyAll();
        Time::Drive(true);
        Screen::Now().Open({.size = {1280, 720}});
        World::Now().OpenEmpty("test");
        canvas = &SceneObject::Create("Canvas");
        canvas->Add<Canvas>();
    }
    void TearDown() override {
        World::Now().CloseAll();
        ProcessWideValues::EmptyAll();
    }
    Rectangle& Element(const char* name, SceneObject& parent, Vec2 size) {
        auto& rect = SceneObject::Create(name, &parent).Add<Rectangle>();
        rect.SetSize(size);
        return rect;
    }
    template <class T>
    T& With(const char* name, SceneObject& parent, Vec2 size, const Json& fields = Json::object()) {
        auto& object = SceneObject::Create(name, &parent);
        object.SetActive(false);
        object.Add<Rectangle>().SetSize(size);
        T& added = object.Add<T>();
        SetFields(added, fields);
        object.SetActive(true);
        return added;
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
    void Frame(float seconds = 1.0f / 30) {
        Time::BeginFrame(seconds);
        Input::BeginFrame();
        Pointers::Dispatch();
        World::Now().RunStarts();
        World::Now().RunFrames();
        World::Now().RunLateFrames();
        World::Now().RunDestruction();
        Ui::LayoutAll();
    }
};
