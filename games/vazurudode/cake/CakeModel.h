#pragma once
#include "engine/drawing/Renderer.h"
#include "engine/network/Things.h"
#include "games/vazurudode/cake/CakeData.h"

namespace Kelvex::Games::VazuRudode {

class CakeController;
class CakeModel;

/// A part of a cake that toppings can land on.
class CakeCollision : public Component {
public:
    /// None once the cake is done.
    Ref<CakeController> Cake() const;
    /// What is painted.
    const Ref<Renderer>& RendererToColouring() const { return _rendererToColouring; }
    /// The first part of the cake that has the same paint; -1 without one.
    int GetIndexPositionToRender() const;
    const Ref<CakeModel>& Model() const { return _cakeModel; }

    void OnCreated() override;

private:
    Ref<Renderer> _rendererToColouring;

    Ref<CakeModel> _cakeModel;
    DESCRIBE(CakeCollision, (Component), _rendererToColouring)
};

/// A cake on the table. Beside it stands a NetworkView: all who bake along have the same one.
class CakeModel : public Component, public Network::IMade {
public:
    const AssetRef<VazuRudode::CakeData>& CakeData() const { return _cakeData; }
    const std::vector<Ref<VazuRudode::CakeCollision>>& CakeCollision() const { return _cakeCollisions; }
    const Ref<CakeController>& Cake() const { return _cake; }

    // Where the computer puts its toppings: once on each spot
    bool IsAvailableToSpawnTopping() const { return !_spawnPoints.empty(); }
    Ref<SceneObject> GetRandomSpawnPoint();
    /// Not the uppermost one.
    Ref<VazuRudode::CakeCollision> GetRandomCakeCollision() const;

    /// A number that no part has paints nothing.
    void ColorRenderCollision(int index, Colour colour);

    void OnMade(const Network::Values& values) override;

private:
    void SetCakeModel();
    void SetCakeRepresentation();
    void SetParentAfterSpawn();

    std::vector<Ref<SceneObject>> _spawnPoints;

    AssetRef<VazuRudode::CakeData> _cakeData;
    Ref<CakeController> _cake;
    /// From below to the top.
    std::vector<Ref<VazuRudode::CakeCollision>> _cakeCollisions;
    DESCRIBE(CakeModel, (Component), _spawnPoints)
};

}
