/*
 * Declares the tile that stands for one game in the menu. It joins the game's metadata from this
 * build with the record of the game on offer, and the parent reads both to filter and sort. The
 * parent calls Initialise first, then the setters, then SetLockStatus; taps go back to it through
 * _parentMenu.
 */
#pragma once
#include "core/ui/GraphicsTinter.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "hub/games/OnLockedShaker.h"
#include "online/records/GameMetadata.h"
#include "online/records/GameRecords.h"

namespace Kelvex::Vovez {

// Only declared, because GameSelector.h itself includes this header.
class GameSelector;

/// A game's tile: its picture, its name, what kind of game it is, and whether one plays it alone.
class GameSelectorItem : public Component {
public:
    using GameRef = AssetRef<GamesFramework::Common::GameMetadata>;

    void Initialise(GameRef game, GameSelector& parent, AssetRef<Sprite> screenshot);
    void SetGame(const ::Synchronisation::Requests::Game& game) { _game = game; }
    void SetCategorySprite(AssetRef<Sprite> sprite);
    void SetPlayTypeSprite(AssetRef<Sprite> sprite);
    void SetColour(Colour colour);
    void SetLockStatus(bool multiplayerGamesAvailable);
    void OnItemPressed();
    void HideHighlight();

    // False until SetLockStatus has been called, so a new tile counts as locked.
    bool Unlocked() const { return _unlocked; }
    const GameRef& GameMetadata() const { return _gameMetadata; }
    const ::Synchronisation::Requests::Game& Game() const { return _game; }

private:
    void HighlightButton();
    void FadeHue(float opacity);

    Ref<Text> _gameName;
    Ref<Graphic> _gameNameContainer;
    Ref<Image> _screenshot;
    Ref<Button> _button;
    Ref<SceneObject> _selectedHighlight;
    Ref<Image> _playTypeImage;
    Ref<SceneObject> _categoryTypeObj;
    Ref<Image> _categoryTypeImage;
    /// In degrees; the name lies at one of them.
    std::vector<float> _itemRotations;
    // May be left unset; the tile then lights up without the tint.
    Ref<Graphic> _hueImage;
    float _endHueAlpha = 0.5f, _hueDuration = 0.25f;
    Ref<::Common::Components::GraphicsTinter> _graphicsTinter;
    Ref<OnLockedShaker> _shaker;

    bool _unlocked = false;
    GameRef _gameMetadata;
    Ref<GameSelector> _parentMenu;
    ButtonColours _originalColourBlock;
    ::Synchronisation::Requests::Game _game;
    // Empty until the first SetLockStatus, which tells "never set" from "locked".
    std::optional<bool> _previousUnlockState;
    Animation _hueFade;
    DESCRIBE(GameSelectorItem, (Component), _gameName, _gameNameContainer, _screenshot, _button, _selectedHighlight, _playTypeImage,
             _categoryTypeObj, _categoryTypeImage, _itemRotations, _hueImage, _endHueAlpha, _hueDuration, _graphicsTinter, _shaker,
             OnItemPressed)
};

}
