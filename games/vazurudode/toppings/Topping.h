#pragma once
#include "engine/ui/Image.h"
#include "games/vazurudode/cake/CakeModel.h"

namespace Kelvex::Games::VazuRudode {

/// A topping in the child's hand. A ring shows where it would land.
class Topping : public Component {
public:
    /// It is being held.
    bool IsSelected = false;
    /// It is above the cake, there.
    bool IsReadyToSpawn = false;
    Vec3 SpawnPosition{0};
    Ref<CakeCollision> HitPosition;

    /// Without a model it can't be seen.
    void InitializeTopping(const AssetRef<ToppingData>& toppingData, const Ref<SceneObject>& model);
    /// Looks what is below.
    void Aim();
    void TurnOffCanvas() { _canvas->SetActive(false); }
    /// Puts it on everybody's cake, once. False when the cake that it was let go over has gone meanwhile.
    bool HandleToppingCollisionLogic();

    void OnFrame() override { Aim(); }

private:
    /// The ring lies flat on whatever is below.
    Ref<SceneObject> _canvas;
    Ref<SceneObject> _graphics;
    Ref<Image> m_CrossImage;
    Colour m_PlacementOKColor, m_PlacementWrongColor;

    bool _canSpawn = true;
    AssetRef<ToppingData> _toppingData;
    DESCRIBE(Topping, (Component), _canvas, _graphics, m_CrossImage, m_PlacementOKColor, m_PlacementWrongColor)
};

}
