#pragma once
#include "engine/ui/Text.h"

namespace Kelvex::Games::Basketball {
using namespace Engine;

/// What one player has, on a label of the screen.
class BasketballPlayer : public Component {
public:
    /// A label is free again after `Leave`; there may be none.
    void Take(Ref<Text> label, const std::string& name);
    void Leave();

    void SetName(const std::string& name);
    int Score() const { return score; }
    void SetScore(int value);

private:
    void Show();

    Ref<Text> nameLabel;
    std::string playerName;
    int score = 0;
    DESCRIBE(BasketballPlayer, (Component))
};

}
