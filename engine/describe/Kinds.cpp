/*
 * Reads and writes the values of the basic kinds and holds the code that enumerations, records,
 * references and assets share, so that the templates in Kinds.h stay thin. Reading is lenient
 * about form, as numbers may come as text, but strict about content: what does not fit ends in a
 * ReadError that says what was expected and shows what was found. Records go on through their
 * registered Type, which reads their fields through the kinds again.
 */
#include "engine/describe/Kinds.h"

#include <boost/core/demangle.hpp>
#include <strings.h>

#include <charconv>

#include "engine/describe/KnownChoices.h"
#include "engine/describe/Type.h"
#include "engine/maths/Colours.h"
#include "engine/maths/NamedColours.h"
#include "engine/object/SceneObject.h"

// The one place where this template is made. Kind.h declares it extern, so without this line the
// program would not link.
template class nlohmann::basic_json<nlohmann::ordered_map>;

namespace Engine {

namespace {

// Takes whole numbers, reals without a fraction and decimal text: 3, 3.0 and "3" all give 3, while
// 3.5 and "3x" are refused, as is 3000000000 for an int. On refusal it returns false and leaves
// the value alone.
template <class T>
bool ReadWhole(const Json& data, T& value) {
    if (data.is_number_integer()) {
        // The parser keeps numbers from 0 up as unsigned and negative ones as signed. Each is
        // compared in its own type, so -1 is refused for an unsigned instead of turning into a
        // huge number.
        bool fits = data.is_number_unsigned() ? std::in_range<T>(data.get<std::uint64_t>())
                                              : std::in_range<T>(data.get<std::int64_t>());
        if (fits) value = data.get<T>();
        return fits;
    }
    if (data.is_number_float()) {
        double number = data.get<double>();
        // Doubles hold every whole number exactly up to 2^53, about 9.007e15. The limit stays
        // below that and is tested before the cast, which would be undefined for a number beyond
        // the range of int64.
        if (number != std::floor(number) || std::abs(number) > 9e15 || !std::in_range<T>(std::int64_t(number)))
            return false;
        value = T(number);
        return true;
    }
    if (!data.is_string()) return false;
    auto& text = data.get_ref<const std::string&>();
    T read{};
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), read);
    // The text must be used up to its end: from_chars itself stops without an error at the first
    // character that is no digit. It takes no leading spaces and no plus sign.
    if (error != std::errc() || end != text.data() + text.size() || text.empty()) return false;
    value = read;
    return true;
}

template <class T>
bool ReadReal(const Json& data, T& value) {
    double read = 0;
    if (data.is_string()) {
        auto& text = data.get_ref<const std::string&>();
        auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), read);
        if (error != std::errc() || end != text.data() + text.size() || text.empty()) return false;
    } else if (data.is_number()) {
        read = data.get<double>();
    } else {
        return false;
    }
    // A number that fits a double may not fit T: 1e39 becomes infinity as a float and is refused
    // below. The texts "inf" and "nan", which from_chars accepts, are refused there too.
    T fitting = T(read);
    if (!std::isfinite(fitting)) return false;
    value = fitting;
    return true;
}

/// Reads a list of exactly as many numbers as the target has.
template <std::size_t N>
bool ReadNumbers(const Json& data, float* (&&into)[N]) {
    // Returns false instead of throwing, so that a caller may try one length after another, as the
    // colours do.
    if (!data.is_array() || data.size() != N) return false;
    float read[N];
    for (std::size_t i = 0; i < N; ++i)
        if (!ReadReal(data[i], read[i])) return false;
    // The target is written only after all the numbers were read, so [1, 2, "x"] leaves a Vec3 as
    // it was.
    for (std::size_t i = 0; i < N; ++i) *into[i] = read[i];
    return true;
}

}

