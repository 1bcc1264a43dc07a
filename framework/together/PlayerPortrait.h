#pragma once
#include "engine/events/Callback.h"
#include "engine/ui/Image.h"

namespace Kelvex::GamesFramework::Manager {
using namespace Engine;

/// Fetches the avatar of a learner, or of a computer opponent for 0 and below, and has its face drawn by the scene's
/// portrait rig. Exactly one of the two is called. Without `onFail`, an avatar that can't be fetched is
/// one of the presets.
void RequestPlayerPortrait(int userId, Callback<AssetRef<Sprite>> onSprite, Callback<> onFail);

/// Shows the face on an icon once it has been drawn. Without an icon nothing happens; when there is no face, the icon
/// hides.
void ShowPlayerPortrait(const Ref<Image>& icon, int userId);

}
