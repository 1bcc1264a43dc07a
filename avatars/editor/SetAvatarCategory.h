#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

/// Says which tab of a wheel is open: its name and its picture.
///
///     AvatarCategoryPicker: {onOpened: Category.SetFromObject}
class SetAvatarCategory : public Engine::Component {
public:
    void Set(const std::string& name, const Engine::AssetRef<Engine::Sprite>& sprite);
    /// With the words and the picture that are on it.
    void SetFromObject(const Engine::Ref<Engine::SceneObject>& object);
    /// A number as whole digits, or with two decimals.
    void SetFloat(float value);

private:
    bool m_FlaotToIntText = false;
    std::string m_Prefix, m_Suffix;
    Engine::Ref<Engine::Image> categoryImage;
    Engine::Ref<Engine::Text> textComponent;
    DESCRIBE(SetAvatarCategory, (Engine::Component), m_FlaotToIntText, m_Prefix, m_Suffix, categoryImage, textComponent,
             SetFromObject, SetFloat)
};
