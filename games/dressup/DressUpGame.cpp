/*
 * Runs a dress-up match: it puts players and a bot on the stage, steps through tutorial, theme
 * announcements and rounds, and turns right answers into picks from the wardrobe. LobbyComplete
 * starts it; from then on the phase timer swings between ThemePromptActivate and RoundActivate,
 * while countdownClock ends the match through FinishGame. canDressUp is true only while a round
 * runs and decides whether the next question is asked. The wardrobe hears of all this through
 * events, and calls back with NextQuestion or EndTurn.
 */
#include "games/dressup/DressUpGame.h"

#include "core/language/ScriptLocalization.h"
#include "engine/log/Log.h"
#include "framework/together/EndScoreboard.h"
#include "framework/together/MultiplayerPlayerManager.h"
#include "games/dressup/DressUpMultiplayer.h"
#include "games/dressup/players/DressUpBot.h"
#include "games/dressup/players/DressUpPlayer.h"
#include "games/dressup/show/DressUpAudio.h"
#include "games/dressup/themes/DressUpThemeChanger.h"

namespace Kelvex::Games::DressUp {

REGISTER_TYPE(DressUpReferencer)
REGISTER_TYPE(DressUpGame)

void DressUpGame::OnCreated() {
    Game::OnCreated();
    // A referencer set in the scene wins; the search is only for when there is none.
    if (!dressUpReferencer) dressUpReferencer = World::Now().Find<DressUpReferencer>();
    // The wardrobe is asked for early, so that it is there when the match begins.
    Avatar3D::AvatarAssetBundleLoader::Instance()->OnCollectionLoaded(
        {this, [](const Avatar3D::AvatarItemsCollection&) {}}, {this, [] { Log::Error("[DressUpGame] AvatarAssetBundleLoader.Collection is null."); }});
}

void DressUpGame::OnStarted() { DressUpAudio::Play("BackgroundAudio"); }

void DressUpGame::OnDisabled() {
    // StartClock hands it methods of this component, so a clock still running is stopped with it.
    if (timer && !timer->HasExpired()) timer->StopClock();
}

void DressUpGame::StartGame() { multiplayer->JoinGame(); }

// Players

SceneObject& DressUpGame::FreePlace(bool isLocal) const {
    // A place is taken when some character's object hangs directly under it, so the map and the
    // parenting must agree.
    auto isTaken = [&](const SceneObject& place) {
        return std::ranges::any_of(dressUpReferencer->GetCharacters(), [&](auto& entry) { return entry.second->Object().Parent().Get() == &place; });
    };
    if (!isLocal)
        for (std::size_t i = 1; i < spawnPositions.size(); ++i)
            if (!isTaken(*spawnPositions[i])) return *spawnPositions[i];
    // The first place is the local player's; others get it only when all the rest are full.
    return *spawnPositions.at(0);
}

void DressUpGame::ParentWithLocalTransformReset(SceneObject& child, SceneObject& parent) {
    child.SetParent(&parent);
    child.SetLocalPosition(Vec3(0));
    child.SetLocalEuler(Vec3(0));
    child.SetLocalScale(1);
}

DressUpPlayer& DressUpGame::Place(int userId, int playerIndex, const std::string& name) {
    // Whoever had this index goes first, which also frees the place before FreePlace looks for
    // one.
    RemovePlayer(playerIndex);
    bool isLocal = playerIndex == players->LocalPlayerIndex();
    if (isLocal) localIndex = playerIndex;
    auto& player = Copy(playerTemplate);
    ParentWithLocalTransformReset(player.Object(), FreePlace(isLocal));
    dressUpReferencer->GetCharacters()[playerIndex] = player;
    player.SetRoundAmount(Settings().totalRounds);
    player.SetIsMine(isLocal, PlayerColour(playerIndex));
    player.SetName(isLocal ? ScriptLocalization::Common::You() : name);
    player.Show(userId);
    return player;
}

void DressUpGame::AddPlayer(int userId, int playerIndex) { Place(userId, playerIndex, players->GetNickname(userId)); }

void DressUpGame::AddBot(int playerIndex) {
    // A bot's user id is its index negated, so index 3 is shown as user -3.
    Place(-playerIndex, playerIndex, ScriptLocalization::Common::Challenger());
    botIndex = playerIndex;
    Multiplayer::EndScoreboard::AddBot(playerIndex);
}

void DressUpGame::UpdatePlayer(int playerIndex, const std::string& nickname) {
    auto& characters = dressUpReferencer->GetCharacters();
    if (auto found = characters.find(playerIndex); found != characters.end())
        found->second->SetName(playerIndex == localIndex ? ScriptLocalization::Common::You() : nickname);
}

void DressUpGame::RemovePlayer(int playerIndex) {
    auto& characters = dressUpReferencer->GetCharacters();
    auto found = characters.find(playerIndex);
    if (found == characters.end()) return;
    Destroy(found->second->Object());
    characters.erase(found);
}

int DressUpGame::TotalScoreOf(int playerIndex) const {
    auto& characters = dressUpReferencer->GetCharacters();
    auto found = characters.find(playerIndex);
    return found == characters.end() ? 0 : found->second->TotalScore();
}

// Phases

void DressUpGame::LobbyComplete() {
    themeChanger->ShuffleThemes(multiplayer->RoomId());
    StartMultiplayerMatch();
    themeChanger->StartTutorialTimer(0);
}

void DressUpGame::StartMultiplayerMatch() {
    _matchInProgress = true;
    // Whoever plays for the first time is told how now, before it costs time.
    _gameLifecycle->HideQuestions();
    tutorialCanvas->SetActive(true);
    Settings().SetTimeSync();
    // With ignoreCountdownClockTimer the clock runs for gameLength as it stands; otherwise the
    // announcements are added, so that 240 seconds become 255 with three of 5 seconds.
    int length = Settings().ignoreCountdownClockTimer ? gameLength : Settings().SetRoundTimesBasedOnClock(gameLength);
    countdownClock->StartClock(float(length), {this, &DressUpGame::FinishGame});
    // It shows all that time, and stands until the first theme comes.
    countdownClock->Pause();
    timer->StartClock(float(Settings().tutorialActiveTimer), {this, &DressUpGame::StartAfterTutorial});
}

void DressUpGame::StartAfterTutorial() {
    tutorialCanvas->SetActive(false);
    if (botIndex >= 0) dressUpBotController->InitialiseBot(*this, *dressUpReferencer, botIndex);
    countdownClock->Resume();
    ThemePromptActivate();
}

void DressUpGame::ThemePromptActivate() {
    canDressUp = false;
    _gameLifecycle->HideQuestions();
    // After the last round there is no theme left to announce: the wardrobe closes and
    // countdownClock brings the end. With three rounds this happens on the fourth call.
    if (_rounds >= Settings().totalRounds) return NextQuestionChange();
    ThemeChange();
    timer->StartClock(float(Settings().themeChangerPromptTimer), {this, &DressUpGame::RoundActivate});
}

void DressUpGame::RoundActivate() {
    ++_rounds;
    // Set before RoundStart and AskQuestion, so that whoever reacts to them already finds the
    // round open.
    canDressUp = true;
    RoundStart();
    _gameLifecycle->AskQuestion();
    timer->StartClock(Settings().themeActiveTimer, {this, &DressUpGame::ThemePromptActivate});
}

void DressUpGame::FinishGame() {
    // Only the first call counts, so scores are not handed in twice.
    if (std::exchange(_gameEnded, true)) return;
    canDressUp = false;
    dressUpBotController->SetOn(false);
    // Closes the wardrobe, which listens to ThemeChange.
    ThemeChange();
    GameEnd();
    int score = TotalScoreOf(localIndex);
    players->SetPlayerScore(players->LocalPlayerIndex(), float(score), false);
    if (botIndex >= 0) players->SetPlayerScore(botIndex, float(TotalScoreOf(botIndex)), true);
    _gameLifecycle->FinishPlaying(score, true);
    constexpr float celebration = 10;
    timer->StartClock(celebration, {this, &DressUpGame::ShowEndScreens});
}

// Turns

void DressUpGame::CorrectAnswerLockoutEnded(const Answer& answer) {
    if (_gameEnded) return;
    _gameLifecycle->HideQuestions();
    // Picks add up: a Value of 2 opens the wardrobe twice, as EndTurn counts 2 down to 1 and then
    // to 0, where the next question comes.
    numTurns += answer.Value;
    StartNewTurn();
}

/// A question that was answered wrong comes back after this, also when its round has ended meanwhile.
void DressUpGame::IncorrectAnswerLockoutEnded(const Answer&) {
    constexpr float atOnce = 0.001f;
    if (!canDressUp) Animate::Call(*this, atOnce, {this, &DressUpGame::HideQuestionBetweenRounds});
}
void DressUpGame::HideQuestionBetweenRounds() {
    // Checked again, since a round may have begun in that moment.
    if (!canDressUp) _gameLifecycle->HideQuestions();
}

void DressUpGame::StartNewTurn() {
    if (numTurns <= 0) NextQuestion();
    else ShowClothesPickerPanel();
}

void DressUpGame::NextQuestion() {
    NextQuestionChange();
    // Between rounds nothing is asked.
    if (canDressUp) _gameLifecycle->AskQuestion();
}

void DressUpGame::EndTurn() {
    --numTurns;
    StartNewTurn();
}

}
