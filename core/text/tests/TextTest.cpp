#include <gtest/gtest.h>

#include "core/text/UriExtensions.h"

namespace {

using namespace Kelvex::GamesFramework::Utils;

TEST(UriExtensions, ReadsTheQueryAsItStandsWithKeysInAnyCase) {
    auto query = UriExtensions::ParseQueryString("kelvex3d://x?Game=abc&scene=x%20y&pair=a=b=c#part?no=1");
    EXPECT_EQ(query.size(), 3u);
    EXPECT_EQ(query.find("GAME")->second, "abc");
    EXPECT_EQ(query["scene"], "x%20y");
    EXPECT_EQ(query["pair"], "a");
    EXPECT_TRUE(UriExtensions::ParseQueryString("https://a.example/path").empty());
    EXPECT_TRUE(UriExtensions::ParseQueryString("https://a.example/path?").empty());
    for (auto broken : {"x://y?a=1&", "x://y?a", "x://y?a=1&A=2"})
        EXPECT_THROW(UriExtensions::ParseQueryString(broken), std::invalid_argument) << broken;
}

}
