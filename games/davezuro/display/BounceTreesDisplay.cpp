/*
 * Shows the stalks of a game as a row of pictures, of which the current one fills with the climb.
 * Initialise makes the row from the chosen config, and the events for falls, completed levels and
 * respawns then decide which picture is current. A fall and a completed level both lead to a
 * respawn, and _resetTreeProgress tells the two apart.
 */
#include "games/davezuro/display/BounceTreesDisplay.h"

#include "core/helpers/TransformExtensions.h"
#include "core/log/EditorDebug.h"
#include "games/davezuro/BounceGameEvents.h"
#include "games/davezuro/BounceGameSingleton.h"

namespace Kelvex::Games::DaveZuro {

namespace EditorDebug = ::Common::EditorDebug;

void BounceTreeElement::OnCreated() {
    SetFill(0);
    glowImage->SetColour(glowImageStartColour);
}

void BounceTreeElement::SetFill(float part) {
    if (fillableImage) fillableImage->fillAmount = part;
    else EditorDebug::Log("Image component could not be found for BounceTreeElement on " + Object().Name());
}

void BounceTreeElement::Glow() {
    constexpr float duration = 0.25f;
    Animate::Value(*glowImage, &Graphic::GetColour, &Graphic::SetColour, glowImageEndColour, duration);
}

void BounceTreesDisplay::Subscribe() {
    auto& events = *BounceGameEvents::Instance();
    events.onPlayerFall.Add({this, &BounceTreesDisplay::OnPlayerFall});
    events.onLevelCompleted.Add({this, &BounceTreesDisplay::OnLevelCompleted});
    events.onPlayerRespawned.Add({this, &BounceTreesDisplay::OnPlayerRespawned});
}

void BounceTreesDisplay::Initialise() {
    auto& config = BounceGameSingleton::Instance()->Config();
    treesUIParentTf->SetActive(config.visibleTreesUI);
    if (!config.visibleTreesUI) return;
    // Clears out what already lies in the row, so that it holds just the copies made here.
    GamesFramework::Utils::TransformExtensions::DestroyChildren(*treesUILayoutGroupTf);
    for (int i = 0; i < config.maximumNumberOfTowers; ++i) _treeElements.push_back(Copy(treeElementTemplate, treesUILayoutGroupTf.Get()));
    // Needs at least one tower in the config: at() throws on an empty row.
    _currentTree = _treeElements.at(0);
}

void BounceTreesDisplay::SetProgress(float progress) {
    if (_currentTree) _currentTree->SetFill(progress);
    else EditorDebug::LogWarning("No CurrentTree has been set for BounceTreesDisplay");
}

void BounceTreesDisplay::OnLevelCompleted() {
    // Forgets an earlier fall, so the next respawn moves on instead of emptying this picture.
    _resetTreeProgress = false;
    _currentTree->SetFill(1);
    _currentTree->Glow();
}

void BounceTreesDisplay::OnPlayerRespawned() {
    // After a fall the same picture starts again from empty, and the flag is used up. Otherwise
    // the next one becomes current: with three pictures the index goes 0, 1, 2 and stays at 2.
    if (std::exchange(_resetTreeProgress, false)) return _currentTree->SetFill(0);
    // Where there are more stalks than pictures, the last one goes on.
    if (_currentTreeIndex + 1 < int(_treeElements.size())) _currentTree = _treeElements[std::size_t(++_currentTreeIndex)];
}

REGISTER_TYPE(BounceTreeElement)
REGISTER_TYPE(BounceTreesDisplay)

}
