/*
 * Works out the parts of a flat character's look: random hair, the texture letters of a skin
 * colour, the head shape that fits a gender, and the layer where hair goes. A head shape passes
 * through ValidateHeadShape whenever it or the gender is set, so it always belongs to the current
 * gender. HasFiveHead depends on that shape, and HairCategory on HasFiveHead.
 */
#include "avatars/flat/CharacterSkin.h"

#include "core/collections/EnumUtil.h"
#include "engine/random/Random.h"

namespace Kelvex::GamesFramework::Characters {

using namespace Engine;

namespace {

struct Postfixes {
    SkinColour colour;
    const char *head, *body;
};
constexpr Postfixes postfixes[] = {
    {SkinColour::Black, "A", "7"},    {SkinColour::Dark, "B", "6"},  {SkinColour::Indian, "C", "4"},
    {SkinColour::Oriental, "D", "5"}, {SkinColour::Hispanic, "E", "3"}, {SkinColour::White, "F", "0"},
    {SkinColour::TannedWhite, "G", "2"}, {SkinColour::Albino, "H", "1"}};

// Null for a number that is not in the table, which the callers turn into an empty postfix.
const Postfixes* PostfixesOf(SkinColour colour) {
    auto found = std::find_if(std::begin(postfixes), std::end(postfixes), [&](auto& p) { return p.colour == colour; });
    return found == std::end(postfixes) ? nullptr : found;
}

// Picks an index among the enum's values and returns the value itself, here a colour. It relies on
// Random::Int leaving out its upper bound.
template <class E>
int RandomValue() {
    auto values = Utils::EnumUtil::GetValues<E>();
    return int(values[std::size_t(Random::Int(0, int(values.size())))]);
}

}

int Hair::RandomHairColour(bool antiEstablishment) {
    return antiEstablishment ? RandomValue<HairColour>() : RandomValue<NaturalHairColour>();
}
// Short cuts stay below LONG_HAIR_ID and long ones start at it. TiedUpHairCut, 12, is never drawn.
int Hair::RandomHairId(bool isLong) { return isLong ? Random::Int(LONG_HAIR_ID, 11) : Random::Int(1, 7); }
Hair Hair::RandomShort() { return {HairStyle::Short, RandomHairColour(true), RandomHairId(false)}; }

// The gender must be stored first, as SetHeadShape checks against it. Shape 13 becomes 3 for Male,
// and 3 becomes 13 for Female.
void CharacterSkin::SetGender(Characters::Gender gender) {
    _gender = gender;
    SetHeadShape(_headShape);
}

std::string CharacterSkin::HeadFrontPostfix() const {
    auto* known = PostfixesOf(Colour);
    return known ? known->head : "";
}
std::string CharacterSkin::BodyShapePostfix() const {
    auto* known = PostfixesOf(Colour);
    return known ? known->body : "";
}

// The lists for the genders do not mirror each other: 2 is large but its female counterpart 12 is
// not, so SetGender can change the answer.
bool CharacterSkin::HasFiveHead() const {
    constexpr int large[] = {2, 5, 6, 10, 13, 18};
    return std::find(std::begin(large), std::end(large), _headShape) != std::end(large);
}

SkinCategory CharacterSkin::HairCategory(SkinCategory layer) const {
    using enum SkinCategory;
    if (!HasFiveHead()) return layer;
    // The twelve hair layers and their LongHead twins stand in the enum in the same order, so a
    // fixed step of 12 leads from one to the other: HairShortBackMask, 6, becomes 18. Reordering
    // either run breaks this.
    if (layer >= HairShortFrontMask && layer <= HairLongUndersideOverlay)
        return SkinCategory(int(layer) + int(HairShortFrontMaskLongHead) - int(HairShortFrontMask));
    // The preview layers and their twins are ordered differently in the enum, so they are matched
    // by name.
    switch (layer) {
        case HairShortBackMaskLoadingPreview: return HairShortBackMaskLoadingPreviewLongHead;
        case HairShortBackOverlayLoadingPreview: return HairShortBackOverlayLoadingPreviewLongHead;
        case HairLongBackMaskLoadingPreview: return HairLongBackMaskLoadingPreviewLongHead;
        case HairLongBackOverlayLoadingPreview: return HairLongBackOverlayLoadingPreviewLongHead;
        default: return layer;
    }
}

int CharacterSkin::DefaultHeadShape(Characters::Gender gender) { return gender == Characters::Gender::Male ? 1 : 11; }
HairStyle CharacterSkin::DefaultHairLength(Characters::Gender gender) {
    return gender == Characters::Gender::Male ? HairStyle::Short : HairStyle::Long;
}
// Must agree with DefaultHairLength: 8 is the first long cut.
int CharacterSkin::DefaultHairCut(Characters::Gender gender) { return gender == Characters::Gender::Male ? 1 : 8; }

// Takes the gender as an argument because the constructor calls it before _gender is set. Shapes 0
// and 21 give the default.
int CharacterSkin::ValidateHeadShape(int shape, Characters::Gender gender) {
    if (shape < 1 || shape > 2 * NUM_HEADS) return DefaultHeadShape(gender);
    int ofGender = (shape - 1) % NUM_HEADS + 1;
    return gender == Characters::Gender::Male ? ofGender : ofGender + NUM_HEADS;
}

}
