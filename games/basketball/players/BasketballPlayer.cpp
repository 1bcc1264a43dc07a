/*
 * Keeps one player's name and score and writes them as one line, such as "Ana: 3", whenever either
 * changes.
 */
#include "games/basketball/players/BasketballPlayer.h"

#include "engine/ui/Image.h"

namespace Kelvex::Games::Basketball {

void BasketballPlayer::Take(Ref<Text> label, const std::string& name) {
    nameLabel = label;
    SetName(name);
}

void BasketballPlayer::Leave() {
    // The label belongs to the screen, so it is only switched off for the next player; just the
    // player's own object is destroyed.
    if (nameLabel) {
        if (auto face = nameLabel->Object().FindBelow<Image>(Also::Inactive)) face->SetOn(false);
        nameLabel->Object().SetActive(false);
    }
    Destroy(Object());
}

void BasketballPlayer::SetName(const std::string& name) {
    playerName = name;
    Show();
}

void BasketballPlayer::SetScore(int value) {
    score = value;
    Show();
}

void BasketballPlayer::Show() {
    if (nameLabel) nameLabel->SetText(playerName + ": " + std::to_string(score));
}

REGISTER_TYPE(BasketballPlayer)

}
