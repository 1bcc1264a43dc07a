#pragma once
#include "engine/animation/Animate.h"
#include "engine/routines/Routine.h"
#include "engine/ui/Text.h"
#include "framework/kit/objects/Objects.h"

namespace Kelvex::Games::SnowTreasure {
using namespace Engine;

class Player;
class PlayerSetup;
class SnowTreasureManager;

/// Shows a child its first steps: fetch treasure, bring it home, stand still before the bear. Who has done all three is
/// left in peace from the next match on.
class SnowTreasureHintManager : public Component {
public:
    /// None while nobody is signed in.
    std::optional<bool> NeedsInstructions();

    void OnStarted() override;

private:
    /// Points in the box at which the way home is shown.
    static constexpr int CacheHintAmount = 7;
    /// Seconds of play before the heap is shown.
    static constexpr float CollectionHintDelay = 7;
    static constexpr float DONT_MOVE_MESSAGE_DURATION = 10;

    void OnPlayerContinued();
    void OnCollectibleDrawn(Player& player, bool special, int value);
    void OnGameStart();
    void OnGameEnd();
    void OnCache(Player& player, int amount);
    void OnPlayersSpotted(const std::vector<Ref<Player>>& players);

    Routine ShowHeapWhenBearSleeps();
    void ShowCollectionHint();
    void HideCollectionHint();
    void HideBaseHint();
    void ShowDontMoveTip();
    /// Whether all is learned; it is remembered then.
    void Review();
    static void ShowTip(const char* name, bool shown);
    static bool IsShowing(const Ref<Common::ObjectScaler>& pointer);
    Ref<Common::ObjectScaler> BaseHint() const;

    Ref<SnowTreasureManager> gameManager;
    Ref<Common::ObjectScaler> collectionHint;
    Ref<Text> collectionHintText;
    /// {0} is what one does there: tap or click.
    LocalisedText collectionHintMessageFormat;

    bool _cacheHintNeeded = true, _collectionHintNeeded = true;
    Ref<PlayerSetup> _localPlayerSetup;
    int _timesSpottedThreshold = 2, _timesSpottedCount = 0;
    Animation _onPlayerContinuedTween, _dontMoveMessageTween;
    RunningRoutine _showingHeap;
    std::optional<bool> _needsInstructions;
    DESCRIBE(SnowTreasureHintManager, (Component), gameManager, collectionHint, collectionHintText, collectionHintMessageFormat)
};

}
