/*
 * Recolours the graphics below an object by giving them changed materials. The tinter gathers its
 * changes in a material copied from a template, while the grayscaler swaps in a shader and can put
 * copies of the former materials back. Both collect their graphics once, on first use.
 */
#include "core/ui/GraphicsTinter.h"

namespace Common::Components {

namespace {

const char *const BrightnessProperty = "_BrightnessAmount", *const TintProperty = "_Color", *const GrayscaleProperty = "_EffectAmount";

std::vector<Ref<Graphic>>& GraphicsOf(const SceneObject& object, std::optional<std::vector<Ref<Graphic>>>& collected) {
    // Inactive graphics are included; those added below the object later are not noticed.
    if (!collected) collected = object.FindAllBelow<Graphic>(Also::Inactive);
    return *collected;
}

}

bool GraphicsTinter::IsReady() { return tintableMat && !GraphicsOf(Object(), _childGraphics).empty(); }

void GraphicsTinter::Change(const char* property, MaterialValue value) {
    if (!IsReady()) return;
    // Copying the last instance keeps earlier changes, so a tint survives a new brightness. The
    // template itself is not altered.
    auto changed = std::make_shared<Material>(_materialInstance ? *_materialInstance : *tintableMat);
    changed->Set(property, std::move(value));
    _materialInstance = changed;
    for (auto& graphic : *_childGraphics)
        if (graphic) graphic->SetMaterial(_materialInstance);
}

void GraphicsTinter::ChangeBrightness(float amount) {
    Change(BrightnessProperty, amount);
    // IsReady has also collected the graphics that DarkenTexts reads.
    if (includeText && IsReady()) DarkenTexts(amount);
}
void GraphicsTinter::ChangeTint(Colour colour) { Change(TintProperty, colour); }
void GraphicsTinter::ChangeGrayscale(float amount) { Change(GrayscaleProperty, amount); }

void GraphicsTinter::DarkenTexts(float amount) {
    for (auto& graphic : *_childGraphics)
        if (auto* text = dynamic_cast<Text*>(graphic.Get())) {
            // The colour is recorded the first time only, so amounts do not pile up: 0.8 at 0.5
            // gives 0.4, and at 1 it is 0.8 again.
            auto own = _originalTextColours.try_emplace(text, text->GetColour()).first->second;
            text->SetColour({own.r * amount, own.g * amount, own.b * amount, own.a});
        }
}

void GraphicsGrayscaler::SetToGrayscale() {
    if (!greyscaleShader) return;
    for (auto& graphic : GraphicsOf(Object(), _childGraphics)) {
        auto own = graphic ? graphic->GetMaterial() : nullptr;
        // A missing graphic or material still takes a slot, because the way back pairs both lists
        // by position.
        _originalMaterials.push_back(own ? std::make_shared<Material>(*own) : nullptr);
        if (graphic) graphic->SetMaterial(std::make_shared<Material>(greyscaleShader));
    }
}

void GraphicsGrayscaler::RevertFromGrayscale() {
    // Nothing was stored yet, so there is nothing to index below.
    if (_originalMaterials.empty()) return;
    auto& graphics = GraphicsOf(Object(), _childGraphics);
    for (std::size_t i = 0; i < graphics.size(); ++i)
        if (graphics[i]) graphics[i]->SetMaterial(_originalMaterials[i]);
}

REGISTER_TYPE(GraphicsTinter)
REGISTER_TYPE(GraphicsGrayscaler)

}
