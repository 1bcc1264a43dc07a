#pragma once
#include "core/timer/Timer.h"
#include "engine/camera/Camera.h"
#include "engine/describe/Type.h"
#include "engine/sound/AudioSource.h"

namespace Kelvex::Games::Junkpile {
using namespace Engine;

class JunkpileItem;
class PileController;
class TowerDemolitionController;

/// Lifts the view as the pile grows, and looks where something hits it.
class JunkpileSceneryController : public Component {
public:
    const Camera& View() const { return *_camera; }
    void FocusCameraAt(float height);
    /// From now on the pile's height no longer matters.
    void FocusOnDemolition(float height, float duration);
    void OnCreated() override;
    void OnStarted() override;
    void OnFrame() override;

private:
    static constexpr float TRESH_VAL = 0.2f, MAX_CAM_ORTHO_SIZE = 4, MIN_CAM_ORTHO_SIZE = 3.3f, SPEED = 2;
    static constexpr Vec3 BASE_POSITION{0, 0, -10};

    Ref<PileController> _pileheight;
    Ref<Camera> _camera;
    /// What is seen, from elsewhere during a question.
    Ref<Camera> _shownBy;
    Ref<TowerDemolitionController> _towerDemolitionController;
    /// Through which one sees what stands far behind; it follows a little.
    Ref<Camera> _backdropCamera;
    Common::Timer _timer;
    float _oldPos = 3;
    Vec3 _cameraTargetPosition = BASE_POSITION + Vec3(0, MIN_CAM_ORTHO_SIZE, 0), _backdropStart{0};
    bool _focusOnPileHeight = true;
    DESCRIBE(JunkpileSceneryController, (Component), _pileheight, _camera, _shownBy, _towerDemolitionController)
};

/// What the pile sounds like.
class JunkpileAudioController : public Component {
public:
    void OnCreated() override;

private:
    void OnAnimating(JunkpileItem& item);
    Ref<PileController> _pileController;
    Ref<AudioSource> _animationSoundEmitter, _thudSoundEmitter, _crashSoundEmitter;
    DESCRIBE(JunkpileAudioController, (Component), _pileController, _animationSoundEmitter, _thudSoundEmitter, _crashSoundEmitter)
};

}
