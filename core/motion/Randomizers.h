#pragma once
#include "engine/drawing/Renderer.h"

namespace Kelvex::GamesFramework::Utils {
using namespace Engine;

/// Gives its object one of several meshes, each time another; the same on every device for the same seed.
class MeshRandomizer : public Component {
public:
    virtual void Randomize();
    virtual void Randomize(int seed);
    void OnCreated() override { Randomize(); }

protected:
    void Show(const AssetRef<Mesh>& mesh);

private:
    std::vector<AssetRef<Mesh>> _meshes;
    DESCRIBE(MeshRandomizer, (Component), _meshes)
};

struct MeshAndScaleFactor {
    AssetRef<Engine::Mesh> Mesh;
    float ScaleFactor = 1;
    DESCRIBE(MeshAndScaleFactor, (), Mesh, ScaleFactor)
};

/// The same with a size for each mesh.
class MeshRandomizerWithScaleFactor : public MeshRandomizer {
public:
    void Randomize() override;
    void Randomize(int seed) override;

private:
    void Show(const MeshAndScaleFactor& chosen);
    std::vector<MeshAndScaleFactor> _meshAndScaleFactors;
    DESCRIBE(MeshRandomizerWithScaleFactor, (MeshRandomizer), _meshAndScaleFactors)
};

/// Gives its object one of several colours.
class ColourRandomizer : public Component {
public:
    void Randomize();
    void Randomize(int seed);
    void OnCreated() override { Randomize(); }

private:
    void Show(Colour colour);
    std::vector<Colour> _colors;
    /// The value of the material that takes the colour.
    std::string _shaderFieldName = "_Color";
    DESCRIBE(ColourRandomizer, (Component), _colors, _shaderFieldName)
};

}
