#pragma once
#include "engine/ui/Image.h"

namespace Kelvex::GamesFramework::Manager {

/// Shows the face of a learner, or of a computer opponent for 0 and below, once it has been drawn. Without an icon
/// nothing happens; when there is no face, the icon hides.
void ShowPlayerPortrait(const Engine::Ref<Engine::Image>& icon, int userId);

}
