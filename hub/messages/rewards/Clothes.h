#pragma once
#include "avatars/catalogue/AvatarItemsCollection.h"
#include "engine/routines/Routine.h"

/// Clothes as rewards.
namespace Kelvex::Vovez::Messages {

/// Waits for the clothes, though not for long: look whether they are there afterwards.
Engine::Routine WaitForClothes();
/// None for an unknown code, or without the catalogue.
Engine::AssetRef<Avatar3D::AvatarItemAsset> FindClothing(const std::string& code);

}
