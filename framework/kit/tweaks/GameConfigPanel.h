#pragma once
#include <map>
#include <optional>

#include "engine/animation/Animate.h"
#include "engine/ui/Button.h"
#include "framework/kit/tweaks/GameConfigElements.h"

namespace Kelvex::GameConfigManager {

/// Writes the values of the tweak panel into a game:
///
///     class GolfTweaks : public GameConfigApplier {
///         void OnValueChanged(const std::string& id, const std::string& value) override { … }
///         void OnDataNotFound(GameConfigElementBase& element, const std::string& id) override { element.Initialise(…); }
class GameConfigApplier : public Component {
public:
    virtual void OnValueChanged(const std::string&, const std::string&) {}
    /// Nothing was kept for this one: it begins with the game's own value.
    virtual void OnDataNotFound(GameConfigElementBase&, const std::string&) {}
    void OnDataFound(const std::string& elementId, const std::string& value) { OnValueChanged(elementId, value); }
    void OnLoad(GameConfigElementBase& element, const std::string& elementId, const std::string& value);
    DESCRIBE(GameConfigApplier, (Component))
};

/// Keeps a game's tweaks on the device, by the name of its scene.
namespace GameConfigSaver {

constexpr const char* GAME_CONFIG_KEY = "_GameConfig";
/// From an element's id to its value; none when nothing is kept.
std::optional<std::map<std::string, std::string>> ReturnGameConfig(const std::string& gameID);
void SaveGameConfig(const std::string& gameID, const std::vector<Ref<GameConfigElementBase>>& elements);

}

/// A panel at the edge of a game's scene with which its makers try values while they play.
class GameConfigPanel : public Component {
public:
    void OnValueChanged(const std::string& elementId, const std::string& value);
    void OnStarted() override;

private:
    std::vector<Ref<GameConfigElementBase>> Elements() const;
    void Toggle();
    void Reset();
    /// One after the other, at the panel's speed.
    void Move(Rectangle& first, Vec2 firstEnd, Rectangle& then, Vec2 thenEnd);

    float openSpeed = 750;
    Ref<GameConfigApplier> gameConfigApplier;
    Ref<Button> toggleButton, resetButton;
    Vec2 buttonOpenPos{0}, buttonClosePos{0}, panelOpenPos{0}, panelClosePos{0};
    Ref<Rectangle> panelTf, _buttonRt;
    bool _isOpening = false;
    Animation _moveAnimation;
    DESCRIBE(GameConfigPanel, (Component), openSpeed, gameConfigApplier, toggleButton, buttonOpenPos, buttonClosePos, panelTf,
             panelOpenPos, panelClosePos, resetButton)
};

}
