/*
 * Asks the server for the gifts that wait in the open place and shows their number on a rattling
 * button. The answer is kept, and a press hands it to whichever reveal screen the scene has. The
 * try-out methods build an answer of their own and send it down the same path.
 */
#include "world/gifts/UnopenedGiftsManager.h"

#include "avatars/gifts/GiftingManager.h"
#include "engine/log/Log.h"
#include "engine/object/World.h"
#include "online/api/WebAPI.h"
#include "world/garden/SpaceStorageService.h"
#include "world/gifts/AvatarGiftRevealScreen.h"
#include "world/gifts/GiftRevealScreen.h"

namespace Kelvex::Gifting {

using Games::Garden::SpaceStorageService;
using ::Synchronisation::WebAPI;

// One round is 0.7 seconds of shaking in position and angle together, then 1.5 seconds of rest.
Animation Rattle(Component& owner, const Ref<Rectangle>& what) {
    using M = UnopenedGiftsManager;
    auto* object = &what->Object();
    // A rattle that was stopped halfway may have left it aslant, and the new one should start
    // upright.
    object->SetLocalRotation({1, 0, 0, 0});
    auto shake = [=](Animate::Of way, Vec3 strength) {
        return [=] { return Animate::Shake(*object, way, strength, M::SHAKE_DURATION, 10, 90); };
    };
    return Sequence()
        .Append(shake(Animate::Of::LocalPosition, {M::SHAKE_POSITION_STRENGTH, M::SHAKE_POSITION_STRENGTH, 0}))
        .Join(shake(Animate::Of::LocalEuler, {0, 0, M::SHAKE_ROTATION_STRENGTH}))
        .Interval(M::HOLD_DURATION)
        .Start(owner, {.loops = 0});
}

void UnopenedGiftsManager::GetGifts() {
    // Whoever is here to choose a present for somebody else does not see the button.
    if (GiftingManager::HasGiftingContext()) return Hide();
    // The avatar editor goes first; the space to load counts only in other scenes, and all but the
    // house is taken for the garden.
    bool avatar = World::Now().ActiveScene().Name() == "AvatarEditor", house = SpaceStorageService::SpaceToLoad() == "house";
    WebAPI::GetGifts(avatar ? "avatar" : house ? "house" : "garden", {this, &UnopenedGiftsManager::OnGiftsReceived},
                     {this, [this](int, const std::string&) { Hide(); }});
}

void UnopenedGiftsManager::OnGiftsReceived(const Achievements::GiftsResponse& answer) {
    response = answer;
    std::size_t count = 0;
    // Counts gifts, not senders: two senders with 3 and 1 make 4. With none the button is hidden.
    for (auto& sender : response.user_gifts) count += sender.gifts.size();
    unopenedGiftsText->SetText(std::to_string(count));
    content->SetActive(count > 0);
    // The old rattle has to end first, or both would move the same rectangle.
    _wobble.Stop();
    shakeTransform->SetSizeDelta({0, 0});
    _wobble = Rattle(*this, shakeTransform);
}

void UnopenedGiftsManager::ButtonHandler() {
    Hide();
    if (revealScreen) revealScreen->ShowGifts(response.user_gifts);
    else if (avatarRevealScreen) avatarRevealScreen->ShowGifts(response.user_gifts);
}

void UnopenedGiftsManager::MoveTo(Vec2 place) {
    if (auto* box = Rectangle::Of(Object())) box->SetAnchoredPosition(place);
}

// Trying out

void UnopenedGiftsManager::TryOut(int groups, bool avatar) {
    // Without the reveal screen for this kind there is only a warning, and nothing is changed.
    if (avatar ? !avatarRevealScreen : !revealScreen)
        return Log::Warning(avatar ? "You are trying to test avatar gifts in the garden scene"
                                   : "You are trying to test house/garden gifts in the AvatarEditor scene");
    if (avatar) avatarRevealScreen->testing = true;
    else revealScreen->testing = true;
    bool house = SpaceStorageService::SpaceToLoad() == "house";
    static const std::vector<std::string> ofGarden = {"Pumpkin", "Garden Gnome", "Nobody Knows", "Fence", "Swing", "Daisy"},
                                          ofHouse = {"Teddy Bear", "Striped Wallpaper", "Nobody Knows", "Cat Picture", "Robot", "Mug"},
                                          ofAvatar = {"Cap", "Hoodie", "Nobody Knows"};
    auto& codes = avatar ? ofAvatar : house ? ofHouse : ofGarden;
    Achievements::GiftsResponse prepared;
    for (int i = 0; i < groups; ++i) {
        // Two things from each; the last sender is nobody.
        if (i % 2 == 0) {
            // With 4 groups the sender at 0 has id 102 and the one at 2 is nobody. A single group
            // keeps its sender, since the first is never nobody.
            bool nobody = i > 0 && i + 2 >= groups;
            prepared.user_gifts.push_back({nobody ? std::optional<int>() : 102 + i / 2, "Friend " + std::to_string(i / 2 + 1), {}});
        }
        auto& code = codes[std::size_t(i) % codes.size()];
        // The second thing comes three times, except for avatars, to show an amount; 4 groups thus
        // make 6 gifts. Copies share one negative id.
        for (int copies = i == 1 && !avatar ? 3 : 1; copies > 0; --copies)
            prepared.user_gifts.back().gifts.push_back({-1 - i, code, "F6455D", "FDFBFF"});
    }
    OnGiftsReceived(prepared);
    ButtonHandler();
}

void UnopenedGiftsManager::ShowSingleGift() { TryOut(1, false); }
void UnopenedGiftsManager::ShowGiftsOneByOne() { TryOut(4, false); }
void UnopenedGiftsManager::ShowMultiGiftsLayout() { TryOut(6, false); }
void UnopenedGiftsManager::ShowSingleAvatarGift() { TryOut(1, true); }
void UnopenedGiftsManager::ShowMultipleAvatarGifts() { TryOut(3, true); }

REGISTER_TYPE(UnopenedGiftsManager)

}
