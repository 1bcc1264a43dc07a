#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"

namespace Kelvex::Games::Common {
class Game;
class GameManager;
}

namespace Kelvex::GamesFramework::Manager {
using namespace Engine;

/// Asks a child whether it really wants to leave. The game stands still meanwhile, unless others play along.
class ExitGameButton : public Component {
public:
    void Click();
    void ShowConfirmationPanel();
    void HideConfirmationPanel();

    void OnStarted() override;
    void OnDestroyed() override;

private:
    void Pause(bool paused);

    /// May be missing.
    Ref<Games::Common::GameManager> gameManager;
    /// The one that says yes.
    Ref<Button> exitButton;
    Ref<SceneObject> confirmationPanel;
    Event<> OnClick;
    DESCRIBE(ExitGameButton, (Component), gameManager, exitButton, confirmationPanel, OnClick, Click, ShowConfirmationPanel, HideConfirmationPanel)
};

/// Then it may wait for the child.
bool IsPlayedAlone(const Games::Common::GameManager& game);
/// Time stands still while something lies over the game, unless others play along. For whatever has just come or gone.
void PauseBehindPanels(const Games::Common::GameManager& game);

}

/// Puts the menu behind what opens over it.
class MenuCanvasController : public Engine::Component {
public:
    void Hide();
    void Show();

private:
    Engine::Ref<Engine::Canvas> menuCanvas;
    int hiddenSortingOrder = 9;
    std::optional<int> _originalSortingOrder;
    DESCRIBE(MenuCanvasController, (Engine::Component), menuCanvas, hiddenSortingOrder, Hide, Show)
};

/// Switches the app's sounds off and on. Spelling games are quiet, so they have none.
class MuteButton : public Engine::Component {
public:
    using Needs = Engine::Companions<Engine::Button>;
    void OnStarted() override;

private:
    void Click();
    void ShowState();
    Engine::Ref<Engine::Image> _spriteImage;
    Engine::AssetRef<Engine::Sprite> _volumeOnSprite, _volumeOffSprite;
    DESCRIBE(MuteButton, (Engine::Component), _spriteImage, _volumeOnSprite, _volumeOffSprite)
};
