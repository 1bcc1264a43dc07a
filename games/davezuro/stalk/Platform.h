#pragma once
#include "engine/animation/Animator.h"
#include "engine/drawing/ParticleSystem.h"

namespace Kelvex::Games::DaveZuro {
using namespace Engine;

enum class LeafType {
    Standard,
    Bouncy,  // a flower, which flings the bean up high
    Fragile  // an old leaf, which breaks and grows back
};
DESCRIBE_ENUM(LeafType, Standard, Bouncy, Fragile)

/// How leaves of a type look.
struct LeafConfig {
    LeafType type = LeafType::Standard;
    AssetRef<Mesh> mesh;
    /// The mesh's own colours unless set.
    AssetRef<Material> mat;
    /// Of the ring that a bounce sends out.
    Colour pulseCol;
    DESCRIBE(LeafConfig, (), type, mesh, mat, pulseCol)
};

/// A leaf of the stalk, with or without a star.
class Platform : public Component {
public:
    static constexpr float REMAIN_BROKEN_TIME = 5, GROW_BACK_DURATION = 0.5f;

    /// Without a look it is an ordinary leaf. `scale` widens it, as seen from above.
    void Initialise(bool hasCollectible, const LeafConfig* look, float scale);
    /// The bean jumps off it there.
    void ProcessBounce(Vec3 contactPoint);

    LeafType Type() const { return _type; }
    /// Where a bean waits on it.
    const Ref<SceneObject>& StopTf() const { return _type == LeafType::Bouncy ? stopTf_WithBouncePad : stopTf_WithoutBouncePad; }

private:
    void Break();
    void GrowBack();

    Ref<Animator> bounceAnim, leafPulseAnimator;
    Ref<SpriteRenderer> leafPulseImage;
    Ref<ParticleSystem> bounceParticles, fragileLeafParticles;
    Ref<SceneObject> collectibleHolder;
    /// What is seen and what can be landed on.
    Ref<SceneObject> leafAndColliderParent;
    Ref<SceneObject> stopTf_WithoutBouncePad, stopTf_WithBouncePad;
    std::vector<Ref<SceneObject>> platformScalables;
    Ref<MeshRenderer> leafMeshRenderer;

    LeafType _type = LeafType::Standard;
    /// It is broken, or not yet whole again.
    bool _growingBack = false;
    Vec3 _wholeScale{1};
    DESCRIBE(Platform, (Component), bounceAnim, leafPulseAnimator, leafPulseImage, bounceParticles, fragileLeafParticles,
             collectibleHolder, leafAndColliderParent, stopTf_WithoutBouncePad, stopTf_WithBouncePad, platformScalables, leafMeshRenderer)
};

}
