/*
 * Starts a floating text by giving it words, a place and a randomly drawn animation trigger; the
 * overload with angles sets the slant first and then hands over to the plain one.
 */
#include "games/davideduru/llama/Phrases.h"

#include "core/collections/RandomExtension.h"

namespace Kelvex::Games::DavidEduru {

using GamesFramework::Utils::RandomExtension::RandomItem;

std::string LlamaPhrases::GetPhrase() const { return RandomItem(localisedPhrases).Text(); }

void FloatingPhrase::LaunchPhrase(Vec3 position, const std::string& text, float minRotation,
                                  float maxRotation) {
    // From 10 to 30 the draw is 0 to 20, so the angle lies between 10 and 30 before its side is
    // chosen.
    float angle = minRotation + Random::Float(0, maxRotation - minRotation);
    Object().SetLocalEuler({0, 0, Random::Float() > 0.5f ? -angle : angle});
    LaunchPhrase(position, text);
}

void FloatingPhrase::LaunchPhrase(Vec3 position, const std::string& text) {
    SetText(text);
    Object().SetPosition(position);
    animator->SetTrigger(RandomItem(animationTriggers));
}

REGISTER_TYPE(LlamaPhrases)
REGISTER_TYPE(FloatingPhrase)

}
