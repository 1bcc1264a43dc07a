/*
 * Loads one fixed scene by its name, and builds a small table from scene names to bundle names at
 * each call.
 */
#include "core/scenes/KelvexCore.h"

#include "engine/scenes/Scenes.h"

namespace KelvexCore::Scenes {

void TransitionToVovez() { Engine::Scenes::Load("vovez"); }

std::map<std::string, std::string> ArbitraryBundledScenes() {
    return {{"QuestionDisplayTestScene", "question-display-test"},
            {"assessment", "assessment"},
            {"question-preview", "question-preview"}};
}

}
