#pragma once
#include "games/vazurudode/toppings/Topping.h"

namespace Kelvex::Games::VazuRudode {

class CakeBakersGame;
class ToppingController;

/// Carries a topping from the menu to the cake. What lands beside the cake goes back to the menu.
class ToppingDragController : public Component {
public:
    /// Lets a hand drag something that is wanted, until the child has taken something.
    void ShowHow();
    /// Whether the child may take one: the menu is open and nothing in its hand.
    bool CanTake() const;
    /// Into the hand of that finger, as `PointerEvent` numbers them.
    void CreateTopping(const AssetRef<ToppingData>& toppingData, Vec3 position, int pointer = -1);
    /// It is on the cake now.
    void UnHoldTopping() { _selectedTopping = nullptr; }
    /// The game is over: nothing can be taken or dropped any more.
    void Finish();
    /// High enough above the cake, and not too far to the side.
    Vec3 GetWorldPositionWithinRange(Vec3 point) const;

    void OnFrame() override;

private:
    void Drag();
    void LetGo();
    void Land();
    void DestroyThis();

    Ref<CakeController> _cake;
    Ref<CakeBakersGame> _cakeShopGame;
    Ref<ToppingController> _toppingController;
    float _verticalHeight = 5, _interpolateSpeed = 4, _zAxisCenter = 17;
    Vec2 _horizontalLimit{-2.2f, 8.2f};
    /// The hand.
    Ref<SceneObject> _hint;

    Ref<Topping> _topping;
    Ref<SceneObject> _selectedTopping;
    int _pointer = -1;
    Vec3 _worldPosition{0};
    DESCRIBE(ToppingDragController, (Component), _cake, _cakeShopGame, _toppingController, _verticalHeight, _interpolateSpeed,
             _zAxisCenter, _horizontalLimit, _hint, UnHoldTopping)
};

}
