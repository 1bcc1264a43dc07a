#pragma once
#include "engine/animation/Animator.h"
#include "engine/language/Language.h"
#include "engine/ui/Text.h"

/// What is said when something good was caught.
namespace Kelvex::Games::DavidEduru {
using namespace Engine;

class LlamaPhrases : public Component {
public:
    int GetLength() const { return int(localisedPhrases.size()); }
    /// Any of them, in the child's language.
    std::string GetPhrase() const;

private:
    std::vector<LocalisedText> localisedPhrases;
    DESCRIBE(LlamaPhrases, (Component), localisedPhrases)
};

/// Words that pop up in the scene and float away.
class FloatingPhrase : public Component {
public:
    void LaunchPhrase(Vec3 position, const std::string& text);
    /// Aslant, to either side, by an angle between the two.
    void LaunchPhrase(Vec3 position, const std::string& text, float minRotation, float maxRotation);
    void SetText(const std::string& text) { phraseText->SetText(text); }

private:
    Ref<Text> phraseText;
    Ref<Animator> animator;
    /// One of them is pulled each time.
    std::vector<std::string> animationTriggers;
    DESCRIBE(FloatingPhrase, (Component), phraseText, animator, animationTriggers)
};

}
