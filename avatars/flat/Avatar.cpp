/*
 * Turns two property texts, one for the head and one for the body, into a character's skin. The
 * texts are cut into maps of keys and values, from which Described reads each feature, with a
 * default where a key is missing; Drawn ignores the maps and picks at random. The base class holds
 * the maps and is built before Skin, which Described relies on.
 */
#include "avatars/flat/Avatar.h"

#include <charconv>

#include "avatars/flat/CharacterClothes.h"
#include "core/collections/EnumUtil.h"
#include "core/text/StringExtension.h"
#include "engine/log/Log.h"
#include "engine/random/Random.h"

namespace Kelvex::GamesFramework::Characters {

using namespace Engine;

namespace {

// Empty parts are kept: "a,,b" gives "a", "" and "b", and an empty text gives one empty part.
std::vector<std::string> Split(const std::string& text, char at) {
    std::vector<std::string> parts(1);
    for (char letter : text)
        if (letter == at) parts.emplace_back();
        else parts.back() += letter;
    return parts;
}

/// 0 for what is no number.
int ReadNumber(const std::string& text) {
    // from_chars accepts neither leading blanks nor a plus sign, so both are removed: " +7" gives
    // 7. "7a" gives 0, as the whole text must be read.
    auto digits = Utils::StringExtension::Trim(text);
    if (digits.starts_with("+")) digits.erase(0, 1);
    int number = 0;
    auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), number);
    return error == std::errc() && end == digits.data() + digits.size() ? number : 0;
}
/// Of "0xFBE9DD".
int ReadColour(const std::string& text) {
    // The first two characters are dropped unread, because from_chars takes no "0x" in base 16;
    // "0xFBE9DD" is read as FBE9DD, which is 16509405.
    auto digits = text.size() > 2 ? Utils::StringExtension::Trim(text.substr(2)) : "";
    std::uint32_t number = 0;
    auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), number, 16);
    return error == std::errc() && end == digits.data() + digits.size() ? int(number) : 0;
}

}

AvatarPropertyExtraction::AvatarPropertyExtraction(const std::optional<std::string>& avatarHead,
                                                   const std::optional<std::string>& avatarBody)
    : _headProperties(ExtractProperties(avatarHead.value_or(""))),
      _bodyProperties(ExtractProperties(avatarBody.value_or(""))) {
    // By now a null text has been read as an empty one, so it only means that every default
    // applies.
    if (!avatarHead) Log::Warning("Avatar head is null");
    if (!avatarBody) Log::Warning("Avatar body is null");
}

AvatarPropertyExtraction::Properties AvatarPropertyExtraction::ExtractProperties(const std::string& text) {
    Properties properties;
    // A piece counts only if "=" or else ":" cuts it into exactly two parts: "a=1" and "a:1" both
    // do, "a=b=c" is dropped. A later piece with the same key replaces the earlier one.
    for (auto& piece : Split(text, ','))
        for (char sign : {'=', ':'})
            if (auto parts = Split(piece, sign); parts.size() == 2) {
                properties[parts[0]] = parts[1];
                break;
            }
    return properties;
}

std::string AvatarPropertyExtraction::ExtractProperty(const Properties& properties, const std::string& key,
                                                      const std::string& otherwise) {
    auto found = properties.find(key);
    return found == properties.end() ? otherwise : found->second;
}

Avatar::Avatar(const std::optional<std::string>& avatarHead, const std::optional<std::string>& avatarBody, bool isAI,
               bool allowLongHair)
    : AvatarPropertyExtraction(avatarHead, avatarBody), Skin(isAI ? Drawn() : Described(allowLongHair)) {}

CharacterSkin Avatar::Described(bool allowLongHair) const {
    auto read = [&](const char* key, const std::string& otherwise) {
        return ExtractProperty(_headProperties, key, otherwise);
    };
    // The key alone rules out long hair, whatever its value.
    allowLongHair &= !_bodyProperties.contains(Utils::EnumUtil::NameOf(ClothesMapperCategory::zentu_headwear));
    // Has to come first, since the defaults for head shape, hair length and cut depend on it.
    Gender gender = read(GENDER_KEY, "") == Gender::Female.Value ? Gender::Female : DEFAULT_GENDER;
    int skinColour = ReadColour(read(SKIN_COLOUR_KEY, ""));
    // 0 stands for a missing or unreadable colour here.
    auto colour = skinColour ? SkinColour(skinColour) : DEFAULT_SKIN_COLOUR;
    // The default is for a missing key only; a value that is no number gives shape 0.
    int shape = ReadNumber(read(HEAD_SHAPE_KEY, std::to_string(CharacterSkin::DefaultHeadShape(gender))));
    Hair hair;
    if (_headProperties.contains(HAIR_COLOUR_KEY)) hair.Colour = ReadColour(read(HAIR_COLOUR_KEY, ""));
    bool isShort = CharacterSkin::DefaultHairLength(gender) == HairStyle::Short;
    // Where long hair is allowed, any word other than "short" means long.
    hair.Style = allowLongHair && read(HAIR_LENGTH_KEY, isShort ? "short" : "long") != "short" ? HairStyle::Long : HairStyle::Short;
    hair.Id = ReadNumber(read(HAIR_ID_KEY, std::to_string(CharacterSkin::DefaultHairCut(gender))));
    // The cut is given apart from the length, so a long cut must be replaced here too.
    if (!allowLongHair && hair.Id >= Hair::LONG_HAIR_ID) hair.Id = CharacterSkin::TiedUpHairCut;
    return {colour, gender, shape, FaceExpression::Happy, hair};
}

CharacterSkin Avatar::Drawn() {
    Gender gender = Random::Int(0, 2) ? Gender::Male : Gender::Female;
    auto colours = Utils::EnumUtil::GetValues<SkinColour>();
    auto colour = colours[std::size_t(Random::Int(0, int(colours.size())))];
    // Runs from the gender's default shape up to NUM_HEADS - 1 above it.
    int shape = Random::Int(0, CharacterSkin::NUM_HEADS) + CharacterSkin::DefaultHeadShape(gender);
    return {colour, gender, shape, FaceExpression::Happy, Hair::RandomShort()};
}

}
