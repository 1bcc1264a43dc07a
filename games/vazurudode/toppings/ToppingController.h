/*
 * Opens and shuts the menu of toppings through its canvas, whose on or off state is the one record
 * of whether the menu is open.
 */
#pragma once
#include "engine/ui/Canvas.h"
#include "framework/game/Kit.h"

namespace Kelvex::Games::VazuRudode {
using namespace Engine;

class CakeBakersGame;
class ToppingButton;

/// The menu of toppings. It opens for each right answer.
class ToppingController : public Component {
public:
    void ToggleToppingCanvas() { _canvas->SetOn(!IsOpen()); }
    void EnableToppingCanvas() { _canvas->SetOn(true); }
    void DisableToppingCanvas() { _canvas->SetOn(false); }
    // The drag controller asks this before a topping may be taken.
    bool IsOpen() const { return _canvas->IsOn(); }

    void OnCreated() override;
    void OnStarted() override;

private:
    Ref<Canvas> _canvas;
    // Copies of the button template go in here when the menu starts.
    Ref<SceneObject> _toppingContent;
    Ref<ToppingButton> _toppingButtonTemplate;

    Ref<CakeBakersGame> _cakeShopGame;
    DESCRIBE(ToppingController, (Component), _canvas, _toppingContent, _toppingButtonTemplate, ToggleToppingCanvas, EnableToppingCanvas,
             DisableToppingCanvas)
};

}
