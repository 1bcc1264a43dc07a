#pragma once
#include "avatars/look/PlacedAvatar.h"
#include "engine/ui/Image.h"
#include "framework/game/Kit.h"

namespace Kelvex::Games::Chef {
using namespace Engine;

/// A cook behind the counter, with name and score in front. Both are there before the avatar has come.
class ChefPlayer : public Component {
public:
    /// Whoever plays here; 0 and below are computers. The plate gets the player's colour.
    void Show(int userId, Colour colour);
    void SetName(const std::string& name) { _nameLabel->SetText(name); }
    int Score() const { return _score; }
    void SetScore(int score);
    void Smile() { Trigger("Smile"); }
    void Frown() { Trigger("Frown"); }

private:
    void Trigger(const std::string& name);
    void OnPlaced();

    Ref<Avatar3D::PlacedAvatar> _avatar;
    Ref<Text> _scoreLabel, _nameLabel;
    Ref<Plate> _plate;

    int _score = 0;
    DESCRIBE(ChefPlayer, (Component), _avatar, _scoreLabel, _nameLabel, _plate)
};

}