// Bytes that are not valid UTF-8 are replaced, because dump would otherwise throw its own
// exception in place of the ReadError. Long data is cut after 60 bytes to keep the message
// readable.
void RefuseData(const std::string& expected, const Json& data) {
    auto shown = data.dump(-1, ' ', false, Json::error_handler_t::replace);
    throw ReadError("expected " + expected + ", found " + shown.substr(0, 60));
}

namespace {
std::string ShortName(const std::type_info& id) {
    auto name = boost::core::demangle(id.name());
    // Engine::Recipe becomes Recipe. Without a colon, rfind gives npos, and adding 1 wraps it to
    // 0, so the whole name stays.
    return name.substr(name.rfind(':') + 1);
}
}

std::shared_ptr<void> Owned(void* value, void (*end)(void*)) { return {value, end}; }

void RefuseAsset(const Asset& found, const std::type_info& wanted) {
    throw ReadError("'" + found.name + "' is a " + ShortName(typeid(found)) + ", not a " + ShortName(wanted));
}

// A text is looked up by the reader. An object with one member, such as {"Recipe": {"title":
// "Soup"}}, makes a new asset of that class in place. Its class is not compared with the wanted
// type here; the kind that asked for it does so with the result.
std::shared_ptr<const Asset> Reader::ReadAsset(const Json& data, const std::type_info& type) const {
    if (data.is_string()) return FindAsset(data.get_ref<const std::string&>(), type);
    if (!data.is_object() || data.size() != 1) RefuseData("an asset's name or {Class: {fields}}", data);
    auto made = data.items().begin();
    auto* described = Type::Named(made.key());
    if (!described || !described->makeAsset) throw ReadError("there is no kind of asset called " + made.key());
    auto asset = described->makeAsset();
    // Null in place of the fields, as in {"Recipe": null}, gives an asset with its defaults.
    if (!made.value().is_null()) described->Read(made.value(), described->FromAsset(*asset), *this);
    return asset;
}

std::string KindFor<bool>::Name() const { return "true or false"; }
// Only these spellings count; numbers such as 1 and 0 are refused.
void KindFor<bool>::ReadValue(const Json& data, bool& value, const Reader&) const {
    if (data.is_boolean()) value = data.get<bool>();
    else if (data == "true" || data == "True") value = true;
    else if (data == "false" || data == "False") value = false;
    else Refuse(data);
}
Json KindFor<bool>::WriteValue(const bool& value, const Writer&) const { return value; }

std::string KindFor<int>::Name() const { return "whole number"; }
void KindFor<int>::ReadValue(const Json& data, int& value, const Reader&) const {
    if (!ReadWhole(data, value)) Refuse(data);
}
Json KindFor<int>::WriteValue(const int& value, const Writer&) const { return value; }

std::string KindFor<unsigned>::Name() const { return "whole number from 0"; }
void KindFor<unsigned>::ReadValue(const Json& data, unsigned& value, const Reader&) const {
    if (!ReadWhole(data, value)) Refuse(data);
}
Json KindFor<unsigned>::WriteValue(const unsigned& value, const Writer&) const { return value; }

std::string KindFor<std::int64_t>::Name() const { return "whole number"; }
void KindFor<std::int64_t>::ReadValue(const Json& data, std::int64_t& value, const Reader&) const {
    if (!ReadWhole(data, value)) Refuse(data);
}
Json KindFor<std::int64_t>::WriteValue(const std::int64_t& value, const Writer&) const { return value; }

std::string KindFor<float>::Name() const { return "number"; }
void KindFor<float>::ReadValue(const Json& data, float& value, const Reader&) const {
    if (!ReadReal(data, value)) Refuse(data);
}
/// Written with as few digits as read back exactly: 0.1, not 0.10000000149011612.
Json KindFor<float>::WriteValue(const float& value, const Writer&) const {
    // JSON can express neither infinity nor NaN, so they are written as null.
    if (!std::isfinite(value)) return nullptr;
    char text[32];
    // to_chars gives the shortest text that still reads back as the same float, and that text is
    // then read as a double. Casting the float 0.1 to double instead would bring its rounding
    // error into the output.
    auto [end, error] = std::to_chars(text, text + sizeof text, value);
    double number = 0;
    std::from_chars(text, end, number);
    return number;
}

