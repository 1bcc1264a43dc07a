/*
 * Checks the rule for a new best score and the choice and order of result lines. Both run without
 * a scene: IsNewBest is static, and the container is filled from JSON through its type
 * description, which reaches its private fields.
 */
#include <gtest/gtest.h>

#include "engine/describe/Type.h"
#include "framework/results/LocalGameResults.h"
#include "framework/results/MainScoreHandler.h"

using namespace Engine;
using namespace Kelvex::GameResultsScreen;

namespace {

TEST(ResultsTest, ABestScoreIsNewOnlyWhenItIsBetter) {
    using enum Synchronisation::SortOrder;
    // Covers no earlier best, better, worse and equal scores in both orders, and scores of zero or
    // less.
    struct {
        int score, before;
        Synchronisation::SortOrder order;
        bool isNew;
    } cases[] = {{0, 0, Descending, false}, {5, 0, Descending, true},  {5, -1, Ascending, true},   {6, 5, Descending, true},
                 {5, 5, Descending, false}, {4, 5, Descending, false}, {4, 5, Ascending, true},    {5, 5, Ascending, false},
                 {6, 5, Ascending, false},  {-1, 5, Ascending, false}, {0, 5, Ascending, false}};
    for (auto& c : cases) EXPECT_EQ(MainScoreHandler::IsNewBest(c.score, c.before, c.order), c.isNew) << c.score << " after " << c.before;
}

TEST(ResultsTest, LinesFollowTheAssetOrTheGame) {
    // Gives the shown texts in one string, with "faulty: " in front when FindFault complains.
    auto shown = [](bool gameDecides, Json elements) {
        LocalGameResultsContainer container;
        Type::Of(typeid(container))->Read({{"codeDictatesOrder", gameDecides}, {"resultElements", elements}}, &container, Reader());
        std::string all = container.FindFault().empty() ? "" : "faulty: ";
        for (auto& line : container.InOrder({{"far", ResultType::Distance}, {"12", ResultType::MainScore}, {"3", ResultType::Tricks}, {"further", ResultType::Distance}}))
            all += line.resultStr + " ";
        return all;
    };
    Json score = {{"id", "MainScore"}}, distance = {{"id", "Distance"}};
    // Tricks has no element and is missing; both distances stay in the order reported.
    EXPECT_EQ(shown(false, {score, distance}), "12 far further ");
    EXPECT_EQ(shown(true, {score, distance}), "far 12 3 further ");
    // The main score isn't first, which is a fault only while the asset decides the order.
    EXPECT_EQ(shown(false, {distance, score}), "faulty: far further 12 ");
    EXPECT_EQ(shown(false, {score, distance, distance}).substr(0, 6), "faulty");
}

}
