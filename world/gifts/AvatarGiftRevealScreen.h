/*
 * Declares the screen's handlers, the steps of a reveal and the state that outlives each step.
 * References to scene objects and text formats are described to the engine, while the queue, the
 * current gift and the counters are kept by the screen itself. The two routines and the server
 * answers share this state across waits, so a change to one member has to be weighed against each
 * point where they resume.
 */
#pragma once
#include <deque>

#include "avatars/editor/AvatarEditor.h"
#include "avatars/look/AvatarLimbs.h"
#include "engine/sound/AudioSource.h"
#include "engine/ui/Text.h"
#include "online/records/AchievementRecords.h"
#include "world/gifts/MirrorLightBlinker.h"

namespace Kelvex::Avatar3D { class AvatarShop; }

namespace Kelvex::Gifting {

class UnopenedGiftsManager;

/// Unwraps clothes before a mirror, one after the other: the learner's own avatar holds the box, then wears what was in
/// it, and keeps it on or puts it into the wardrobe.
class AvatarGiftRevealScreen : public Component {
public:
    // Counted anew for each gift by PromptLater; opening the box earlier cancels it.
    static constexpr float PromptDelay = 5;

    void ShowGifts(const std::vector<Achievements::UserGifts>& gifts);
    void OpenGiftButtonHandler();
    // There is nothing to store here: the receipt was requested when the box was opened, so going
    // on is enough.
    void PutInWardrobeButtonHandler() { ShowNextGift(); }
    void WearNowButtonHandler();
    void Hide();
    // The timer's callback uses this screen's texts and must not run after it is gone.
    void OnDestroyed() override { clickPromptTimer.Stop(); }

    /// With presents that nobody sent: it stays open whatever the server says.
    bool testing = false;

private:
    // One queue entry. The sender is repeated with each gift, so an entry can be shown without its
    // group; sender_id may be empty.
    struct GiftData {
        std::optional<int> sender_id;
        std::string sender_name;
        Achievements::UserGift gift;
    };

    void ShowNextGift();
    void ShowGift(const GiftData& gift);
    // Takes the model by value because a routine goes on after its caller has returned, and a
    // reference to the caller's temporary would dangle.
    Routine ShowAvatarWithBox(Avatar3D::AvatarModel model);
    void MakeAvatar();
    void PlaceBox(bool sits);
    void PromptLater();
    Routine Reveal();
    void ShowUnknown();
    void PutOn(const Avatar3D::AvatarItemAsset& asset);
    // Compares code and colours with what the editor has on, not with the preview.
    bool IsWorn(const Avatar3D::AvatarItemAsset& asset) const;
    void TryOn(const Avatar3D::AvatarItemAsset& asset);
    void Poof();
    void Receive(int id);
    void FetchAnew();
    void ShowButtons(std::initializer_list<Ref<SceneObject>> shown);
    // Relies on the current gift having left the queue: three gifts in a row get next, next, okay.
    Ref<SceneObject> GoOnButton() const { return giftsToShow.empty() ? okayButton : nextButton; }
    Avatar3D::AvatarModel EditorModel() const;
    AssetRef<Avatar3D::AvatarItemAsset> AssetOfGift() const;

    Ref<SceneObject> uiContent, avatarEditorContent, avatarRevealObjects, avatarParent, avatarRevealParticles;
    Ref<AudioSource> wooshAudioSource;
    Ref<Avatar3D::AvatarEditor> avatarEditor;
    Ref<Avatar3D::AvatarShop> avatarShop;
    Ref<UnopenedGiftsManager> unopenedGiftsManager;
    std::vector<Ref<MirrorLightBlinker>> mirrorLightBlinkers;
    Ref<Rectangle> clickTapToOpenParent;
    Ref<Text> giftDescriptionText, senderNameText, tapToOpenItText, clickToOpenItText, updateYourAppText, refundWarningText;
    LocalisedText refundWarningFormat{"Gifting/RefundWarning_Format", ""}, preRevealFirstTimeFormat{"Gifting/Avatar_First", ""},
        preRevealSecondTimeFormat{"Gifting/Avatar_Second", ""}, postRevealFormat{"Gifting/Avatar_Opened_Format", ""};
    // ShowButtons switches these as one group; a new button has to be added there as well.
    Ref<SceneObject> openGiftButton, putInWardrobeButton, wearNowButton, okayButton, nextButton;
    Ref<SceneObject> giftBoxTemplate, giftBoxParent, giftBoxWheelchairParent;
    Ref<SceneObject> rightHandIKTarget, leftHandIKTarget, rightHandIKTargetWheelchair, leftHandIKTargetWheelchair;

    // Null until a catalogue with a body has been there, then kept for later gifts; _hands is made
    // together with it.
    Ref<Avatar3D::AvatarVisualiser> _avatar;
    Ref<Avatar3D::AvatarHandsIK> _hands;
    // Holds what is still to come, without the gift on screen.
    std::deque<GiftData> giftsToShow;
    GiftData currentGiftData;
    // Stays at the last gift that had an asset, as unknown ones do not replace it.
    AssetRef<Avatar3D::AvatarItemAsset> lastOpenedGift;
    // Chooses between the two wordings before the reveal.
    std::optional<int> lastSenderId;
    Ref<SceneObject> giftBox;
    std::vector<Ref<SceneObject>> questionMarks;
    Animation clickPromptTimer, shakeTween;
    // Set while this screen keeps the main camera off; Hide switches it on and clears it.
    Ref<Camera> _hiddenCamera;
    /// Another number for each gift, and once the screen closes.
    int _show = 0, _receiving = 0;
    // True before the first gift too. Together with _receiving it decides who reloads: Hide, or
    // the last answer after it.
    bool _isClosed = true;
    // Handlers and references are listed by name, so renaming one means changing it here too.
    // Queue, counters and other running state are left out.
    DESCRIBE(AvatarGiftRevealScreen, (Component), uiContent, avatarEditorContent, avatarRevealObjects, avatarParent,
             avatarRevealParticles, wooshAudioSource, avatarEditor, avatarShop, unopenedGiftsManager, mirrorLightBlinkers,
             clickTapToOpenParent, giftDescriptionText, senderNameText, tapToOpenItText, clickToOpenItText, updateYourAppText,
             refundWarningText, refundWarningFormat, preRevealFirstTimeFormat, preRevealSecondTimeFormat, postRevealFormat,
             openGiftButton, putInWardrobeButton, wearNowButton, okayButton, nextButton, giftBoxTemplate, giftBoxParent,
             giftBoxWheelchairParent, rightHandIKTarget, leftHandIKTarget, rightHandIKTargetWheelchair,
             leftHandIKTargetWheelchair, OpenGiftButtonHandler, PutInWardrobeButtonHandler, WearNowButtonHandler, Hide)
};

}
