#pragma once
#include <map>

#include "engine/network/NetworkView.h"
#include "framework/game/Kit.h"
#include "framework/together/MultiplayerPlayerManager.h"

namespace Kelvex::Games::Haircut {
using namespace Engine;

class CuttingController;
class FaceGenerator;
class HairCutBot;
class HairCutData;
class HairCutPlayer;
class HaircutDisplay;
class HaircutMultiplayer;
class OvercuttingController;

/// A salon, alone against the computer or with up to three others: who makes most customers happy before the time is up?
/// Each right answer brings one.
class HaircutGame : public Common::Game {
public:
    /// So many haircuts earn the badge.
    static constexpr int ACHIEVEMENT_HAIRCUTS_NEEDED = 12;

    /// The child may cut now.
    bool cuttingHair = false;
    /// The current haircut has been judged.
    bool isCutComplete = false;
    Ref<HairCutData> currentHairCut;
    /// One flag a guide.
    std::vector<bool> cutsCompleted;
    Ref<HaircutDisplay> haircutDisplay;

    void StartGame() override;
    void CorrectAnswerLockoutEnded(const Answer& answer) override;

    // From the lobby
    void AddPlayer(int userID, int playerIndex, const std::string& nickname);
    void UpdatePlayer(int userId, int playerIndex, const std::string& nickname);
    void RemovePlayer(int playerIndex);
    void AddBot(int playerIndex);
    void StartMultiplayerMatch();
    bool MatchInProgress() const { return _matchInProgress; }

    // From the scissors
    void OnCorrectCut();
    void OnIncorrectCut();
    void SetCutPromptVisibility(bool visible) { cutPromptText->SetActive(visible); }

    void HandleBotResponse(bool success);
    /// From another player's device: what that one has now.
    void HandleScoreOnCup(int score, bool success, int playerIndex);
    void NextQuestion() { _gameLifecycle->AskQuestion(); }
    int Score() const { return score; }

private:
    HairCutPlayer& MakePanel(int playerIndex, const std::string& name, int userId);
    /// None before that player has a place.
    Ref<HairCutPlayer> Panel(int playerIndex) const;
    Routine Celebrate();
    /// The next question, or the end.
    void UseTurn();
    void CountdownExpired() { FinishGame(); }
    void FinishGame();

    Ref<HaircutMultiplayer> multiplayer;
    Ref<CountdownClock> countdownClock;
    /// In seconds.
    int gameLength = 300;
    Ref<Multiplayer::MultiplayerPlayerManager> players;
    Ref<FaceGenerator> faceGenerator;
    Ref<CuttingController> cuttingController;
    Ref<OvercuttingController> overcuttingController;
    Ref<Animator> tickAnimator, crossAnimator;
    Ref<SceneObject> cutPromptText;
    /// By place.
    std::vector<Ref<SceneObject>> playerSpawns;
    Ref<AudioSource> sfxSource;
    AssetRef<AudioClip> correctCutSound, incorrectCutSound;
    Ref<HairCutPlayer> playerTemplate;
    Ref<HairCutBot> haircutBotScript;

    /// Until the next question.
    int haircutTurns = 0;
    Ref<HairCutPlayer> haircutBot;
    int botIndex = 0;
    /// By place, the computer's too.
    std::map<int, Ref<HairCutPlayer>> characters;
    int score = 0;
    bool firstQuestionAnswered = false, _matchInProgress = false;
    DESCRIBE(HaircutGame, (Game), multiplayer, countdownClock, gameLength, players, haircutDisplay, faceGenerator, cuttingController,
             overcuttingController, tickAnimator, crossAnimator, cutPromptText, playerSpawns, sfxSource, correctCutSound, incorrectCutSound,
             playerTemplate, haircutBotScript, NextQuestion)
    REMOTE_CALLS(HaircutGame, HandleScoreOnCup)
};

}
