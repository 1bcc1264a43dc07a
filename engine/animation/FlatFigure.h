#pragma once
#include "engine/animation/ClipPose.h"
#include "engine/describe/OrderedMap.h"
#include "engine/drawing/DrawGroup.h"
#include "engine/drawing/Renderer.h"
#include "engine/events/Event.h"

namespace Engine {

/// A clip while a figure plays it; it can be asked later too.
class PlayedClip {
public:
    const std::string& Name() const { return _name; }
    /// In game seconds, with all its rounds; one round of a clip that goes on without end.
    float Duration() const { return _length * float(std::max(_plays, 1)); }
    /// Never of one without end, or that stands still.
    bool IsCompleted() const;

private:
    friend class FlatFigure;
    /// How far it has got in its round.
    float Place() const;
    std::string _name;
    AssetRef<AnimationClip> _clip;
    float _length = 0;
    int _plays = 1;
    /// The game time at which it was at its beginning; where it stands when it does not move.
    double _began = 0;
    std::optional<float> _stands;
};

/// A creature or a thing of the flat world. Its bones are the objects below it, each with a picture or a shape; clips
/// turn and move them by name.
///
///     Frog:
///       FlatFigure: {plays: idle, clips: {idle: Breathes, jump: Jumps}}
///       children:
///         - {name: Leg, at: [.1, .1, 0], SpriteRenderer: {sprite: leg, height: .2}}
///         - {name: Body, SpriteRenderer: {sprite: body, height: .5}, children: [{name: Eye, …}]}
///
///     auto jump = frog->Play("jump");
///     if (jump && jump->IsCompleted()) frog->FadeIn("idle", 0.2f, 0);
///     frog->Object().SetLocalScale({-1, 1, 1});                      // looks the other way
///     frog->Part("Body")->colour = green;
///
/// All of it is on the figure's own layer. What comes later in the tree lies over what comes before, unless a `drawOrder`
/// says otherwise; the order of the whole is its own. Clips leave the figure's own scale alone, or it could not be mirrored.
class FlatFigure : public DrawGroup {
public:
    static constexpr int order = -1000;
    using Played = std::shared_ptr<const PlayedClip>;

    OrderedMap<std::string, AssetRef<AnimationClip>> clips;
    /// The clip that it begins with.
    std::string plays;
    /// A clip has been played to its end.
    Event<const std::string&> Completed;

    FlatFigure() { together = true; }

    /// Plays a clip so many rounds, 0 being without end; unless told, as often as the clip itself says. None when there is
    /// no such clip.
    Played Play(const std::string& clip, std::optional<int> rounds = {}) { return FadeIn(clip, 0, rounds); }
    /// Goes over from what is played in so many seconds; both clips stand still meanwhile.
    Played FadeIn(const std::string& clip, float seconds, std::optional<int> rounds = {});
    /// Begins so many seconds into the clip.
    Played PlayFrom(const std::string& clip, float seconds);
    /// Shows the clip as it is at that part of its length, and stands still.
    Played StandAt(const std::string& clip, float part);
    /// What it plays now, or played last.
    Played Now() const { return _now; }

    /// A picture by the name of its object; none when there is none.
    Ref<SpriteRenderer> Part(const std::string& name) const;
    void SetTint(Colour tint);
    void SetDrawLayer(int layer);

    void OnCreated() override;
    void OnEnabled() override;
    void OnLateFrame() override;

private:
    std::shared_ptr<PlayedClip> Start(const std::string& clip);
    void Pose(bool anew);

    std::shared_ptr<PlayedClip> _now, _before;
    double _fadeBegan = 0;
    float _fade = 0;
    /// Nothing moves any more, and whether the end was told.
    bool _settled = false, _told = false;
    ClipPose _pose;
    DESCRIBE(FlatFigure, (DrawGroup), clips, plays)
};

/// Figures that code makes by name, and what their parts may show instead.
///
///     monsters:
///       FlatFigures:
///         figures: {cake: CakeMonster, soup: SoupMonster}
///         skins: {pink: {Body: pink body, Arm: pink arm}}
///
///     auto monster = monsters->Make("cake", "pink", &Object());
class FlatFigures : public DataAsset {
public:
    OrderedMap<std::string, Ref<SceneObject>> figures;
    OrderedMap<std::string, OrderedMap<std::string, AssetRef<Sprite>>> skins;

    /// None, with an error in the log, when there is no such figure or skin.
    Ref<FlatFigure> Make(const std::string& figure, const std::string& skin = "", SceneObject* parent = nullptr) const;
    DESCRIBE(FlatFigures, (), figures, skins)
};

}
