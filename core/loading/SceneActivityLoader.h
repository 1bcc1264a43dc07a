#pragma once
#include "core/loading/SceneBundleLoader.h"
#include "core/progress/ProgressBar.h"
#include "engine/scenes/Scenes.h"
#include "engine/ui/Button.h"

namespace Kelvex::Loading {

/// Takes the learner into an activity whose scene lies in a content bundle: garden, house, avatar editor,
/// assessments. It shows how far the download is, opens the scene, and then offers to enter or to leave.
///
///     _loader->Load("garden", "garden");
class SceneActivityLoader : public Component, public ISceneBundleLoadCallbacks {
public:
    void Load(const std::string& scene, const std::string& bundle, Callback<> onComplete = {});

    /// The same for a scene in the bundle of its own name.
    void LoadActivity(const std::string& activity) { Load(activity, activity); }

    /// For the two buttons: into the activity, or back to the hub.
    virtual void StartActivity();
    void QuitActivity();

    void OnFrame() override;

    void SceneBundleLoadProgress(float progress) override;
    void SceneBundleLoadComplete() override;
    void SceneBundleLoadFailed() override;

private:
    void SceneLoaded();
    void ShowFailure(const std::string& error);
    void LoadVovez();

    /// The panel with the bar and the title.
    Ref<SceneObject> _loadingContainer;
    Ref<Games::Loading::ProgressBar> _loadingBar;
    Ref<SceneBundleLoader> _sceneBundleLoader;
    Ref<Button> _nextButton, _quitButton;
    /// Whether the app's loading screen covers the change of scenes.
    bool hasFadeTransition = false;
    std::string _bundle, _scene;
    /// The scene on its way, once its bundle is there.
    Scenes::BackgroundLoadRef _opening;
    Callback<> _onComplete;
    DESCRIBE(SceneActivityLoader, (Component), _loadingContainer, _loadingBar, _sceneBundleLoader, _nextButton,
             _quitButton, hasFadeTransition, LoadActivity, StartActivity, QuitActivity)
};

}
