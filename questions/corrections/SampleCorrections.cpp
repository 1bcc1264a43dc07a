/*
 * Writes made-up results over the process-wide record and then opens the corrections scene. The
 * record has to be complete before the load, because the controller there copies it when it wakes.
 */
#include "questions/corrections/SampleCorrections.h"

#include "engine/scenes/Scenes.h"
#include "questions/corrections/CorrectionsData.h"

namespace Corrections {

using Kelvex::GamesFramework::Comms::PresentationType;

void SampleCorrections::LaunchCorrections() {
    auto& data = CorrectionsDataContainer::Instance().CorrectionsData;
    data.TotalQuestions = 4;
    data.CoinsAwarded = 122;
    // Cover entries become spelling items, and MultipleChoice entries take the maths path with its
    // wait for pictures.
    data.Corrections = {
        {"How many?image(number/objects/174ab9eb.1.circle.peg.7.png)\\nsome more text for good measure#\\n"
         "image(number/objects/174ab9eb.1.circle.peg.7.png)", "Too many", "Not enough", PresentationType::MultipleChoice},
        {"proximal", "proximal", "procsimal", PresentationType::Cover},
        {"appetite", "appetite", "apitite", PresentationType::Cover},
        {"1 + 1 = ?", "2", "image(shapes/sequences/911e3277.rectangle.0.big.png)", PresentationType::MultipleChoice},
        {"1 - 1 = ?", "0", "8", PresentationType::MultipleChoice}};
    Engine::Scenes::Load("corrections");
}

REGISTER_TYPE(SampleCorrections)

}
