#pragma once
#include "engine/describe/Type.h"

namespace Engine {

/// How the outside of a collider rubs and bounces. Where two meet, the mean of both counts.
///
///     assets:
///       BallSurface: {Surface: {bounce: .8, friction: .3}}
class Surface : public DataAsset {
public:
    /// How much of its speed a thing keeps that hits it, from 0 to 1.
    float bounce = 0;
    /// What slows a thing that slides along it: 0 is ice, 1 is rubber.
    float friction = 0.6f;
    /// The same for one that does not slide yet; as above unless set.
    std::optional<float> grip;

    DESCRIBE(Surface, (), bounce, friction, grip)
};

}
