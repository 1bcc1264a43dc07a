#pragma once
#include <deque>

#include "engine/ui/Image.h"
#include "framework/game/Kit.h"

namespace Kelvex::Games::Pegboard {
using namespace Engine;

/// Images of the interface that light up and go dim again, one at a time.
class PegboardLights : public Component {
public:
    /// From 0 to 255; at once, or fading there.
    Animation SetImageOpacity(Image& image, float opacity, bool animate);
    void OnFrame() override;

protected:
    /// Of the images that are dim.
    float startingOpacity = 90;
    std::deque<Ref<Image>> _lightUpQueue, _lightOffQueue;

    virtual float FadeTime() const = 0;
    /// Its turn has come.
    virtual Animation Turn(Image& image, bool on) { return SetImageOpacity(image, on ? 255 : startingOpacity, true); }

private:
    Animation _turning;
    DESCRIBE(PegboardLights, (Component), startingOpacity)
};

}
