/*
 * Downloads a scene's bundle, opens the scene in the background and then shows the buttons that
 * enter or leave it. Load hands the download to the bundle loader, which answers through the
 * SceneBundleLoad callbacks; completion starts the scene's own load, and SceneLoaded ends it. A
 * failure of either step goes to ShowFailure, whose button leads to LoadVovez. The object outlives
 * the change of scenes, so StartActivity and LoadVovez destroy it themselves.
 */
#include "core/loading/SceneActivityLoader.h"

#include "core/effects/FadeController.h"
#include "core/errors/ErrorScreen.h"
#include "core/language/ScriptLocalization.h"
#include "core/loading/LoadingScreen.h"
#include "engine/log/Log.h"

namespace Kelvex::Loading {

using Games::Garden::LoadingScreen;

void SceneActivityLoader::Load(const std::string& scene, const std::string& bundle, Callback<> onComplete) {
    _scene = scene;
    _bundle = bundle;
    _onComplete = std::move(onComplete);
    _sceneBundleLoader->LoadBundle(_bundle, *this);
    _nextButton->Object().SetActive(false);
}

void SceneActivityLoader::SceneBundleLoadProgress(float progress) {
    _loadingBar->SetProgress(progress);
    // Rounded up: 0.421 reads as 43%, and anything above 0.99 already as 100%.
    _loadingBar->SetLabel(std::to_string(int(std::ceil(progress * 100))) + "%");
}

void SceneActivityLoader::SceneBundleLoadComplete() {
    // Has to come before the scene opens, or this object would end with the old scene and
    // SceneLoaded would have no one to call.
    KeepAcrossScenes(Object());
    SceneBundleLoadProgress(1);
    _quitButton->Object().SetActive(false);
    _opening = Scenes::LoadInBackground(_scene, {this, &SceneActivityLoader::SceneLoaded});
    auto screen = LoadingScreen::Instance();
    if (!screen || !hasFadeTransition) return;
    screen->SetOn(true);
    screen->Object().SetActive(true);
    screen->SetTransparent();
    screen->Show(_scene, _opening);
}

void SceneActivityLoader::OnFrame() {
    if (!_opening || !_opening->IsDone()) return;
    // Emptied before the failure is shown, so that it is reported once and not in each frame. A
    // load that went well needs nothing more here.
    if (std::exchange(_opening, nullptr)->HasFailed())
        ShowFailure("[SceneActivityLoader] The bundle " + _bundle + " lacks the scene " + _scene);
}

void SceneActivityLoader::SceneLoaded() {
    _loadingContainer->SetActive(false);
    _nextButton->Object().SetActive(true);
    _quitButton->Object().SetActive(true);
    _onComplete();
}

void SceneActivityLoader::SceneBundleLoadFailed() {
    ShowFailure("[SceneActivityLoader] Failed to load activity scene bundle " + _bundle);
}

void SceneActivityLoader::ShowFailure(const std::string& error) {
    Log::Error(error);
    ::Common::Components::ErrorScreen::DisplayErrorScreen(error, ScriptLocalization::Buttons::Reload(),
                                                          {this, &SceneActivityLoader::LoadVovez});
}

void SceneActivityLoader::StartActivity() {
    _nextButton->Object().SetActive(false);
    auto fader = FadeController::Instance();
    // Under the loading screen nothing has to turn dark.
    bool isCovered = hasFadeTransition && LoadingScreen::Instance();
    if (!fader || isCovered) return Destroy(Object());
    fader->Fade(0, 0, 1, 1);
    Animate::Call(*this, 1, {this, [this] { Destroy(Object()); }});
}

void SceneActivityLoader::QuitActivity() {
    // Once the bundle has arrived, the bundle loader has no load of its own to cancel, and this
    // call unloads all bundles instead.
    if (_sceneBundleLoader) _sceneBundleLoader->CancelLoadBundle();
    LoadVovez();
}

void SceneActivityLoader::LoadVovez() {
    Scenes::Load("vovez");
    Destroy(Object());
}

REGISTER_TYPE(SceneActivityLoader)

}
