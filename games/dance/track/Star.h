#pragma once
#include "engine/ui/Image.h"

namespace Kelvex::Games::Dance {
using namespace Engine;

/// One beat on the bar: a star, or an empty place.
class Star : public Component {
public:
    using Needs = Companions<Engine::Image>;

    bool IsVisible() const { return _isVisible; }
    void SetVisible(bool visible);
    /// As it comes onto the bar.
    void SetFading();
    /// As it leaves the ring.
    void FadeOut();
    void ResetFadingAlpha() { fadingAlpha = 0; }
    void ResetFadingOutAlpha() { fadingOutAlpha = 1; }

    void OnCreated() override;
    void OnFrame() override;

private:
    void Show(float opacity);

    /// Per second.
    float FadeInSpeed = 5, FadeOutSpeed = 10;
    Colour VisibleColor, InvisibleColor{1, 1, 1, 0};

    Ref<Engine::Image> Image;
    bool _isVisible = false, isFadingIn = false, isFadingOut = false;
    float fadingAlpha = 0, fadingOutAlpha = 1;
    DESCRIBE(Star, (Component), FadeInSpeed, FadeOutSpeed, VisibleColor, InvisibleColor)
};

/// A part of the bar that notices which stars come and go.
class StarTrigger : public Component {
public:
    using Needs = Companions<Rectangle>;
    /// Once a frame, after they have moved.
    void Watch(const std::vector<Ref<Star>>& stars);
    /// Whoever was here is not missed: the stars are set up anew.
    void Forget() { _inside.clear(); }

protected:
    virtual void OnStarEntered(Star&) {}
    virtual void OnStarLeft(Star&) {}

private:
    /// By the star's place on the track.
    std::vector<bool> _inside;
    DESCRIBE(StarTrigger, (Component))
};

/// Where stars come onto the bar.
class StartTrigger : public StarTrigger {
    void OnStarEntered(Star& star) override { star.SetFading(); }
    DESCRIBE(StartTrigger, (StarTrigger))
};

/// The ring.
class TargetExitTrigger : public StarTrigger {
    void OnStarLeft(Star& star) override { star.FadeOut(); }
    DESCRIBE(TargetExitTrigger, (StarTrigger))
};

/// Where they leave it.
class EndTrigger : public StarTrigger {
public:
    Event<> VisibleStarHit;

private:
    void OnStarEntered(Star& star) override {
        if (star.IsVisible()) VisibleStarHit();
    }
    DESCRIBE(EndTrigger, (StarTrigger), VisibleStarHit)
};

}
