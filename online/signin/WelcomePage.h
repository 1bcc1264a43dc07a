#pragma once
#include "core/collections/CollectionLoader.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

namespace Kelvex::Login {
using namespace Engine;

/// Greets whoever has signed in, with rank and coins. Adults find their family's logins here.
class WelcomePage : public Component {
public:
    void OnStarted() override;

private:
    void ShowRank();

    Ref<Text> greeting, rank, coins;
    Ref<Image> animal;
    Ref<SpriteCollectionLoader> ranks;
    /// What only grown-ups see.
    Ref<SceneObject> familyButton;
    /// What only children see.
    Ref<SceneObject> avatarButton;
    DESCRIBE(WelcomePage, (Component), greeting, rank, coins, animal, ranks, familyButton, avatarButton)
};

}
