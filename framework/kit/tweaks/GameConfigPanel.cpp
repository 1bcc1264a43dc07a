/*
 * Loads, applies and saves a scene's tweaks, and slides their panel in and out. At the start the
 * kept map is read under the active scene's name and handed element by element to the applier,
 * which sets the game and then the widget. Later changes come from the elements through
 * OnValueChanged, which passes the value to the applier and rewrites the whole record.
 */
#include "framework/kit/tweaks/GameConfigPanel.h"

#include "core/log/EditorDebug.h"
#include "engine/json/JsonText.h"
#include "engine/scenes/Scenes.h"
#include "engine/storage/Preferences.h"

namespace Kelvex::GameConfigManager {

REGISTER_TYPE(GameConfigPanel)

void GameConfigApplier::OnLoad(GameConfigElementBase& element, const std::string& elementId, const std::string& value) {
    if (value.empty()) return OnDataNotFound(element, elementId);
    // This is the applier's own method, not the panel's, so loading does not write the record
    // again.
    OnValueChanged(elementId, value);
    element.Initialise(value);
}

std::optional<std::map<std::string, std::string>> GameConfigSaver::ReturnGameConfig(const std::string& gameID) {
    auto kept = Preferences::Now().GetText(gameID + GAME_CONFIG_KEY);
    if (kept.empty()) return {};
    return TolerantJson::Read<std::map<std::string, std::string>>(kept);
}

void GameConfigSaver::SaveGameConfig(const std::string& gameID, const std::vector<Ref<GameConfigElementBase>>& elements) {
    // Built afresh, so IDs that have left the panel drop out of the record; if two elements share
    // an ID, the later one wins.
    Json all = Json::object();
    for (auto& element : elements)
        all[element->ID()] = element->Value().empty() ? Json() : Json(element->Value());
    Preferences::Now().SetText(gameID + GAME_CONFIG_KEY, WriteJson(all));
}

std::vector<Ref<GameConfigElementBase>> GameConfigPanel::Elements() const {
    return Object().FindAllBelow<GameConfigElementBase>();
}

void GameConfigPanel::OnStarted() {
    if (toggleButton) {
        toggleButton->onClick.Add({this, &GameConfigPanel::Toggle});
        _buttonRt = Rectangle::Of(toggleButton->Object());
        _buttonRt->SetAnchoredPosition(buttonClosePos);
    }
    if (panelTf) panelTf->SetAnchoredPosition(panelClosePos);
    if (resetButton) resetButton->onClick.Add({this, &GameConfigPanel::Reset});
    auto kept = GameConfigSaver::ReturnGameConfig(Scenes::ActiveName()).value_or(std::map<std::string, std::string>());
    // Indexing the map adds an empty string for an ID that was not saved, which OnLoad takes as
    // not found.
    if (gameConfigApplier)
        for (auto& element : Elements()) gameConfigApplier->OnLoad(*element, element->ID(), kept[element->ID()]);
}

void GameConfigPanel::OnValueChanged(const std::string& elementId, const std::string& value) {
    if (gameConfigApplier) gameConfigApplier->OnValueChanged(elementId, value);
    auto elements = Elements();
    // Finding no elements would otherwise overwrite the kept values with an empty object.
    if (!elements.empty()) GameConfigSaver::SaveGameConfig(Scenes::ActiveName(), elements);
}

void GameConfigPanel::Reset() {
    for (auto& element : Elements()) element->ResetToDefault();
}

void GameConfigPanel::Toggle() {
    if (!_buttonRt || !panelTf) return;
    _isOpening = !_isOpening;
    if (_isOpening) Move(*_buttonRt, buttonOpenPos, *panelTf, panelOpenPos);
    else Move(*panelTf, panelClosePos, *_buttonRt, buttonClosePos);
}

void GameConfigPanel::Move(Rectangle& first, Vec2 firstEnd, Rectangle& then, Vec2 thenEnd) {
    auto glide = [speed = openSpeed](Rectangle& part, Vec2 end, Callback<> next) {
        return Animate::Value(part, &Rectangle::AnchoredPosition, &Rectangle::SetAnchoredPosition, end, speed,
                              {.bySpeed = true, .realTime = true, .onComplete = std::move(next)});
    };
    _moveAnimation.Stop();
    // This runs after Move has returned, so glide and thenEnd are copied and the rectangle is held
    // by a Ref. Both legs use _moveAnimation, so a press midway stops whichever is running.
    _moveAnimation = glide(first, firstEnd, {this, [this, glide, then = Ref(then), thenEnd] {
        _moveAnimation = glide(*then, thenEnd, [] { ::Common::EditorDebug::Log("OnToggleComplete"); });
    }});
}

}
