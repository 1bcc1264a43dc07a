/*
 * Covers the game while a scene loads. Show fades the cover in and only then starts the load, or
 * takes over one handed to it; OnFrame follows its progress, lets the scene open after a minimum
 * time and has the cover fade out when the load is done. A load handed in waits in _waiting until
 * the cover is full and then moves to currentLoadingOperation; if the fade is cut short, LetGo
 * releases it.
 */
#include "core/loading/LoadingScreen.h"

#include "engine/base/ProcessWide.h"
#include "engine/object/World.h"
#include "engine/time/Time.h"

namespace Kelvex::Games::Garden {

namespace {
ProcessWide<Ref<LoadingScreen>> instance;
}

Ref<LoadingScreen> LoadingScreen::Instance() { return *instance; }

void LoadingScreen::LoadScene(const std::string& sceneName) {
    if (auto screen = Instance())
        screen->Show(sceneName);
    else
        Scenes::Load(sceneName);
}

void LoadingScreen::ReloadCurrentScene() { LoadScene(Scenes::ActiveName()); }

void LoadingScreen::OnCreated() {
    // The first screen lives on across scenes, so one that comes with a later scene removes
    // itself.
    if (*instance) return Destroy(Object());
    *instance = this;
    KeepAcrossScenes(Object());
    SetAlpha(Alpha());
}

void LoadingScreen::SetAlpha(float alpha) {
    Colour colour = image->GetColour();
    colour.a = alpha;
    image->SetColour(colour);
    // Even a faint cover takes the pointers meant for what lies beneath.
    image->takesPointers = alpha > 0;
    if (content) content->SetOpacity(alpha);
}

void LoadingScreen::Show(const std::string& sceneName, Scenes::BackgroundLoadRef loadingOperation) {
    // A fade left running would complete and begin the earlier load as well.
    fadeTween.Stop();
    waitTween.Stop();
    SetAlpha(0);
    // Comes before _waiting is overwritten, or a load handed in earlier would stay held back.
    LetGo();
    _waiting = loadingOperation;
    // Its scene must not open before the screen is covered.
    if (_waiting) _waiting->HoldBack(true);
    auto begin = [this, sceneName] {
        currentLoadingOperation = _waiting ? std::exchange(_waiting, nullptr) : Scenes::LoadInBackground(sceneName);
        currentLoadingOperation->HoldBack(true);
        SetProgress(0);
        timeElapsed = 0;
        isLoading = true;
    };
    fadeTween = Animate::Value(*this, &LoadingScreen::Alpha, &LoadingScreen::SetAlpha, 1, fadeInDuration,
                               {.realTime = true, .onComplete = begin});
}

void LoadingScreen::SetProgress(float progress) {
    barFillLocalScale.x = progress;
    if (barFillRectTransform) barFillRectTransform->Object().SetLocalScale(barFillLocalScale);
    if (bar) bar->SetProgress(progress);
    if (percentLoadedText) percentLoadedText->SetText(std::to_string(int(std::ceil(progress * 100))) + "%");
}

void LoadingScreen::OnFrame() {
    if (!isLoading) return;
    SetProgress(currentLoadingOperation->Progress());
    if (currentLoadingOperation->IsDone()) {
        if (World::Now().Find<IFetchesItsWorld>())
            WaitForResponse(failsafeWaitTime);
        else
            HideAfterDelay();
        return;
    }
    timeElapsed += Time::RealStep();
    // Held back until now, so that even a quick load keeps its scene closed this long.
    if (timeElapsed >= minTimeToShow) currentLoadingOperation->HoldBack(false);
}

void LoadingScreen::HideAfterDelay() { Hide(delayBeforeFadeOut); }
void LoadingScreen::HideImmediately() { Hide(0); }

void LoadingScreen::Hide(float fadeOutDelay) {
    fadeTween.Stop();
    waitTween.Stop();
    // What nobody sees does not show itself only to go.
    if (Alpha() > 0 || isLoading) {
        SetAlpha(1);
        fadeTween = Animate::Value(*this, &LoadingScreen::Alpha, &LoadingScreen::SetAlpha, 0, fadeOutDuration,
                                   {.delay = fadeOutDelay, .realTime = true});
    }
    // If the fade in was stopped above, a load handed in was never taken over and would otherwise
    // stay held.
    LetGo();
    currentLoadingOperation = nullptr;
    isLoading = false;
}

void LoadingScreen::WaitForResponse(float waitTime) {
    // OnFrame calls this each frame while the world fetches, as isLoading stays true; starting
    // anew would put the failsafe off for ever.
    if (waitTween.IsPlaying()) return;
    auto giveUp = [this] {
        if (Alpha() > 0) HideImmediately();
    };
    waitTween = Animate::Call(*this, waitTime, giveUp, true);
}

/// Whoever comes back to the app must never find it covered.
void LoadingScreen::Uncover() {
    fadeTween.Stop();
    SetAlpha(0);
    LetGo();
}

/// A load that waits for a cover which will not come goes on without it.
void LoadingScreen::LetGo() {
    if (_waiting) _waiting->HoldBack(false);
    _waiting = nullptr;
}
void LoadingScreen::OnAppFocus(bool focused) {
    if (focused) Uncover();
}
void LoadingScreen::OnAppPause(bool paused) {
    if (!paused) Uncover();
}

REGISTER_TYPE(LoadingScreen)

}
