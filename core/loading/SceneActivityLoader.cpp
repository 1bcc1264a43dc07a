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

void SceneActivityLoader::SceneBundleLoadComplete() {
    KeepAcrossScenes(Object());
    _loadingBar->SetProgress(1);
    _quitButton->Object().SetActive(false);
    auto load = Scenes::LoadInBackground(_scene, {this, &SceneActivityLoader::SceneLoaded});
    auto screen = LoadingScreen::Instance();
    if (!screen || !hasFadeTransition) return;
    screen->SetOn(true);
    screen->Object().SetActive(true);
    screen->SetTransparent();
    screen->Show(_scene, load);
}

void SceneActivityLoader::SceneLoaded() {
    _loadingContainer->SetActive(false);
    _nextButton->Object().SetActive(true);
    _quitButton->Object().SetActive(true);
    _onComplete();
}

void SceneActivityLoader::SceneBundleLoadFailed() {
    std::string error = "[SceneActivityLoader] Failed to load activity scene bundle " + _bundle;
    Log::Error(error);
    ::Common::Components::ErrorScreen::DisplayErrorScreen(error, ScriptLocalization::Buttons::Reload(),
                                                          {this, &SceneActivityLoader::LoadVovez});
}

void SceneActivityLoader::StartActivity() {
    _nextButton->Object().SetActive(false);
    auto fader = FadeController::Instance();
    if (!fader) return Destroy(Object());
    fader->Fade(0, 0, 1, 1);
    Animate::Call(*this, 1, {this, [this] { Destroy(Object()); }});
}

void SceneActivityLoader::QuitActivity() {
    if (_sceneBundleLoader) _sceneBundleLoader->CancelLoadBundle();
    LoadVovez();
    Destroy(Object());
}

void SceneActivityLoader::LoadVovez() { Scenes::Load("vovez"); }

REGISTER_TYPE(SceneActivityLoader)

}
