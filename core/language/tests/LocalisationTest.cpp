/*
 * Checks articles, ordinals and nouns by number on chosen examples, then the real table of texts.
 * The last test gathers keys both from the table and from the TERM lines of ScriptLocalization.h,
 * so a key that has an accessor but no row is caught too.
 */
#include <gtest/gtest.h>

#include <fstream>
#include <regex>

#include "core/language/KelvexLocalizationHelpers.h"
#include "engine/base/ProcessWide.h"

using namespace Kelvex::Localization;
using namespace Kelvex::GamesFramework::Utils;

namespace {

struct LocalisationTest : testing::Test {
    void SetUp() override { Engine::ProcessWideValues::EmptyAll(); }
    void TearDown() override { Engine::ProcessWideValues::EmptyAll(); }
};

TEST_F(LocalisationTest, ChoosesArticles) {
    // The words reach different rules: "houri" slips past the silent h, "UFO" counts as a
    // consonant sound, "x" is a lone letter and "!" holds no word.
    for (auto [word, article] : std::map<std::string, std::string>{
             {"apple", "an"}, {"hour", "an"}, {"houri", "a"}, {"honour", "an"}, {"unicorn", "a"}, {"umbrella", "an"},
             {"one", "a"}, {"once", "a"}, {"European", "a"}, {"FBI", "an"}, {"UFO", "a"}, {"BMW", "a"}, {"x", "an"},
             {"b", "a"}, {"yttrium", "an"}, {"year", "a"}, {"!", "an"}})
        EXPECT_EQ(IndefiniteArticleUtil::GetIndefiniteArticle(word), article) << word;
    KelvexLocalizationHelpers::SetLanguageAndCode("cy", false, {});
    EXPECT_EQ(IndefiniteArticleUtil::GetIndefiniteArticle("apple"), "");
}

TEST_F(LocalisationTest, CountsThingsAndPlaces) {
    // 12 and 111 end in a teen, while 22 goes by its last digit.
    for (auto [number, text] : std::map<int, std::string>{
             {1, "1st"}, {12, "12th"}, {22, "22nd"}, {111, "111th"}, {0, "-"}, {-2, "..."}})
        EXPECT_EQ(OrdinalsExtensions::ToDisplayRank(number), text);
    Engine::Language::Now().Import(
        "Key,en-GB,cy\nNounVariantsByNumber/coins_1,coin,darn\nNounVariantsByNumber/coins_other,coins,darn\n");
    EXPECT_EQ(KelvexLocalizationHelpers::ReturnQuantityMutatedNoun("coins", 1), "coin");
    EXPECT_EQ(KelvexLocalizationHelpers::ReturnQuantityMutatedNoun("coins", 7), "coins");
    KelvexLocalizationHelpers::SetLanguageAndCode("cy", false, {});
    // The 7 adds nothing, as the table has no Welsh ordinal for it.
    EXPECT_EQ(OrdinalsExtensions::AddOrdinal(30) + OrdinalsExtensions::AddOrdinal(21) + OrdinalsExtensions::AddOrdinal(7),
              "30fed21ain");
}

std::string ReadFile(const char* path) {
    std::ifstream file(path);
    return {std::istreambuf_iterator<char>(file), {}};
}

// A missing text is an empty button; a place that the English text lacks is never filled.
TEST_F(LocalisationTest, EveryTextIsThereInAllLanguages) {
    // The paths are relative, so the test must run from the folder that holds both; a file that
    // cannot be opened reads as empty.
    auto table = ReadFile("content/texts/Texts.csv"), accessors = ReadFile("core/language/ScriptLocalization.h");
    std::vector<std::string> terms;
    // The place stops short of the closing brace, so {0} and {0:00} both count as place 0.
    std::regex accessor(R"(\nTERM\((\w+), (\w+)\))"), place(R"(\{\d+)");
    for (std::sregex_iterator match(accessors.begin(), accessors.end(), accessor), end; match != end; ++match)
        terms.push_back(match->format("$1/$2"));
    ASSERT_FALSE(terms.empty());
    for (auto& row : Engine::SplitTable(table))
        if (row[0] != "Key") terms.push_back(row[0]);
    auto& language = Engine::Language::Now();
    language.Import(table);
    for (auto& term : terms)
        for (auto* code : {"en-GB", "en-US", "cy"}) {
            auto english = language.Text(term, "en-GB"), text = language.Text(term, code);
            EXPECT_NE(text, "") << term << " in " << code;
            // Checked one way only: a translation may leave out a place, but not use one that
            // English lacks.
            for (std::sregex_iterator match(text.begin(), text.end(), place), end; match != end; ++match)
                EXPECT_NE(english.find(match->str()), english.npos) << term << " in " << code;
        }
}

}
