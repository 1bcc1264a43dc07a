/*
 * Checks reading and writing through described types: what is converted, what keeps its default,
 * what is refused and which numbers a type can hold. Inner's default count is 3 rather than 0, so
 * an entry left at its defaults can be told from a zeroed one.
 */
#include <gtest/gtest.h>

#include "engine/describe/Type.h"
#include "engine/json/JsonText.h"

using namespace Engine;

namespace {

struct Inner {
    int count = 3;
    bool IsMany() const { return count > 9; }
    DESCRIBE(Inner, (), count, IsMany)
};
REGISTER_TYPE(Inner)

struct Outer {
    std::string name = "none";
    bool on = false;
    float share = 0;
    std::optional<std::string> note;
    Inner inner;
    std::vector<Inner> list;
    OrderedMap<std::string, int> order;
    std::map<int, bool> byNumber;
    Json anything;
    DESCRIBE(Outer, (), name, on, share, note, inner, list, order, byNumber, anything)
};
REGISTER_TYPE(Outer)

TEST(JsonText, ReadsWhatFitsAndKeepsDefaults) {
    auto read = StrictJson::Read<Outer>(
        R"({"unknown": 1, "name": null, "on": "true", "share": 0.1, "inner": {"count": "42", "IsMany": false}, "list": [{}],
            "order": {"z": 1, "a": 2}, "byNumber": {"7": true}, "anything": {"deep": [1]}})");
    EXPECT_EQ(read.name, "none");
    EXPECT_TRUE(read.on);
    EXPECT_EQ(read.inner.count, 42);
    EXPECT_EQ(read.list.at(0).count, 3);
    // Sorted keys would put "a" first, so this shows that the order of the text is kept.
    EXPECT_EQ(read.order.begin()->first, "z");
    EXPECT_TRUE(read.byNumber[7]);
    // IsMany is worked out on writing: the false in the input has no effect, since 42 > 9.
    EXPECT_EQ(StrictJson::Write(read),
              R"({"name":"none","on":true,"share":0.1,"note":null,"inner":{"count":42,"IsMany":true},"list":[{"count":3,"IsMany":false}],)"
              R"("order":{"z":1,"a":2},"byNumber":{"7":true},"anything":{"deep":[1]}})");
}

TEST(JsonText, StrictRefusesAndTolerantSkips) {
    const char* wrong = R"({"on": [1], "name": "Sam"})";
    EXPECT_THROW(StrictJson::Read<Outer>(wrong), ReadError);
    EXPECT_EQ(TolerantJson::Read<Outer>(wrong)->name, "Sam");
    EXPECT_FALSE(TolerantJson::Read<Outer>("<html>"));
    // This is valid JSON, but a list can't fill an Outer, so even the tolerant reader gives
    // nothing.
    EXPECT_FALSE(TolerantJson::Read<Outer>("[]"));
    // An empty entry does not take the others along.
    EXPECT_EQ(StrictJson::Read<std::vector<Inner>>("[null, {}]").size(), 1u);
    // No entry here is an object, so the null stays and reads as an empty string.
    EXPECT_EQ(StrictJson::Read<std::vector<std::string>>(R"(["a", null])"), (std::vector<std::string>{"a", ""}));
    EXPECT_THROW(StrictJson::Read<Json>(std::string(100000, '[')), ReadError);
}

TEST(JsonText, NumbersThatDoNotFitAreNoNumbers) {
    // The first two lie one outside the range of int; the third would turn into -1 if it were cut
    // to 32 bits.
    for (auto whole : {"2147483648", "-2147483649", "18446744073709551615", "1.5", "1e99", "\"12a\"", "\"\"", "[]"})
        EXPECT_THROW(StrictJson::Read<int>(whole), ReadError) << whole;
    EXPECT_EQ(StrictJson::Read<std::int64_t>("-9223372036854775808"), INT64_MIN);
    for (auto real : {"1e39", "-1e39", "\"nan\"", "\"inf\"", "true"})
        EXPECT_THROW(StrictJson::Read<float>(real), ReadError) << real;
    // 1e-45f is the smallest positive float and 3.4028235e38f the largest.
    for (float exact : {0.1f, 1e-45f, 3.4028235e38f, 16777216.0f, -0.3f})
        EXPECT_EQ(StrictJson::Read<float>(StrictJson::Write(exact)), exact);
}

}
