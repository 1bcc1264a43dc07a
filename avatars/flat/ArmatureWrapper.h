#pragma once
#include "engine/animation/FlatFigure.h"

namespace Kelvex::GamesFramework::Characters {

class ArmatureAnimationExecutor;

/// Names the flat figure that stands at its object: one of a set, and what it wears.
///
///     - {name: Monster, ArmatureWrapper: {SkeletonDataName: monsters, ArmatureName: cake, SkinName: pink}}
class ArmatureWrapper : public Engine::Component {
public:
    Engine::AssetRef<Engine::FlatFigures> SkeletonDataName;
    std::string ArmatureName, SkinName;
    /// Once it has been made.
    Engine::Ref<Engine::FlatFigure> Armature;
    DESCRIBE(ArmatureWrapper, (Engine::Component), SkeletonDataName, ArmatureName, SkinName)
};

/// Makes the figure that a wrapper names.
class ArmatureWrapperModel {
public:
    explicit ArmatureWrapperModel(ArmatureWrapper& wrapper, Engine::SceneObject* parent = nullptr);
    /// Another one with each call; none for a figure that could not be made.
    std::unique_ptr<ArmatureAnimationExecutor> GetConcurrentExecutor() const;
    Engine::Ref<ArmatureWrapper> ArmatureView;
};

}
