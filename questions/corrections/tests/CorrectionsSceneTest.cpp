/*
 * Drives the corrections screen as a child would, with a record written straight into the
 * process-wide container. Show has to fill it before going to the scene, since the controller
 * works on a copy taken when it wakes.
 */
#include "questions/corrections/CorrectionsController.h"

#include <gtest/gtest.h>

#include "engine/object/World.h"
#include "tools/look/Child.h"

namespace {

using namespace Corrections;
using Kelvex::GamesFramework::Comms::PresentationType;

/// The screen after a game with these corrections.
struct CorrectionsSceneTest : testing::Test {
    void Show(std::vector<Correction> corrections) {
        child.Open();
        child.SignIn("sa12", "apple");
        auto& record = CorrectionsDataContainer::Instance().CorrectionsData;
        // Five more questions than corrections means five right ones, so 45 corrections lead to
        // 5/50.
        record.TotalQuestions = int(corrections.size()) + 5;
        record.Corrections = std::move(corrections);
        child.GoTo("corrections");
        child.Wait(3);
    }
    static std::size_t Shown() { return Engine::World::Now().FindAll<MathsCorrectionItem>().size(); }
    Child child;
};

TEST_F(CorrectionsSceneTest, ManyComeAPageAtATime) {
    std::vector<Correction> corrections;
    for (int i = 0; i < 45; ++i) corrections.push_back({std::to_string(i) + " + 1 =", std::to_string(i + 1), "0", PresentationType::MultipleChoice});
    Show(corrections);
    for (std::size_t count : {20u, 40u, 45u}) {
        EXPECT_EQ(Shown(), count);
        if (count < 45) child.Press("Show more");
        child.Wait(3);
    }
    EXPECT_FALSE(child.Sees("Show more"));
    child.Press("Next");
    child.WaitToSee("5/50");
}

TEST_F(CorrectionsSceneTest, AMissingPictureCanBeTriedAgain) {
    Show({{"image(gone.png) How many?", "3", "4", PresentationType::MultipleChoice}, {"1 + 1 =", "2", "3", PresentationType::MultipleChoice}});
    // The correction with the missing picture gets a placeholder, which is not a
    // MathsCorrectionItem and so is not counted. Its retry fails as well, which brings the button
    // back.
    EXPECT_EQ(Shown(), 1u);
    child.Press("Try again");
    child.Wait(3);
    child.ExpectToSee("Try again");
    child.Press("Next");
    child.Wait(1);
}

}
