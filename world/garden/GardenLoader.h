#pragma once
#include "core/loading/SceneActivityLoader.h"
#include "engine/ui/Text.h"

namespace Kelvex::Games::Garden {

/// Takes the learner into the own garden or house.
class GardenLoader : public Component {
public:
    void Load();
    std::string GetLoadingText() const;
    /// While a present for a friend is being chosen.
    static std::string LoadingTextGifting();

private:
    Ref<Text> _titleText;
    LocalisedText _loadingText;
    std::string _spaceToLoad = "garden";
    Ref<Kelvex::Loading::SceneActivityLoader> _sceneLoader;
    DESCRIBE(GardenLoader, (Component), _titleText, _loadingText, _spaceToLoad, _sceneLoader, Load)
};

}
