#pragma once
#include "avatars/flat/CharacterSkin.h"

namespace Kelvex::GamesFramework::Characters {

/// Reads the two texts that describe a flat avatar: "2=f,skincolour=0xDDBB9D,…".
class AvatarPropertyExtraction {
public:
    using Properties = std::map<std::string, std::string>;
    /// A missing text counts as empty, with a warning.
    AvatarPropertyExtraction(const std::optional<std::string>& avatarHead, const std::optional<std::string>& avatarBody);

    /// Pieces without exactly one "=" or ":" are passed over.
    static Properties ExtractProperties(const std::string& text);
    static std::string ExtractProperty(const Properties& properties, const std::string& key, const std::string& otherwise);

protected:
    Properties _headProperties, _bodyProperties;
};

/// A flat avatar as its texts describe it, or a random one for a computer player.
class Avatar : public AvatarPropertyExtraction {
public:
    static constexpr Gender DEFAULT_GENDER = Gender::Male;
    static constexpr SkinColour DEFAULT_SKIN_COLOUR = SkinColour::White;
    static constexpr const char *GENDER_KEY = "2", *SKIN_COLOUR_KEY = "skincolour",
                                *HEAD_SHAPE_KEY = "zentu_head_shape_id", *HAIR_ID_KEY = "zentu_hair_id",
                                *HAIR_COLOUR_KEY = "haircolour", *HAIR_LENGTH_KEY = "zentu_hair_length";

    /// Who wears a hat has no long hair, whatever is allowed.
    Avatar(const std::optional<std::string>& avatarHead, const std::optional<std::string>& avatarBody, bool isAI,
           bool allowLongHair);
    CharacterSkin Skin;

private:
    CharacterSkin Described(bool allowLongHair) const;
    static CharacterSkin Drawn();
};

}
