/*
 * Writes a name, between prefix and suffix, and a picture onto a label; SetFromObject and SetFloat
 * both end in Set, which skips whatever is missing.
 */
#include "avatars/editor/SetAvatarCategory.h"

#include "engine/language/Format.h"
#include "engine/maths/Numbers.h"

using namespace Engine;

REGISTER_TYPE(SetAvatarCategory)

void SetAvatarCategory::Set(const std::string& name, const AssetRef<Sprite>& sprite) {
    if (textComponent) textComponent->SetText(m_Prefix + name + m_Suffix);
    if (categoryImage && sprite) categoryImage->SetSprite(sprite);
}

void SetAvatarCategory::SetFromObject(const Ref<SceneObject>& object) {
    if (!object) return;
    auto image = object->FindBelow<Image>();
    auto text = object->FindBelow<Text>();
    Set(text ? text->GetText() : object->Name(), image ? image->GetSprite() : nullptr);
}

void SetAvatarCategory::SetFloat(float value) {
    // 2.6 becomes "3" or "2.60"; the null sprite leaves the picture alone.
    Set(m_FlaotToIntText ? std::to_string(int(Round(value))) : Format("{0:F2}", {value}), nullptr);
}
