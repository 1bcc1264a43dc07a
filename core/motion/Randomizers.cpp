/*
 * Picks one item from a list, by chance or by seed, and puts it on the object. A chance pick is
 * made at creation already, and a later call with a seed replaces it. An empty list leaves the
 * object as it was.
 */
#include "core/motion/Randomizers.h"

#include "core/collections/RandomExtension.h"

namespace Kelvex::GamesFramework::Utils {

using RandomExtension::RandomItem;

void MeshRandomizer::Randomize() {
    if (!_meshes.empty()) Show(RandomItem(_meshes));
}
void MeshRandomizer::Randomize(int seed) {
    if (!_meshes.empty()) Show(RandomItem(_meshes, seed));
}
void MeshRandomizer::Show(const AssetRef<Mesh>& mesh) { Object().Find<MeshRenderer>()->mesh = mesh; }

// The base class calls this at creation, as the method is virtual; its own list of meshes plays no
// part here.
void MeshRandomizerWithScaleFactor::Randomize() {
    if (!_meshAndScaleFactors.empty()) Show(RandomItem(_meshAndScaleFactors));
}
void MeshRandomizerWithScaleFactor::Randomize(int seed) {
    if (!_meshAndScaleFactors.empty()) Show(RandomItem(_meshAndScaleFactors, seed));
}
void MeshRandomizerWithScaleFactor::Show(const MeshAndScaleFactor& chosen) {
    MeshRandomizer::Show(chosen.Mesh);
    // Replaces the scale instead of multiplying it, so repeated picks don't add up.
    Object().SetLocalScale(chosen.ScaleFactor);
}

void ColourRandomizer::Randomize() {
    if (!_colors.empty()) Show(RandomItem(_colors));
}
void ColourRandomizer::Randomize(int seed) {
    if (!_colors.empty()) Show(RandomItem(_colors, seed));
}
void ColourRandomizer::Show(Colour colour) { Object().Find<Renderer>()->OwnMaterial().Set(_shaderFieldName, colour); }

REGISTER_TYPE(MeshRandomizer)
REGISTER_TYPE(MeshAndScaleFactor)
REGISTER_TYPE(MeshRandomizerWithScaleFactor)
REGISTER_TYPE(ColourRandomizer)

}
