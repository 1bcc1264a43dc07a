/*
 * Shows gifts for house and garden, either one group after the other on a stage or, from a set
 * number of groups on, together in a table. On the stage a gift passes through ShowGift,
 * OnItemClicked and Reveal, and DoneButtonHandler fetches the next; the table asks for its
 * receipts at once. Show alone decides what is visible and keeps track of what it hid. Receipts
 * run beside the animations: _show ties an answer or callback to its gift, and _receiving delays
 * the reload after closing until no request is open.
 */
#include "world/gifts/GiftRevealScreen.h"

#include "core/collections/EnumUtil.h"
#include "core/language/ScriptLocalization.h"
#include "core/text/SafeString.h"
#include "engine/log/Log.h"
#include "online/api/WebAPI.h"
#include "online/config/GlobalConfiguration.h"
#include "online/requests/FindOut.h"
#include "world/garden/GardenCameraRig.h"
#include "world/garden/GardenSingleton.h"
#include "world/garden/SpaceStorageService.h"
#include "world/gifts/UnopenedGiftsManager.h"
#include "world/inventory/InventoryManager.h"
#include "world/items/ThumbnailsRig.h"

namespace Kelvex::Gifting {

using namespace Games::Garden;
using ::Synchronisation::WebAPI;

namespace {

// May be null, so users of the garden test it first.
Ref<GardenSingleton> Garden() { return GardenSingleton::Instance(); }
// Without a garden no item is found, and each code is then treated as a mystery item.
WorldItem Find(const std::string& code) { return Garden() ? Garden()->itemsCollection->GetItem(code) : nullptr; }

// The number is a speed and not a duration, and the turn is added to the angle the object has now.
void Spin(SceneObject& what, float speed) {
    Animate::LocalEuler(what, {0, 360, 0}, speed,
                        {.easing = Easing::Linear, .bySpeed = true, .relative = true, .loops = 0, .loop = Motion::Loop::Onward});
}

/// How a thing for the wall is turned so that its front is seen.
float TurnOf(WallRotation rotation) {
    // Degrees about the vertical axis, as ShowModel uses them: a thing for the left wall gets 90.
    // Forward falls under the default and stays at 0.
    switch (rotation) {
        case WallRotation::back: return 180;
        case WallRotation::left: return 90;
        case WallRotation::right: return -90;
        default: return 0;
    }
}

}

void GiftRevealScreen::ShowGifts(const std::vector<Achievements::UserGifts>& gifts) {
    Senders senders;
    for (auto& sender : gifts) senders.push_back({{sender.sender_id, sender.sender_name}, sender.gifts});
    ShowGifts(senders);
}

// Makes one queue entry per sender and item code, so an entry with three ids is shown once and
// marked "3x".
void GiftRevealScreen::ShowGifts(const Senders& senders) {
    giftsToShow.clear();
    std::deque<GiftData> groups;
    for (auto& [sender, gifts] : senders) {
        auto items = ByItem(gifts);
        // Within a sender, items the app knows come before mystery items; the order is otherwise
        // kept.
        std::ranges::stable_partition(items, [](auto& item) { return bool(Find(item.first)); });
        for (auto& [code, ids] : items) groups.push_back({sender, code, ids});
    }
    // Returns before the camera or any window is touched, so an empty list changes nothing on
    // screen.
    if (groups.empty()) return;
    if (Garden()) Garden()->cameraRig->SwitchToBuildMode({}, true);
    // Counts groups and not single gifts: with a threshold of 5, five gifts of one item from one
    // sender are one group and go to the stage. In the other case the queue stays empty, so the
    // done button closes the table at once.
    if (int(groups.size()) >= GamesFramework::App::GlobalConfiguration::Now().BulkGiftThreshold) return ShowMultiGiftsScreen(senders);
    giftsToShow = std::move(groups);
    ShowNextGiftFromQueue();
}

void GiftRevealScreen::ShowNextGiftFromQueue() {
    if (giftsToShow.empty()) {
        if (!testing) Hide();
        return;
    }
    // Taken out before it is shown, because Reveal reads from the queue whether another gift
    // follows.
    auto next = std::move(giftsToShow.front());
    giftsToShow.pop_front();
    ShowGift(next);
}

/// The stage takes the place of house and garden, which need not be drawn meanwhile.
void GiftRevealScreen::Show(bool stage, bool window, bool table) {
    // The screen counts as closed when none of the three parts is wanted. Going from stage to
    // stage leaves wasClosed false, so the hidden objects are collected just once per showing.
    bool wasClosed = std::exchange(_isClosed, !stage && !window && !table);
    // Remembers only what was active, so that closing does not switch on things that had been off
    // before.
    if (wasClosed)
        for (auto& object : hiddenMeanwhile)
            if (object->IsActive()) object->SetActive(false), _hidden.push_back(object);
    if (_isClosed)
        for (auto& object : std::exchange(_hidden, {})) object->SetActive(true);
    // The camera goes off for the stage alone; the table leaves it on. The test for _hiddenCamera
    // keeps a second call from overwriting the camera already remembered.
    if (stage && !_hiddenCamera && Garden() && (_hiddenCamera = GardenCameraRig::CurrentCamera())) _hiddenCamera->SetOn(false);
    if (!stage && _hiddenCamera) _hiddenCamera->SetOn(true), _hiddenCamera = nullptr;
    content->SetActive(stage);
    uiContent->SetActive(window);
    multiGiftContent->SetActive(table);
}

void GiftRevealScreen::Pop(const Ref<SceneObject>& window) {
    // An earlier animation still running would go on changing the scale set here.
    Animate::StopAllOf(*window);
    window->SetLocalScale(0);
    Animate::Scale(*window, Vec3(1), 0.5f, {.easing = Easing::OutBounce});
    Play(popupSound);
}

void GiftRevealScreen::Play(const AssetRef<AudioClip>& clip) {
    // Sounds are optional: without a source or a clip nothing is played.
    if (audioSource && clip) audioSource->PlayOneShot(clip);
}

void GiftRevealScreen::ShowGift(const GiftData& gift) {
    // Callbacks that belong to the gift before compare their number with this one and then do
    // nothing.
    ++_show;
    Show(true, true, false);
    Pop(singleGiftWindow);
    senderNameText->SetText(Utils::SafeString::Format(senderNameFormat, gift.sender.DisplayName()));
    for (auto& text : {itemNameText, itemAmountText, refundWarningText}) text->SetText("");
    button->SetActive(false);
    if (wallRenderer) wallRenderer->Object().SetActive(false);
    Destroy(spawnedObject);
    spawnedObject = nullptr;

    // Stopped before scale and rotation are reset, otherwise the old spin or shake would write
    // over them.
    Animate::StopAllOf(*giftBox);
    giftBox->SetActive(true);
    giftBox->SetLocalScale(TARGET_SCALE);
    giftBox->SetLocalRotation({1, 0, 0, 0});
    Spin(*giftBox, SLOW_ROTATION_SPEED);
    if (glowBehindGiftBox) {
        Animate::StopAllOf(*glowBehindGiftBox);
        // A reference into the glow itself. The animation runs on after this method returns, so it
        // has to change the glow's own value and not a local one.
        auto& alpha = glowBehindGiftBox->colour.a;
        alpha = 0.5f;
        Animate::Value(*glowBehindGiftBox, [&alpha] { return alpha; }, [&alpha](float value) { alpha = value; }, 1.0f, 1,
                       {.loops = 0, .loop = Motion::Loop::BackAndForth});
    }
    tapToOpenText->Object().SetActive(true);
    // Stays set after the reveal, since DoneButtonHandler and FetchAnew use it to focus the
    // inventory.
    ItemAsset = Find(gift.itemCode);
    lastGiftData = gift;
    // Allows exactly one opening; OnItemClicked takes it back.
    canOpenGift = true;
}

void GiftRevealScreen::OnItemClicked() {
    // Reads and clears the flag in one step, so a double tap neither sends the ids twice nor
    // starts the shake again.
    if (!std::exchange(canOpenGift, false)) return;
    // Sent before the animation, which then runs without waiting for the answer.
    ReceiveGifts(lastGiftData.ids);
    for (auto& prompt : {clickToOpenText, tapToOpenText})
        if (prompt) prompt->Object().SetActive(false);
    Play(giftOpenSound);
    Play(poofSound);
    // Ends the slow spin first, so that the two do not add up.
    Animate::StopAllOf(*giftBox);
    Spin(*giftBox, FAST_ROTATION_SPEED);
    Animate::Shake(*giftBox, Animate::Of::LocalPosition, Vec3(SHAKE_STRENGTH), SHAKE_DURATION, 10, 90);
    Animate::Shake(*giftBox, Animate::Of::LocalEuler, Vec3(SHAKE_ROTATION_STRENGTH), SHAKE_DURATION, 10, 90);
    if (glowBehindGiftBox) {
        Animate::StopAllOf(*glowBehindGiftBox);
        auto& alpha = glowBehindGiftBox->colour.a;
        Animate::Value(*glowBehindGiftBox, [&alpha] { return alpha; }, [&alpha](float value) { alpha = value; }, 0.0f, 0.5f);
    }
    // The box already has this scale, so nothing is seen to change; the animation serves as a
    // timer for the length of the shake. If the gift has changed or the screen has closed by then,
    // the number differs and Reveal is not called.
    Animate::Scale(*giftBox, Vec3(TARGET_SCALE), SHAKE_DURATION, {.onComplete = {this, [this, show = _show] {
        if (show == _show) Reveal();
    }}});
}

// Swaps the box for one of three things: wallpaper on the flat renderer, the item's own model, or
// the mystery model if there is no look to show.
void GiftRevealScreen::Reveal() {
    if (particleEffect) Copy(*particleEffect, particlesParent.Get());
    Animate::StopAllOf(*giftBox);
    giftBox->SetActive(false);
    bool paper = ItemAsset && ItemAsset->IsWallpaper();
    if (wallRenderer) wallRenderer->Object().SetActive(paper);
    if (paper) {
        if (wallRenderer) wallRenderer->OwnMaterial().Set("_MainTex", ItemAsset->wallpaperTexture);
    } else if (ItemAsset && ItemAsset->look) {
        // Things for house walls and pictures stand still, so that their front stays in view; the
        // others turn.
        ShowModel(*ItemAsset->look, ItemAsset->category != Category::house_walls && ItemAsset->category != Category::house_pictures);
    } else if (mysteryItemTemplate) {
        ShowModel(*mysteryItemTemplate, true);
    }
    itemNameText->SetText(ItemAsset ? ItemAsset->DisplayName() : ScriptLocalization::Common::MysteryItem());
    auto amount = lastGiftData.ids.size();
    // One gift shows no amount, three show "3x".
    itemAmountText->SetText(amount >= 2 ? std::to_string(amount) + "x" : "");
    button->SetActive(true);
    okayText->SetActive(giftsToShow.empty());
    nextText->SetActive(!giftsToShow.empty());
}

// Places a copy on the stage in a fixed order: turn, fit, lift. Fit measures bounds along the
// world's axes, so the turn has to be done before it.
void GiftRevealScreen::ShowModel(const SceneObject& look, bool spins) {
    auto& model = Copy(look, giftParent.Get());
    // Kept so that ShowGift can remove the model when the next gift comes.
    spawnedObject = model;
    model.SetName("Present");
    model.SetLocalPosition({0, 0, 0});
    bool atWall = ItemAsset && ItemAsset->wallRotation != WallRotation::forward;
    // Wall things get a set angle and others half a turn on top of their own: an item for the left
    // wall ends at 90, one that stood at 30 ends at 210.
    auto euler = model.LocalEuler();
    // The stage looks at things as a wall would; all others begin with their front too.
    model.SetLocalEuler({euler.x, atWall ? TurnOf(ItemAsset->wallRotation) : euler.y + 180, euler.z});
    float below = Fit(model);
    model.SetLocalPosition({0, below, 0});
    if (spins) model.Add<ThumbnailSpinner>();
    // Rises by 0.1 from the height at which it fits, so the final position must include that
    // height.
    Animate::LocalPosition(model, {0, below + 0.1f, 0}, 0.5f);
}

/// As large as the stage takes it, whatever it is made of. Gives how far it reaches below its origin: pictures do.
float GiftRevealScreen::Fit(SceneObject& model) const {
    // Stays empty when the model has no mesh, which is different from a box of size zero.
    std::optional<Bounds> all;
    for (auto& shape : model.FindAllBelow<MeshRenderer>()) {
        auto box = shape->WorldBounds();
        all = all ? all->With(box) : box;
    }
    float scale = giftParent->WorldScale().y;
    // Without a mesh or a usable stage scale there is nothing to measure by, so the model gets
    // half size and is not lifted.
    if (!all || scale <= 0) return model.SetLocalScale(0.5f), 0;
    // Brings the longest side to MAX_SIZE in stage units. If MAX_SIZE were 1, the stage scale 2
    // and the longest side 4, the part would be 0.5. The lower limit of 0.001 avoids dividing by
    // zero.
    float part = MAX_SIZE * scale / std::max({all->size.x, all->size.y, all->size.z, 0.001f});
    model.SetLocalScale(model.LocalScale() * part);
    // The bounds date from before the scaling, hence the factor part; dividing by scale turns
    // world units into the stage's own. With the numbers above and a bottom 2 below the origin,
    // the result is 2 * 0.5 / 2 = 0.5. A model that lies above its origin gives 0.
    return std::max(0.0f, model.Position().y - (all->centre.y - all->size.y / 2)) * part / scale;
}

// The learning server

void GiftRevealScreen::ReceiveGifts(const std::vector<int>& ids) {
    // Counts requests and not gifts: a call with many ids adds one, and one answer takes it away.
    ++_receiving;
    int show = _show;
    // A single receipt can be answered with a refund, which is passed on to Received; the answer
    // for several is passed on without one.
    if (ids.size() == 1)
        WebAPI::ReceiveSingleGift(
            ids[0], {this, [this, show](const Achievements::ReceiveSingleGiftResponse& answer) {
                         shopController->SetCoins(answer.coin_balance);
                         Received(show, answer.accepted ? std::nullopt : std::optional(answer.coin_value));
                     }},
            {this, [this, ids](int code, const std::string& message, const std::string& body) {
                 ReceivingFailed(ids, code, message, body);
             }});
    else
        WebAPI::ReceiveMultipleGifts(
            ids, {this, [this, show](const Achievements::ReceiveMultipleGiftsResponse& answer) {
                      shopController->SetCoins(answer.coin_balance);
                      Received(show, {});
                  }},
            {this, [this, ids](int code, const std::string& message, const std::string& body) {
                 ReceivingFailed(ids, code, message, body);
             }});
}

void GiftRevealScreen::Received(int show, std::optional<int> refund) {
    // Another gift may be on the screen by now.
    if (refund && show == _show) refundWarningText->SetText(Utils::SafeString::Format(refundWarningFormatLocalized, *refund));
    // While the screen is open, Hide still lies ahead and does the reload itself.
    if (--_receiving == 0 && _isClosed) FetchAnew();
}

// A refusal is final. After any other failure the server may have taken the gifts all the same, so
// the list of waiting gifts is asked before anything is decided.
void GiftRevealScreen::ReceivingFailed(const std::vector<int>& ids, int code, const std::string& message, const std::string& body) {
    Log::Error(std::string("Error receiving ") + (ids.size() == 1 ? "single gift" : "multiple gifts") + ": + (" + std::to_string(code) +
               ", " + message + ", " + body + ")");
    if (Networking::IsRefusal(code)) return NotReceived();
    // They are received when they wait no more.
    auto look = [ids](Networking::OnMade tell) {
        // Calls tell with true if none of the ids is waiting any more, with false if at least one
        // is, and with nothing if this request fails too. For ids 4 and 7, a list that still has 7
        // gives false.
        WebAPI::GetGifts(SpaceStorageService::SpaceToLoad(),
                         [=](const Achievements::GiftsResponse& waiting) {
                             auto isOurs = [&](auto& gift) { return std::ranges::count(ids, gift.id) > 0; };
                             tell(std::ranges::none_of(waiting.user_gifts,
                                                       [&](auto& sender) { return std::ranges::any_of(sender.gifts, isOurs); }));
                         },
                         [=](int, const std::string&) { tell({}); });
    };
    Networking::FindOut(*this, code, look, {this, [this](std::optional<bool> made) {
        // An answer that stayed unknown is treated like a failure.
        if (made != true) return NotReceived();
        shopController->RefreshCoins();
        // There is no refund to show, so the current number serves as well as the old one.
        Received(_show, {});
    }});
}

void GiftRevealScreen::NotReceived() {
    // Has to come before Hide, which reloads only when the count is zero. In testing the open
    // screen stays as it is.
    --_receiving;
    if (!_isClosed && !testing) Hide();
    else if (_isClosed && _receiving == 0) FetchAnew();
}

void GiftRevealScreen::DoneButtonHandler() {
    if (!giftsToShow.empty()) return ShowNextGiftFromQueue();
    // Hide leaves ItemAsset untouched, so the inventory can be turned to the last item right away;
    // FetchAnew does so again once the new items have arrived.
    Hide();
    if (ItemAsset && Garden()) Garden()->inventoryManager->FocusOnItem(ItemAsset);
}

void GiftRevealScreen::Hide() {
    // Nothing of the show acts any more.
    ++_show;
    canOpenGift = false;
    // Gifts still in the queue have not been received yet, so dropping them here loses none.
    giftsToShow.clear();
    Animate::StopAllOf(*giftBox);
    Show(false, false, false);
    unopenedGiftsManager->Hide();
    // With a receipt pending, its answer finds _isClosed set by Show and does the reload instead.
    if (_receiving == 0) FetchAnew();
}

/// What was unwrapped is among the learner's things; read before all receipts are answered, some would be missing. What still
/// waits is offered again.
void GiftRevealScreen::FetchAnew() {
    // Called from Hide or from the last answer after it, whichever comes later.
    unopenedGiftsManager->GetGifts();
    if (Garden())
        Garden()->inventoryManager->GetItemsFromWeb({this, [this](auto&) {
            // The garden is tested again, as it may be gone by the time the items arrive.
            if (ItemAsset && Garden()) Garden()->inventoryManager->FocusOnItem(ItemAsset);
        }});
    shopController->RefreshCoins();
}

// Many at once

void GiftRevealScreen::ShowMultiGiftsScreen(const Senders& senders) {
    // Receives all gifts in one request without any unwrapping, then fills the table before it is
    // shown. ShowGifts has already returned if there was nothing in the list.
    ++_show;
    std::vector<int> ids;
    for (auto& [sender, gifts] : senders)
        for (auto& gift : gifts) ids.push_back(gift.id);
    ReceiveGifts(ids);
    for (int i = 0; i < entriesParent->ChildCount(); ++i) Destroy(entriesParent->Child(i));
    // Both ways fill the same parent and set the total.
    multiGiftType == MultiGiftDisplayType::List ? ShowMultiGiftsScreenAsList(senders) : ShowMultiGiftsScreenAsGrid(senders);
    Show(false, false, true);
    Pop(multiGiftWindow);
}

void GiftRevealScreen::ShowMultiGiftsScreenAsList(const Senders& senders) {
    int total = 0;
    auto space = SpaceStorageService::SpaceToLoad();
    for (auto& [sender, gifts] : senders) {
        auto rows = ByItem(gifts);
        // What belongs to the other place is not told here.
        std::erase_if(rows, [&](auto& row) {
            // A row stays if its category name contains the name of the space: with "house",
            // house_walls would stay. Unknown items have no category to test and stay too. This
            // affects the display alone, as the receipt covers the removed ones as well.
            auto asset = Find(row.first);
            return asset && GamesFramework::Utils::EnumUtil::NameOf(asset->category).find(space) == std::string::npos;
        });
        // A sender whose rows were all removed gets no heading.
        if (rows.empty()) continue;
        Copy(senderNameTemplate, entriesParent.Get())
            .SetText(Utils::SafeString::Format(Language::Now().Text("Gifting/From_Format"), sender.DisplayName()));
        for (auto& [code, ids] : rows) {
            // After the loops this is the last row's item, which is what the inventory focuses on
            // when the table closes.
            ItemAsset = Find(code);
            // Adds the gifts behind the row, so a row with three ids counts 3; removed rows are
            // not in the total.
            total += int(ids.size());
            Copy(entryTemplate, entriesParent.Get())
                .SetUp(ItemAsset ? ItemAsset->DisplayName() : ScriptLocalization::Common::MysteryItem(),
                       ItemAsset ? ItemAsset->icon : mysteryItemSprite, int(ids.size()));
        }
    }
    SetTotalGiftsAmountText(total);
}

void GiftRevealScreen::ShowMultiGiftsScreenAsGrid(const Senders& senders) {
    // A copy, because both gifts and senders are put into a new order.
    auto ordered = senders;
    // Known items come first for each sender; after that, senders with an id come before those
    // without. Both steps are stable, so the order is otherwise kept.
    for (auto& [sender, gifts] : ordered)
        std::ranges::stable_partition(gifts, [](auto& gift) { return bool(Find(gift.item_code)); });
    std::ranges::stable_partition(ordered, [](auto& entry) { return entry.first.id.has_value(); });
    int total = 0;
    // Counts the cards made, so senders without gifts use up no colour. It is raised before use:
    // with five colours the indices run 1, 2, 3, 0, 1. At least two colours are needed, since the
    // divisor is one less than their number.
    std::size_t card = 0;
    for (auto& [sender, gifts] : ordered) {
        if (gifts.empty()) continue;
        total += int(gifts.size());
        // The last colour is left out.
        auto colour = senderNameBackgroundColours[++card % (senderNameBackgroundColours.size() - 1)];
        Copy(giftsFromSenderTemplate, entriesParent.Get()).SetUp(sender, colour, gifts, Avatar3D::AvatarThumbnailsRig::OfScene());
    }
    SetTotalGiftsAmountText(total);
}

void GiftRevealScreen::SetTotalGiftsAmountText(int total) {
    auto noun = Localization::KelvexLocalizationHelpers::ReturnQuantityMutatedNoun("gifts", total);
    // Falls back to the plain word if the language helper gives no noun for this number.
    totalGiftsAmountText->SetText(Utils::SafeString::Format(totalGiftsFormatLocalized, total, noun.empty() ? "gifts" : noun));
}

REGISTER_TYPE(GiftRevealScreen)

}
