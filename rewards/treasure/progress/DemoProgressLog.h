#pragma once
#include "online/records/AchievementRecords.h"

namespace Kelvex::Core::Achievements {

/// How many entries the pages of a made-up progress log have.
enum class DemoProgressLogScenario { TenTenTwo, TenTenEmpty, FiveThenEmpty };
DESCRIBE_ENUM(DemoProgressLogScenario, TenTenTwo, TenTenEmpty, FiveThenEmpty)

/// For looking at the progress page without a server. Pages count from 1.
std::vector<Kelvex::Achievements::ProgressLogData> DemoProgressLogPage(DemoProgressLogScenario scenario, int page);

}
