#include "engine/drawing/Drawing.h"

#include "engine/base/ProcessWide.h"
#include "engine/camera/Camera.h"
#include "engine/drawing/Painter.h"
#include "engine/drawing/SceneDrawer.h"
#include "engine/drawing/Screen.h"
#include "engine/ui/Canvas.h"

namespace Engine::Drawing {

namespace {

struct State {
    Quality quality = Quality::Full;
    float shadowDistance = 1000;
};
ProcessWide<State> state;
ProcessWide<SceneDrawer> scenes;
ProcessWide<Painter> painter;

}

void SetQuality(Quality quality) { state->quality = quality; }
Quality CurrentQuality() { return state->quality; }
float ShadowDistance() { return state->shadowDistance; }
void SetShadowDistance(float distance) { state->shadowDistance = std::max(distance, 0.0f); }

void DrawCamera(Camera& camera) { scenes->DrawOnTexture(camera); }

void RenderFrame() {
    std::vector<Camera*> onScreen;
    for (auto* camera : Camera::Live()) {
        if (camera->target)
            scenes->DrawOnTexture(*camera);
        else
            onScreen.push_back(camera);
    }
    scenes->DrawOnScreen(onScreen);
    painter->Begin(Screen::Now().Size());
    Ui::Paint(*painter);
    painter->End();
    Screen::Now().Present();
}

}
