#pragma once
#include <map>
#include <optional>
#include <variant>

#include "engine/describe/Type.h"
#include "engine/drawing/Texture.h"

namespace Engine {

/// Values by name, as content writes them: {_Color: F6455D, _Gloss: 0.8, _MainTex: stripes}. The name tells
/// what it is: "Color" or "Tint" a colour, "Tex" a texture, all else a number.
using MaterialValue = std::variant<float, Colour, AssetRef<Texture>>;
struct MaterialValues {
    std::map<std::string, MaterialValue, std::less<>> values;
};
template <>
class KindFor<MaterialValues> : public BasicKind<MaterialValues> {
public:
    std::string Name() const override;
    void ReadValue(const Json&, MaterialValues&, const Reader&) const override;
    Json WriteValue(const MaterialValues&, const Writer&) const override;
};

enum class ShaderKind {
    Toy,       // lit by the sun
    Picture,   // as it is, upright in the world
    Interface  // flat; takes _BrightnessAmount, _Color and _EffectAmount (1 is grey)
};
DESCRIBE_ENUM(ShaderKind, Toy, Picture, Interface)

/// A way of drawing, with the values that materials have unless they set their own.
class Shader : public DataAsset {
public:
    Shader();
    ShaderKind kind = ShaderKind::Toy;
    MaterialValues values;
    /// 2000 for what is solid, 3000 for what shines through.
    int queue = 2000;
    bool IsSupported() const { return true; }
    /// Unique in the process.
    int Id() const { return _id; }

private:
    int _id;
    DESCRIBE(Shader, (), kind, values, queue)
};
/// How a surface or a graphic is drawn: a shader and values for it. A material is shared by all who use it;
/// to change one for yourself, change a copy:
///
///     auto own = std::make_shared<Material>(*graphic->material);
///     own->Set("_BrightnessAmount", 0.6f);
///     graphic->SetMaterial(own);
///
/// Renderers do that by themselves: `renderer->OwnMaterial().Set("_Color", colour)`.
class Material : public DataAsset {
public:
    Material() = default;
    explicit Material(AssetRef<Shader> shader) : shader(std::move(shader)) {}

    /// None stands for the plain one of whatever draws.
    AssetRef<Shader> shader;
    MaterialValues values;
    /// Drawn from low to high; the shader's own unless set. 3002 and 3003 come after all else.
    std::optional<int> queue;
    /// Of the main texture.
    Vec2 tiling{1}, offset{0};

    int Queue() const { return queue ? *queue : shader ? shader->queue : 2000; }
    /// Whether it has a value of that name, set or from its shader.
    bool Has(std::string_view property) const { return Find(property) != nullptr; }
    float Number(std::string_view property, float otherwise = 0) const;
    Colour ColourOf(std::string_view property, Colour otherwise = {}) const;
    AssetRef<Texture> TextureOf(std::string_view property) const;
    AssetRef<Texture> MainTexture() const { return TextureOf("_MainTex"); }
    void Set(std::string_view property, MaterialValue value);

private:
    const MaterialValue* Find(std::string_view property) const;
    DESCRIBE(Material, (), shader, values, queue, tiling, offset)
};

}
