/*
 * Runs a dance: StartTrack lays out the stars for the level and sets the strip at its start,
 * OnFrame moves it, lets the triggers look and then judges a press, and HideTrack ends it. A press
 * is a hit or a miss by what lies at the ring; game and sound are told of both, the level
 * controller only of hits. Outside of play time nothing moves and no press is taken.
 */
#include "games/dance/track/TrackController.h"

#include "engine/input/Input.h"
#include "engine/object/World.h"
#include "engine/time/Time.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "games/dance/DanceGame.h"
#include "games/dance/levels/DancerLevelController.h"
#include "games/dance/show/DanceAudioController.h"

namespace Kelvex::Games::Dance {

void TrackController::OnStarted() { Stars(); }

StarBarModel& TrackController::Stars() {
    // Made on first use, so StartTrack need not wait for OnStarted.
    if (!_model) _model.emplace(*starBar, *star, TrackGenerator::MAX_TRACK_LENGTH);
    return *_model;
}

void TrackController::StartTrack(int numberOfTurns) {
    float playTime = TrackService::PlayTimeInSeconds(numberOfTurns);
    auto& level = game->InDiscoMode() ? TrackLevel::Disco : TrackLevel::LevelFromNumber(levelController->CurrentLevel);
    auto& stars = Stars();
    stars.SetStarTrack(trackService->GetTrackOfLevel(level, playTime));
    // The same star objects now carry another track, so what the triggers knew of them no longer
    // holds.
    starBar->Forget();
    levelController->OnNewTrackCreated(stars.VisibleBeats(), level.BeatsPerMinute);
    speed = TrackService::EstimateBarMovementSpeed(stars.TrackWidth(), playTime);
    newTrackParentPosition = TrackService::GetTrackStartPosition(stars.TrackWidth(), speed);
    starBar->TrackParent->SetAnchoredPosition(newTrackParentPosition);
    TrackService::TriggerStarBarAnimation(*starBar, StarBarModel::FADE_IN);
    _isPlayTime = true;
}

void TrackController::HideTrack() {
    if (!std::exchange(_isPlayTime, false)) return;
    TrackService::TriggerStarBarAnimation(*starBar, StarBarModel::FADE_OUT);
}

void TrackController::OnFrame() {
    if (!_isPlayTime) return;
    newTrackParentPosition.x += speed * Time::Step();
    starBar->TrackParent->SetAnchoredPosition(newTrackParentPosition);
    starBar->Watch(Stars().StarTrack());
    if (WasPressed() && MayPlay() && !game->IsQuestionTime()) ProcessStarPressed();
}

bool TrackController::WasPressed() {
    if (Input::KeyWentDown(Key::Space)) return true;
    // A tap on the floor counts, one on a button or something inside a button does not.
    auto counts = [](Vec2 pixel) {
        auto elements = Ui::ElementsAt(pixel);
        return elements.empty() || !elements.front()->FindInParents<Button>();
    };
    for (auto& touch : Input::Touches())
        if (touch.phase == TouchPhase::Began && counts(touch.position)) return true;
    return Input::Touches().empty() && Input::ButtonWentDown(0) && counts(Input::PointerPosition());
}

void TrackController::ProcessStarPressed() {
    bool isSameTap = Time::Seconds() - _lastPress < SAME_TAP;
    // Set by ignored presses too, so a run of presses each closer than SAME_TAP counts as one.
    _lastPress = Time::Seconds();
    if (isSameTap || !trackService->IsAllowedToPress(timeSinceLastFail)) return;
    auto [isHit, found] = trackService->CheckIfStarHit(Vec2(starBar->TargetStar->Position()));
    currentStarHit = found;
    isHit ? Hit(*found) : Miss();
}

void TrackController::Hit(Star& hit) {
    // Empties the place, so EndTrigger, which reports only visible stars, passes over it later.
    hit.SetVisible(false);
    Stars().TriggerSuccessfulHitAnimation();
    game->SuccessfulHit();
    audioController->PlaySuccessEffect();
    levelController->IncrementHits(game->InDiscoMode() ? game->DiscoModeMultipler() : 1);
}

void TrackController::Miss() {
    // Only a judged miss starts the waiting; a press refused for being too early does not lengthen
    // it.
    timeSinceLastFail = Time::Seconds();
    game->MissHit();
    audioController->PlayFailEffect();
}

REGISTER_TYPE(TrackController)

}
