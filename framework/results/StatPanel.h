#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

namespace Kelvex::Games::Common {
using namespace Engine;

/// A figure with its picture and name, for whoever shows some beside the results.
class StatPanel : public Component {
public:
    void SetSprite(const AssetRef<Engine::Sprite>& sprite) { _icon->SetSprite(sprite); }
    void SetTitle(const std::string& title) { _title->SetText(title); }
    void SetValue(const std::string& value) { _value->SetText(value); }
    const std::string& Title() const { return _title->GetText(); }
    const std::string& Value() const { return _value->GetText(); }

private:
    Ref<Image> _icon;
    Ref<Text> _title, _value;
    DESCRIBE(StatPanel, (Component), _icon, _title, _value)
};

}
