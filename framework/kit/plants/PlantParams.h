#pragma once
#include "core/helpers/KelvexGameObject.h"
#include "engine/maths/Curve.h"

namespace Kelvex::GamesFramework::Generators {
using namespace Engine;

/// A leaf or flower on a stem. Its kinds add nothing but their names.
class DecorationObject : public KelvexGameObject {
    DESCRIBE(DecorationObject, (KelvexGameObject))
};
#define KELVEX_DECORATION(Name)                \
    class Name : public DecorationObject {     \
        DESCRIBE(Name, (DecorationObject))     \
    };
KELVEX_DECORATION(AutumnFivePointLeaf)
KELVEX_DECORATION(BlueDaisy)
KELVEX_DECORATION(BluePansy)
KELVEX_DECORATION(GreenFivePointLeaf)
KELVEX_DECORATION(OrangeDaisy)
KELVEX_DECORATION(PurpleDaisy)
KELVEX_DECORATION(PurpleHibiscus)
KELVEX_DECORATION(RedDaisy)
KELVEX_DECORATION(ThinSingleLeaf)
KELVEX_DECORATION(WhiteDaisy)
KELVEX_DECORATION(WideSingleLeaf)
KELVEX_DECORATION(YellowDaisy)
#undef KELVEX_DECORATION

/// What a plant grows by: all depends on the depth, which is 0 for the first stem and one more at each branching.
class IPlantParams {
public:
    virtual ~IPlantParams() = default;
    /// The cross-section of a stem.
    virtual const std::vector<Vec2>& FlatPattern() const = 0;
    virtual float GetLength(int depth) = 0;
    virtual float GetRotation(int depth) = 0;
    virtual float GetScale(int depth) = 0;
    /// New ones, for one stem. Their height says where along it they grow, from 0 to 1.
    virtual std::vector<Ref<DecorationObject>> GetDecorations(int depth) = 0;
    /// The directions of the branches.
    virtual std::vector<Vec3> Splits(int depth) = 0;
};

/// Drawn by a designer as curves over the depth, each with how much chance adds to it:
///
///     NodeParams:
///       SplitQuantity: [linear, [0, 3], [3, 0]]        # three branches, then two, one, none
///       LengthCurve: [linear, [0, .8], [3, .3]]
///       ThicknessCurve: [linear, [0, .08], [3, .02]]
///       Spread: [[.5, 1, 0], [-.5, 1, 0]]
///       Decorations: [kit/GreenLeaf]
///       DecorationQuantityCurves: [[[0, 0], [3, 4]]]
class NodeParams : public Component, public IPlantParams {
public:
    const std::vector<Vec2>& FlatPattern() const override { return Pattern; }
    float GetLength(int depth) override { return Positive(LengthCurve, LengthVariation, depth); }
    float GetRotation(int depth) override;
    float GetScale(int depth) override { return Positive(ThicknessCurve, ThicknessVariation, depth); }
    std::vector<Ref<DecorationObject>> GetDecorations(int depth) override;
    std::vector<Vec3> Splits(int depth) override;
    void SetDecorations(std::vector<Ref<DecorationObject>> decorations) { Decorations = std::move(decorations); }

private:
    static float Positive(const Curve& main, const Curve& variation, int depth);
    /// One of several curves; nothing where there are fewer.
    static const Curve& Of(const std::vector<Curve>& curves, std::size_t kind);
    float BranchCount(int depth) const;
    DecorationObject& Decorate(std::size_t kind, int depth);

    Curve SplitQuantity, SplitVariation, LengthCurve, LengthVariation, RotationCurve, RotationVariation, ThicknessCurve,
        ThicknessVariation;
    std::vector<Curve> DecorationQuantityCurves, DecorationPositionCurves, DecorationPositionVariationCurves,
        DecorationScaleCurves, DecorationScaleVariationCurves, DecorationAngleCurves, DecorationAngleVariationCurves;
    std::vector<Vec2> Pattern{{1, 0}, {0.5f, 0.87f}, {-0.5f, 0.87f}, {-1, 0}, {-0.5f, -0.87f}, {0.5f, -0.87f}};
    /// Branch directions, before each is turned round the stem by chance.
    std::vector<Vec3> Spread{{0.5f, 1, 0}};
    std::vector<Ref<DecorationObject>> Decorations;
    DESCRIBE(NodeParams, (Component), SplitQuantity, SplitVariation, LengthCurve, LengthVariation, RotationCurve,
             RotationVariation, ThicknessCurve, ThicknessVariation, DecorationQuantityCurves, DecorationPositionCurves,
             DecorationPositionVariationCurves, DecorationScaleCurves, DecorationScaleVariationCurves,
             DecorationAngleCurves, DecorationAngleVariationCurves, Pattern, Spread, Decorations)
};

}
