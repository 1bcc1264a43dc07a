#pragma once
#include "games/zavivire/tower/Window.h"

namespace Kelvex::Games::ZaviVire {

/// Builds the tower: storeys of windows on its four sides, some with an arrow or with somebody who looks out. Those differ
/// from device to device.
class WindowGenerator : public Component {
public:
    static constexpr int NUM_SIDES = 4;

    /// Round the tower the last window is beside the first, and there is nothing above the top.
    const Ref<Window>& GetWindow(int storey, int rawIndex) const;
    /// The three that can be reached from there, one storey up; none from the top.
    std::vector<Ref<Window>> GetNextWindows(int storey, int roomIndex) const;
    int Storeys() const { return _floors; }
    int WindowsPerFloor() const { return _roomsAcross * NUM_SIDES; }

    void OnCreated() override;

private:
    void Build();
    Window& MakeWindow(int storey, int index);
    /// An arrow, somebody who looks out, or nothing.
    void Furnish(Window& window);
    void AddBoost(Window& window);
    void AddDecoration(Window& window);

    Ref<Window> _windowTemplate;
    int _floors = 0;
    /// On each side.
    int _roomsAcross = 0;
    float _windowWidth = 0, _windowHeight = 0;
    /// From the middle to each side.
    float _towerDepth = 0;
    /// Chances of each window, from 0 to 1.
    float _funChance = 0, _boostProbability = 0;
    std::vector<Ref<SceneObject>> _funWindows;
    std::vector<Ref<ZaviVireBoost>> _boosts;
    Ref<SceneObject> _buildingContainer, _buildingCap;
    /// Three storeys of wall, and how high they are.
    Ref<SceneObject> _buildingSegment;
    float _buildingLayerHeight = 0;

    /// Each in its turn.
    int _funWindowToPick = 0;
    /// By storey.
    std::vector<std::vector<Ref<Window>>> _windows;
    DESCRIBE(WindowGenerator, (Component), _windowTemplate, _floors, _roomsAcross, _windowWidth, _windowHeight, _towerDepth, _funChance,
             _boostProbability, _funWindows, _boosts, _buildingContainer, _buildingCap, _buildingSegment, _buildingLayerHeight)
};

}
