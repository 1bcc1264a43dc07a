/*
 * Declares the component that starts the loading of the avatar editor.
 */
#pragma once
#include "core/loading/SceneActivityLoader.h"
#include "engine/ui/Text.h"

namespace Kelvex::Avatar3D {

/// Takes the learner into the avatar editor.
class AvatarLoader : public Engine::Component {
public:
    // Needs _sceneLoader; a missing title is merely skipped.
    void Load();
    std::string GetLoadingText() const;

private:
    Engine::Ref<Engine::Text> _titleText;
    // Used only while no gift is being chosen.
    Engine::LocalisedText _loadingText;
    Engine::Ref<Loading::SceneActivityLoader> _sceneLoader;
    DESCRIBE(AvatarLoader, (Engine::Component), _titleText, _loadingText, _sceneLoader, Load)
};

}
