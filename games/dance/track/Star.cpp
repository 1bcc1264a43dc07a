/*
 * Fades single stars frame by frame and tells each part of the bar which stars have come or gone
 * since its last look. A fade changes only the opacity of the visible colour; SetVisible ends it
 * and sets the star up anew.
 */
#include "games/dance/track/Star.h"

#include "engine/time/Time.h"

namespace Kelvex::Games::Dance {

void Star::OnCreated() { Image = Object().Find<Engine::Image>(); }

void Star::SetVisible(bool visible) {
    _isVisible = visible;
    Image->SetColour(visible ? VisibleColor : InvisibleColor);
    isFadingIn = isFadingOut = false;
    ResetFadingAlpha();
    ResetFadingOutAlpha();
}

void Star::SetFading() { isFadingIn = _isVisible; }

void Star::FadeOut() {
    // An empty place or a star already hit must not fade, since Show would paint it in the visible
    // colour.
    if (!_isVisible) return;
    isFadingIn = false;
    isFadingOut = true;
}

void Star::Show(float opacity) {
    VisibleColor.a = glm::clamp(opacity, 0.0f, 1.0f);
    Image->SetColour(VisibleColor);
}

void Star::OnFrame() {
    if (isFadingIn) {
        Show(fadingAlpha += FadeInSpeed * Time::Step());
        if (fadingAlpha >= 1) isFadingIn = false, ResetFadingAlpha();
    }
    if (isFadingOut) {
        Show(fadingOutAlpha -= FadeOutSpeed * Time::Step());
        if (fadingOutAlpha <= 0) isFadingOut = false, ResetFadingOutAlpha();
    }
}

void StarTrigger::Watch(const std::vector<Ref<Star>>& stars) {
    _inside.resize(stars.size());
    auto own = Rectangle::Of(Object())->WorldCorners();
    for (std::size_t i = 0; i < stars.size(); ++i) {
        auto star = Rectangle::Of(stars[i]->Object())->WorldCorners();
        // Only the width counts, and touching edges do not: for a part from 100 to 200, a star at
        // 190 to 230 is inside, one at 200 to 240 is not.
        bool inside = stars[i]->Object().IsActive() && star[2].x > own[0].x && star[0].x < own[2].x;
        if (_inside[i] == inside) continue;
        _inside[i] = inside;
        inside ? OnStarEntered(*stars[i]) : OnStarLeft(*stars[i]);
    }
}

REGISTER_TYPE(Star)
REGISTER_TYPE(StarTrigger)
REGISTER_TYPE(StartTrigger)
REGISTER_TYPE(TargetExitTrigger)
REGISTER_TYPE(EndTrigger)

}
