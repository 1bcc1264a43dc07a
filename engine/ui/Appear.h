#pragma once
#include "engine/animation/Animate.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"

namespace Engine {

/// The picture behind a panel: what was on the screen when it opened, softly blurred. It also keeps pointers from what
/// lies behind.
class Backdrop : public Graphic {
public:
    void OnEnabled() override;
    void Paint(Painter& painter) override;

private:
    std::shared_ptr<Texture> _copy;
    Int2 _takenAt{0};
    DESCRIBE(Backdrop, (Graphic))
};

/// Lets its element pop up whenever it is shown, on real time:
///
///     Appear: {}                  # a panel
///     Appear: {apart: 0.04}       # a tile, a little after the one before it
class Appear : public Component {
public:
    using Needs = Companions<CanvasGroup>;
    /// Goes away softly; then its object is inactive.
    void Leave();

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void Show(float part);
    float Part() const { return _part; }
    /// Seconds between siblings.
    float apart = 0;
    float _part = 1;
    Vec3 _fullScale{1};
    Animation _running;
    DESCRIBE(Appear, (Component), apart, Leave)
};

}
