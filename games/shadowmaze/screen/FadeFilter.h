/*
 * Offers a fade in and a fade out, which differ only in their two opacities.
 */
#pragma once
#include "engine/ui/Graphic.h"

namespace Kelvex::Games::ShadowMaze {
using namespace Engine;

/// A colour over everything that comes and goes.
class FadeFilter : public Component {
public:
    void Show(float seconds) { Fade(0, 1, seconds); }
    // Begins at full opacity whatever is shown now, even in the middle of a Show.
    void Hide(float seconds) { Fade(1, 0, seconds); }
    void OnFrame() override;

private:
    void Fade(float from, float to, float seconds);

    Ref<Graphic> _image;

    Colour _startColour, _endColour;
    float _progress = 0, _duration = 0;
    DESCRIBE(FadeFilter, (Component), _image)
};

}
