/*
 * Offers the available ways to play as buttons and reports the one chosen. PresentChoice keeps the
 * callback, fills the panel with a button for each config and opens it; a click leads to Choose,
 * which closes it again.
 */
#include "games/davezuro/modes/BounceGameConfigSelector.h"

#include "core/helpers/TransformExtensions.h"
#include "games/davezuro/BounceGameEvents.h"

namespace Kelvex::Games::DaveZuro {

void BounceGameConfigButton::Initialise(const GameConfig& config) {
    configHeader->SetText(config.DisplayName());
    // The parts tested here are optional, so a template may do without them.
    if (livesObj) livesObj->SetActive(config.livesEnabled);
    if (infinityObj) infinityObj->SetActive(config.hasInfinityIcon);
    if (configIcon && config.displaySprite) configIcon->SetSprite(config.displaySprite);
    auto tint = [](auto& images, Colour colour) {
        for (auto& image : images)
            if (image) image->SetColour(colour);
    };
    tint(primaryBackgroundImages, config.primaryBackgroundColour);
    tint(secondaryBackgroundImages, config.secondaryBackgroundColour);
    Object().SetName(Object().Name() + " (" + config.DisplayName() + ")");
}

void BounceGameConfigSelector::PresentChoice(Callback<const AssetRef<GameConfig>&> onChosen) {
    _onChosen = std::move(onChosen);
    panelParent->SetActive(true);
    // Buttons from an earlier choice would otherwise stay beside the new ones.
    GamesFramework::Utils::TransformExtensions::DestroyChildren(*buttonsParent);
    for (auto& config : availableConfigs) {
        auto& button = Copy(configButtonTemplate, buttonsParent.Get());
        button.Initialise(*config);
        // The config is captured by value, so the click doesn't depend on the loop's reference.
        button.TheButton()->onClick.Add({this, [this, config] { Choose(config); }});
    }
}

void BounceGameConfigSelector::Choose(const AssetRef<GameConfig>& config) {
    // Two fingers choose one.
    if (!panelParent->IsActive()) return;
    // Closed before anything is told, which turns a second click away. The callback gets the
    // config before listeners hear of the choice.
    panelParent->SetActive(false);
    _onChosen(config);
    BounceGameEvents::Instance()->onGameConfigSelected();
}

REGISTER_TYPE(BounceGameConfigButton)
REGISTER_TYPE(BounceGameConfigSelector)

}
