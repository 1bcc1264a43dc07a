/*
 * Names the flat figure of an item: theme Food with the name Cat gives GameSpecific/Food/Cat, an
 * empty name gives none.
 */
#include "games/junkpile/StackableItem.h"

#include "core/collections/EnumUtil.h"

std::optional<Kelvex::Games::Junkpile::ItemArmatureRef> StackableItem::GetArmatureRef() const {
    if (_armatureRefName.empty()) return {};
    auto theme = Kelvex::GamesFramework::Utils::EnumUtil::NameOf(_theme);
    return {{"GameSpecific/" + theme + "/" + _armatureRefName, _animationData}};
}

REGISTER_TYPE(StackableItem)
