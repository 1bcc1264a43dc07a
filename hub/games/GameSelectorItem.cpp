/*
 * Fills a game's tile and answers its taps. Initialise has to come first: it keeps the metadata,
 * the parent and the button's colours that the locks, the taps and HideHighlight rely on. An
 * unlocked tile lights up and asks its parent to start the game, while a locked one shakes and has
 * the parent explain.
 */
#include "hub/games/GameSelectorItem.h"

#include "engine/language/Culture.h"
#include "engine/maths/Colours.h"
#include "engine/random/Random.h"
#include "hub/games/GameCategorySelector.h"
#include "hub/games/GameSelector.h"

namespace Kelvex::Vovez {

void GameSelectorItem::Initialise(GameRef game, GameSelector& parent, AssetRef<Sprite> screenshot) {
    // Kept before HighlightButton changes them, so that HideHighlight can bring them back.
    _originalColourBlock = _button->GetColours();
    _gameMetadata = game;
    _parentMenu = parent;
    auto name = game->DisplayName();
    _button->Object().SetName(name);
    if (!_itemRotations.empty())
        _gameNameContainer->Object().SetLocalEuler({0, 0, _itemRotations[std::size_t(Random::Int(0, int(_itemRotations.size())))]});
    _gameName->SetText(Culture::Of("en-GB").Upper(name));
    if (screenshot) _screenshot->SetSprite(screenshot);
    _selectedHighlight->SetActive(false);
}

void GameSelectorItem::SetCategorySprite(AssetRef<Sprite> sprite) {
    if (!_categoryTypeImage) return;
    // A category without a sprite hides the whole badge instead of showing an empty one.
    _categoryTypeObj->SetActive(sprite != nullptr);
    _categoryTypeImage->SetSprite(sprite);
}

void GameSelectorItem::SetPlayTypeSprite(AssetRef<Sprite> sprite) {
    if (_playTypeImage) _playTypeImage->SetSprite(sprite);
}

void GameSelectorItem::SetColour(Colour colour) {
    // All three shades come from the one colour; a button without a plate keeps its look.
    auto plate = _button->Object().Find<Plate>();
    if (!plate) return;
    plate->style.top = Mix(colour, {1, 1, 1, 1}, 0.3f);
    plate->style.base = colour;
    plate->style.lipColour = Mix({0, 0, 0, 1}, colour, 0.72f);
}

void GameSelectorItem::SetLockStatus(bool multiplayerGamesAvailable) {
    _unlocked = multiplayerGamesAvailable || !_gameMetadata->Multiplayer;
    // Empty before the first call, so that one always sets the brightness.
    if (std::exchange(_previousUnlockState, _unlocked) == _unlocked) return;
    if (_graphicsTinter) _graphicsTinter->ChangeBrightness(_unlocked ? GameCategoryButton::BRIGHTENED_VAL : GameCategoryButton::DARKENED_VAL);
}

void GameSelectorItem::OnItemPressed() {
    if (_unlocked) {
        // Stays lit until the parent calls HideHighlight, for instance when the choice of scope is
        // cancelled.
        HighlightButton();
        return _parentMenu->StartGame(_gameMetadata);
    }
    if (_shaker) _shaker->Trigger();
    _parentMenu->OnLockedGamePressed();
}

void GameSelectorItem::HighlightButton() {
    _selectedHighlight->SetActive(true);
    auto colours = _button->GetColours();
    // The tile keeps its normal look if its button is disabled while it is lit.
    colours.disabled = colours.normal;
    _button->SetColours(colours);
    FadeHue(_endHueAlpha);
}

void GameSelectorItem::HideHighlight() {
    _selectedHighlight->SetActive(false);
    _button->SetColours(_originalColourBlock);
    FadeHue(0);
}

void GameSelectorItem::FadeHue(float opacity) {
    // A quick cancel may come during the fade in; both would write to the same opacity.
    _hueFade.Stop();
    if (_hueImage) _hueFade = Animate::Value(*_hueImage, &Graphic::Opacity, &Graphic::SetOpacity, opacity, _hueDuration);
}

REGISTER_TYPE(GameSelectorItem)

}
