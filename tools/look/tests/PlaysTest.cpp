#include <gtest/gtest.h>

#include <filesystem>

#include "tools/look/Play.h"

namespace {

/// Every play is a test of its own; they lie in plays/ at the top of the project.
class Plays : public testing::TestWithParam<std::string> {};

std::vector<std::string> AllPlays() {
    std::vector<std::string> files;
    if (std::filesystem::exists("plays"))
        for (auto& entry : std::filesystem::recursive_directory_iterator("plays"))
            if (entry.path().extension() == ".play") files.push_back(entry.path().string());
    std::sort(files.begin(), files.end());
    return files;
}

TEST_P(Plays, GoWell) {
    try {
        Play::Run(GetParam(), "build/pictures");
    } catch (const PlayError& error) {
        FAIL() << error.what();
    }
}

INSTANTIATE_TEST_SUITE_P(, Plays, testing::ValuesIn(AllPlays()), [](auto& play) {
    // By its path, since two folders may each have a play of that name.
    auto name = std::filesystem::path(play.param).lexically_relative("plays").replace_extension().string();
    for (char& c : name)
        if (!std::isalnum(static_cast<unsigned char>(c))) c = '_';
    return name;
});
GTEST_ALLOW_UNINSTANTIATED_PARAMETERIZED_TEST(Plays);

}
