/*
 * Picks a random picture for an expression, at once or as a timed pair run by a routine. Both ways
 * in are refused while the face is locked.
 */
#include "games/davideduru/llama/FaceSwap.h"

#include "core/collections/RandomExtension.h"

namespace Kelvex::Games::DavidEduru {

using GamesFramework::Utils::RandomExtension::RandomItem;

void FaceSwap::ShowExpresion(Expresions expression, bool stopRunning) {
    if (state == FaceState::Locked) return;
    if (stopRunning) StopRoutines(*this);
    // An expression without pictures leaves the present one in place.
    if (auto& faces = FacesFor(expression); !faces.empty()) renderer->sprite = RandomItem(faces);
}

void FaceSwap::ShowExpresion(Expresions first, float seconds, bool stopRunning, Expresions second) {
    if (state == FaceState::Locked) return;
    if (stopRunning) StopRoutines(*this);
    StartRoutine(*this, Change(first, seconds, second));
}

Routine FaceSwap::Change(Expresions first, float seconds, Expresions second) {
    // Passes false so that the routine does not stop itself. Going through this method also means
    // that a lock set during the wait holds back the second face.
    ShowExpresion(first, false);
    co_await Seconds(seconds);
    ShowExpresion(second, false);
}

const std::vector<AssetRef<Sprite>>& FaceSwap::FacesFor(Expresions expression) const {
    switch (expression) {
        case Expresions::Sad:
            return sadFace;
        case Expresions::Excited:
            return excitedFace;
        case Expresions::Happy:
            return happyFace;
        case Expresions::Hurt:
            return hurtFace;
        default:
            return neutralFace;
    }
}

REGISTER_TYPE(FaceSwap)

}
