#pragma once
#include "games/dance/track/TrackService.h"

namespace Kelvex::Games::Dance {

class DanceAudioController;
class DanceGame;
class DancerLevelController;

/// Lets the stars run and judges each tap.
class TrackController : public Component {
public:
    void StartTrack(int numberOfTurns);
    void HideTrack();
    bool IsPlayTime() const { return _isPlayTime; }
    const StarBarModel& Model() const { return *_model; }

    void OnStarted() override;
    void OnFrame() override;

private:
    /// Children tap with whole hands: fingers that come down within so many seconds are one tap.
    static constexpr float SAME_TAP = 0.1f;

    StarBarModel& Stars();
    /// By a finger, the mouse or the space bar; buttons are for something else.
    static bool WasPressed();
    void ProcessStarPressed();
    void Hit(Star& star);
    void Miss();

    Ref<SceneObject> star;
    Ref<TrackService> trackService;
    Ref<DancerLevelController> levelController;
    Ref<DanceAudioController> audioController;
    Ref<DanceGame> game;
    Ref<StarBar> starBar;

    std::optional<StarBarModel> _model;
    /// In units of the interface, a second.
    float speed = 0;
    bool _isPlayTime = false;
    Ref<Star> currentStarHit;
    Vec2 newTrackParentPosition{0};
    double timeSinceLastFail = -1e9, _lastPress = -1e9;
    DESCRIBE(TrackController, (Component), star, trackService, levelController, audioController, game, starBar)
};

}
