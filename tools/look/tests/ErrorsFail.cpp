// Every test fails by an error in the log that it did not foretell with Log::ExpectError, and leaves nothing to the next.
#include <gtest/gtest.h>

#include "engine/base/ProcessWide.h"
#include "engine/log/Errors.h"

using namespace Engine;

namespace {

class ErrorsFail : public testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo&) override { Log::BeginErrorWatch(); }
    void OnTestEnd(const testing::TestInfo& test) override {
        // Tests with a little content of their own have none.
        for (auto& error : Log::TakeErrors())
            if (error.find("The build has no BuildData") == error.npos) ADD_FAILURE() << "in the log: " << error;
        auto missing = Log::EndErrorWatch();
        // What was made outside an app would pass for the next app's own.
        ProcessWideValues::EmptyAll();
        if (!test.result()->Passed()) return;
        for (auto& error : missing) ADD_FAILURE() << "this error did not come: " << error;
    }
};
[[maybe_unused]] const bool added = (testing::UnitTest::GetInstance()->listeners().Append(new ErrorsFail), true);

}
