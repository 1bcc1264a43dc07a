#pragma once
#include <string>
#include <vector>

/// The names of the layers 0 to 31, by which cameras, lights and rays choose objects. A name gets a free
/// number when content or code first uses it.
///
///     object.SetLayerOfTree(Layers::Use("Balls"));
namespace Engine::Layers {

constexpr int Default = 0, Unprobed = 2, Interface = 5;

/// The layer's number, or -1 when nothing uses the name.
int Find(const std::string& name);
int Use(const std::string& name);
/// The bits of these layers, which are taken into use.
unsigned Mask(const std::vector<std::string>& names);

}
