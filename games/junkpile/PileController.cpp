/*
 * Follows each item from the hand to the pile or the ground. A release makes OnReleased listen to
 * the item's contacts; OnTouched then sends it to Join or Fall, which keep _itemsInPile and raise
 * the events that others listen to. The counter lowers its stock on ItemReleasedOnPile, and
 * OnTouched asks it whether the game is over. One timer, ticked in OnFrame, drives the height
 * measurement and the choice of the next item to come to life.
 */
#include "games/junkpile/PileController.h"

#include "core/language/KelvexLocalizationHelpers.h"
#include "core/language/ScriptLocalization.h"
#include "core/messaging/MessageBroker.h"
#include "core/text/SafeString.h"
#include "engine/object/World.h"
#include "engine/random/Random.h"
#include "engine/time/Time.h"
#include "games/junkpile/DraggedItemsController.h"
#include "games/junkpile/JunkpileGameX.h"

namespace Kelvex::Games::Junkpile {

void PileController::OnStarted() {
    _itemAddedEvents->DraggedItemReleased.Add({this, &PileController::OnReleased});
    ComputeHeight();
    _timer.AddEvent(PLAY_ANIMATION_COOLDOWN, {this, &PileController::PlayAnimation});
}

void PileController::OnFrame() {
    _timer.Tick(Time::Step());
    LetRest();
}

/// Things that lean on each other creep, until some day it all comes down by itself.
void PileController::LetRest() {
    // Items that no longer exist count as calm, so they cannot keep the rest of the pile awake.
    bool isCalm = std::all_of(_itemsInPile.begin(), _itemsInPile.end(), [](auto& item) { return !item || glm::length(item->Body->Velocity()) < STILL_SPEED; });
    // One item at STILL_SPEED or faster starts the count again from 0.
    _calmFor = isCalm ? _calmFor + Time::Step() : 0;
    if (_calmFor < STILL_TIME) return;
    _calmFor = 0;
    for (auto& item : _itemsInPile)
        if (item) item->Body->Rest();
}

void PileController::OnReleased(JunkpileItem& item) {
    // Set before the event below: the counter takes the item off the stock there, so NoMoreItems
    // is already up to date when this item first touches something.
    _lastReleased = item;
    item.CollisionEnter2D.Add({this, &PileController::OnTouched});
    ItemReleasedOnPile(item);
}

// The ground takes an item out even if it joined long ago, since it stays subscribed while it lies
// on the pile. Contact with anything else lets it join once; later contacts find it in the list.
void PileController::OnTouched(JunkpileItem& item, Contact& contact) {
    // Asked before Fall, which destroys the item.
    bool isLast = _lastReleased == &item;
    if (contact.other == _groundCollider) Fall(item);
    else if (std::find(_itemsInPile.begin(), _itemsInPile.end(), &item) == _itemsInPile.end()) Join(item);
    if (isLast && _itemCounter->NoMoreItems()) _game->GameOver();
}

void PileController::Join(JunkpileItem& item) {
    // Added before the message and the event, so listeners to ItemCountsInPile find the item
    // already in ItemsInPile.
    _itemsInPile.push_back(item);
    TellOfTallPile();
    ItemCountsInPile(item);
}

void PileController::Fall(JunkpileItem& item) {
    // Also drops entries whose item is gone. An item that never joined is simply not found, but is
    // still reported and destroyed below.
    std::erase_if(_itemsInPile, [&](auto& known) { return !known || known == &item; });
    // Whatever else it touches now does not put it back.
    item.CollisionEnter2D.Remove({this, &PileController::OnTouched});
    // Raised before Destroy, so listeners still get a living item.
    ItemRemoved(item);
    Destroy(item.Object());
}

void PileController::TellOfTallPile() const {
    struct Tall {
        const char *scene, *message;
        int amount;
    };
    static constexpr Tall all[] = {{"junkpile", "TallPileInJunkPile", ACHIEVEMENT_AMOUNT_JUNKPILE},
                                   {"foodpile", "TallPileInJunkFood", ACHIEVEMENT_AMOUNT_FOODPILE},
                                   {"beachpile", "TallPileInBeachPile", ACHIEVEMENT_AMOUNT_BEACHPILE}};
    // Told at each joining from the amount on: in junkpile with the 18th item, again with the
    // 19th, and so on.
    for (auto& tall : all)
        if (World::Now().ActiveScene().Name() == tall.scene && int(_itemsInPile.size()) >= tall.amount)
            Core::Messaging::MessageBroker::Instance().PublishMessage(Core::Messaging::Message(tall.message));
}

// Takes the highest item position, not its upper edge, and never goes below 0. It books its own
// next run, so Height can lag behind the pile by about half a second.
void PileController::ComputeHeight() {
    _height = 0;
    for (auto& item : _itemsInPile)
        if (item) _height = std::max(_height, item->Object().Position().y);
    _timer.AddEvent(COMPUTE_HEIGHT_COOLDOWN, {this, &PileController::ComputeHeight});
}

void PileController::PlayAnimation() {
    // Booked first, because the method returns early when there is no candidate and would
    // otherwise not run again.
    _timer.AddEvent(PLAY_ANIMATION_COOLDOWN, {this, &PileController::PlayAnimation});
    if (_animatingItem) _animatingItem->SetZLayer(SORTING_LAYER_JUNK);
    _animatingItem = nullptr;
    // The lower edge of the view: a camera at 6 with a half height of 4 gives 2, and items
    // positioned below that are passed over.
    float lowest = _camera->Object().Position().y - _camera->HalfHeight();
    std::vector<Ref<JunkpileItemAnimated>> candidates;
    for (auto& item : _itemsInPile)
        if (auto* lively = dynamic_cast<JunkpileItemAnimated*>(item.Get()); lively && lively->Object().Position().y >= lowest)
            candidates.emplace_back(lively);
    if (candidates.empty()) return;
    _animatingItem = candidates[std::size_t(Random::Int(0, int(candidates.size())))];
    _animatingItem->Act();
    _animatingItem->SetZLayer(SORTING_LAYER_ANIMATIONS);
    ItemAnimating(*_animatingItem);
}

void JunkpileItemsCounterController::OnStarted() {
    _itemsRemaining = _items;
    World::Now().Find<PileController>()->ItemReleasedOnPile.Add({this, &JunkpileItemsCounterController::RemoveOneItem});
    Show();
}

// A negative count puts items back. Taking 5 from 2 leaves -3: the text stays as it was, since
// Show is skipped below 0, but the flag is set. Once set, _noMoreItems is not cleared here.
void JunkpileItemsCounterController::DecrementItems(int count) {
    _itemsRemaining -= count;
    if (_itemsRemaining >= 0) Show();
    if (_itemsRemaining <= 0) _noMoreItems = true;
}

void JunkpileItemsCounterController::Show() {
    // Fills the format on first use and keeps it; the English text stands in where the translation
    // is empty.
    auto use = [](std::string& format, const std::string& translated, const char* other) -> const std::string& {
        if (format.empty()) format = translated.empty() ? other : translated;
        return format;
    };
    if (_itemsRemaining == 1) return _itemCounter->SetText(use(_itemLeftFormat, ScriptLocalization::Games::junkpile3D_ItemLeft(), "1 item left"));
    _itemCounter->SetText(Utils::SafeString::Format(use(_itemsLeftFormat, ScriptLocalization::Games::junkpile3D_ItemsLeft_Format(), "{0} {1} left"),
                                                    _itemsRemaining,
                                                    Localization::KelvexLocalizationHelpers::ReturnQuantityMutatedNoun("items", _itemsRemaining)));
}

REGISTER_TYPE(PileController)
REGISTER_TYPE(JunkpileItemsCounterController)

}
