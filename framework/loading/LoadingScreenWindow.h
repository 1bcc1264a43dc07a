#pragma once
#include "core/ui/Popup.h"

namespace Kelvex::Games::Loading {

/// A part of the loading screen that scenes show and hide.
class LoadingScreenWindow : public ::Common::Components::ShowHide {
    DESCRIBE(LoadingScreenWindow, (::Common::Components::ShowHide))
};

}
