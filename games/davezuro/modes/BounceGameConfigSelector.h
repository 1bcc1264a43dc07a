/*
 * Declares the panel on which one of several GameConfigs is picked, and the button that stands for
 * one of them. The selector keeps the configs as assets and one button as a template, while the
 * button is set up from a plain config. A choice travels back as an asset reference through the
 * callback given to PresentChoice.
 */
#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "games/davezuro/modes/GameConfig.h"

namespace Kelvex::Games::DaveZuro {

/// One way of playing, to be chosen.
class BounceGameConfigButton : public Component {
public:
    void Initialise(const GameConfig& config);
    const Ref<Button>& TheButton() const { return button; }

private:
    Ref<Text> configHeader;
    Ref<Button> button;
    Ref<SceneObject> livesObj, infinityObj;
    std::vector<Ref<Graphic>> primaryBackgroundImages, secondaryBackgroundImages;
    Ref<Image> configIcon;
    DESCRIBE(BounceGameConfigButton, (Component), configHeader, button, livesObj, infinityObj, primaryBackgroundImages,
             secondaryBackgroundImages, configIcon)
};

/// Lets the child choose how to play.
class BounceGameConfigSelector : public Component {
public:
    void PresentChoice(Callback<const AssetRef<GameConfig>&> onChosen);
    // The panel is hidden as soon as the component starts, so nothing can be picked before a
    // choice is presented.
    void OnStarted() override { panelParent->SetActive(false); }

private:
    void Choose(const AssetRef<GameConfig>& config);

    Ref<SceneObject> panelParent, buttonsParent;
    std::vector<AssetRef<GameConfig>> availableConfigs;
    Ref<BounceGameConfigButton> configButtonTemplate;
    Callback<const AssetRef<GameConfig>&> _onChosen;
    DESCRIBE(BounceGameConfigSelector, (Component), panelParent, buttonsParent, availableConfigs, configButtonTemplate)
};

}
