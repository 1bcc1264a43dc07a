/*
 * Reads and writes material values by name and looks them up for drawing. The getters all go
 * through `Find`, which tries the material's own values, then its shader's; a missing value gives
 * the caller's fallback, or null for a texture.
 */
#include "engine/drawing/Material.h"

namespace Engine {

REGISTER_TYPE(Shader)
REGISTER_TYPE(Material)

std::string KindFor<MaterialValues>::Name() const { return "numbers, colours and textures by name"; }

void KindFor<MaterialValues>::ReadValue(const Json& data, MaterialValues& all, const Reader& reader) const {
    if (!data.is_object()) Refuse(data);
    auto read = [&]<class T>(const Json& from, T value) {
        KindOf<T>().Read(from, &value, reader);
        return value;
    };
    // The search minds capitals and the first match decides: `_MainTexTint` is a colour although
    // it also contains "Tex".
    for (auto& [name, value] : data.items()) {
        auto has = [&](const char* word) { return name.find(word) != std::string::npos; };
        if (has("Color") || has("Tint"))
            all.values[name] = read(value, Colour());
        else if (has("Tex"))
            all.values[name] = read(value, AssetRef<Texture>());
        else
            all.values[name] = read(value, 0.0f);
    }
}

Json KindFor<MaterialValues>::WriteValue(const MaterialValues& all, const Writer& writer) const {
    Json written = Json::object();
    for (auto& [name, value] : all.values)
        written[name] =
            std::visit([&](auto& v) { return KindOf<std::decay_t<decltype(v)>>().Write(&v, writer); }, value);
    return written;
}

Shader::Shader() {
    static int last = 0;
    _id = ++last;
}

// An own value hides the shader's even when it has another type: with a colour set as `_Gloss`,
// `Number` gives `otherwise`, not the shader's number.
const MaterialValue* Material::Find(std::string_view property) const {
    if (auto own = values.values.find(property); own != values.values.end()) return &own->second;
    if (!shader) return nullptr;
    auto general = shader->values.values.find(property);
    return general == shader->values.values.end() ? nullptr : &general->second;
}

float Material::Number(std::string_view property, float otherwise) const {
    auto* value = Find(property);
    auto* number = value ? std::get_if<float>(value) : nullptr;
    return number ? *number : otherwise;
}

Colour Material::ColourOf(std::string_view property, Colour otherwise) const {
    auto* value = Find(property);
    auto* colour = value ? std::get_if<Colour>(value) : nullptr;
    return colour ? *colour : otherwise;
}

AssetRef<Texture> Material::TextureOf(std::string_view property) const {
    auto* value = Find(property);
    auto* texture = value ? std::get_if<AssetRef<Texture>>(value) : nullptr;
    return texture ? *texture : nullptr;
}

// The type is not checked against the name. `ReadValue` goes by the name alone, so a value written
// to content comes back the same only if both agree.
void Material::Set(std::string_view property, MaterialValue value) {
    values.values.insert_or_assign(std::string(property), std::move(value));
}

}
