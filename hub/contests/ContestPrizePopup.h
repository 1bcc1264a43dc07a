#pragma once
#include "core/ui/Popup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "hub/contests/ContestItemsCollectionLoader.h"
#include "world/items/ThumbnailsRig.h"

namespace Kelvex::Vovez::LearningSummary::Contest {

/// Shows a prize of a contest, turning before soft rays.
class ContestPrizePopup : public ::Common::Components::Popup {
public:
    enum class State { Loading, Loaded, Failed };
    /// In seconds.
    static constexpr float MIN_DOWNLOAD_DURATION = 1;

    /// By the thing's code; one that nobody knows is a mystery.
    void Show(const std::string& itemCode);

    void OnCreated() override;
    void OnFrame() override;
    void OnDisabled() override;
    void OnDestroyed() override;

private:
    using Item = AssetRef<Games::Garden::InventoryItemAsset>;
    void ShowState(State state);
    void ShowPrize(const Item& prize);

    static constexpr float ROTATING_RAYS_Y_OFFSET = 5;
    Ref<RawImage> rawImage;
    /// They turn behind the middle of the prize.
    Ref<Rectangle> rotatingRays;
    Item mysteryItem;
    Ref<SceneObject> loadingPanel, loadedPanel, failurePanel;
    /// A template: the rig itself stands in the world, while there is something to show.
    Ref<Games::Garden::ThumbnailsRig> thumbnailRig;
    Ref<Button> okButton, failureCloseButton;
    Ref<Text> loadedPanelText;
    /// {0} is the thing, {1} "A" or "AN".
    LocalisedText loadedPanelTextFormatSingular, loadedPanelTextFormatPlural;
    Ref<Games::Garden::ThumbnailsRig> _rig;
    /// Counts what was opened: only the last one is shown.
    int _opened = 0;
    DESCRIBE(ContestPrizePopup, (Popup), rawImage, rotatingRays, mysteryItem, loadingPanel, loadedPanel, failurePanel,
             thumbnailRig, okButton, failureCloseButton, loadedPanelText, loadedPanelTextFormatSingular, loadedPanelTextFormatPlural)
};

}
