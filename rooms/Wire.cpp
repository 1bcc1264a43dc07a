/*
 * Turns values into the bytes of records and back. Body appends each part to one string and
 * returns itself, so that parts can be chained, and Record puts a type and a length before the
 * finished body. Reader goes through the same layout from the front: its getters all end in Take,
 * which shortens what is left, so parts must be read in the order in which they were written.
 */
#include "rooms/Wire.h"

#include <bit>
#include <cstring>

namespace Rooms {

static_assert(std::endian::native == std::endian::little, "numbers are copied as they are");

namespace {

template <class T>
std::string_view BytesOf(const T& value) {
    return {reinterpret_cast<const char*>(&value), sizeof value};
}

// The body goes in as a text, so Reader::Record gets it back with Text().
std::string AnyRecord(std::uint8_t type, const Body& body) { return Body().Byte(type).Text(body.bytes).bytes; }

}

Body& Body::Byte(std::uint8_t value) {
    bytes += char(value);
    return *this;
}
Body& Body::Number(std::uint32_t value) {
    // 300 becomes 0xAC 0x02: its low seven bits with the high bit set, then 300 >> 7 = 2.
    for (; value > 127; value >>= 7) Byte(std::uint8_t(value | 128));
    return Byte(std::uint8_t(value));
}
Body& Body::Text(std::string_view text) { return Number(std::uint32_t(text.size())).Rest(text); }
Body& Body::Real(double value) { return Rest(BytesOf(value)); }
Body& Body::Single(float value) { return Rest(BytesOf(value)); }
Body& Body::Table(const Rooms::Table& table) {
    Number(std::uint32_t(table.size()));
    for (auto& [key, value] : table) Text(key).Text(value);
    return *this;
}
Body& Body::Rest(std::string_view more) {
    bytes += more;
    return *this;
}

std::string Record(ToService type, const Body& body) { return AnyRecord(std::uint8_t(type), body); }
std::string Record(ToClient type, const Body& body) { return AnyRecord(std::uint8_t(type), body); }

std::string_view Reader::Take(std::size_t count) {
    // A length or count read from the bytes may be anything; too large a one ends here, before the
    // view moves.
    if (count > _left.size()) throw Malformed();
    auto taken = _left.substr(0, count);
    _left.remove_prefix(count);
    return taken;
}

std::uint8_t Reader::Byte() { return std::uint8_t(Take(1)[0]); }

std::uint32_t Reader::Number() {
    std::uint64_t value = 0;
    // Five bytes carry 35 bits, hence the 64-bit sum; a fifth byte that goes past 32 bits ends in
    // the throw.
    for (int shift = 0; shift < 35; shift += 7) {
        auto byte = Byte();
        value |= std::uint64_t(byte & 127) << shift;
        if (byte < 128 && value <= UINT32_MAX) return std::uint32_t(value);
    }
    throw Malformed();
}

std::string_view Reader::Text() { return Take(Number()); }

double Reader::Real() {
    double value;
    std::memcpy(&value, Take(sizeof value).data(), sizeof value);
    return value;
}
float Reader::Single() {
    float value;
    std::memcpy(&value, Take(sizeof value).data(), sizeof value);
    return value;
}

Table Reader::Table() {
    Rooms::Table table;
    for (auto count = Number(); count; --count) {
        // Read in a statement of its own, since the order in which a call's arguments are
        // evaluated is not fixed. Of two equal keys the later value stays.
        auto key = Text();
        table.insert_or_assign(std::string(key), std::string(Text()));
    }
    return table;
}

Reader::OneRecord Reader::Record() {
    auto type = Byte();
    return {type, Reader(Text())};
}

}
