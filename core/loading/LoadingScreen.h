#pragma once
#include "core/progress/ProgressBar.h"
#include "engine/animation/Animate.h"
#include "engine/frame/Machine.h"
#include "engine/scenes/Scenes.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"

namespace Kelvex::Games::Garden {
using namespace Engine;

/// For components of a scene that fetch what it shows: while one is there, the loading screen stays up after the
/// scene has opened, until the component calls `HideImmediately` or a few seconds have passed.
class IFetchesItsWorld {
public:
    virtual ~IFetchesItsWorld() = default;
};

/// Covers the screen while scenes change: it fades in, shows for at least a moment how far the load is, lets the
/// scene open and fades out. There is one in the app, kept across scenes; its times are real ones.
///
///     LoadingScreen::LoadScene("garden");
class LoadingScreen : public Component, public IAppFocus, public IAppPause {
public:
    /// None in an app without the overlay.
    static Ref<LoadingScreen> Instance();
    /// Loads at once when there is no overlay.
    static void LoadScene(const std::string& sceneName);
    static void ReloadCurrentScene();

    /// Shows a load that has begun, or begins one once the screen is covered.
    void Show(const std::string& sceneName, Scenes::BackgroundLoadRef loadingOperation = nullptr);
    void SetProgress(float progress);
    void HideAfterDelay();
    void HideImmediately();
    void SetTransparent() { SetAlpha(0); }
    void SetOpaque() { SetAlpha(1); }

    void OnCreated() override;
    void OnFrame() override;
    void OnAppFocus(bool focused) override;
    void OnAppPause(bool paused) override;

private:
    float Alpha() const { return image->GetColour().a; }
    void SetAlpha(float alpha);
    void Hide(float fadeOutDelay);
    void WaitForResponse(float waitTime);
    void Uncover();
    void LetGo();

    /// The least time that a load is held back once the screen is covered.
    float minTimeToShow = 1;
    float fadeInDuration = 0.5f, fadeOutDuration = 1, delayBeforeFadeOut = 1;
    /// The longest wait for a scene that fetches its world.
    float failsafeWaitTime = 5;
    Ref<Graphic> image;
    /// What stands on the image and fades with it.
    Ref<CanvasGroup> content;
    Ref<Rectangle> barFillRectTransform;
    Vec3 barFillLocalScale{1};
    Ref<Loading::ProgressBar> bar;
    Ref<Text> percentLoadedText;

    Scenes::BackgroundLoadRef currentLoadingOperation;
    /// A load that began before the screen is covered.
    Scenes::BackgroundLoadRef _waiting;
    bool isLoading = false;
    float timeElapsed = 0;
    Animation fadeTween, waitTween;
    DESCRIBE(LoadingScreen, (Component), minTimeToShow, fadeInDuration, fadeOutDuration, delayBeforeFadeOut,
             failsafeWaitTime, image, content, barFillRectTransform, barFillLocalScale, bar, percentLoadedText,
             HideAfterDelay, HideImmediately)
};

}
