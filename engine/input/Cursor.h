#pragma once
#include "engine/drawing/Texture.h"

/// The mouse pointer's picture, for devices that have a mouse.
namespace Engine::Cursor {

/// In place of the system's arrow, which null brings back. The hot spot is in pixels from the upper left corner.
void Show(const AssetRef<Texture>& picture, Vec2 hotSpot = Vec2(0));
/// For as long as the mouse rests on something: it takes the place of the other one until null is given.
void ShowOver(const AssetRef<Texture>& picture, Vec2 hotSpot = Vec2(0));
/// What is shown now; null for the arrow.
AssetRef<Texture> Shown();

}
