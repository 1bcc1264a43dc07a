#pragma once
#include "engine/animation/Animator.h"
#include "engine/drawing/ParticleSystem.h"
#include "engine/sound/AudioSource.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Text.h"
#include "games/minigolf/MiniGolfCourses.h"

/// Says how a hole went.
class MiniGolfMessageDisplay : public Engine::Component {
public:
    void OnStarted() override;

private:
    using Entry = Kelvex::Games::MiniGolf::MiniGolfCourseResultsEntry;
    void DisplayEndOfRoundMessage(const Entry& entry);
    void DisplayEndOfGameMessage(Entry entry);
    void Show(const Entry& entry, bool isFinalScreen);
    void Hide();
    std::string PerformanceText(const Entry& entry, bool isFinalScreen) const;
    const Engine::LocalisedText& ScoringFormat(const Entry& entry, bool isFinalScreen) const;

    /// Pops up with the two texts.
    Engine::Ref<Engine::SceneObject> panel;
    Engine::Ref<Engine::Text> performanceText, scoringText;
    Engine::LocalisedText performanceTextFormat, performanceFallbackMessage, performanceFailureMessage, endOfGamePerformanceText,
        endOfGameScoringMessageFormat, holeInOneMessageFormat, underParMessageFormat, onParMessageFormat, overParMessageFormat, didNotFinishMessageFormat;
    float showResultsDelay = 0.2f, endOfGameMessageDelay = 0.5f;
    Engine::Ref<Engine::AudioSource> endOfGameAudioSource;
    Engine::Animation _next;
    DESCRIBE(MiniGolfMessageDisplay, (Engine::Component), panel, performanceText, scoringText, performanceTextFormat, performanceFallbackMessage,
             performanceFailureMessage, endOfGamePerformanceText, endOfGameScoringMessageFormat, holeInOneMessageFormat, underParMessageFormat,
             onParMessageFormat, overParMessageFormat, didNotFinishMessageFormat, showResultsDelay, endOfGameMessageDelay, endOfGameAudioSource)
};

/// The dog beside the lane. It barks when the ball hits it, and somersaults for a ball that goes in.
class DecorativeKelvex : public Engine::Component, public Engine::IContactBegin {
public:
    void Backflip();
    void Bark();
    void OnContactBegin(Engine::Contact& contact) override;

private:
    Engine::Ref<Engine::AudioSource> audioSource;
    Engine::AssetRef<Engine::AudioClip> barkClip;
    /// What turns over.
    Engine::Ref<Engine::SceneObject> body;
    double _lastBark = -999;
    DESCRIBE(DecorativeKelvex, (Engine::Component), audioSource, barkClip, body, Backflip, Bark)
};

namespace Kelvex::Games::MiniGolf {

/// Tells new players how to play, and shows everybody where the ball is until they touch it.
class MiniGolfHintManager : public Component {
public:
    void OnCreated() override;
    void OnStarted() override;

private:
    void OnCorrectAnswerLockoutEnded();
    Ref<SceneObject> hintCone, hintTextParent;
    Ref<Text> hintText;
    LocalisedText mobileHintText, desktopHintText;
    bool _displayedHint = false;
    DESCRIBE(MiniGolfHintManager, (Component), hintCone, hintTextParent, hintText, mobileHintText, desktopHintText)
};

/// Takes the dog from hole to hole, and lights the fireworks at the end.
class MiniGolfDecorativeKelvexManager : public Component {
public:
    static constexpr int order = -10;
    void OnCreated() override;

private:
    void SetPosition();
    Ref<DecorativeKelvex> decorativeKelvex;
    Ref<SceneObject> defaultPosTf;
    std::vector<Ref<ParticleSystem>> fireworks;
    Ref<MiniGolfCourseManager> courseManager;
    DESCRIBE(MiniGolfDecorativeKelvexManager, (Component), decorativeKelvex, defaultPosTf, fireworks, courseManager)
};

}
