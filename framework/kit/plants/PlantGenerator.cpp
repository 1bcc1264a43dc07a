/*
 * Plants grow here as a tree of stems, which is then turned into a single mesh with decorations
 * hung along it. CreatePlant sets the order: the root stem, Grow for the branches, BuildMesh, then
 * PlaceDecorations. BuildMesh needs the final depth from Grow, and the ring of corners that
 * ComputeEnd leaves in each stem. The node, the depth and the stem count are members shared by
 * these steps, so one plant has to be finished before the next begins.
 */
#include "framework/kit/plants/PlantGenerator.h"

#include "engine/drawing/Renderer.h"
#include "engine/maths/Rotation.h"
#include "engine/maths/Vectors.h"
#include "engine/object/World.h"
#include "engine/random/Random.h"

namespace Kelvex::GamesFramework::Generators {

REGISTER_TYPE(PlantNode)
REGISTER_TYPE(PlantGenerator)

PlantStem::PlantStem(PlantStem* parent, Vec3 end, float rotation, float endScale)
    : Parent(parent), Start(parent ? parent->End : Vec3(0)), End(end), Rotation(rotation),
      Depth(parent ? parent->Depth + 1 : 0), EndScale(endScale) {}

// Nodes that already have a stem keep their plant.
void PlantGenerator::OnStarted() {
    for (auto& node : World::Now().FindAll<PlantNode>())
        if (!node->Stem) CreatePlant(*node);
}

PlantNode& PlantGenerator::CreatePlant(PlantNode& node) {
    _plantNode = node;
    // This replaces what SetParams gave with the params on the node's own object, which must have
    // some, since they are used at once.
    node.UseDefaultParams();
    auto& params = *node.PlantParams();
    _maxDepth = 0, _stems = 1;
    // The root's end has the thickness of depth 1, because the ring at the ground takes that of
    // depth 0.
    node.Stem = std::make_unique<PlantStem>(nullptr, Vec3(0, params.GetLength(0), 0), 0.0f, params.GetScale(1));
    ComputeEnd(*node.Stem);
    Grow(*node.Stem);
    BuildMesh();
    PlaceDecorations(*node.Stem);
    return node;
}

// A stem makes all its children before the first of them grows on. After that it goes depth first,
// so when the stems run out, early branches are long and later ones stay bare.
void PlantGenerator::Grow(PlantStem& stem) {
    auto& params = *_plantNode->PlantParams();
    _maxDepth = std::max(_maxDepth, stem.Depth);
    stem.Flowers = params.GetDecorations(stem.Depth);
    int next = stem.Depth + 1;
    if (next > mostDepth) return;
    // Branch directions are given for an upright stem and are tilted here to this one. They keep
    // their own length: (0.5, 1, 0) with a length of 0.8 makes a stem of about 0.89.
    Quat along = FromTo({0, 1, 0}, stem.End - stem.Start);
    for (Vec3 way : params.Splits(next)) {
        if (_stems >= mostStems) break;
        ++_stems;
        Vec3 end = stem.End + along * (way * params.GetLength(next));
        float rotation = params.GetRotation(next);
        auto& child = *stem.Children.emplace_back(std::make_unique<PlantStem>(&stem, end, rotation, params.GetScale(next)));
        ComputeEnd(child);
    }
    for (auto& child : stem.Children) Grow(*child);
}

void PlantGenerator::ComputeEnd(PlantStem& stem) const {
    Quat turn = glm::angleAxis(glm::radians(stem.Rotation), Vec3(0, 0, 1));
    // A branch's ring lies square to its parent's direction, not its own. The root has no parent,
    // so its ring lies flat on the ground plane and is not turned.
    if (stem.Parent) turn = FromTo({0, 0, 1}, stem.Parent->End - stem.Parent->Start) * turn;
    for (Vec2 p : _plantNode->PlantParams()->FlatPattern()) {
        p *= stem.EndScale;
        stem.EndPattern.push_back(stem.End + (stem.Parent ? turn * Vec3(p, 0) : Vec3(p.x, 0, p.y)));
    }
}

void PlantGenerator::BuildMesh() {
    _endVertices.clear();
    auto& params = *_plantNode->PlantParams();
    auto& pattern = params.FlatPattern();
    MeshData data;
    float thickness = params.GetScale(0);
    // The ring at the ground comes first, because the root's triangles count from ROOT_INDEX.
    for (std::size_t i = 0; i < pattern.size(); ++i)
        data.vertices.push_back({.position = {pattern[i].x * thickness, 0, pattern[i].y * thickness},
                                 .uv = {float(i + 1) / float(pattern.size()), 0}});
    AddStem(*_plantNode->Stem, data);
    data.ComputeNormals();
    auto renderer = _plantNode->Object().Find<MeshRenderer>();
    (renderer ? *renderer : _plantNode->Object().Add<MeshRenderer>()).mesh = std::make_shared<Mesh>(std::move(data));
}

void PlantGenerator::AddStem(const PlantStem& stem, MeshData& data) {
    auto n = std::uint32_t(stem.EndPattern.size());
    for (std::uint32_t i = 0; i < n; ++i)
        data.vertices.push_back({.position = stem.EndPattern[i],
                                 .uv = {float(i) / float(n), float(stem.Depth + 1) / float(_maxDepth + 1)}});
    // A child finds its parent's ring by this count, so parents must be added first. With six
    // corners the root's ring is 6 to 11 and the count 12, so its children begin at 12 - 6 = 6.
    _endVertices[&stem] = int(data.vertices.size());
    auto end = std::uint32_t(data.vertices.size()) - n;
    auto begin = stem.Parent ? std::uint32_t(_endVertices.at(stem.Parent)) - n : std::uint32_t(ROOT_INDEX);
    for (std::uint32_t i = 0; i < n; ++i) {
        std::uint32_t next = (i + 1) % n;
        for (auto corner : {end + i, begin + i, end + next, begin + i, begin + next, end + next})
            data.triangles.push_back(corner);
    }
    for (auto& child : stem.Children) AddStem(*child, data);
}

void PlantGenerator::PlaceDecorations(const PlantStem& stem) {
    Vec3 way = stem.End - stem.Start;
    Quat along = FromTo({0, 1, 0}, way);
    for (auto& flower : stem.Flowers) {
        auto& object = flower->Object();
        // Decorate left a share of the stem's length in the height, so it is read before the real
        // place overwrites it. A height of 0.5 on a stem of length 0.8 becomes 0.4 along it.
        Vec3 place = object.Position();
        object.SetParent(&_plantNode->Object());
        object.SetLocalPosition(stem.Start + along * (place * glm::length(way)));
        Quat round = glm::angleAxis(glm::radians(Random::Float(0, 360)), Normalise(way));
        object.SetRotation(round * object.Rotation());
    }
    for (auto& child : stem.Children) PlaceDecorations(*child);
}

}
