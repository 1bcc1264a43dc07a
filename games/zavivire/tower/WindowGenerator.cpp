/*
 * Builds the tower once, on creation: the wall first, then a grid of windows by storey and index,
 * then what some of them hold. Furnishing waits for the whole grid, because an arrow looks up its
 * target there and may point to a later storey. GetWindow and GetNextWindows read the same grid.
 */
#include "games/zavivire/tower/WindowGenerator.h"

#include "engine/maths/Rotation.h"

namespace Kelvex::Games::ZaviVire {

void WindowGenerator::OnCreated() {
    Build();
    _windows.resize(std::size_t(_floors));
    for (int storey = 0; storey < _floors; ++storey)
        for (int i = 0; i < WindowsPerFloor(); ++i) _windows[std::size_t(storey)].push_back(MakeWindow(storey, i));
    // The lowest and the top storey stay plain: of 9, storeys 1 to 7 are furnished.
    for (int storey = 1; storey < _floors - 1; ++storey)
        for (auto& window : _windows[std::size_t(storey)]) Furnish(*window);
}

void WindowGenerator::Build() {
    // With 9 floors, three segments stand at 0, 1 and 2 layer heights and the cap at 3.
    int layers = _floors / 3;
    for (int i = 0; i < layers; ++i)
        Copy(*_buildingSegment, _buildingContainer.Get()).SetLocalPosition({0, _buildingLayerHeight * float(i), 0});
    _buildingCap->SetLocalPosition({0, _buildingLayerHeight * float(layers), 0});
}

Window& WindowGenerator::MakeWindow(int storey, int index) {
    int side = index / _roomsAcross, column = index % _roomsAcross;
    // Centres the row on its side: 4 rooms across lie at -1.5, -0.5, 0.5 and 1.5 widths.
    float along = _windowWidth * (float(column) + 0.5f - float(_roomsAcross) / 2), height = _windowHeight * float(storey);
    // The signs let the index run on round the corners: side 0 ends at positive x, where side 1
    // begins.
    const Vec3 places[NUM_SIDES] = {{along, height, -_towerDepth}, {_towerDepth, height, along}, {-along, height, _towerDepth}, {-_towerDepth, height, -along}};
    constexpr float turns[NUM_SIDES] = {180, 90, 0, 270};
    auto& window = Copy(_windowTemplate, &Object());
    window.Object().SetName(Format("({0},{1})", {storey, index}));
    window.Object().SetLocalPosition(places[side]);
    window.Object().SetLocalEuler({0, turns[side], 0});
    window.SetupWindow(storey, index);
    return window;
}

void WindowGenerator::Furnish(Window& window) {
    // The second chance applies only to windows without an arrow: 0.2 for arrows and 0.5 for fun
    // make 0.4 of all decorated.
    if (Random::Float() < _boostProbability) AddBoost(window);
    else if (Random::Float() < _funChance) AddDecoration(window);
}

void WindowGenerator::AddBoost(Window& window) {
    if (_boosts.empty()) return;
    auto& boost = Copy(RandomItem(_boosts), &window.Object());
    window.SetBonusTarget(*GetWindow(window.Storey + boost.VerticalMove(), window.RoomIndex + boost.HorizontalMove()), boost);
}

void WindowGenerator::AddDecoration(Window& window) {
    if (_funWindows.empty()) return;
    Copy(*_funWindows[std::size_t(_funWindowToPick++) % _funWindows.size()], &window.Object());
    window.SetOverlay();
}

const Ref<Window>& WindowGenerator::GetWindow(int storey, int rawIndex) const {
    int n = WindowsPerFloor();
    // Adding n brings a negative index back into range: with n = 16, -1 gives 15 and 16 gives 0.
    // The storey is clamped instead, so an arrow past the top leads to the top storey.
    return _windows.at(std::size_t(std::clamp(storey, 0, _floors - 1))).at(std::size_t((rawIndex % n + n) % n));
}

std::vector<Ref<Window>> WindowGenerator::GetNextWindows(int storey, int roomIndex) const {
    if (storey + 1 >= _floors) return {};
    return {GetWindow(storey + 1, roomIndex - 1), GetWindow(storey + 1, roomIndex), GetWindow(storey + 1, roomIndex + 1)};
}

REGISTER_TYPE(WindowGenerator)

}
