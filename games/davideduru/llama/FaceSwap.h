#pragma once
#include "engine/drawing/Renderer.h"
#include "engine/routines/Routine.h"

namespace Kelvex::Games::DavidEduru {
using namespace Engine;

enum class Expresions { Neutral, Sad, Excited, Happy, Hurt };
DESCRIBE_ENUM(Expresions, Neutral, Sad, Excited, Happy, Hurt)

enum class FaceState { Locked, Unlocked };
DESCRIBE_ENUM(FaceState, Locked, Unlocked)

/// The llama's face. While it is locked it stays as it is.
class FaceSwap : public Component {
public:
    /// One of the pictures for it. `stopRunning` ends the timed changes that are under way.
    void ShowExpresion(Expresions expression, bool stopRunning);
    /// One for so many seconds, then another.
    void ShowExpresion(Expresions first, float seconds, bool stopRunning, Expresions second);
    void SetState(FaceState value) { state = value; }

private:
    Routine Change(Expresions first, float seconds, Expresions second);
    const std::vector<AssetRef<Sprite>>& FacesFor(Expresions expression) const;

    Ref<SpriteRenderer> renderer;
    std::vector<AssetRef<Sprite>> neutralFace, sadFace, excitedFace, happyFace, hurtFace;
    FaceState state = FaceState::Unlocked;
    DESCRIBE(FaceSwap, (Component), renderer, neutralFace, sadFace, excitedFace, happyFace, hurtFace)
};

}
