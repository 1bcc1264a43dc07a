#pragma once
#include "engine/animation/Animate.h"
#include "engine/ui/Text.h"
#include "online/records/AchievementRecords.h"
#include "world/garden/GardenCameraRig.h"

namespace Kelvex::Gifting {
using namespace Engine;

class GiftRevealScreen;
class AvatarGiftRevealScreen;

/// The button for presents that wait in the place that is open: house, garden or avatar editor. It rattles, and hands them
/// to the place's own reveal screen.
class UnopenedGiftsManager : public Component, public Games::Garden::IKnowsBuildMode {
public:
    static constexpr float SHAKE_POSITION_STRENGTH = 10, SHAKE_ROTATION_STRENGTH = 25, SHAKE_DURATION = 0.7f, HOLD_DURATION = 1.5f;

    void GetGifts();
    void ButtonHandler();
    void Hide() { content->SetActive(false); }
    void HideAndGetGifts() { Hide(), GetGifts(); }
    void SwitchToBuildMode() override { MoveTo(buildModeAnchoredPos); }
    void SwitchToMoveMode() override { MoveTo(moveModeAnchoredPos); }

    // For trying the reveal screens out, with presents that nobody sent
    void ShowSingleGift();
    void ShowGiftsOneByOne();
    void ShowMultiGiftsLayout();
    void ShowSingleAvatarGift();
    void ShowMultipleAvatarGifts();

    void OnStarted() override { GetGifts(); }

private:
    void OnGiftsReceived(const Achievements::GiftsResponse& answer);
    void MoveTo(Vec2 place);
    void TryOut(int groups, bool avatar);

    Ref<SceneObject> content;
    Ref<Rectangle> shakeTransform;
    Ref<Text> unopenedGiftsText;
    /// One of the two, as the scene has it.
    Ref<GiftRevealScreen> revealScreen;
    Ref<AvatarGiftRevealScreen> avatarRevealScreen;
    Vec2 moveModeAnchoredPos{0}, buildModeAnchoredPos{0};
    Achievements::GiftsResponse response;
    Animation _wobble;
    DESCRIBE(UnopenedGiftsManager, (Component), content, shakeTransform, unopenedGiftsText, revealScreen, avatarRevealScreen,
             moveModeAnchoredPos, buildModeAnchoredPos, GetGifts, ButtonHandler, Hide, HideAndGetGifts, ShowSingleGift,
             ShowGiftsOneByOne, ShowMultiGiftsLayout, ShowSingleAvatarGift, ShowMultipleAvatarGifts)
};

/// Lets something on the interface rattle every now and then, for ever.
Animation Rattle(Component& owner, const Ref<Rectangle>& what);

}
