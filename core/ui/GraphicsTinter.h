#pragma once
#include <map>

#include "engine/ui/Graphic.h"
#include "engine/ui/Text.h"

namespace Common::Components {
using namespace Engine;

/// Darkens, colours or greys all that is on and below its object: games that are still locked. What was set before
/// stays when something else is set.
///
///     tinter->ChangeBrightness(0.6f);
class GraphicsTinter : public Component {
public:
    /// 1 is as it is.
    void ChangeBrightness(float amount);
    void ChangeTint(Colour colour);
    /// From 0, in colour, to 1.
    void ChangeGrayscale(float amount);

    // For trying it in a scene.
    void DarkenTest() { ChangeBrightness(0.6f); }
    void BrightenTest() { ChangeBrightness(1); }
    void GrayscaleTest() { ChangeGrayscale(1); }
    void UngrayscaleTest() { ChangeGrayscale(0); }

private:
    bool IsReady();
    void Change(const char* property, MaterialValue value);
    void DarkenTexts(float amount);

    AssetRef<Material> tintableMat;
    /// Whether texts get another colour too when it gets darker.
    bool includeText = false;
    /// Collected once, at first use.
    std::optional<std::vector<Ref<Graphic>>> _childGraphics;
    AssetRef<Material> _materialInstance;
    std::map<const Text*, Colour> _originalTextColours;
    DESCRIBE(GraphicsTinter, (Component), tintableMat, includeText, ChangeBrightness, ChangeTint, ChangeGrayscale,
             DarkenTest, BrightenTest, GrayscaleTest, UngrayscaleTest)
};

/// Takes the colour out of all that is on and below its object, and gives it back.
class GraphicsGrayscaler : public Component {
public:
    const AssetRef<Shader>& GreyscaleShader() const { return greyscaleShader; }
    void SetShader(AssetRef<Shader> shader) { greyscaleShader = std::move(shader); }

    void SetToGrayscale();
    void RevertFromGrayscale();

private:
    AssetRef<Shader> greyscaleShader;
    /// Collected once, at first use.
    std::optional<std::vector<Ref<Graphic>>> _childGraphics;
    std::vector<AssetRef<Material>> _originalMaterials;
    DESCRIBE(GraphicsGrayscaler, (Component), greyscaleShader, SetToGrayscale, RevertFromGrayscale)
};

}
