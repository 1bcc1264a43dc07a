#pragma once
#include "games/minigolf/MiniGolfEvents.h"
#include "games/minigolf/show/DecorativeKelvex.h"

namespace Kelvex::Games::MiniGolf {

/// Fires once it is told to.
class FireworkLauncher : public Component {
public:
    void OnCreated() override;
    void LaunchFireworks();
    void SetActive(bool value) { Object().SetActive(value); }

private:
    Ref<SceneObject> fireworksPs;
    DESCRIBE(FireworkLauncher, (Component), fireworksPs, LaunchFireworks)
};

/// Takes the dog from hole to hole, and lets fireworks fly at the end.
class MiniGolfDecorativeKelvexManager : public Component {
public:
    /// Before the game lays out its first hole.
    static constexpr int order = -10;
    void OnCreated() override;
    void OnStarted() override;

private:
    void OnCourseStarted(AssetRef<MiniGolfCourseModel> model, bool isFinalCourse);
    void SetPosition();
    void OnBallStopped(MiniGolfBallController& ball, bool reachedGoal);
    void OnEndOfGameMessageShown();

    Ref<::DecorativeKelvex> decorativeKelvex;
    /// Where it stands on a course without a place for it.
    Ref<SceneObject> defaultPosTf;
    std::vector<Ref<FireworkLauncher>> fireworkLaunchers;
    DESCRIBE(MiniGolfDecorativeKelvexManager, (Component), decorativeKelvex, defaultPosTf, fireworkLaunchers)
};

}
