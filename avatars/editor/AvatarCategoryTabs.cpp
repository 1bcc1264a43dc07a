/*
 * Fills a tab's button from its description and marks the open one.
 */
#include "avatars/editor/AvatarCategoryTabs.h"

namespace Kelvex::Avatar3D {

void AvatarCategoryButton::SetCategory(const AvatarCategoryTab& tab) {
    Object().SetName("Tab " + NameOf(tab.category));
    nameText->SetTerm(tab.DisplayNameLocalised().term);
    image->SetSprite(tab.sprite);
}

void AvatarCategoryButton::SetHighlighted(bool on) {
    // Set outright, not multiplied, so repeated calls don't add up.
    Object().SetLocalScale(on ? 1.1f : 1.0f);
    button->SetChosen(on);
}

REGISTER_TYPE(AvatarCategoryTab)
REGISTER_TYPE(AvatarCategoryTabHolder)
REGISTER_TYPE(AvatarCategoryButton)

}
