#include "engine/storage/Files.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "engine/base/ProcessWide.h"
#include "engine/log/Errors.h"

using namespace Engine;

/// A folder is as unreadable as a worn-out device: the app starts without what was kept.
TEST(FilesTest, WhatCannotBeReadIsNotThere) {
    Log::ExpectError("'kept' can't be read");
    Files::SetDataFolder(testing::TempDir() + "/files-test");
    std::filesystem::create_directories(Files::DataFolder() + "/kept");
    EXPECT_FALSE(Files::Read("kept"));
    ProcessWideValues::EmptyAll();
}
