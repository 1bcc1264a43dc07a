/*
 * Presents a newly earned reward and offers to try it out. `ShowForReward` resets the display and
 * branches by item type; the branches for clothes and world items show a spinner, wait a limited
 * time for their catalogue and fall back to a mystery item if the code is not found. Clothes take
 * a longer path: the learner's avatar is requested, dressed in the item and then animated. The
 * reward kept in `rewardItem` also feeds the colours and the metrics, so it is set before a branch
 * starts.
 */
#include "hub/messages/rewards/LearnerRewardEarnedMessageDisplay.h"

#include "avatars/catalogue/AvatarAssetBundleLoader.h"
#include "core/collections/EnumUtil.h"
#include "core/language/ItemAssetExtensions.h"
#include "core/text/SafeString.h"
#include "engine/maths/Colours.h"
#include "engine/object/World.h"
#include "hub/messages/MessagesController.h"
#include "hub/messages/rewards/Clothes.h"
#include "hub/messages/rewards/LearnerItemsCollectionLoader.h"
#include "hub/shell/OpenResponseChecker.h"
#include "online/api/WebAPI.h"
#include "online/metrics/Metrics.h"
#include "online/records/AvatarDefaultModels.h"
#include "online/user/User.h"

namespace Kelvex::Vovez::Messages {

using namespace Avatar3D;
using ::Common::User;
using ::Core::ItemAssets::ItemAssetExtensions;
using ::Synchronisation::ItemType;
using ::Synchronisation::WebAPI;
using Core::RewardArea;

namespace {

/// Clothes as the texts need to know them.
struct NamedClothing : ::Core::ItemAssets::IItemAsset {
    // A reference, so the item must outlive this wrapper; it is meant for use within a single
    // call.
    const AvatarItemAsset& item;
    explicit NamedClothing(const AvatarItemAsset& i) : item(i) {}
    std::string Name() const override { return item.name; }
    std::string SpreadsheetTab() const override { return "AvatarItems"; }
    std::string DisplayName() const override { return item.DisplayName(); }
    bool IsPlural() const override { return item.IsPlural(); }
};

/// The model with a reward put on, in the reward's colours or else the item's own.
AvatarModel Wearing(AvatarModel model, const AvatarItemAsset& item, const ::Synchronisation::Reward& reward) {
    // An avatar may come without features, and the item needs a place to go.
    if (!model.features) model.features.emplace();
    std::vector<std::string> colours;
    for (auto* hex : {&reward.primary_colour_hex, &reward.secondary_colour_hex})
        if (!hex->empty()) colours.push_back(*hex);
    // The item's own colours step in only if the reward names none. A reward with just a secondary
    // colour yields a list of that one colour.
    if (colours.empty())
        for (auto& colour : item.defaultColours) colours.push_back(ToHex(colour));
    (*model.features)[NameOf(item.category)] = {item.name, colours};
    // What the model wore in the item's category has been replaced, and the rest is kept. The
    // model came by value, so the caller's is untouched.
    return model;
}

}

void LearnerRewardEarnedMessageDisplay::OnCreated() {
    auto& world = World::Now();
    // Inactive objects are searched too, because `OnDisabled` switches the animation and the
    // spawner off.
    if (!learnerRewardAnimation) learnerRewardAnimation = world.Find<VovezRewardAnimation>(Also::Inactive);
    if (!learnerRewardSpawner) learnerRewardSpawner = world.Find<LearnerRewardSpawner>(Also::Inactive);
    // Has to come after the spawner has been found, as it is the spawner that knows the parent.
    if (!avatarParent) avatarParent = learnerRewardSpawner->AvatarParent();
    if (!vovez3DContentManager) vovez3DContentManager = world.Find<Vovez3DContentManager>(Also::Inactive);
    continueButton->onClick.Add({this, [this] { RecordMetric("dismiss"); }});
    if (auto button = tryItOutButton->Object().Find<Button>()) button->onClick.Add({this, [this] { RecordMetric("try"); }});
}

// Undoes what showing a reward switched on and puts the shared camera back to its default
// position.
void LearnerRewardEarnedMessageDisplay::OnDisabled() {
    learnerRewardAnimation->Object().SetActive(false);
    learnerRewardSpawner->Object().SetActive(false);
    vovez3DContentManager->SetCameraPositionAndRotation(Vovez3DCameraPosition::DefaultCameraPos);
}

void LearnerRewardEarnedMessageDisplay::ShowForReward(const std::optional<::Synchronisation::RewardResponse>& response) {
    // `Append` adds to whatever the label holds, so without this reset a second reward's text
    // would follow the first's.
    label->SetText(defaultLabel.Text());
    avatarParent->SetActive(false);
    // Nothing to show, so the queue moves on instead of stopping at an empty display.
    if (!response) return Object().FindInParents<MessagesController>(Also::Inactive)->ShowNextMessage();
    // Stays hidden unless `OfferToTry` brings it back, which a mystery item never does.
    tryItOutButton->Object().SetActive(false);
    rewardItem = response->reward_item;
    if (rewardItem->item_type == ItemType::AvatarItem) {
        StartRoutine(*this, ShowAvatarItem(rewardItem->item_code));
    } else if (rewardItem->item_type == ItemType::WorldItem) {
        StartRoutine(*this, ShowWorldItem(rewardItem->item_code));
    } else {
        // Other item types need no catalogue, so they are shown without a wait and spawned without
        // a code.
        ShowContent(true);
        learnerRewardAnimation->Play();
        learnerRewardSpawner->SpawnReward("", true);
    }
}

void LearnerRewardEarnedMessageDisplay::ShowContent(bool ready) {
    content->SetActive(ready);
    loadingSpinner->SetActive(!ready);
    // The spawner and the camera wait for the content; during loading only the spinner is switched
    // on.
    if (!ready) return;
    learnerRewardSpawner->Object().SetActive(true);
    vovez3DContentManager->SetCameraPositionAndRotation(Vovez3DCameraPosition::ShowingRewardInitiallyCameraPos);
}

void LearnerRewardEarnedMessageDisplay::Append(const LocalisedText& suffix, const std::string& itemName) {
    label->SetText(label->GetText() + ::Utils::SafeString::Format(suffix, itemName));
}

void LearnerRewardEarnedMessageDisplay::OfferToTry(RewardArea area, const std::string& code) {
    tryItOutButton->SetRewardArea(area);
    tryItOutButton->LearnerRewardCode = code;
    auto checker = OpenResponseChecker::Instance();
    // Areas count as open unless an answer is there that says otherwise. The result is kept
    // because the metrics report it as well.
    _rewardAreasOpen = !checker || !checker->OpenResponse || checker->OpenResponse->open;
    tryItOutButton->Object().SetActive(_rewardAreasOpen);
}

void LearnerRewardEarnedMessageDisplay::ShowMysteryItem(const std::string& code) {
    Append(LearnerRewardEarned_MysteryItemSuffix, "");
    ShowContent(true);
    learnerRewardAnimation->Play();
    learnerRewardSpawner->SpawnReward(code, true);
}

// Waits for the collection, then names the item, offers the matching area and spawns it. The code
// is taken by value since the routine outlives the call that started it.
Routine LearnerRewardEarnedMessageDisplay::ShowWorldItem(std::string code) {
    ShowContent(false);
    co_await LearnerItemsCollectionLoader::WaitForCollection();
    auto& things = LearnerItemsCollectionLoader::Collection();
    auto item = things ? things->GetItem(code) : nullptr;
    if (!item) {
        ShowMysteryItem(code);
        co_return;
    }
    ShowContent(true);
    // A category whose name contains "garden" belongs to the garden; whatever else there is goes
    // to the house.
    bool isForGarden = GamesFramework::Utils::EnumUtil::NameOf(item->category).find("garden") != std::string::npos;
    Append(isForGarden ? LearnerRewardEarned_GardenItemSuffix : LearnerRewardEarned_HouseItemSuffix,
           ItemAssetExtensions::DisplayNameWithIndefiniteArticle(*item));
    OfferToTry(isForGarden ? RewardArea::Garden : RewardArea::House, code);
    learnerRewardAnimation->Play();
    learnerRewardSpawner->SpawnReward(code, true);
}

Routine LearnerRewardEarnedMessageDisplay::ShowAvatarItem(std::string code) {
    ShowContent(false);
    co_await WaitForClothes();
    auto item = FindClothing(code);
    if (!item) {
        ShowMysteryItem(code);
        co_return;
    }
    ShowContent(true);
    // Held back until the avatar is ready; `PerformReveal` plays it.
    learnerRewardAnimation->Stop();
    Append(LearnerRewardEarned_AvatarItemSuffix, ItemAssetExtensions::DisplayNameWithIndefiniteArticle(NamedClothing(*item)));
    OfferToTry(RewardArea::Avatar, code);
    // Success and failure both end in `Reveal`, so a failed request still shows the item, on a
    // preset avatar. The item is captured to keep it at hand until the answer comes.
    WebAPI::Get3DAvatar({this, [this, item](const AvatarModelAndVersion& answer) { Reveal(answer.avatar_data, item); }},
                        {this, [this, item](int, const std::string&, const std::string&) { Reveal({}, item); }});
}

void LearnerRewardEarnedMessageDisplay::Reveal(const std::optional<AvatarModel>& received, const AssetRef<AvatarItemAsset>& item) {
    // Closed before the avatar came: the reward is earned all the same.
    if (!Object().IsActiveInScene()) return VovezRewardAnimation::Announce();
    auto user = User::Current();
    // An avatar without any features counts as not made yet and is replaced by a preset, chosen
    // with the user's id or 0 without a user.
    bool isMade = received && received->features && !received->features->empty();
    auto model = isMade ? received : AvatarDefaultModels::ReturnRandomAvatarModelPreset(user ? user->Id : 0);
    StartRoutine(*this, PerformReveal(Wearing(model.value_or(AvatarModel()), *item, *rewardItem), item));
}

Routine LearnerRewardEarnedMessageDisplay::PerformReveal(AvatarModel model, AssetRef<AvatarItemAsset> item) {
    // The parent is switched on before the body is made below it and its animations are triggered.
    avatarParent->SetActive(true);
    learnerRewardAnimation->Play();
    learnerRewardSpawner->PerformAvatarParentJump(model.HasWheelchair());
    auto avatar = Visualiser();
    // Without a body there is no avatar to dress, but the reward animation is already playing.
    if (!avatar) co_return;
    avatar->ValidateAndFullyLoadAvatarVisuals(model, item.get());
    avatar->SetBool("Wheelchair", model.HasWheelchair());
    constexpr float untilJump = 1.3f, untilTryOn = 2;
    co_await Seconds(untilJump);
    avatar->SetTrigger("Jump");
    // Counted from the jump, so the last gesture comes about 3.3 seconds after the avatar was
    // given its visuals.
    co_await Seconds(untilTryOn);
    // The two cases use different animator parameters: a wheelchair user gets the purchase
    // gesture, others the one for trying on, with index 2 for headwear and 0 for the rest.
    if (avatar->HasWheelchair()) {
        avatar->SetInteger(AvatarAnimatorIDs::PurchaseMadeIndex, 3);
        avatar->SetTrigger(AvatarAnimatorIDs::PurchaseMadeTrigger);
    } else {
        avatar->SetInteger(AvatarAnimatorIDs::TryItemOnIndex, item->category == AvatarItemCategory::Headwear ? 2 : 0);
        avatar->SetTrigger(AvatarAnimatorIDs::TryItemOnTrigger);
    }
}

Ref<AvatarVisualiser> LearnerRewardEarnedMessageDisplay::Visualiser() {
    auto catalogue = AvatarAssetBundleLoader::Instance()->Collection;
    // The body is made once and used again for later rewards. Without a catalogue or a body in it
    // the result is null, and a later call tries again.
    if (_visualiser || !catalogue || !catalogue->body) return _visualiser;
    auto& body = Copy(*catalogue->body, avatarParent.Get());
    // Set on the copy, so the catalogue's own body keeps its animator as it was.
    if (auto animator = body.Find<Animator>()) animator->machine = catalogue->avatarEditorController;
    return _visualiser = body.Find<AvatarVisualiser>();
}

void LearnerRewardEarnedMessageDisplay::RecordMetric(const char* event) const {
    // The buttons are wired up in `OnCreated`, before there is a reward to report.
    if (!rewardItem) return;
    auto payload = std::make_shared<WeeklyRewardInteractionMetricsPayload>();
    payload->user_type = ::Common::Metrics::UserKind();
    payload->reward_areas_open = _rewardAreasOpen;
    payload->week_number = rewardItem->week_number;
    // Anything that is not an avatar item is reported as "world-item".
    payload->reward_type = rewardItem->item_type == ItemType::AvatarItem ? "avatar-item" : "world-item";
    payload->item_code = rewardItem->item_code;
    ::Common::Metrics::RecordEventAWS({{METRICS_EVENT_CATEGORY, 1, event, payload}}, false);
}

REGISTER_TYPE(WeeklyRewardInteractionMetricsPayload)
REGISTER_TYPE(LearnerRewardEarnedMessageDisplay)

}
