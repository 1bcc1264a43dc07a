/*
 * Finds cakes, toppings and their models, by chance or by name. GetToppingModel searches the map
 * that Setup builds and finds nothing before Setup has run; the other lookups read the lists
 * directly.
 */
#include "games/vazurudode/GameConfigurationData.h"

#include "engine/log/Log.h"
#include "framework/game/Kit.h"

namespace Kelvex::Games::VazuRudode {

REGISTER_TYPE(ToppingData)
REGISTER_TYPE(CakeData)
REGISTER_TYPE(GameConfigurationData)

void GameConfigurationData::Setup() {
    // Starting from an empty map lets Setup run again without keeping old entries. Of two models
    // with the same name, the later one stays.
    _toppingsModels.clear();
    for (auto& model : ToppingsModels) _toppingsModels[model->Name()] = model;
}

AssetRef<CakeData> GameConfigurationData::GetRandomCake() const { return RandomItem(Cakes); }
AssetRef<ToppingData> GameConfigurationData::GetRandomToppingData() const { return RandomItem(ToppingsData); }

Ref<SceneObject> GameConfigurationData::GetToppingModel(const std::string& toppingName) const {
    auto found = _toppingsModels.find(toppingName);
    if (found != _toppingsModels.end()) return found->second;
    Log::Error("Model not found for topping: <b>" + toppingName + "</b>");
    return nullptr;
}

AssetRef<CakeData> GameConfigurationData::CakeMadeFrom(const std::string& templateName) const {
    // Takes the first cake in list order whose model has exactly this name, and null if none has.
    auto found = std::ranges::find_if(Cakes, [&](auto& cake) { return cake->Model()->Name() == templateName; });
    return found == Cakes.end() ? nullptr : *found;
}

AssetRef<ToppingData> GameConfigurationData::ToppingMadeFrom(const std::string& templateName) const {
    auto found = std::ranges::find_if(ToppingsData, [&](auto& topping) { return topping->Template()->Name() == templateName; });
    return found == ToppingsData.end() ? nullptr : *found;
}

}
