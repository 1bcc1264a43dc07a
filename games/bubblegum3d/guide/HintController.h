#pragma once
#include "core/helpers/KelvexGameObject.h"
#include "engine/animation/Animate.h"
#include "engine/ui/Text.h"

namespace Kelvex::Games::Bubblegum3D {
using namespace Engine;

class DetonatorObject;
class GumDraggingController;
class LevelLoader;
class StarRatingController;

/// A few words that tell what to do.
class BubblegumHint : public KelvexGameObject {
public:
    void Show() { SetActive(true); }
    void Hide() { SetActive(false); }
    DESCRIBE(BubblegumHint, (KelvexGameObject), Show, Hide)
};

/// Shows how many gums a tower takes.
class ParHint : public KelvexGameObject {
public:
    /// From one to three.
    void SetGum(int count);

private:
    std::vector<Ref<SceneObject>> _gumContainers;
    DESCRIBE(ParHint, (KelvexGameObject), _gumContainers, SetGum)
};

/// Helps those who don't know how to go on.
class HintController : public Component {
public:
    void OnCorrectAnswerLockoutEnded();
    void HideGumPositioningHint();
    void HideDetonationHint();
    void HideZeroScoreHint() { _zeroScoreHint->Hide(); }

    void OnCreated() override;

private:
    /// So many gums without a blast: somebody does not know the detonator.
    static constexpr int MAX_GUM_BOMBS_NEEDED = 4;

    void OnPositionedSuccessfully();
    void ShowGumPositioningHint();
    void ShowInitialGumHint();
    void ShowDetonationHint();
    void ShowZeroRatingHint(int stars);
    void OnNewLevel();

    Ref<BubblegumHint> _zeroScoreHint, _gumPositioningHint, _detonationHint;
    Ref<ParHint> _parHint;
    /// In seconds: how long it is shown, and how long after an answer it comes to those who have placed none yet.
    float hideGumHintInterval = 7, showInitialGumHintInterval = 13;
    Ref<GumDraggingController> _gumDragEvents;
    Ref<StarRatingController> _ratingEvents;
    Ref<LevelLoader> _levelEvents;
    Ref<DetonatorObject> _detonator;

    int _currentGumCount = 0;
    Animation _hideGumPositionHintTween;
    bool _hideGumPositionHintShown = false, _firstLevelCreated = false, _hasPositionedSuccessfullyOnce = false;
    DESCRIBE(HintController, (Component), _zeroScoreHint, _gumPositioningHint, _detonationHint, _parHint, hideGumHintInterval,
             showInitialGumHintInterval, _gumDragEvents, _ratingEvents, _levelEvents, _detonator)
};

}
