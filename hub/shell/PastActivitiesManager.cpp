/*
 * Shows the loading text, then loads the past activities scene with StartActivity as its callback.
 */
#include "hub/shell/PastActivitiesManager.h"

void PastActivitiesManager::Load() {
    _titleText->SetText(_loadingText.Text());
    _sceneLoader->Load("past-activities", "past-activities", {_sceneLoader.Get(), &Kelvex::Loading::SceneActivityLoader::StartActivity});
}

REGISTER_TYPE(PastActivitiesManager)
