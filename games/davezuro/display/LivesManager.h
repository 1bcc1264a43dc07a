#pragma once
#include <deque>

#include "engine/animation/Animate.h"
#include "engine/ui/Image.h"

namespace Kelvex::Games::DaveZuro {
using namespace Engine;

/// A life, as it is seen: it trembles and fades when it is lost.
class BounceLifeElement : public Component {
public:
    void Show();
    void Hide();

private:
    void FadeOut();
    void Fade(Colour to, bool hasShadow);

    Ref<Image> image;
    Ref<SceneObject> visualTf;
    Ref<DropShadow> shadow;
    float shakeDuration = 2;
    Vec3 shakeStrength{1};
    Colour enabledColour, disabledColour;
    float colourTransitionDuration = 0.25f;
    DESCRIBE(BounceLifeElement, (Component), image, visualTf, shadow, shakeDuration, shakeStrength, enabledColour, disabledColour,
             colourTransitionDuration)
};

/// Counts the lives, where there are any.
class LivesManager : public Component {
public:
    /// Hears what happens, from when the child has chosen how to play.
    void Subscribe();
    void Initialise();
    int RemainingLives() const { return _remainingLives; }
    void OnCreated() override { ShowPanel(false); }

private:
    void ShowPanel(bool shown);
    void OnPlayerFall();

    Ref<SceneObject> livesParentTf, livesLayoutGroupTf;
    Ref<BounceLifeElement> lifeTemplate;
    std::deque<Ref<BounceLifeElement>> _lifeElements;
    int _remainingLives = 0;
    DESCRIBE(LivesManager, (Component), livesParentTf, livesLayoutGroupTf, lifeTemplate)
};

}
