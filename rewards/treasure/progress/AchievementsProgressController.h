#pragma once
#include <strings.h>

#include "rewards/treasure/AchievementsArea.h"
#include "rewards/treasure/ButtonColorMatcher.h"
#include "rewards/treasure/Parcel.h"
#include "rewards/treasure/progress/DemoProgressLog.h"
#include "rewards/treasure/progress/ProgressLogListAdapter.h"

namespace Kelvex::Core::Achievements {

struct ProgressArea : AchievementsArea {
    Ref<Progress::ProgressLogListAdapter> progressLogListAdapter;
    /// Of the tab's button; may be missing.
    Ref<ButtonColorMatcher> colorMatcher;
    Ref<SceneObject> emptyWarning;
    /// What the pictures for getting better and for knowing it mean, and what stands there until they have come.
    Ref<SceneObject> keyLoadingSpinner;
    Ref<Image> improvedKeyImage, completedKeyImage;
    DESCRIBE(ProgressArea, (AchievementsArea), progressLogListAdapter, colorMatcher, emptyWarning, keyLoadingSpinner, improvedKeyImage,
             completedKeyImage)
};

/// What the learner got better at. The skills' texts come from a service of their own; what has none is left out.
class AchievementsProgressController : public Component {
public:
    ProgressArea progressArea;

    /// The next page, unless one is on its way.
    void GetProgressLogEntries();
    bool HasUnseenProgress() const;
    void MarkAllProgressAsSeen();
    /// From now on shows made-up pages, from the first one on.
    void LoadDemoScenario(DemoProgressLogScenario scenario);
    void LoadDemoTenTenTwo() { LoadDemoScenario(DemoProgressLogScenario::TenTenTwo); }
    void LoadDemoTenTenEmpty() { LoadDemoScenario(DemoProgressLogScenario::TenTenEmpty); }
    void LoadDemoFiveThenEmpty() { LoadDemoScenario(DemoProgressLogScenario::FiveThenEmpty); }
    /// Those that were chosen last.
    void LoadTestProgressLog() { LoadDemoScenario(demoProgressLogScenario); }

    void OnDestroyed() override { _loading.Stop(); }

private:
    using Page = std::vector<Progress::ProgressLogData>;
    void OnProgressLogReceived(const Page& page);
    void ApplyDescriptions(Page page);
    void Fail(int code, const std::string& message);
    // `hidden` entries that came with the page are left out: more may follow it all the same.
    void ShowPage(const Page& page, int hidden = 0);
    void AddPage(const Page& page, int hidden);
    Routine LoadProgress(Page page, int hidden);

    bool useDemoProgressLogData = false;
    DemoProgressLogScenario demoProgressLogScenario = DemoProgressLogScenario::TenTenEmpty;

    struct IgnoringCase {
        bool operator()(const std::string& a, const std::string& b) const { return strcasecmp(a.c_str(), b.c_str()) < 0; }
    };
    std::map<std::string, std::string, IgnoringCase> _skillDescriptionsByRef;
    Parcel _icons{"progress-log"};
    RunningRoutine _loading;
    DESCRIBE(AchievementsProgressController, (Component), progressArea, useDemoProgressLogData, demoProgressLogScenario,
             GetProgressLogEntries, LoadDemoScenario, LoadDemoTenTenTwo, LoadDemoTenTenEmpty, LoadDemoFiveThenEmpty, LoadTestProgressLog)
};

}
