/*
 * Turns the gifts, grouped by sender, into one queue and leads through it a gift at a time.
 * Control runs from ShowGifts over ShowNextGift to ShowGift, whose routine sets up avatar and box;
 * opening the box starts the receipt and the Reveal routine side by side, and the buttons lead
 * back to ShowNextGift until the empty queue ends in Hide. Server answers may come after the gift
 * has changed or the screen has closed, so _show tells them whether their gift is still up, and
 * _receiving puts off the final reload until the last answer is in.
 */
#include "world/gifts/AvatarGiftRevealScreen.h"

#include "avatars/catalogue/AvatarAssetBundleLoader.h"
#include "avatars/editor/AvatarShop.h"
#include "core/language/ScriptLocalization.h"
#include "core/text/SafeString.h"
#include "engine/animation/Reach.h"
#include "engine/log/Log.h"
#include "online/api/WebAPI.h"
#include "online/device/ChromebookDetector.h"
#include "world/gifts/UnopenedGiftsManager.h"

namespace Kelvex::Gifting {

using namespace Avatar3D;
using Category = AvatarItemCategory;
using ::Synchronisation::WebAPI;

namespace {

/// Some presents come from nobody in particular.
std::string Greet(const std::string& sender) { return (sender.empty() ? ScriptLocalization::Common::NullSenderName() : sender) + "!"; }

}

// Flattens the groups but keeps their order: two senders with two gifts and one give three
// entries. With nothing to show, ShowNextGift goes straight to Hide.
void AvatarGiftRevealScreen::ShowGifts(const std::vector<Achievements::UserGifts>& gifts) {
    giftsToShow.clear();
    lastOpenedGift = nullptr;
    lastSenderId.reset();
    for (auto& sender : gifts)
        for (auto& gift : sender.gifts) giftsToShow.push_back({sender.sender_id, sender.sender_name, gift});
    ShowNextGift();
}

// The entry leaves the queue before it is shown, so that GoOnButton sees just the gifts still to
// come.
void AvatarGiftRevealScreen::ShowNextGift() {
    if (giftsToShow.empty()) return Hide();
    auto next = std::move(giftsToShow.front());
    giftsToShow.pop_front();
    ShowGift(next);
}

// Sets the state of the whole button group at once: what is not listed is switched off, and an
// empty list switches off all five.
void AvatarGiftRevealScreen::ShowButtons(std::initializer_list<Ref<SceneObject>> shown) {
    for (auto& button : {openGiftButton, putInWardrobeButton, wearNowButton, okayButton, nextButton})
        button->SetActive(std::ranges::find(shown, button) != shown.end());
}

// Handed out by value, so PutOn can alter it for a preview. An empty model stands in while the
// editor has none.
AvatarModel AvatarGiftRevealScreen::EditorModel() const {
    return avatarEditor->Model() ? *avatarEditor->Model() : AvatarModel();
}

// Looks up the gift now on screen. The result is null without a catalogue, so callers check it.
AssetRef<AvatarItemAsset> AvatarGiftRevealScreen::AssetOfGift() const {
    auto catalogue = AvatarAssetBundleLoader::Instance()->Collection;
    return catalogue ? catalogue->GetItem(currentGiftData.gift.item_code) : nullptr;
}

void AvatarGiftRevealScreen::ShowGift(const GiftData& gift) {
    // From here on, an answer to an earlier gift's receipt no longer matches and leaves the
    // warning text alone.
    ++_show;
    _isClosed = false;
    // The last gift's Reveal may still be waiting for its final step; it must not act on the new
    // gift.
    StopRoutines(*this);
    ShowButtons({});
    updateYourAppText->Object().SetActive(false);
    refundWarningText->SetText("");
    // Kept as a copy, because the caller's entry is gone once ShowNextGift returns, while routines
    // and buttons need it later.
    currentGiftData = gift;
    // Gifts that follow each other from the same sender id get the second wording. The comparison
    // has to come before lastSenderId is overwritten.
    giftDescriptionText->SetText((gift.sender_id == lastSenderId ? preRevealSecondTimeFormat : preRevealFirstTimeFormat).Text());
    lastSenderId = gift.sender_id;
    senderNameText->SetText(Greet(gift.sender_name));
    StartRoutine(*this, ShowAvatarWithBox(EditorModel()));
}

// Sets the stage in two ways. If the reveal objects are already active, a gift came before, and a
// puff with a wait of 0.4 covers the change; otherwise the main camera is switched off and
// remembered for Hide.
Routine AvatarGiftRevealScreen::ShowAvatarWithBox(AvatarModel model) {
    bool isNext = avatarRevealObjects->IsActive();
    if (!isNext)
        if ((_hiddenCamera = Camera::Main())) _hiddenCamera->SetOn(false);
    uiContent->SetActive(true);
    avatarRevealObjects->SetActive(true);
    avatarEditorContent->SetActive(false);
    if (isNext) {
        Poof();
        co_await Seconds(0.4f);
    }
    // Made once and kept for later gifts. If the catalogue was missing, the next gift tries again.
    if (!_avatar) MakeAvatar();
    // Without a catalogue there is nobody before the mirror, and the box can be opened all the same.
    if (_avatar) {
        _avatar->SetTrigger(AvatarAnimatorIDs::Idle);
        _avatar->Object().SetLocalPosition({0, 0, 0});
        _avatar->Object().SetLocalRotation({1, 0, 0, 0});
        // Dresses the avatar from the editor's model again, which drops the preview that PutOn
        // made for the gift before.
        _avatar->ValidateAndFullyLoadAvatarVisuals(model);
        _avatar->SetBool(AvatarAnimatorIDs::Wheelchair, model.HasWheelchair());
    }
    PlaceBox(model.HasWheelchair());
    PromptLater();
    // Comes last, so that the box cannot be opened before it has been placed.
    openGiftButton->SetActive(true);
}

// Leaves _avatar and _hands null when the catalogue or its body is missing, which is why the other
// methods test them before use.
void AvatarGiftRevealScreen::MakeAvatar() {
    auto catalogue = AvatarAssetBundleLoader::Instance()->Collection;
    if (!catalogue || !catalogue->body) return;
    auto& body = Copy(*catalogue->body, avatarParent.Get());
    if (auto animator = body.Find<Animator>()) animator->machine = catalogue->avatarEditorController;
    _avatar = body.Find<AvatarVisualiser>();
    _hands = body.Add<AvatarHandsIK>();
    // Who holds a box keeps it close and stands upright.
    for (auto& limb : body.FindAllBelow<Reach>()) limb->lean = 0;
}

// Sitting and standing avatars have their own parent for the box and their own targets for the
// hands.
void AvatarGiftRevealScreen::PlaceBox(bool sits) {
    auto& parent = sits ? giftBoxWheelchairParent : giftBoxParent;
    // The box is copied once and reused. Its question marks are collected at that time, inactive
    // ones included, so that they can be switched later.
    if (!giftBox) {
        giftBox = Copy(*giftBoxTemplate, parent.Get());
        for (auto& mark : giftBox->FindAllBelow<SpriteRenderer>(Also::Inactive)) questionMarks.push_back(mark->Object());
    }
    giftBox->SetParent(parent.Get(), Keep::LocalPose);
    giftBox->SetLocalPosition({0, 0, 0});
    giftBox->SetLocalRotation({1, 0, 0, 0});
    // ShowUnknown may have lit them for the gift before.
    for (auto& mark : questionMarks) mark->SetActive(false);
    // Set anew for each gift, because Reveal clears the targets when the box vanishes.
    if (_hands) {
        _hands->LeftHandTarget = sits ? leftHandIKTargetWheelchair : leftHandIKTarget;
        _hands->RightHandTarget = sits ? rightHandIKTargetWheelchair : rightHandIKTarget;
    }
    giftBox->SetActive(true);
}

void AvatarGiftRevealScreen::PromptLater() {
    for (auto& prompt : {tapToOpenItText, clickToOpenItText}) prompt->Object().SetActive(false);
    // A timer left from the gift before would bring the prompt up too early.
    clickPromptTimer.Stop();
    clickPromptTimer = Animate::Call(*this, PromptDelay, {this, [this] {
        (::Kelvex::Utils::ChromebookDetector::IsChromebook() ? clickToOpenItText : tapToOpenItText)->Object().SetActive(true);
        shakeTween.Stop();
        if (clickTapToOpenParent) shakeTween = Rattle(*this, clickTapToOpenParent);
    }});
}

void AvatarGiftRevealScreen::OpenGiftButtonHandler() {
    // The button's own state is the guard: it is switched off at once, so a second tap does not
    // ask for the same receipt again.
    if (!openGiftButton->IsActive()) return;
    openGiftButton->SetActive(false);
    for (auto& prompt : {tapToOpenItText, clickToOpenItText}) prompt->Object().SetActive(false);
    clickPromptTimer.Stop();
    shakeTween.Stop();
    // Sent before the reveal starts and not waited for, so the animation does not depend on the
    // server's speed.
    Receive(currentGiftData.gift.id);
    StartRoutine(*this, Reveal());
}

void AvatarGiftRevealScreen::Receive(int id) {
    ++_receiving;
    // The answer carries the number of its show. If the gift was show 3 and the next one is up as
    // show 4, a late refusal still updates the coins but writes no refund warning.
    int show = _show;
    WebAPI::ReceiveSingleGift(
        id, {this, [this, show](const Achievements::ReceiveSingleGiftResponse& answer) {
                 avatarShop->UpdateCoins(answer.coin_balance);
                 if (!answer.accepted && show == _show)
                     refundWarningText->SetText(::Utils::SafeString::Format(refundWarningFormat, answer.coin_value));
                 // The last answer after closing does the reload that Hide left undone.
                 if (--_receiving == 0 && _isClosed) FetchAnew();
             }},
        {this, [this](int code, const std::string& message, const std::string& body) {
             Log::Error("Error receiving single gift: + (" + std::to_string(code) + ", " + message + ", " + body + ")");
             // Counted down before Hide is called, since Hide reloads only if nothing is pending.
             // While the screen is open, a failure closes it, except in testing.
             --_receiving;
             if (_isClosed && _receiving == 0) FetchAnew();
             else if (!_isClosed && !testing) Hide();
         }});
}

// Runs in steps: after 0.1 the lights start, after a further 0.4 under the puff the box gives way
// to the worn item and the buttons appear, and 0.7 later the avatar acts. ShowGift and Hide can
// end it at each wait.
Routine AvatarGiftRevealScreen::Reveal() {
    co_await Seconds(0.1f);
    auto asset = AssetOfGift();
    for (auto& blinker : mirrorLightBlinkers) blinker->StartLightShow();
    if (!asset) {
        ShowUnknown();
        co_return;
    }
    lastOpenedGift = asset;
    // Plural names take no article. With the article "a" the first argument becomes a line break
    // and "a ", without one just the line break.
    auto name = asset->DisplayName(), article = asset->IsPlural() ? "" : GamesFramework::Utils::IndefiniteArticleUtil::GetIndefiniteArticle(name);
    giftDescriptionText->SetText(::Utils::SafeString::Format(postRevealFormat, "\n" + (article.empty() ? "" : article + " "), name));
    senderNameText->SetText(Greet(currentGiftData.sender_name));
    Poof();
    co_await Seconds(0.4f);
    giftBox->SetActive(false);
    // Lets go of the box, which is hidden now.
    if (_hands) _hands->LeftHandTarget = _hands->RightHandTarget = nullptr;
    PutOn(*asset);
    // IsWorn asks the editor's model and not the preview, so its answer holds even though PutOn
    // has just dressed the avatar. For something already worn there is nothing to choose, and a
    // single button goes on.
    if (IsWorn(*asset)) ShowButtons({GoOnButton()});
    else ShowButtons({putInWardrobeButton, wearNowButton});
    // The buttons work already. A tap now leads to ShowGift or Hide, which stop this routine
    // before TryOn.
    co_await Seconds(0.7f);
    TryOn(*asset);
}

/// A newer app would know it. It is the learner's all the same.
void AvatarGiftRevealScreen::ShowUnknown() {
    // Reveal returns right after this, so the box stays in the avatar's hands, now with its
    // question marks.
    for (auto& mark : questionMarks) mark->SetActive(true);
    updateYourAppText->Object().SetActive(true);
    ShowButtons({GoOnButton()});
}

// Replaces the entry for the item's category in a local model and leaves the other categories as
// they were. The editor learns of it only through WearNowButtonHandler.
void AvatarGiftRevealScreen::PutOn(const AvatarItemAsset& asset) {
    auto preview = EditorModel();
    // A model without features needs an empty set before an entry can be written.
    if (!preview.features) preview.features.emplace();
    auto& gift = currentGiftData.gift;
    (*preview.features)[NameOf(asset.category)] = {asset.name, {gift.primary_colour_hex, gift.secondary_colour_hex}};
    if (_avatar) _avatar->ValidateAndFullyLoadAvatarVisuals(preview, &asset);
}

bool AvatarGiftRevealScreen::IsWorn(const AvatarItemAsset& asset) const {
    auto model = EditorModel();
    auto* feature = model.features ? model.features->Find(NameOf(asset.category)) : nullptr;
    if (!feature) return false;
    auto& worn = *feature;
    auto& gift = currentGiftData.gift;
    using Colours = std::vector<std::string>;
    // Worn colours may be listed as a pair or as the first alone: a red and blue gift matches
    // {red, blue} and {red}, but not {blue, red}.
    return worn.code == gift.item_code && (worn.colours == Colours{gift.primary_colour_hex, gift.secondary_colour_hex} ||
                                           worn.colours == Colours{gift.primary_colour_hex});
}

void AvatarGiftRevealScreen::TryOn(const AvatarItemAsset& asset) {
    if (!_avatar) return;
    if (_avatar->HasWheelchair()) {
        // The index goes in before the trigger, so that the animator finds it when the trigger
        // fires.
        _avatar->SetInteger(AvatarAnimatorIDs::PurchaseMadeIndex, 3);
        return _avatar->SetTrigger(AvatarAnimatorIDs::PurchaseMadeTrigger);
    }
    // Bottoms, tops and outfits play index 0, other categories index 2.
    bool isClothing = asset.category == Category::Bottoms || asset.category == Category::Tops || asset.category == Category::Outfits;
    _avatar->SetInteger(AvatarAnimatorIDs::TryItemOnIndex, isClothing ? 0 : 2);
    _avatar->SetTrigger(AvatarAnimatorIDs::TryItemOnTrigger);
}

void AvatarGiftRevealScreen::Poof() {
    if (!avatarRevealParticles) return;
    if (wooshAudioSource) wooshAudioSource->Play();
    auto& puff = Copy(*avatarRevealParticles, avatarParent.Get());
    // A sitting avatar is lower, so its puff is moved down by 0.25 and by -0.1 along z.
    if (_avatar && _avatar->HasWheelchair()) puff.SetLocalPosition(puff.LocalPosition() + Vec3(0, -0.25f, -0.1f));
}

void AvatarGiftRevealScreen::WearNowButtonHandler() {
    if (auto asset = AssetOfGift()) {
        AvatarItemModel model;
        model.category = AvatarHelperMethods::ConvertAvatarItemCategory(asset->category);
        model.code = asset->name;
        model.primary_colour_hex = currentGiftData.gift.primary_colour_hex;
        model.secondary_colour_hex = currentGiftData.gift.secondary_colour_hex;
        avatarEditor->WearItem({model, asset}, true, true);
    }
    // Goes on even if the asset could not be found, so the button does not leave the learner
    // stuck.
    ShowNextGift();
}

void AvatarGiftRevealScreen::Hide() {
    // Keeps late answers from writing a warning on the closed screen.
    ++_show;
    _isClosed = true;
    StopRoutines(*this);
    clickPromptTimer.Stop();
    shakeTween.Stop();
    if (_hiddenCamera) _hiddenCamera->SetOn(true);
    _hiddenCamera = nullptr;
    avatarEditorContent->SetActive(true);
    uiContent->SetActive(false);
    avatarRevealObjects->SetActive(false);
    ShowButtons({});
    unopenedGiftsManager->Hide();
    if (_avatar) _avatar->SetTrigger(AvatarAnimatorIDs::Idle);
    // If two receipts are pending, nothing is loaded here: the first answer brings the count to 1,
    // the second to 0, and that one reloads.
    if (_receiving == 0) FetchAnew();
}

/// Wardrobe and waiting presents, as they are once all receipts are answered.
void AvatarGiftRevealScreen::FetchAnew() {
    unopenedGiftsManager->GetGifts();
    avatarEditor->RefreshItems({this, [this] {
        // Runs after the refresh and opens the category of the last gift that was recognised;
        // there may have been none, hence the test.
        if (avatarEditor && lastOpenedGift) avatarEditor->SetCategory(lastOpenedGift->category);
    }});
}

REGISTER_TYPE(AvatarGiftRevealScreen)

}
