#pragma once
#include <deque>

#include "engine/animation/Animate.h"
#include "engine/drawing/Renderer.h"
#include "engine/sound/AudioSource.h"
#include "engine/ui/Button.h"
#include "world/gifts/GiftsFromSender.h"
#include "world/shop/ShopController.h"

namespace Kelvex::Gifting {

class UnopenedGiftsManager;

enum class MultiGiftDisplayType { List, Grid };
DESCRIBE_ENUM(MultiGiftDisplayType, List, Grid)

/// Unwraps the presents for house and garden: a few in boxes on a stage, one after the other, many at once on a table. The
/// learning server hears of each as it is opened; the show does not wait for it. What it did not hear of waits again afterwards.
class GiftRevealScreen : public Component {
public:
    using Senders = std::vector<std::pair<GiftSenderData, std::vector<Achievements::UserGift>>>;
    static constexpr float MAX_SIZE = 0.25f, SLOW_ROTATION_SPEED = 20, FAST_ROTATION_SPEED = 40, SHAKE_STRENGTH = 0.1f,
                           SHAKE_ROTATION_STRENGTH = 40, TARGET_SCALE = 1, SHAKE_DURATION = 0.7f;

    void ShowGifts(const std::vector<Achievements::UserGifts>& gifts);
    void ShowGifts(const Senders& senders);
    void OnItemClicked();
    void DoneButtonHandler();
    void MultiGiftsScreenDoneButtonHandler() { Hide(); }
    void Hide();

    void ShowMultiGiftsScreenAsList(const Senders& senders);
    void ShowMultiGiftsScreenAsGrid(const Senders& senders);
    void SetTotalGiftsAmountText(int total);

    /// Of the gift on the screen; none for one that this app does not know.
    WorldItem ItemAsset;
    /// With presents that nobody sent: it stays open whatever the server says.
    bool testing = false;

private:
    /// One thing from one sender, however often.
    struct GiftData {
        GiftSenderData sender;
        std::string itemCode;
        std::vector<int> ids;
    };

    void ShowNextGiftFromQueue();
    void ShowGift(const GiftData& gift);
    void Reveal();
    void ShowModel(const SceneObject& look, bool spins);
    float Fit(SceneObject& model) const;
    void ReceiveGifts(const std::vector<int>& ids);
    void Received(int show, std::optional<int> refund);
    void ReceivingFailed(const std::vector<int>& ids, int code, const std::string& message, const std::string& body);
    void NotReceived();
    void ShowMultiGiftsScreen(const Senders& senders);
    void FetchAnew();
    void Show(bool stage, bool window, bool table);
    void Pop(const Ref<SceneObject>& window);
    void Play(const AssetRef<AudioClip>& clip);

    Ref<UnopenedGiftsManager> unopenedGiftsManager;
    Ref<Games::Shop::ShopController> shopController;
    Ref<SceneObject> content, uiContent, multiGiftContent, giftParent, particlesParent, singleGiftWindow, multiGiftWindow, giftBox;
    Ref<SpriteRenderer> glowBehindGiftBox;
    Ref<SceneObject> particleEffect, mysteryItemTemplate;
    Ref<Text> senderNameText, itemNameText, itemAmountText, clickToOpenText, tapToOpenText, refundWarningText;
    std::string senderNameFormat = "{0}!";
    Ref<SceneObject> button, okayText, nextText;
    Ref<Renderer> wallRenderer;
    LocalisedText refundWarningFormatLocalized{"Gifting/RefundWarning_Format", ""};
    MultiGiftDisplayType multiGiftType = MultiGiftDisplayType::Grid;
    Ref<SceneObject> entriesParent;
    AssetRef<Sprite> mysteryItemSprite;
    Ref<Text> totalGiftsAmountText;
    LocalisedText totalGiftsFormatLocalized{"Gifting/TotalGifts_Format", ""};
    Ref<GiftListEntry> entryTemplate;
    Ref<Text> senderNameTemplate;
    Ref<GiftsFromSender> giftsFromSenderTemplate;
    std::vector<Colour> senderNameBackgroundColours;
    std::vector<Ref<SceneObject>> hiddenMeanwhile;
    Ref<AudioSource> audioSource;
    AssetRef<AudioClip> popupSound, giftOpenSound, poofSound;

    std::deque<GiftData> giftsToShow;
    GiftData lastGiftData;
    bool canOpenGift = false;
    Ref<SceneObject> spawnedObject;
    /// Another number for each box, and once the screen closes: what belongs to an earlier one does nothing any more.
    int _show = 0;
    /// Receipts without an answer, and whether the place is to be read anew after the last of them.
    int _receiving = 0;
    bool _isClosed = true;
    Ref<Camera> _hiddenCamera;
    /// What it hid, which was there before.
    std::vector<Ref<SceneObject>> _hidden;
    DESCRIBE(GiftRevealScreen, (Component), hiddenMeanwhile, unopenedGiftsManager, shopController, content, uiContent, multiGiftContent, giftParent,
             particlesParent, singleGiftWindow, multiGiftWindow, giftBox, glowBehindGiftBox, particleEffect, mysteryItemTemplate,
             senderNameText, itemNameText, itemAmountText, clickToOpenText, tapToOpenText, refundWarningText, senderNameFormat,
             button, okayText, nextText, wallRenderer, refundWarningFormatLocalized, multiGiftType, entriesParent,
             mysteryItemSprite, totalGiftsAmountText, totalGiftsFormatLocalized, entryTemplate, senderNameTemplate,
             giftsFromSenderTemplate, senderNameBackgroundColours, audioSource, popupSound, giftOpenSound, poofSound,
             OnItemClicked, DoneButtonHandler, MultiGiftsScreenDoneButtonHandler)
};

}
