#pragma once
#include "engine/input/PointerHooks.h"
#include "engine/ui/Image.h"
#include "games/vazurudode/toppings/ToppingData.h"

namespace Kelvex::Games::VazuRudode {

class ToppingDragController;

/// Gives its topping to the finger that holds it for a moment.
class ToppingButton : public Component, public IPointerDown {
public:
    void Initialize(const AssetRef<ToppingData>& toppingData);
    void OnStarted() override;
    void OnFrame() override;
    void OnPointerDown(PointerEvent& event) override;

private:
    /// In seconds.
    float _holdTime = 0.35f;
    Ref<Image> _toppingImage;
    /// Fills while it is held.
    Ref<Image> _toppingBackground;

    AssetRef<ToppingData> _toppingData;
    Ref<ToppingDragController> _toppingDragController;
    /// A finger is on it.
    bool _isReady = false;
    int _pointer = 0;
    float _clickTime = 0;
    DESCRIBE(ToppingButton, (Component), _holdTime, _toppingImage, _toppingBackground)
};

}
