#pragma once
#include "core/timer/Timer.h"
#include "engine/camera/Camera.h"
#include "engine/ui/Text.h"
#include "games/junkpile/JunkpileItem.h"

namespace Kelvex::Games::Junkpile {

class DraggedItemsController;
class JunkpileGameX;
class JunkpileItemsCounterController;

/// Knows what lies on the pile and what fell off, how high it is, and who comes to life next.
class PileController : public Component {
public:
    /// Where things are drawn: piled, coming to life, on the hook or in the hand.
    static constexpr DrawLayer SORTING_LAYER_JUNK = DrawLayer::Game, SORTING_LAYER_ANIMATIONS = DrawLayer::GameForeground,
                               SORTING_LAYER_DRAGGED_ITEM = DrawLayer::GameUI;

    /// Each with the thing concerned: let go; joined the pile; fell to the ground; came to life.
    Event<JunkpileItem&> ItemReleasedOnPile, ItemCountsInPile, ItemRemoved, ItemAnimating;

    /// In the order of joining.
    const std::vector<Ref<JunkpileItem>>& ItemsInPile() const { return _itemsInPile; }
    float Height() const { return _height; }

    void OnStarted() override;
    void OnFrame() override;

private:
    static constexpr float PLAY_ANIMATION_COOLDOWN = 5, COMPUTE_HEIGHT_COOLDOWN = 0.5f;
    /// When nothing has been faster for so long, all may rest.
    static constexpr float STILL_SPEED = 0.06f, STILL_TIME = 0.5f;
    /// How many things a scene's badge takes.
    static constexpr int ACHIEVEMENT_AMOUNT_JUNKPILE = 18, ACHIEVEMENT_AMOUNT_FOODPILE = 20, ACHIEVEMENT_AMOUNT_BEACHPILE = 18;

    void OnReleased(JunkpileItem& item);
    void OnTouched(JunkpileItem& item, Contact& contact);
    void Join(JunkpileItem& item);
    void Fall(JunkpileItem& item);
    void TellOfTallPile() const;
    void ComputeHeight();
    void PlayAnimation();
    void LetRest();

    Ref<DraggedItemsController> _itemAddedEvents;
    /// The ground beside the base.
    Ref<Collider> _groundCollider;
    Ref<JunkpileItemsCounterController> _itemCounter;
    Ref<JunkpileGameX> _game;
    Ref<Camera> _camera;

    Common::Timer _timer;
    std::vector<Ref<JunkpileItem>> _itemsInPile;
    Ref<JunkpileItem> _lastReleased;
    Ref<JunkpileItemAnimated> _animatingItem;
    float _height = 0;
    /// For how many seconds nothing has moved to speak of.
    float _calmFor = 0;
    DESCRIBE(PileController, (Component), _itemAddedEvents, _groundCollider, _itemCounter, _game, _camera)
};

/// The stock of things for one game.
class JunkpileItemsCounterController : public Component {
public:
    bool NoMoreItems() const { return _noMoreItems; }
    void DecrementItems(int count);
    void RemoveOneItem(JunkpileItem&) { DecrementItems(1); }
    void OnStarted() override;

private:
    void Show();

    int _items = 30;
    Ref<Text> _itemCounter;
    /// As translated when first needed.
    std::string _itemsLeftFormat, _itemLeftFormat;
    int _itemsRemaining = 0;
    bool _noMoreItems = false;
    DESCRIBE(JunkpileItemsCounterController, (Component), _items, _itemCounter)
};

}
