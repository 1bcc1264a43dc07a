/*
 * Plays clips on a figure made of parts, one at a time or with a fade between two. A clip's
 * progress is not counted up but worked out from the game time at which it began, so starting
 * later, starting midway and standing still are mere changes to the PlayedClip. Each late frame
 * poses the parts until nothing moves any more, and starting a clip wakes the figure again.
 * FlatFigures copies such figures by name and swaps the sprites of their parts.
 */
#include "engine/animation/FlatFigure.h"

#include "engine/log/Log.h"
#include "engine/object/Path.h"
#include "engine/object/Search.h"
#include "engine/time/Time.h"

namespace Engine {

REGISTER_TYPE(FlatFigure)
REGISTER_TYPE(FlatFigures)

namespace {
/// Frame times add up a hair wrong: what is missing to a clip's end all the same.
constexpr double hair = 1e-4;
}

float PlayedClip::Place() const {
    if (_stands) return *_stands;
    // A finished clip stays at its end, where the remainder below would throw it back to 0.
    if (_length <= 0 || IsCompleted()) return _length;
    // The beginning may still lie ahead during a fade; until then the clip waits at 0.
    return float(std::fmod(std::max(Time::Seconds() - _began, 0.0), double(_length)));
}
bool PlayedClip::IsCompleted() const {
    return !_stands && _plays > 0 && Time::Seconds() - _began + hair >= Duration();
}

std::shared_ptr<PlayedClip> FlatFigure::Start(const std::string& name) {
    auto* clip = clips.Find(name);
    if (!clip || !*clip) {
        Log::Fault("The figure " + PathOf(Object()) + " has no clip " + name);
        return nullptr;
    }
    auto played = std::make_shared<PlayedClip>();
    played->_name = name, played->_clip = *clip, played->_length = (*clip)->Length();
    played->_plays = (*clip)->loop ? 0 : 1;
    played->_began = Time::Seconds();
    // Wakes OnLateFrame and lets the end be told again. An unknown name has returned before this,
    // so what is playing goes on undisturbed.
    _settled = _told = false;
    _fade = 0;
    return played;
}

FlatFigure::Played FlatFigure::FadeIn(const std::string& name, float seconds, std::optional<int> rounds) {
    auto played = Start(name);
    if (!played) return nullptr;
    if (rounds) played->_plays = *rounds;
    if (_now && seconds > 0) {
        // A copy is frozen, because callers may still hold the old clip and ask it whether it is
        // completed.
        _before = std::make_shared<PlayedClip>(*_now);
        _before->_stands = _now->Place();
        _fade = seconds, _fadeBegan = Time::Seconds();
        // The new clip begins when the fade ends, and shows its first moment until then.
        played->_began += seconds;
    }
    return _now = played;
}

FlatFigure::Played FlatFigure::PlayFrom(const std::string& name, float seconds) {
    auto played = Start(name);
    if (!played) return nullptr;
    // Half a second in means that it began half a second ago.
    played->_began -= seconds;
    return _now = played;
}

FlatFigure::Played FlatFigure::StandAt(const std::string& name, float part) {
    auto played = Start(name);
    if (!played) return nullptr;
    played->_stands = part * played->_length;
    return _now = played;
}

void FlatFigure::OnCreated() { Object().SetLayerOfTree(Object().Layer()); }

void FlatFigure::OnEnabled() {
    DrawGroup::OnEnabled();
    if (!_now && !plays.empty()) Play(plays);
    Pose(true);
}

void FlatFigure::OnLateFrame() {
    if (_settled) return;
    Pose(false);
    bool isFading = _fade > 0 && Time::Seconds() < _fadeBegan + _fade;
    bool isOver = _now && _now->IsCompleted();
    // Worked out after posing, so the last pose is shown before the figure rests, and before
    // Completed, so a listener that starts another clip can wake it again.
    _settled = !isFading && (!_now || _now->_stands || isOver);
    // The name is copied because a listener may replace _now, and _told is set beforehand so that
    // a clip started there can clear it.
    if (isOver && !std::exchange(_told, true)) Completed(std::string(_now->_name));
}

void FlatFigure::Pose(bool anew) {
    _pose.Begin(Object());
    auto add = [&](const PlayedClip& played, float weight) { _pose.Add(*played._clip, played.Place(), weight); };
    // The new clip's share: 0.05 seconds into a fade of 0.2 it is 0.25, and the old one keeps
    // 0.75.
    float part = _fade > 0 ? std::min(float(Time::Seconds() - _fadeBegan) / _fade, 1.0f) : 1;
    if (_before && part < 1) add(*_before, 1 - part);
    if (_now && part > 0) add(*_now, part);
    _pose.EndLayer();
    _pose.Show(anew);
}

Ref<SpriteRenderer> FlatFigure::Part(const std::string& name) const {
    auto object = Object().Below(name);
    return object ? object->Find<SpriteRenderer>() : nullptr;
}

void FlatFigure::SetTint(Colour tint) {
    // Alpha goes into the group's opacity alone, so it is not carried twice.
    colour = {tint.r, tint.g, tint.b, 1};
    opacity = tint.a;
}

void FlatFigure::SetDrawLayer(int layer) {
    for (auto& part : Object().FindAllBelow<Renderer>(Also::Inactive)) part->drawLayer = layer;
}

Ref<FlatFigure> FlatFigures::Make(const std::string& name, const std::string& skin, SceneObject* parent) const {
    auto* look = figures.Find(name);
    auto* pictures = skins.Find(skin);
    // An empty skin name is allowed and keeps the figure's own pictures; an unknown one fails
    // before anything is copied.
    if (!look || !*look || (!skin.empty() && !pictures)) {
        Log::Fault("Among the figures " + this->name + " there is no " + (pictures || skin.empty() ? name : "skin " + skin));
        return nullptr;
    }
    auto& made = Copy(**look, parent);
    if (parent) made.SetLayerOfTree(parent->Layer());
    auto figure = made.Find<FlatFigure>();
    if (figure && pictures)
        for (auto& [part, picture] : *pictures)
            if (auto at = figure->Part(part)) at->sprite = picture;
    return figure;
}

}
