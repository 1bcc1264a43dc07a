/*
 * Runs a haircut match from its start to the end screen and keeps the score panel of each place. A
 * right answer opens the cutting in CorrectAnswerLockoutEnded; the verdict comes back through
 * OnCorrectCut or OnIncorrectCut, and both lead to UseTurn, which asks the next question or ends
 * the match. The flag cuttingHair is the gate between these stages: opened for one haircut, closed
 * by the first verdict. Panels live in characters under their place, and the local player, the bot
 * and scores from other devices all go through them.
 */
#include "games/haircut/HaircutGame.h"

#include "core/language/ScriptLocalization.h"
#include "engine/log/Log.h"
#include "engine/scenes/Scenes.h"
#include "framework/together/EndScoreboard.h"
#include "games/haircut/HaircutMultiplayer.h"
#include "games/haircut/cutting/CuttingController.h"
#include "games/haircut/cutting/OvercuttingController.h"
#include "games/haircut/faces/FaceGenerator.h"
#include "games/haircut/hair/HairCutData.h"
#include "games/haircut/hair/HaircutDisplay.h"
#include "games/haircut/players/HairCutBot.h"
#include "games/haircut/players/HairCutPlayer.h"

namespace Kelvex::Games::Haircut {

void HaircutGame::StartGame() { multiplayer->JoinGame(); }

// Who plays

HairCutPlayer& HaircutGame::MakePanel(int playerIndex, const std::string& name, int userId) {
    // A place holds one panel at most, so an earlier one is destroyed before the new one is
    // entered under the same key.
    RemovePlayer(playerIndex);
    // A place without a spawn makes at() throw; a negative one becomes a huge number in the cast
    // and throws too.
    auto& panel = Copy(playerTemplate, playerSpawns.at(std::size_t(playerIndex)).Get());
    auto& object = panel.Object();
    object.SetLocalPosition(Vec3(0));
    object.SetLocalScale(1);
    object.SetLocalEuler(Vec3(0));
    panel.SetName(name);
    panel.isMine = playerIndex == players->LocalPlayerIndex();
    if (!panel.isMine) panel.ShowPlayer(userId);
    characters[playerIndex] = &panel;
    return panel;
}

Ref<HairCutPlayer> HaircutGame::Panel(int playerIndex) const {
    auto found = characters.find(playerIndex);
    return found == characters.end() ? nullptr : found->second;
}

void HaircutGame::AddPlayer(int userID, int playerIndex, const std::string& nickname) { MakePanel(playerIndex, nickname, userID); }

void HaircutGame::UpdatePlayer(int, int playerIndex, const std::string& nickname) {
    if (auto panel = Panel(playerIndex)) panel->SetName(nickname);
}

// An empty place is fine: nothing is destroyed, and erase ignores a missing key.
void HaircutGame::RemovePlayer(int playerIndex) {
    if (auto panel = Panel(playerIndex)) Destroy(panel->Object());
    characters.erase(playerIndex);
}

void HaircutGame::AddBot(int playerIndex) {
    botIndex = playerIndex;
    // The bot has no user id, so its place with a minus stands in: place 2 gives -2.
    haircutBot = &MakePanel(playerIndex, ScriptLocalization::Common::Challenger(), -playerIndex);
    Multiplayer::EndScoreboard::AddBot(playerIndex);
    haircutBotScript->SetPlaying(true);
}

// The match

void HaircutGame::StartMultiplayerMatch() {
    _matchInProgress = true;
    haircutBotScript->SetPlaying(true);
    countdownClock->StartClock(float(gameLength), {this, &HaircutGame::CountdownExpired});
    haircutDisplay->LoadRandomHaircut();
    faceGenerator->RandomizeFace();
    // The first haircut is loaded before this question is asked, so it is there while the child
    // still answers.
    NextQuestion();
}

void HaircutGame::CorrectAnswerLockoutEnded(const Answer&) {
    // The time may run out between the answer and this call; a finished match must not open the
    // hair again.
    if (_gameLifecycle->FinishedPlaying()) return;
    _gameLifecycle->HideQuestions();
    // The first right answer uses the haircut that StartMultiplayerMatch loaded; from the second
    // on, each brings a new one.
    if (firstQuestionAnswered) {
        haircutDisplay->LoadRandomHaircut();
        faceGenerator->RandomizeFace();
    }
    cuttingController->UpdateParticleColour(haircutDisplay->hairColour);
    overcuttingController->currentOvercutCount = 0;
    haircutTurns = 1;
    cuttingHair = true;
    isCutComplete = false;
    firstQuestionAnswered = true;
}

void HaircutGame::OnCorrectCut() {
    isCutComplete = true;
    // The exchange closes the gate and tells whether it was open, so a second verdict on the same
    // haircut neither scores nor uses a turn.
    if (!std::exchange(cuttingHair, false)) return;
    haircutDisplay->FadeToPostHairCut();
    StartRoutine(*this, Celebrate());
}

Routine HaircutGame::Celebrate() {
    co_await Seconds(1);
    // What comes after the end counts for nobody.
    if (_gameLifecycle->FinishedPlaying()) co_return;
    sfxSource->PlayOneShot(correctCutSound);
    tickAnimator->SetTrigger("PopUp");
    ++score;
    int own = players->LocalPlayerIndex();
    if (auto panel = Panel(own)) {
        panel->SetScore(score);
        panel->PlayCheerAnimation();
    }
    // Sends the total and not the step, so a device that missed one call is right again after the
    // next.
    Object().Find<Network::NetworkView>()->Call(Network::To::Others, "HandleScoreOnCup", {score, true, own});
    StartRoutine(*faceGenerator, faceGenerator->PlaySmileAnimation());
    Animate::Call(*this, 2, {this, &HaircutGame::UseTurn});
    if (Scenes::ActiveName() == "haircutgame" && score >= ACHIEVEMENT_HAIRCUTS_NEEDED)
        MessageBroker::Instance().PublishMessage(Message("Cut hair 12 times in Ziza Vuzu"));
}

void HaircutGame::OnIncorrectCut() {
    isCutComplete = true;
    if (!std::exchange(cuttingHair, false)) return;
    sfxSource->PlayOneShot(incorrectCutSound);
    crossAnimator->SetTrigger("PopUp");
    if (auto panel = Panel(players->LocalPlayerIndex())) panel->PlayFrownAnimation();
    Animate::Call(*this, 1, {this, &HaircutGame::UseTurn});
}

// Takes the one turn that a right answer gave: 1 becomes 0, and the next question follows. If the
// clock ran out meanwhile, the match ends here instead.
void HaircutGame::UseTurn() {
    --haircutTurns;
    if (countdownClock->HasExpired()) return FinishGame();
    if (haircutTurns > 0) return;
    cuttingHair = false;
    NextQuestion();
}

void HaircutGame::FinishGame() {
    // Both the clock and UseTurn can get here; whoever comes second finds the match finished and
    // leaves the result as it is.
    if (_gameLifecycle->FinishedPlaying()) return;
    cuttingHair = false;
    haircutBotScript->SetPlaying(false);
    players->SetPlayerScore(players->LocalPlayerIndex(), float(score), false);
    _gameLifecycle->FinishPlaying(score, true);
    _gameLifecycle->GoToEndScreen();
}

// The others

void HaircutGame::HandleBotResponse(bool success) {
    if (!haircutBot) return Log::Error("_bot was null in HandleBotResponse");
    if (!success) return;
    // The bot's total lives on its panel, so that is read, raised by one and then passed on to
    // players.
    haircutBot->SetScore(haircutBot->Score() + 1);
    players->SetPlayerScore(botIndex, float(haircutBot->Score()), true);
}

void HaircutGame::HandleScoreOnCup(int score, bool, int playerIndex) {
    auto panel = Panel(playerIndex);
    if (!panel) return Log::Error("There was no player with index: " + std::to_string(playerIndex) + " in _characters");
    // Nobody speaks for another.
    auto sender = Object().Find<Network::NetworkView>()->Sender();
    if (sender && sender == players->PlayerAt(playerIndex)) panel->SetScore(score);
}

REGISTER_TYPE(HaircutGame)

}
