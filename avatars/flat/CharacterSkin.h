#pragma once
#include "engine/describe/Type.h"

/// Flat characters: layers of pictures, as children had them before they were solid. Games still show their heads.
namespace Kelvex::GamesFramework::Characters {

/// Their values are the colours.
enum class SkinColour : std::int32_t {
    Black = 0x492F14, Dark = 0x845D35, Oriental = 0xDDC48B, Indian = 0xBD8B58,
    Hispanic = 0xDDBB9D, TannedWhite = 0xECD3BE, Albino = 0xF6E7CA, White = 0xFBE9DD
};
DESCRIBE_ENUM(SkinColour, Black, Dark, Oriental, Indian, Hispanic, TannedWhite, Albino, White)

enum class HairColour : std::int32_t {
    BLACK = 0x27211D, GREY_BROWN = 0x4E3C29, BROWN = 0x936539, LIGHT_BROWN = 0xB37E4D, DARK_BROWN = 0x723A16,
    DARK_AUBURN = 0x954D1E, AUBURN = 0xC76727, SAND = 0x956F15, DARK_BLONDE = 0xC18F1C, BLONDE = 0xE2AE36,
    PLATINUM = 0xE6E6E6, PINK = 0xFF1AA4, PURPLE = 0x8C1AFF, BLUE = 0x1AA4FF, GREEN = 0x1AFF47, YELLOW = 0xFFFF1A,
    ORANGE = 0xFFA31A, RED = 0xFF1A1A
};
enum class NaturalHairColour : std::int32_t {
    BLACK = 0x27211D, GREY_BROWN = 0x4E3C29, BROWN = 0x936539, LIGHT_BROWN = 0xB37E4D, DARK_BROWN = 0x723A16,
    DARK_AUBURN = 0x954D1E, AUBURN = 0xC76727, SAND = 0x956F15, DARK_BLONDE = 0xC18F1C, BLONDE = 0xE2AE36,
    PLATINUM = 0xE6E6E6
};
DESCRIBE_ENUM(HairColour, BLACK, GREY_BROWN, BROWN, LIGHT_BROWN, DARK_BROWN, DARK_AUBURN, AUBURN, SAND, DARK_BLONDE,
              BLONDE, PLATINUM, PINK, PURPLE, BLUE, GREEN, YELLOW, ORANGE, RED)
DESCRIBE_ENUM(NaturalHairColour, BLACK, GREY_BROWN, BROWN, LIGHT_BROWN, DARK_BROWN, DARK_AUBURN, AUBURN, SAND,
              DARK_BLONDE, BLONDE, PLATINUM)

enum class HairStyle { Short, Long };

/// Those that end in Neutral are shown on the way to the others.
enum class FaceExpression {
    Neutral, Nervous, NervousNeutral, Excited, ExcitedNeutral, Shocked, ShockedNeutral, Happy, HappyNeutral, Fearful,
    FearfulNeutral, Grumpy, GrumpyNeutral, Pleased, PleasedNeutral
};

/// What a skin is drawn of. The layers for a preview lie behind the face of a head without a body; the last word tells of
/// heads with a large forehead.
enum class SkinCategory {
    FaceExpression, HeadBack, HeadFront, Body,
    HairShortFrontMask, HairShortFrontOverlay, HairShortBackMask, HairShortBackOverlay, HairShortFrontBackMask,
    HairShortFrontBackOverlay, HairLongFrontMask, HairLongFrontOverlay, HairLongBackMask, HairLongBackOverlay,
    HairLongUndersideMask, HairLongUndersideOverlay,
    HairShortFrontMaskLongHead, HairShortFrontOverlayLongHead, HairShortBackMaskLongHead, HairShortBackOverlayLongHead,
    HairShortFrontBackMaskLongHead, HairShortFrontBackOverlayLongHead, HairLongFrontMaskLongHead,
    HairLongFrontOverlayLongHead, HairLongBackMaskLongHead, HairLongBackOverlayLongHead, HairLongUndersideMaskLongHead,
    HairLongUndersideOverlayLongHead,
    HairShortBackOverlayLoadingPreviewLongHead, HairShortBackMaskLoadingPreviewLongHead,
    HairLongBackOverlayLoadingPreviewLongHead, HairLongBackMaskLoadingPreviewLongHead,
    HairShortBackMaskLoadingPreview, HairShortBackOverlayLoadingPreview, HairLongBackMaskLoadingPreview,
    HairLongBackOverlayLoadingPreview
};
DESCRIBE_ENUM(SkinCategory, FaceExpression, HeadBack, HeadFront, Body, HairShortFrontMask, HairShortFrontOverlay,
              HairShortBackMask, HairShortBackOverlay, HairShortFrontBackMask, HairShortFrontBackOverlay, HairLongFrontMask,
              HairLongFrontOverlay, HairLongBackMask, HairLongBackOverlay, HairLongUndersideMask, HairLongUndersideOverlay,
              HairShortFrontMaskLongHead, HairShortFrontOverlayLongHead, HairShortBackMaskLongHead,
              HairShortBackOverlayLongHead, HairShortFrontBackMaskLongHead, HairShortFrontBackOverlayLongHead,
              HairLongFrontMaskLongHead, HairLongFrontOverlayLongHead, HairLongBackMaskLongHead, HairLongBackOverlayLongHead,
              HairLongUndersideMaskLongHead, HairLongUndersideOverlayLongHead, HairShortBackOverlayLoadingPreviewLongHead,
              HairShortBackMaskLoadingPreviewLongHead, HairLongBackOverlayLoadingPreviewLongHead,
              HairLongBackMaskLoadingPreviewLongHead, HairShortBackMaskLoadingPreview, HairShortBackOverlayLoadingPreview,
              HairLongBackMaskLoadingPreview, HairLongBackOverlayLoadingPreview)

struct Gender {
    std::string_view Value;
    static const Gender Male, Female;
    bool operator==(const Gender&) const = default;
};
inline constexpr Gender Gender::Male{"m"}, Gender::Female{"f"};

struct Hair {
    static constexpr int DEFAULT_HAIR_COLOUR = int(HairColour::BLONDE);
    /// Cuts from this number up are long.
    static constexpr int LONG_HAIR_ID = 8;

