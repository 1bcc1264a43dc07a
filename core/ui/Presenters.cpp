/*
 * Pops objects open, holds them near a screen edge and evens out text sizes; the three types work
 * apart from each other.
 */
#include "core/ui/Presenters.h"

namespace Common::Components {

void ExpandRectTransformOnEnable::OnEnabled() {
    // Taken at the first enabling only: after a tween cut short, the scale would be a half-grown
    // one.
    if (!_desiredSize) _desiredSize = Object().LocalScale();
    _expandTween.Stop();
    Object().SetLocalScale(0);
    _expandTween = Animate::Scale(Object(), *_desiredSize, expandDuration, {.easing = expandEase});
}

void MaintainDistanceFromScreenEdge::UpdatePosition() {
    if (!mainCamera) return;
    auto view = mainCamera->PixelRect();
    auto position = Object().Position(), seen = mainCamera->WorldToScreen(position);
    // In a view 1920 wide, 15 pixels from the right edge is 1905. Only the world x is taken back
    // from this; y and z stay.
    seen.x = screenEdge == Edge::Left ? distanceFromEdgePixels : view.width - distanceFromEdgePixels;
    position.x = mainCamera->ScreenToWorld(seen).x;
    Object().SetPosition(position);
}

REGISTER_TYPE(ExpandRectTransformOnEnable)
REGISTER_TYPE(MaintainDistanceFromScreenEdge)

}

namespace Kelvex::Common::Utilities {

void TextAutoSizeController::Resize() {
    std::vector<Ref<Text>> texts;
    for (auto& text : textObjects)
        if (text && text->IsLive()) texts.push_back(text);
    if (texts.empty()) return;
    auto widest = *std::max_element(texts.begin(), texts.end(),
                                    [](auto& a, auto& b) { return a->PreferredWidth() < b->PreferredWidth(); });
    widest->SetAutoSize(least, most);
    // The layout has to run before the size is read, or the new limits would not yet show in it.
    Layout::Rebuild(widest->Box());
    float size = widest->Size();
    for (auto& text : texts) {
        // Automatic sizing goes off for the widest too, so that the shared size holds.
        text->SetAutoSize(0, 0);
        text->SetSize(size);
    }
}

void TextAutoSizeController::Resize(float delay) {
    Animate::Call(*this, delay, {this, [this] { Resize(); }});
}

void TextAutoSizeController::OnEnabled() {
    if (resizeInOnEnable) Resize();
}

REGISTER_TYPE(TextAutoSizeController)

}