std::string KindFor<double>::Name() const { return "number"; }
void KindFor<double>::ReadValue(const Json& data, double& value, const Reader&) const {
    if (!ReadReal(data, value)) Refuse(data);
}
Json KindFor<double>::WriteValue(const double& value, const Writer&) const { return value; }

std::string KindFor<std::string>::Name() const { return "text"; }
// Numbers and truth values become their JSON text, so 12 gives "12". Null empties the text, and
// lists and objects are refused.
void KindFor<std::string>::ReadValue(const Json& data, std::string& value, const Reader&) const {
    if (data.is_string()) value = data.get<std::string>();
    else if (data.is_null()) value.clear();
    else if (data.is_primitive()) value = data.dump();
    else Refuse(data);
}
Json KindFor<std::string>::WriteValue(const std::string& value, const Writer&) const { return value; }

std::string KindFor<Json>::Name() const { return "anything"; }
void KindFor<Json>::ReadValue(const Json& data, Json& value, const Reader&) const { value = data; }
Json KindFor<Json>::WriteValue(const Json& value, const Writer&) const { return value; }

std::string KindFor<Vec2>::Name() const { return "[x, y]"; }
void KindFor<Vec2>::ReadValue(const Json& data, Vec2& v, const Reader&) const {
    if (!ReadNumbers(data, {&v.x, &v.y})) Refuse(data);
}
Json KindFor<Vec2>::WriteValue(const Vec2& v, const Writer&) const { return {v.x, v.y}; }

std::string KindFor<Vec3>::Name() const { return "[x, y, z]"; }
void KindFor<Vec3>::ReadValue(const Json& data, Vec3& v, const Reader&) const {
    if (!ReadNumbers(data, {&v.x, &v.y, &v.z})) Refuse(data);
}
Json KindFor<Vec3>::WriteValue(const Vec3& v, const Writer&) const { return {v.x, v.y, v.z}; }

std::string KindFor<Vec4>::Name() const { return "[x, y, z, w]"; }
void KindFor<Vec4>::ReadValue(const Json& data, Vec4& v, const Reader&) const {
    if (!ReadNumbers(data, {&v.x, &v.y, &v.z, &v.w})) Refuse(data);
}
Json KindFor<Vec4>::WriteValue(const Vec4& v, const Writer&) const { return {v.x, v.y, v.z, v.w}; }

std::string KindFor<Int2>::Name() const { return "[x, y] in whole numbers"; }
void KindFor<Int2>::ReadValue(const Json& data, Int2& v, const Reader&) const {
    // The numbers are written one after the other: when the second is refused, the first has
    // already changed, which Kind::Read allows.
    if (!data.is_array() || data.size() != 2 || !ReadWhole(data[0], v.x) || !ReadWhole(data[1], v.y)) Refuse(data);
}
Json KindFor<Int2>::WriteValue(const Int2& v, const Writer&) const { return {v.x, v.y}; }

std::string KindFor<Colour>::Name() const { return "colour (RRGGBB, RRGGBBAA or [r, g, b, a])"; }
void KindFor<Colour>::ReadValue(const Json& data, Colour& c, const Reader&) const {
    // Three numbers leave the alpha as it was; four set it too.
    if (ReadNumbers(data, {&c.r, &c.g, &c.b}) || ReadNumbers(data, {&c.r, &c.g, &c.b, &c.a})) return;
    // A colour made of digits alone may arrive as a whole number and has then lost its leading
    // zeros. The loop puts them back: 3366 becomes 003366.
    std::string text = data.is_string() ? data.get<std::string>() : data.is_number_integer() ? data.dump() : "";
    while (data.is_number() && text.size() < 6) text.insert(0, "0");
    auto named = NamedColours().find(text);
    // Names are tried first; only a text that is no known name is read as digits.
    auto read = named == NamedColours().end() ? ReadColour(text) : named->second;
    if (!read) Refuse(data);
    c = *read;
}
Json KindFor<Colour>::WriteValue(const Colour& c, const Writer&) const { return {c.r, c.g, c.b, c.a}; }

