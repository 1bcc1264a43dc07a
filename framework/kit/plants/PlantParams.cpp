/*
 * Curves over the depth become the numbers, directions and decorations that a plant is grown from.
 * The values are drawn by chance at each call, so asking twice for the same depth can give two
 * answers. Each kind of decoration finds its curves by its index in Decorations, through Of.
 */
#include "framework/kit/plants/PlantParams.h"

#include "core/collections/RandomExtension.h"
#include "engine/log/Log.h"

namespace Kelvex::GamesFramework::Generators {

using Utils::RandomExtension::RandomItem;

REGISTER_TYPE(NodeParams)
REGISTER_TYPE(DecorationObject)
REGISTER_TYPE(AutumnFivePointLeaf)
REGISTER_TYPE(BlueDaisy)
REGISTER_TYPE(BluePansy)
REGISTER_TYPE(GreenFivePointLeaf)
REGISTER_TYPE(OrangeDaisy)
REGISTER_TYPE(PurpleDaisy)
REGISTER_TYPE(PurpleHibiscus)
REGISTER_TYPE(RedDaisy)
REGISTER_TYPE(ThinSingleLeaf)
REGISTER_TYPE(WhiteDaisy)
REGISTER_TYPE(WideSingleLeaf)
REGISTER_TYPE(YellowDaisy)

float NodeParams::Positive(const Curve& main, const Curve& variation, int depth) {
    // The variation is the whole width of the range: 1 with a variation of 0.4 gives 0.8 to 1.2.
    float about = variation.At(float(depth)) / 2;
    return std::max(0.0f, main.At(float(depth)) + Random::Float(-about, about));
}

const Curve& NodeParams::Of(const std::vector<Curve>& curves, std::size_t kind) {
    // It is static because callers get a reference that must outlive this call.
    static const Curve none;
    return kind < curves.size() ? curves[kind] : none;
}

float NodeParams::GetRotation(int depth) {
    // A curve at 40 without variation gives 20 degrees to one side or the other.
    return Utils::RandomExtension::Sign() * Positive(RotationCurve, RotationVariation, depth) / 2;
}

// This may be negative, which Splits takes as no branches.
float NodeParams::BranchCount(int depth) const {
    float about = SplitVariation.At(float(depth));
    return SplitQuantity.At(float(depth)) + Random::Float(-about, about) * 0.5f;
}

std::vector<Vec3> NodeParams::Splits(int depth) {
    std::vector<Vec3> ways;
    // The number is drawn anew each time, so that many branches are rare.
    for (std::size_t i = 0; BranchCount(depth) > float(i); ++i) {
        // The entries of Spread are used in order first, and further branches repeat one picked by
        // chance. A steady count of 2.5 makes three branches, as 2.5 is more than 0, 1 and 2.
        Vec3 way = i < Spread.size() ? Spread[i] : RandomItem(Spread);
        ways.push_back(glm::angleAxis(glm::radians(Random::Float(0, 360)), Vec3(0, 1, 0)) * way);
    }
    return ways;
}

std::vector<Ref<DecorationObject>> NodeParams::GetDecorations(int depth) {
    std::vector<Ref<DecorationObject>> all;
    for (std::size_t kind = 0; kind < Decorations.size(); ++kind) {
        if (!Decorations[kind]) {
            Log::Warning("PlantNode " + Object().Name() + " has null decorations");
            // The index still moves on, so the kinds after a gap keep their own curves.
            continue;
        }
        float quantity = Of(DecorationQuantityCurves, kind).At(float(depth));
        for (int i = 0; float(i) < quantity; ++i) all.push_back(Decorate(kind, depth));
    }
    return all;
}

DecorationObject& NodeParams::Decorate(std::size_t kind, int depth) {
    auto& made = Copy(Decorations[kind]);
    float about = Of(DecorationAngleVariationCurves, kind).At(float(depth));
    // Here the variation counts in full to both sides, unlike in Positive: an angle of 30 with a
    // variation of 10 gives -40 to -20.
    float angle = Random::Float(-about, about) - Of(DecorationAngleCurves, kind).At(float(depth));
    made.Object().SetEuler({90, 0, 0});
    made.Object().TurnInWorld({angle, 0, 0});
    float height = Positive(Of(DecorationPositionCurves, kind), Of(DecorationPositionVariationCurves, kind), depth);
    // This is a share of the stem, not a length yet, and it stays just short of the stem's end.
    made.Object().SetPosition({0, std::min(height, 0.999f), 0});
    made.Object().SetLocalScale(Positive(Of(DecorationScaleCurves, kind), Of(DecorationScaleVariationCurves, kind), depth));
    return made;
}

}
