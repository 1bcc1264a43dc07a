/*
 * Checks that going to the assessment scene destroys a loading screen left by a game, even one
 * that was kept across scenes.
 */
#include <gtest/gtest.h>

#include "engine/object/SceneObject.h"
#include "questions/session/IGameLoadingContent.h"
#include "tools/look/Child.h"

namespace {

using namespace Engine;

struct LaunchScreen : Component, Kelvex::Questions::IGameLoadingContent {
    void EndLoading() override { Destroy(Object()); }
};

TEST(AssessmentSceneTest, WhatAGameLeftOverIsGone) {
    Child child;
    child.Open();
    auto& object = SceneObject::Create("left");
    KeepAcrossScenes(object);
    Ref<LaunchScreen> left = object.Add<LaunchScreen>();
    child.GoTo("assessment");
    // A Ref turns false once its component is destroyed.
    EXPECT_FALSE(left);
}

}
