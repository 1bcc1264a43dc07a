/*
 * Moves the dog at the start of each course, has it celebrate when the ball stops in the hole, and
 * sets off the fireworks with the message that ends the game. Launchers go through three stages:
 * off at the start, on with the final course, and fired by that message. The course manager must
 * already hold the new course when the start is announced, since the place is read from there.
 */
#include "games/minigolf/show/MiniGolfDecorativeKelvexManager.h"

#include "engine/object/World.h"
#include "games/minigolf/ball/MiniGolfBallController.h"
#include "games/minigolf/courses/MiniGolfCourseManager.h"

namespace Kelvex::Games::MiniGolf {

REGISTER_TYPE(FireworkLauncher)
REGISTER_TYPE(MiniGolfDecorativeKelvexManager)

void FireworkLauncher::OnCreated() {
    if (fireworksPs) fireworksPs->SetActive(false);
}
void FireworkLauncher::LaunchFireworks() {
    if (fireworksPs) fireworksPs->SetActive(true);
}

void MiniGolfDecorativeKelvexManager::OnCreated() {
    auto events = MiniGolfEvents::Instance();
    events->onCourseStarted.Add({this, &MiniGolfDecorativeKelvexManager::OnCourseStarted});
    events->onBallStopped.Add({this, &MiniGolfDecorativeKelvexManager::OnBallStopped});
    events->onEndOfGameMessageShown.Add({this, &MiniGolfDecorativeKelvexManager::OnEndOfGameMessageShown});
}

void MiniGolfDecorativeKelvexManager::OnStarted() {
    for (auto& launcher : fireworkLaunchers) launcher->SetActive(false);
}

void MiniGolfDecorativeKelvexManager::OnCourseStarted(AssetRef<MiniGolfCourseModel>, bool isFinalCourse) {
    SetPosition();
    // On earlier courses the launchers are left as they are.
    for (auto& launcher : fireworkLaunchers)
        if (isFinalCourse) launcher->SetActive(true);
}

void MiniGolfDecorativeKelvexManager::SetPosition() {
    auto manager = World::Now().Find<MiniGolfCourseManager>();
    auto course = manager ? manager->CurrentCourse() : nullptr;
    // No course, or a course without a place, leads to the default; without that too, the dog
    // stays where it is.
    auto place = course && course->KelvexTf() ? course->KelvexTf() : defaultPosTf;
    if (!place) return;
    Object().SetPosition(place->Position());
    Object().SetLocalEuler(place->LocalEuler());
}

void MiniGolfDecorativeKelvexManager::OnBallStopped(MiniGolfBallController&, bool reachedGoal) {
    if (decorativeKelvex && reachedGoal) decorativeKelvex->BackflipAndBark();
}

void MiniGolfDecorativeKelvexManager::OnEndOfGameMessageShown() {
    for (auto& launcher : fireworkLaunchers) launcher->LaunchFireworks();
}

}