std::string KindFor<Rect>::Name() const { return "[x, y, width, height]"; }
void KindFor<Rect>::ReadValue(const Json& data, Rect& r, const Reader&) const {
    if (!ReadNumbers(data, {&r.x, &r.y, &r.width, &r.height})) Refuse(data);
}
Json KindFor<Rect>::WriteValue(const Rect& r, const Writer&) const { return {r.x, r.y, r.width, r.height}; }

// Accepts a number, also as text, or a name in any mixture of small and capital letters. The names
// passed on the way are collected, so that the error can list them.
std::int64_t EnumNames::Read(const Json& data) const {
    auto isNamed = [&](std::int64_t number) {
        return std::any_of(values.begin(), values.end(), [&](auto& known) { return known.second == number; });
    };
    // Numbers without a name pass when the enumeration is not described or when nobody asked for
    // known choices only. Otherwise the number has to belong to one of the values.
    bool any = values.empty() || !KnownChoices::AreWanted();
    if (std::int64_t number; ReadWhole(data, number) && (any || isNamed(number))) return number;
    std::string choices;
    for (auto& [name, value] : values) {
        // Content may write them small: {kind: ball}
        if (data.is_string() && strcasecmp(name.c_str(), data.get_ref<const std::string&>().c_str()) == 0) return value;
        choices += (choices.empty() ? "" : ", ") + name;
    }
    throw ReadError("expected one of " + choices + ", found " + data.dump());
}

std::string Records::Name(const std::type_info& id) { return Type::Of(id) ? Type::Of(id)->name : "record"; }

namespace {
// A missing registration is a mistake in the program, not in the content. It is thrown as a
// logic_error, so that code which catches ReadError to skip bad data does not hide it.
const Type& Registered(const std::type_info& id) {
    auto* type = Type::Of(id);
    if (!type) {
        auto name = boost::core::demangle(id.name());
        throw std::logic_error(name + " was never registered: its .cpp needs REGISTER_TYPE(" + name.substr(name.rfind(':') + 1) + ")");
    }
    return *type;
}
}

void Records::Read(const std::type_info& id, const Json& data, void* value, const Reader& reader) {
    if (!data.is_object()) throw ReadError("expected " + Name(id) + ", found " + data.dump().substr(0, 60));
    Registered(id).Read(data, value, reader);
}
Json Records::Write(const std::type_info& id, const void* value, const Writer& writer) {
    return Registered(id).Write(value, writer);
}
void Records::Redirect(const std::type_info& id, void* value, const Redirection& to) {
    // Each field's kind decides what to do: most do nothing, while references, wires and whatever
    // contains them pass the redirection on.
    for (auto& field : Registered(id).fields) field.kind->Redirect(field.at(value), to);
}

// Only null data gives a null result; a name that leads nowhere throws. For a Ref<SceneObject> the
// object itself fits. For a Ref<Cook> the object does not, so its components are searched.
Tracked* FindReferenced(const Json& data, const Reader& reader, bool (*fits)(Tracked&), const std::type_info& wanted) {
    if (data.is_null()) return nullptr;
    if (!data.is_string()) throw ReadError("expected an object's name, found " + data.dump().substr(0, 60));
    auto name = data.get<std::string>();
    auto* object = reader.FindObject(name);
    if (!object) throw ReadError("no object or template is called '" + name + "'");
    if (fits(*object)) return object;
    // Among several components that fit, the first in the object's order wins, so reordering them
    // can change what a reference means.
    for (int i = 0; i < object->ComponentCount(); ++i)
        if (fits(object->ComponentAt(i))) return &object->ComponentAt(i);
    throw ReadError("'" + name + "' has no " + ShortName(wanted));
}

}
