/*
 * Fills the rows of a leaderboard and gives them their looks. SetOffsets adds its shift to
 * wherever the background stands, so a row that is used again has to be straightened before it is
 * dressed, or it wanders further each time.
 */
#include "hub/contests/LeaderboardItem.h"

#include "engine/maths/Colours.h"

namespace Kelvex::Vovez::LearningSummary {

void LeaderboardItem::Show(const std::string& position, const std::string& name, const std::string& score) {
    _position->SetText(position);
    _name->SetText(name);
    _score->SetText(score);
}

void LeaderboardItem::SetOffsets(float position, float degrees) {
    auto& back = _background->Object();
    back.SetLocalEuler({0, 0, degrees});
    back.SetLocalPosition(back.LocalPosition() + Vec3(position, 0, 0));
}

void LeaderboardStyle::Dress(LeaderboardItem& row, int index, int count, bool isOwn) const {
    // With count + 1 the last row stops short of the end colour: the fourth of four is mixed at 3
    // / 5.
    row.SetColour(isOwn ? _ownColour : Mix(_startColour, _endColour, float(index) / float(count + 1)));
    // The remainder starts the lists anew when they run out; neither may be empty.
    row.SetOffsets(_posOffsets[std::size_t(index) % _posOffsets.size()], _rotOffsets[std::size_t(index) % _rotOffsets.size()]);
}

void ContestLeaderboardItem::Straighten() {
    auto& back = _background->Object();
    // The first call only remembers the place, so it must come before the first shift.
    if (_initialPosition) back.SetLocalPosition(*_initialPosition);
    else _initialPosition = back.LocalPosition();
}

void ContestLeaderboardItem::FitName() {
    float width = 0;
    // Takes the width of the nearest object, from the name upwards, that has one.
    for (Ref<SceneObject> object = _name->Object(); object && width <= 0; object = object->Parent())
        if (auto* rect = Rectangle::Of(*object)) width = rect->Size().x;
    auto& group = *parentLayoutGroup;
    // Three texts have two gaps: 400 wide, less 10 and 10 of padding, 40, 60 and twice 5, leaves
    // 270.
    nameLayoutElement->preferredWidth = std::max(0.0f, width - group.padding.x - group.padding.z - _position->PreferredWidth() -
                                                           _score->PreferredWidth() - 2 * group.spacing);
    Layout::Mark(nameLayoutElement->Object());
}

REGISTER_TYPE(LeaderboardItem)
REGISTER_TYPE(LeaderboardStyle)
REGISTER_TYPE(CompetitionLeaderboardItem)
REGISTER_TYPE(ContestLeaderboardItem)

}
