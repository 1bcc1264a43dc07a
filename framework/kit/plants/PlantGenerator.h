#pragma once
#include <memory>
#include <unordered_map>

#include "engine/drawing/Mesh.h"
#include "framework/kit/plants/PlantParams.h"

namespace Kelvex::GamesFramework::Generators {

/// One stretch of a plant, with what grows from its end.
class PlantStem {
public:
    PlantStem(PlantStem* parent, Vec3 end, float rotation, float endScale);

    PlantStem* Parent;
    Vec3 Start{0}, End;
    /// In degrees.
    float Rotation;
    int Depth;
    float EndScale;
    /// The corners at its end.
    std::vector<Vec3> EndPattern;
    std::vector<std::unique_ptr<PlantStem>> Children;
    std::vector<Ref<DecorationObject>> Flowers;
};

/// Where a plant grows; its object's `NodeParams` say how.
class PlantNode : public KelvexGameObject {
public:
    std::unique_ptr<PlantStem> Stem;
    IPlantParams* PlantParams() const { return _params.Get(); }
    void SetParams(const Ref<IPlantParams>& params) { _params = params; }
    void UseDefaultParams() { _params = Object().Find<IPlantParams>(); }

private:
    Ref<IPlantParams> _params;
    DESCRIBE(PlantNode, (KelvexGameObject))
};

/// Grows a plant at each node of the scene, another one each time. It ends at a depth of 12 or with 2,000 stems,
/// whatever the curves say.
class PlantGenerator : public Component {
public:
    static constexpr int ROOT_INDEX = 0, mostDepth = 12, mostStems = 2000;
    void OnStarted() override;
    PlantNode& CreatePlant(PlantNode& node);

private:
    void Grow(PlantStem& stem);
    void ComputeEnd(PlantStem& stem) const;
    void BuildMesh();
    void AddStem(const PlantStem& stem, MeshData& data);
    void PlaceDecorations(const PlantStem& stem);

    Ref<PlantNode> _plantNode;
    /// How many corners there were once a stem's end had been added.
    std::unordered_map<const PlantStem*, int> _endVertices;
    int _maxDepth = 0, _stems = 0;
    DESCRIBE(PlantGenerator, (Component))
};

}
