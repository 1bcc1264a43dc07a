#pragma once
#include "games/vazurudode/toppings/ToppingData.h"

namespace Kelvex::Games::VazuRudode {

/// A cake that may be ordered.
class CakeData : public DataAsset {
public:
    /// On the order card.
    const AssetRef<Sprite>& Representation() const { return _representation; }
    const Ref<SceneObject>& Model() const { return _model; }
    /// What it brings when it is done.
    int Score() const { return _score; }
    /// What has to be on it; some things more than once.
    const std::vector<AssetRef<ToppingData>>& ToppingsToMatch() const { return _toppingsToMatch; }

private:
    AssetRef<Sprite> _representation;
    Ref<SceneObject> _model;
    int _score = 50;
    std::vector<AssetRef<ToppingData>> _toppingsToMatch;
    DESCRIBE(CakeData, (), _representation, _model, _score, _toppingsToMatch)
};

}
