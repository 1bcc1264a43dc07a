/*
 * Teaches the child three things during play: where the heap is, where home is, and what to do
 * when seen. Match events drive it, and a pointer goes away when the child acts on it. One flag
 * each for the heap and for home says whether that lesson is still needed; the third is asked of
 * the watcher. Review puts the three together and notes for the signed-in user when nothing is
 * left to learn.
 */
#include "games/snowtreasure/hints/SnowTreasureHintManager.h"

#include "core/build/MobilePlatformDetector.h"
#include "core/instructions/InstructionsLogManager.h"
#include "core/language/ScriptLocalization.h"
#include "core/text/SafeString.h"
#include "engine/object/World.h"
#include "games/snowtreasure/SnowTreasureEvents.h"
#include "games/snowtreasure/SnowTreasureManager.h"
#include "games/snowtreasure/SnowTreasureSingleton.h"
#include "games/snowtreasure/players/Player.h"
#include "games/snowtreasure/players/PlayerSetup.h"
#include "games/snowtreasure/watcher/WatcherController.h"
#include "online/user/User.h"

namespace Kelvex::Games::SnowTreasure {

namespace InstructionsLog = ::Common::Components::Instructions::InstructionsLogManager;
using ::Common::User;

namespace {
/// Who has read how the game is played does not know it yet: the tips are remembered apart.
std::string NameOfTips() { return World::Now().ActiveScene().Name() + " tips"; }

// ShowTip hands these on as they are, so they have to match the names that the messages controller
// knows.
constexpr const char *collectTip = "Collect Treasure Tip", *cacheTip = "Cache Treasure Tip", *dontMoveTip = "Don't Move Tip";
}

std::optional<bool> SnowTreasureHintManager::NeedsInstructions() {
    auto user = User::Current();
    if (!_needsInstructions && user) _needsInstructions = !InstructionsLog::UserHasSeenBefore(NameOfTips(), user->Id);
    return _needsInstructions;
}

void SnowTreasureHintManager::OnStarted() {
    // Only a known no ends it. An empty answer is not equal to false, so with nobody signed in the
    // tips stay.
    if (NeedsInstructions() == false) return Destroy(*this);
    auto& events = *SnowTreasureEvents::Instance();
    events.onPlayerContinued.Add({this, &SnowTreasureHintManager::OnPlayerContinued});
    events.onPlayerCollectibleDrawn.Add({this, &SnowTreasureHintManager::OnCollectibleDrawn});
    events.onGameStart.Add({this, &SnowTreasureHintManager::OnGameStart});
    events.onPlayerCache.Add({this, &SnowTreasureHintManager::OnCache});
    events.onPlayersSpotted.Add({this, &SnowTreasureHintManager::OnPlayersSpotted});
    events.onGameEnd.Add({this, &SnowTreasureHintManager::OnGameEnd});
    if (!collectionHintText) return;
    bool isTouched = Kelvex::Utils::MobilePlatformDetector::IsMobilePlatform();
    auto verb = isTouched ? ScriptLocalization::Common::Tap() : ScriptLocalization::Common::Click();
    collectionHintText->SetText(SafeString::Format(collectionHintMessageFormat.Text(), verb));
}

void SnowTreasureHintManager::OnGameStart() {
    auto& setups = gameManager->PlayerSetups();
    auto own = std::find_if(setups.begin(), setups.end(), [](auto& setup) { return setup->Player() && setup->Player()->IsLocal(); });
    if (own == setups.end()) return;
    _localPlayerSetup = *own;
    // It points at the child's own end of the heap.
    if (!collectionHint) return;
    Vec3 place = collectionHint->Object().Position();
    // Only x is taken from the last stop on the child's way; the pointer keeps its other two
    // coordinates from the scene.
    place.x = (*own)->Player()->PositionIncrements().back().x;
    collectionHint->Object().SetPosition(place);
}

void SnowTreasureHintManager::OnGameEnd() {
    HideCollectionHint();
    if (_localPlayerSetup) HideBaseHint();
}

void SnowTreasureHintManager::ShowTip(const char* name, bool shown) {
    auto game = SnowTreasureSingleton::Instance();
    auto& tips = game->MessagesController();
    // The last word is that time is up.
    if (!tips || game->GameFinished()) return;
    // Clearing first keeps one tip on the screen at a time. With shown false it therefore takes
    // away whatever tip is up.
    tips->SetAllInactive();
    tips->SetGameObjectActive(name, shown, 0);
}

bool SnowTreasureHintManager::IsShowing(const Ref<Common::ObjectScaler>& pointer) { return pointer->Object().IsActive(); }
Ref<Common::ObjectScaler> SnowTreasureHintManager::BaseHint() const { return _localPlayerSetup ? _localPlayerSetup->BaseHint() : nullptr; }

// To the heap

void SnowTreasureHintManager::OnPlayerContinued() {
    Review();
    if (!_collectionHintNeeded || !collectionHint || IsShowing(collectionHint)) return;
    _onPlayerContinuedTween.Stop();
    _onPlayerContinuedTween = Animate::Call(*this, CollectionHintDelay, {this, [this] {
        _showingHeap.Stop();
        _showingHeap = StartRoutine(*this, ShowHeapWhenBearSleeps());
    }});
}

Routine SnowTreasureHintManager::ShowHeapWhenBearSleeps() {
    constexpr float looksEvery = 0.25f;
    auto game = SnowTreasureSingleton::Instance();
    while (game->Watcher()->IsLooking()) co_await Seconds(looksEvery);
    // Much may have changed since play began 7 seconds or more ago: the child may have found out
    // by itself, or its time may be up. In the second case the flag stays, and the next turn tries
    // again.
    if (Has(game->LocalPlayer()->Knows(), HintState::HasCollected)) _collectionHintNeeded = false;
    else if (!game->LocalPlayerShouldStop()) ShowCollectionHint();
}

void SnowTreasureHintManager::ShowCollectionHint() {
    _collectionHintNeeded = true;
    collectionHint->Appear();
    ShowTip(collectTip, true);
}

// Also called when nothing shows yet: it stops the delay and the routine, so that the pointer
// cannot come up after the child has fetched something.
void SnowTreasureHintManager::HideCollectionHint() {
    _onPlayerContinuedTween.Stop();
    _showingHeap.Stop();
    _collectionHintNeeded = false;
    if (!collectionHint || !IsShowing(collectionHint)) return;
    collectionHint->Disappear();
    ShowTip(collectTip, false);
}

// And home

void SnowTreasureHintManager::OnCollectibleDrawn(Player& player, bool, int) {
    if (!player.IsLocal()) return;
    if (_collectionHintNeeded) HideCollectionHint();
    auto pointer = BaseHint();
    // At 6 points in the box nothing happens; from 7 on the pointer comes up, unless it is up
    // already.
    if (!_cacheHintNeeded || player.Receptacle()->Store() < CacheHintAmount || !pointer || IsShowing(pointer)) return;
    pointer->Appear();
    ShowTip(cacheTip, true);
}

void SnowTreasureHintManager::OnCache(Player& player, int) {
    if (!player.IsLocal()) return;
    Review();
    if (_cacheHintNeeded && _localPlayerSetup) HideBaseHint();
}

// Callers make sure that _localPlayerSetup is there, since the last line uses it even without a
// pointer.
void SnowTreasureHintManager::HideBaseHint() {
    if (auto pointer = BaseHint(); pointer && IsShowing(pointer)) {
        pointer->Disappear();
        ShowTip(cacheTip, false);
    }
    // Asked anew of the player: a pointer hidden because the child was spotted can come back as
    // long as nothing has been brought home.
    _cacheHintNeeded = !Has(_localPlayerSetup->Player()->Knows(), HintState::HasCached);
}

// Past the bear

void SnowTreasureHintManager::OnPlayersSpotted(const std::vector<Ref<Player>>& players) {
    if (SnowTreasureSingleton::Instance()->Watcher()->LocalPlayerKnowsHowToDodge()) return;
    for (auto& player : players) {
        if (!player->IsLocal()) continue;
        if (auto pointer = BaseHint(); pointer && IsShowing(pointer)) HideBaseHint();
        // The first time only counts; the second shows the tip, which sets the count back to 0.
        if (++_timesSpottedCount == _timesSpottedThreshold) return ShowDontMoveTip();
    }
}

void SnowTreasureHintManager::ShowDontMoveTip() {
    auto& tips = SnowTreasureSingleton::Instance()->MessagesController();
    if (!tips) return;
    constexpr float fright = 1;
    tips->SetAllInactive();
    _timesSpottedCount = 0;
    // An earlier run is stopped, as its last step would take the new tip away too soon. The tip
    // comes up after 1 second and goes after 11.
    _dontMoveMessageTween.Stop();
    _dontMoveMessageTween = Sequence()
                                .Interval(fright)
                                .Call({this, [] { ShowTip(dontMoveTip, true); }})
                                .Interval(DONT_MOVE_MESSAGE_DURATION)
                                .Call({this, [] { ShowTip(dontMoveTip, false); }})
                                .Start(*this);
}

void SnowTreasureHintManager::Review() {
    auto user = User::Current();
    bool knowsAll = !_collectionHintNeeded && !_cacheHintNeeded && SnowTreasureSingleton::Instance()->Watcher()->LocalPlayerKnowsHowToDodge();
    // Once noted, it is not noted again. An empty answer does not stop it, so a user who signed in
    // meanwhile is noted too.
    if (_needsInstructions == false || !user || !knowsAll) return;
    InstructionsLog::UpdateInstructionsLog(NameOfTips(), user->Id);
    _needsInstructions = false;
}

REGISTER_TYPE(SnowTreasureHintManager)

}