    HairStyle Style = HairStyle::Short;
    /// Red, green and blue, a byte each.
    int Colour = DEFAULT_HAIR_COLOUR;
    int Id = 1;

    /// Any colour for those who are against the establishment, else one that grows.
    static int RandomHairColour(bool antiEstablishment);
    static int RandomHairId(bool isLong);
    static Hair RandomShort();
    bool operator==(const Hair&) const = default;
};

/// How a flat character looks without its clothes.
class CharacterSkin {
public:
    /// For each gender: the male ones are 1 to 10, the female ones 11 to 20.
    static constexpr int NUM_HEADS = 10;

    CharacterSkin(SkinColour colour, Characters::Gender gender, int headShape, FaceExpression expression,
                  Characters::Hair hair)
        : Colour(colour), Expression(expression), Hair(hair), _headShape(ValidateHeadShape(headShape, gender)),
          _gender(gender) {}

    SkinColour Colour;
    FaceExpression Expression;
    Characters::Hair Hair;

    Characters::Gender Gender() const { return _gender; }
    /// Its head changes with it.
    void SetGender(Characters::Gender gender);
    int HeadShape() const { return _headShape; }
    void SetHeadShape(int shape) { _headShape = ValidateHeadShape(shape, _gender); }

    /// What its textures are called by; empty for a colour that there is no head or body of.
    std::string HeadFrontPostfix() const;
    std::string BodyShapePostfix() const;
    /// Whether it has a large forehead, and the layer where its hair then lies.
    bool HasFiveHead() const;
    SkinCategory HairCategory(SkinCategory layer) const;

    static int DefaultHeadShape(Characters::Gender gender);
    static HairStyle DefaultHairLength(Characters::Gender gender);
    static int DefaultHairCut(Characters::Gender gender);
    /// For long hair under a hat.
    static constexpr int TiedUpHairCut = 12;

private:
    static int ValidateHeadShape(int shape, Characters::Gender gender);
    int _headShape;
    Characters::Gender _gender;
};

}
