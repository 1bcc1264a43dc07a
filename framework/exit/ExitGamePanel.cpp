/*
 * Keeps one process-wide flag for whether the question about leaving is up, and logs each time it
 * is set.
 */
#include "framework/exit/ExitGamePanel.h"

#include "core/log/EditorDebug.h"
#include "engine/base/ProcessWide.h"

namespace Kelvex::GamesFramework::ExitGamePanel {

namespace {
Engine::ProcessWide<bool> isVisible;
}

bool Visible() { return *isVisible; }
void SetVisible(bool visible) {
    ::Common::EditorDebug::Log(std::string("Setting ExitGamePanel.Visible to ") + (visible ? "True" : "False"));
    *isVisible = visible;
}

}
