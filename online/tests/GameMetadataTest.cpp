/*
 * Checks that a score is scaled, put into the pattern of the current language and given the
 * singular where there is one.
 */
#include <gtest/gtest.h>

#include "engine/base/ProcessWide.h"
#include "online/records/GameMetadata.h"

using namespace Kelvex::GamesFramework::Common;

TEST(GameMetadataTest, ScoresAreWrittenWithTheirUnit) {
    Engine::ProcessWideValues::EmptyAll();
    auto& language = Engine::Language::Now();
    language.Import("Key,en-GB,cy\nTried/Score,0 points,0 pwynt\nTried/ScoreOne,0 point,\nTried/Height,0.0 m,0.0 m");
    GameMetadata points, height;
    points.ScoreFormat = {"Tried/Score"};
    height.ScoreFormat = {"Tried/Height"};
    // With this scale 10 is written as 1.0, while FormatToWebScore leaves 12.34 unscaled and only
    // rounds it.
    height.ScoreScale = .1f;

    EXPECT_EQ(points.FormatScore(0), "0 points");
    EXPECT_EQ(points.FormatScore(1), "1 point");
    EXPECT_EQ(height.FormatScore(10), "1.0 m");
    EXPECT_EQ(height.FormatToWebScore(12.34f), "12.3 m");
    language.SwitchTo("cy");
    // Welsh has no text for ScoreOne, so its general pattern is used and not the English singular.
    EXPECT_EQ(points.FormatScore(1), "1 pwynt");
    Engine::ProcessWideValues::EmptyAll();
}
