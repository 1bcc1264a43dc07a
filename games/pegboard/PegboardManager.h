#pragma once
#include "framework/game/Kit.h"
#include "games/pegboard/PegboardMessages.h"

namespace Kelvex::Games::Pegboard {

class PegboardAudioManager;
class PegboardBoardChooserManager;
class PegboardGame;
class PegboardPipManager;
class PegboardPlayerManager;
class PegboardRoundManager;
class PegboardScoreManager;

/// A part of the game that hears messages.
class PegboardInterface {
public:
    virtual ~PegboardInterface() = default;
    /// Gets ready for a game.
    virtual void OnEnter() = 0;
    virtual void ProcessJob(const PegboardMessage& message) = 0;
};

/// Hands every message to the part that it concerns, at once: that one may send others before this returns. So whoever
/// sends has its own state in order first.
class PegboardManager : public Component, public PegboardInterface {
public:
    /// Once, whoever asks for it first.
    void OnEnter() override;
    void ProcessJob(const PegboardMessage& message) override;
    void ProcessPegboardManagerStateMessage(const PegboardManagerStateMessage& message);
    void OnStarted() override;

private:
    /// Always three marbles, never a question: for trying boards.
    bool playWithoutQuestions = true;
    Ref<PegboardGame> pegboardGame;
    Ref<PegboardScoreManager> pegboardScoreManager;
    Ref<PegboardPlayerManager> pegboardPlayerManager;
    Ref<PegboardPipManager> pipManager;
    Ref<PegboardBoardChooserManager> pegboardBoardChooserManager;
    Ref<PegboardRoundManager> pegboardRoundManager;
    /// Shakes the view of the board.
    Ref<ObjectShaker> objectShaker;
    Ref<PegboardAudioManager> audioManager;

    bool finalRound = false, _entered = false;
    DESCRIBE(PegboardManager, (Component), playWithoutQuestions, pegboardGame, pegboardScoreManager, pegboardPlayerManager, pipManager,
             pegboardBoardChooserManager, pegboardRoundManager, objectShaker, audioManager)
};

/// What a thing of the board may leave out, as there is one in the scene.
template <class T>
void FindUnlessSet(Ref<T>& part) {
    if (!part) part = World::Now().Find<T>();
}

/// Marks the scene object that holds the game's state.
class PegboardStateEnum : public Component {
    DESCRIBE(PegboardStateEnum, (Component))
};

}
