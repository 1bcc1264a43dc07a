#include "games/drive/controls/Minimap.h"

namespace Kelvex::Games::Drive {

void Minimap::Initialise() {
    ProgressIndicator->Object().SetActive(true);
    ProgressIndicator->Object().SetLocalPosition(Vec3(0));
}

void Minimap::OnFrame() {
    Rectangle::Of(ProgressIndicator->Object())->SetAnchoredPosition({0, IndicatorTrackOffset + _playerCar->Progress() * IndicatorTrackLength});
}

REGISTER_TYPE(Minimap)

}
