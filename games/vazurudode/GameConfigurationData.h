#pragma once
#include <map>

#include "games/vazurudode/cake/CakeData.h"

namespace Kelvex::Games::VazuRudode {

/// What the shop bakes, and for how long it is open.
class GameConfigurationData : public DataAsset {
public:
    std::vector<AssetRef<CakeData>> Cakes;
    /// What toppings look like, by the objects' names.
    std::vector<Ref<SceneObject>> ToppingsModels;
    std::vector<AssetRef<ToppingData>> ToppingsData;

    /// Before the models are asked for.
    void Setup();
    /// In seconds.
    float TotalPlayTime() const { return _totalPlayTime; }
    AssetRef<CakeData> GetRandomCake() const;
    AssetRef<ToppingData> GetRandomToppingData() const;
    /// None, with an error in the log, when there is none of that name.
    Ref<SceneObject> GetToppingModel(const std::string& toppingName) const;
    /// Whose template has that name, which is how all devices know what was made.
    AssetRef<CakeData> CakeMadeFrom(const std::string& templateName) const;
    AssetRef<ToppingData> ToppingMadeFrom(const std::string& templateName) const;

private:
    float _totalPlayTime = 60;

    std::map<std::string, Ref<SceneObject>> _toppingsModels;
    DESCRIBE(GameConfigurationData, (), Cakes, _totalPlayTime, ToppingsModels, ToppingsData)
};

}
