/*
 * Fills the same bonus line three times and checks the amount it shows and that the badges do not
 * pile up.
 */
#include "questions/coins/CoinBonuses.h"

#include "engine/ui/tests/UiFixture.h"

namespace {

using namespace CoinBonuses;

struct CoinBonusTest : UiTest {};

TEST_F(CoinBonusTest, ALineTellsWhatTheBonusAdded) {
    auto& amount = Element("amount", *canvas, {200, 40}).Object().Add<Text>();
    Element("name", *canvas, {200, 40}).Object().Add<Text>();
    auto& place = Element("place", *canvas, {50, 50}).Object();
    auto& badge = Element("badge", *canvas, {50, 50}).Object();
    auto& line = Add<CoinBonusElement>(Element("line", *canvas, {300, 40}).Object(),
                                       {{"bonusAmountText", "amount"}, {"graphicParent", "place"}, {"bonusTypeText", "name"}});
    CoinBonusModel model{.bonusGraphicTemplate = &badge};
    // 1500 coins doubled add 1500, and 15 tripled add 30. A multiplier of 1 counts as one share,
    // hence "+15".
    for (auto [multiplier, coins, shown] : {std::tuple{2, 1500, "+1500"}, {3, 15, "+30"}, {1, 15, "+15"}}) {
        line.Initialise(model, multiplier, coins);
        EXPECT_EQ(amount.GetText(), shown);
    }
    // A frame passes before the count, so that destroyed badges have time to go.
    app->Frame(0.1);
    // The badges of earlier uses are gone.
    EXPECT_EQ(place.ChildCount(), 1);
}

}
