/*
 * Checks that the question whether the device is a Chromebook reaches the device once and is then
 * answered from memory, and that an exception counts as a no. Each round first empties the
 * process-wide values, or the answer remembered from the round before would be used again.
 */
#include "online/device/ChromebookDetector.h"

#include <gtest/gtest.h>

#include "core/build/MobilePlatformDetector.h"
#include "engine/base/ProcessWide.h"
#include "engine/device/Device.h"
#include "engine/log/Errors.h"

namespace {

struct Laptop : Engine::Device {
    bool IsChromebook() const override {
        if (++asked > 1) ADD_FAILURE() << "asked again";
        if (fails) throw std::runtime_error("no activity yet");
        return true;
    }
    bool fails = false;
    mutable int asked = 0;
};

TEST(ChromebookDetector, AsksTheDeviceOnceAndTakesAFailureForANo) {
    Engine::Log::ExpectError("no activity yet");
    using namespace Kelvex::Utils;
    for (bool fails : {false, true}) {
        Engine::ProcessWideValues::EmptyAll();
        auto laptop = std::make_unique<Laptop>();
        laptop->fails = fails;
        Engine::Device::Use(std::move(laptop));
        // The flag is itself the expected answer: a Chromebook (fails is false) is no mobile
        // platform, while a device that throws passes for one.
        for (int i = 0; i < 2; ++i) EXPECT_EQ(MobilePlatformDetector::IsMobilePlatform(), fails);
        EXPECT_TRUE(MobilePlatformDetector::IsMobileOrChromebook());
    }
    Engine::ProcessWideValues::EmptyAll();
}

}
