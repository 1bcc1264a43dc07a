#pragma once
#include "avatars/look/PlacedAvatar.h"
#include "engine/camera/CameraPlace.h"
#include "framework/game/Kit.h"
#include "games/boatrace/boat/BoatSteering.h"
#include "games/boatrace/boat/BoatWobbler.h"
#include "games/boatrace/camera/SplineLerper.h"
#include "questions/coins/GameWidgets.h"

namespace Kelvex::Games::BoatRace {

/// Down a river or through a bath for gems. Before each section right answers fill a bar; then the boat races to the next one.
/// Who isn't at the finish in time has no score.
class BoatRaceGame : public Common::Game {
public:
    /// The running one.
    static Ref<BoatRaceGame> Instance() { return World::Now().Find<BoatRaceGame>(); }

    void OnCreated() override;
    void StartGame() override;
    void QuestionAnsweredCorrectly(const Answer& answer) override;
    void CorrectAnswerLockoutEnded(const Answer& answer) override;
    void StartQuestionTime();
    /// With the gems on board; -1 when it didn't get there.
    void CrossFinishLine(int score);

private:
    void GameTimeout() { CrossFinishLine(-1); }
    void OnModelReturned();

    Ref<BoatSteering> steering;
    Ref<Questions::PowerBar> powerBar;
    /// What the answers before a section have to be worth.
    int pointsPerRound = 5;
    Ref<BoatWobbler> wobbler;

    /// The camera flies in along a spline, or goes from one place to the other.
    Ref<SplineLerper> cameraLerper;
    Ref<BezierSpline> intro;
    float introDuration = 3;
    Ref<CameraPlace> topCamera, normalCamera;

    /// The pilot, and where its hands are.
    Ref<Avatar3D::PlacedAvatar> characterSpawn;
    Ref<SceneObject> rightHandIKTarget, leftHandIKTarget, rightHandIKTargetWheelchair, leftHandIKTargetWheelchair;

    int currentPointsThisRound = 0;
    DESCRIBE(BoatRaceGame, (Game), steering, powerBar, pointsPerRound, wobbler, cameraLerper, intro, introDuration, topCamera,
             normalCamera, characterSpawn, rightHandIKTarget, leftHandIKTarget, rightHandIKTargetWheelchair, leftHandIKTargetWheelchair)
};

}
