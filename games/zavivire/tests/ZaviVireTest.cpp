#include <gtest/gtest.h>

#include "core/messaging/MessageBroker.h"
#include "core/tests/SetFields.h"
#include "framework/exit/ExitGamePanel.h"
#include "framework/game/GameManager.h"
#include "framework/together/EndScoreboard.h"
#include "games/zavivire/ZaviVireGame.h"
#include "games/zavivire/drones/ZaviVireBot.h"
#include "tools/look/Answering.h"
#include "tools/look/Child.h"

using namespace Engine;
using namespace Kelvex::Games::ZaviVire;

namespace {

/// A signed-in child before the tower.
class ZaviVireTest : public testing::Test {
protected:
    ZaviVireTest() {
        child.Open();
        child.SignIn("sa12", "apple");
        child.WaitToSee("No thanks");
        child.Press("No thanks");
        child.WaitToSee("City");
    }
    void EnterLobby(int place = 0) {
        child.GoTo("zavivire");
        auto& client = Network::Client::Now();
        client.Set(client.Me(), "slot", place);
        child.WaitToSee("Who will play");
        child.Wait(1);
        slot = place;
    }
    /// Up to the first question.
    void Begin() {
        child.Press("Start now");
        child.Wait(.5);
    }
    template <class T>
    static T& The() {
        return *World::Now().Find<T>();
    }
    static Drone& DroneOf(int index) { return *World::Now().Find("Drone " + std::to_string(index))->Find<Drone>(); }
    Drone& Mine() { return DroneOf(slot); }
    static Window& At(int storey, int room) { return *The<WindowGenerator>().GetWindow(storey, room); }
    static bool IsAsked() { return The<ZaviVireGame>().IsQuestionTime(); }
    /// The rooms of the lit windows.
    static std::vector<int> Lit() {
        std::vector<int> rooms;
        for (auto& window : The<ZaviVireGame>().Choice())
            if (window->IsHighlighted()) rooms.push_back(window->RoomIndex);
        return rooms;
    }
    /// As an answer that is worth so much does.
    void Answer(int value) {
        The<ZaviVireGame>().CorrectAnswerLockoutEnded({.Correct = true, .Value = value});
        child.Wait(.1);
        child.PressIfThere("Okay");
    }
    static void Touch(Window& window) {
        PointerEvent finger;
        window.OnPointerDown(finger);
    }
    /// No arrows, so that each move ends where it goes.
    static void TakeArrowsAway() {
        for (auto& window : World::Now().FindAll<Window>()) window->ConsumeBoost();
    }
    void PutAt(Window& window) {
        Mine().MoveToWindow(window);
        child.Wait(1.1);
    }
    Child child;
    int slot = 0;
};

struct Ear : Kelvex::Core::Messaging::ISubscriber {
    explicit Ear(const std::string& what) { Kelvex::Core::Messaging::MessageBroker::Instance().SubscribeForMessage(what, *this); }
    int heard = 0;
    void Receive(const Kelvex::Core::Messaging::Message&) override { ++heard; }
};

TEST_F(ZaviVireTest, TheTowerIsARingOfWindowsOnEachStorey) {
    EnterLobby();
    auto& tower = The<WindowGenerator>();
    EXPECT_EQ(tower.WindowsPerFloor(), 16);
    struct { int storey, room; Vec3 place, outward; } cases[] = {
        {0, 0, {-2.25f, 0, -3}, {0, 0, -1}}, {1, 5, {3, 1.62f, -.75f}, {1, 0, 0}}, {2, 8, {2.25f, 3.24f, 3}, {0, 0, 1}}, {17, 15, {-3, 27.54f, -2.25f}, {-1, 0, 0}}};
    for (auto& c : cases) {
        auto& window = At(c.storey, c.room).Object();
        EXPECT_LT(glm::distance(window.Position(), c.place), .001f) << window.Name();
        EXPECT_LT(glm::distance(window.Forward(), c.outward), .001f) << window.Name();
    }
    EXPECT_EQ(&At(3, -1), &At(3, 15));
    EXPECT_EQ(&At(99, 16), &At(17, 0));
    auto next = tower.GetNextWindows(3, 0);
    EXPECT_EQ(next, (std::vector<Ref<Window>>{At(4, 15), At(4, 0), At(4, 1)}));
    EXPECT_TRUE(tower.GetNextWindows(17, 4).empty());

    int boosts = 0;
    for (int storey = 0; storey < 18; ++storey)
        for (int room = 0; room < 16; ++room)
            if (auto& window = At(storey, room); window.HasBoost()) {
                ++boosts;
                EXPECT_TRUE(storey > 0 && storey < 17);
                EXPECT_EQ(window.BoostTarget, &At(storey + 2, room)) << "the last but one throws onto the top";
            }
    EXPECT_GT(boosts, 5);
    EXPECT_LT(boosts, 40);
}

}
