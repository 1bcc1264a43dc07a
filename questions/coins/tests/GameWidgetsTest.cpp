/*
 * Plays the power bar and the rolling number over simulated time and compares what they show at
 * chosen moments. The bar keeps its state from one level to the next, and the counter is started
 * again after each run.
 */
#include "questions/coins/GameWidgets.h"

#include "engine/ui/Image.h"
#include "engine/ui/tests/UiFixture.h"

namespace {

using namespace Kelvex::Questions;

struct GameWidgetsTest : UiTest {};

TEST_F(GameWidgetsTest, ThePowerBarFillsAndEmptiesPillByPill) {
    Json names = Json::array();
    std::vector<Image*> pills;
    for (int i = 0; i < 8; ++i) {
        names.push_back("pill" + std::to_string(i));
        auto& pill = With<Image>(names.back().get<std::string>().c_str(), *canvas, {20, 40});
        pill.Object().Add<PowerPill>();
        // Empty, to match a new bar, whose current pill is the first.
        pill.SetOpacity(0);
        pills.push_back(&pill);
    }
    // Eight pills stay below the default _fullBar of 10 and no level here empties the first pill,
    // so the bar gets by without a lightning gauge.
    auto& bar = With<PowerBar>("bar", *canvas, {200, 40}, {{"_powerPills", names}});
    auto full = [&] {
        std::string all;
        // A pill caught halfway shows as '?' and fails the comparison.
        for (auto* pill : pills) all += pill->Opacity() == 1 ? '#' : pill->Opacity() == 0 ? '.' : '?';
        return all;
    };
    // More than there are pills fills them all. On the way down another level turns it round.
    for (auto [level, filled] : {std::pair{2, "####...."}, {1, "##......"}, {3, "######.."}, {9, "########"}, {2, "####...."}}) {
        bar.SetPowerLevel(level, 20);
        // At speed 20 a pill needs about 0.05 s, so even a whole bar is done within 2 s.
        Pass(2);
        EXPECT_EQ(full(), filled) << level;
    }
}

TEST_F(GameWidgetsTest, CountsFasterAndFasterAndFadesOut) {
    auto& box = Element("box", *canvas, {200, 50}).Object();
    auto& number = With<Text>("number", box, {200, 50});
    auto& count = With<TextCountEffect>("count", *canvas, {10, 10},
                                        {{"_container", "box"}, {"_rollingText", "number"}, {"_countTime", 3}, {"_countRollDistance", 20},
                                         {"_countAcceleration", 0.5}, {"_fadeOutTime", 1}});
    EXPECT_FALSE(box.IsActive());
    count.CountText(0, 3);
    // The numbers take 1, 0.5 and 0.25 s, so they change at 1, 1.5 and 1.75 s. The samples lie
    // between, at 0.9, 1.3, 1.7 and 2.1 s.
    for (auto [seconds, shown] : {std::pair{0.9f, "0"}, {0.4f, "1"}, {0.4f, "2"}, {0.4f, "3"}}) {
        Pass(seconds);
        EXPECT_EQ(number.GetText(), shown);
    }
    EXPECT_TRUE(box.IsActive());
    // The fade began at 1.75 s and lasts 1 s; 3.3 s is well past it.
    Pass(1.2f);
    EXPECT_FALSE(box.IsActive());
    // More numbers than there are frames take no longer.
    count.CountText(0, 40);
    Pass(0.5f);
    // The first number takes 3/40 s and each next one half as long, so all 40 need less than 0.15
    // s.
    EXPECT_EQ(number.GetText(), "40");
    // Nothing to count is only shown.
    count.CountText(5, 5);
    Pass(0.5f);
    EXPECT_EQ(number.GetText(), "5");
    Pass(0.8f);
    EXPECT_FALSE(box.IsActive());
}

}
