/*
 * Pairs a title with a scene loader; LearningSummaryController keeps it as a template, copies it
 * and calls Load on the copy.
 */
#pragma once
#include "core/loading/SceneActivityLoader.h"

/// Takes the learner to what was done earlier.
class PastActivitiesManager : public Engine::Component {
public:
    void Load();

private:
    Engine::Ref<Engine::Text> _titleText;
    Engine::LocalisedText _loadingText{"Loading/ProgressAreaLoader_LoadingText"};
    Engine::Ref<Kelvex::Loading::SceneActivityLoader> _sceneLoader;
    DESCRIBE(PastActivitiesManager, (Engine::Component), _titleText, _loadingText, _sceneLoader, Load)
};
