#pragma once
#include "core/log/LogWriter.h"
#include "online/start/ArbitrarySceneLauncher.h"

/// What staff and testers find in the app. Content places it; `staff/Menu` has it all.

namespace Kelvex::Vovez {
using namespace Engine;

/// Keeps its object from everybody but staff.
class SuperuserComponent : public Component {
public:
    void OnCreated() override;
    DESCRIBE(SuperuserComponent, (Component))
};

/// Tells which build this is, and leads to what only staff need.
class AdminMenu : public Component {
public:
    void LaunchQuestionDisplayTestScene() { _arbitrarySceneLauncher->LaunchScene("QuestionDisplayTestScene"); }
    void LaunchQuestionPreviewScene() { _arbitrarySceneLauncher->LaunchScene("question-preview"); }
    void TogglePerformanceOverlay();

    void OnCreated() override;

private:
    Ref<Text> _versionText, _buildNumberText;
    Ref<GamesFramework::App::ArbitrarySceneLauncher> _arbitrarySceneLauncher;
    DESCRIBE(AdminMenu, (Component), _versionText, _buildNumberText, _arbitrarySceneLauncher,
             LaunchQuestionDisplayTestScene, LaunchQuestionPreviewScene, TogglePerformanceOverlay)
};

/// Lets staff have all questions answered right by themselves. Question displays ask:
///
///     if (SkipQuestionsTool::ShouldSkipQuestions()) Answer(question.answer);
class SkipQuestionsTool : public Component {
public:
    static constexpr const char* SKIP_QUESTIONS_PREFS_KEY = "SkipQuestions";
    static bool ShouldSkipQuestions();
    void ToggleHandler(bool on);
    void OnStarted() override { toggle->SetSilently(ShouldSkipQuestions()); }

private:
    Ref<Toggle> toggle;
    DESCRIBE(SkipQuestionsTool, (Component), toggle, ToggleHandler)
};

/// Opens and closes the log. Its own object is never seen.
class DeveloperConsoleToggle : public Component {
public:
    void ToggleHandler(bool on);
    void OnEnabled() override { Object().SetActive(false); }

private:
    Ref<Toggle> toggle;
    /// The template of what shows the log.
    Ref<LogWriter> console;
    Ref<LogWriter> _open;
    DESCRIBE(DeveloperConsoleToggle, (Component), toggle, console, ToggleHandler)
};

/// Says in its text whether this is a build for developers or for everybody.
class DevelopmentBuildChecker : public Component {
public:
    static constexpr const char *DEVELOPMENT_BUILD_LABEL = "Development Build", *PRODUCTION_BUILD_LABEL = "Production Build";
    void OnEnabled() override;

private:
    Ref<Text> text;
    DESCRIBE(DevelopmentBuildChecker, (Component), text)
};

/// Shows in its text how many errors there have been since the app started.
class ErrorCount : public Component {
public:
    void OnFrame() override;

private:
    Ref<Text> text;
    DESCRIBE(ErrorCount, (Component), text)
};

/// Offers all scenes of the app.
class SceneList : public Component {
public:
    void OnStarted() override;

private:
    Ref<SceneObject> rows;
    /// The template of a row.
    Ref<Button> row;
    Ref<GamesFramework::App::ArbitrarySceneLauncher> launcher;
    DESCRIBE(SceneList, (Component), rows, row, launcher)
};

}

namespace Kelvex::Common::TestTools {
using namespace Engine;

/// Fetches the newest translations.
class RefreshLocalisationButton : public Component {
public:
    void Refresh();
    DESCRIBE(RefreshLocalisationButton, (Component), Refresh)
};

}
