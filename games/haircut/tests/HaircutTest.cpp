#include <gtest/gtest.h>

#include <random>

#include "core/messaging/MessageBroker.h"
#include "engine/camera/Camera.h"
#include "engine/object/World.h"
#include "games/haircut/HaircutGame.h"
#include "games/haircut/cutting/CuttingController.h"
#include "games/haircut/cutting/OvercuttingController.h"
#include "games/haircut/hair/HairCutData.h"
#include "games/haircut/hair/HaircutDisplay.h"
#include "games/haircut/players/HairCutBot.h"
#include "tools/look/Child.h"

using namespace Engine;
using namespace Kelvex::Games::Haircut;
using HairOutline::Points;

namespace {

/// A signed-in child in the salon, with a match against the computer that has just begun.
class HaircutTest : public testing::Test {
protected:
    HaircutTest() {
        child.Open();
        child.WaitToSee("Sign in");
        child.SignIn("sa12", "apple");
        child.WaitToSee("No thanks");
        child.Press("No thanks");
        child.WaitToSee("City");
        child.GoTo("haircutgame");
        child.WaitToSee("Who will play");
        child.Press("Start now");
        child.Wait(1);
        The<HairCutBot>().SetPlaying(false);
        Game().CorrectAnswerLockoutEnded({});
        child.Wait(1);
        child.PressIfThere("Okay");
        child.Wait(0.5);
    }
    template <class T>
    static T& The() {
        return *World::Now().Find<T>();
    }
    static HaircutGame& Game() { return The<HaircutGame>(); }
    static float HairLeft() { return HairOutline::Area(The<CuttingController>().Perimeter()); }
    static float StyleLeft() { return HairOutline::Area(The<OvercuttingController>().Perimeter()); }
    /// After a right answer, a customer who wants that.
    void Bring(const Ref<HairCutData>& haircut) {
        Game().CorrectAnswerLockoutEnded({});
        The<HaircutDisplay>().LoadHairCut(haircut);
        child.Wait(1);
    }
    void Bring(const std::string& name) {
        for (auto& haircut : The<HaircutDisplay>().Haircuts())
            if (haircut->haircutID == name) return Bring(haircut);
        FAIL() << name;
    }
    static Vec2 Pixel(Vec2 place) { return Vec2(Camera::Main()->WorldToScreen(Vec3(place, 0))); }
    /// One finger, from place to place, at 10 units a second.
    void Draw(const Points& way, bool lift = true) {
        auto& hands = child.TheHands();
        hands.Hold(1, Pixel(way.front()));
        for (std::size_t i = 1; i < way.size(); ++i) hands.Pull(1, Pixel(way[i]), glm::distance(way[i - 1], way[i]) / 10);
        if (lift) hands.LetGo(1);
        child.Wait(0.05);
    }
    /// Along the middle of a guide's band, from beside the hair to the other side.
    static Points Along(const HairCutData& haircut, std::size_t guide) {
        auto& cut = haircut.cutPoints[guide];
        auto& line = haircut.cutGuidePoints[guide];
        Vec2 along = glm::normalize(line.back() - line.front()), aside(-along.y, along.x);
        aside *= glm::dot(cut.front() - line.front(), aside);
        return {line.front() + aside, line.back() + aside};
    }
    Child child;
};

TEST_F(HaircutTest, EachHaircutSucceedsAlongItsGuides) {
    auto haircuts = The<HaircutDisplay>().Haircuts();
    ASSERT_EQ(haircuts.size(), 12u);
    for (auto& haircut : haircuts) {
        SCOPED_TRACE(haircut->haircutID);
        Bring(haircut);
        float hair = HairLeft(), style = StyleLeft();
        for (std::size_t i = 0; i < haircut->cutPoints.size(); ++i) {
            EXPECT_FALSE(Game().isCutComplete);
            Draw(Along(*haircut, i));
            child.TakePicture("build/pictures/cut-" + haircut->haircutID + ".png");
        }
        EXPECT_TRUE(Game().isCutComplete);
        EXPECT_LT(HairLeft(), 0.99f * hair);
        EXPECT_GT(StyleLeft(), 0.99f * style);
        EXPECT_GT(HairLeft(), StyleLeft());
        child.Wait(3.2);
        EXPECT_TRUE(Game().IsQuestionTime());
    }
}

}
