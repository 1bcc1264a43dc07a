#pragma once
#include <cstdint>
#include <map>
#include <stdexcept>
#include <string>
#include <string_view>

/// What the app and the room service say to each other: messages of whole records.
///
///     line.Send(Record(ToService::Set, Body().Number(0).Table({{"game_id", value}})));
///
///     for (Reader in(message); !in.AtEnd();) {
///         auto [type, body] = in.Record();
///         if (ToService(type) == ToService::Set) Change(body.Number(), body.Table());
///     }
///
/// A record is its type (a byte), its length (a number) and its body. A *number* has 7 bits a byte, low bits first,
/// and the high bit when more follow; a *text* is its length and its bytes; a *real* has 8 bytes, little-endian; a
/// *table* is a count, then a key and a value each, both texts. In a change an empty value removes the key.
namespace Rooms {

/// A message's most bytes. One to the service stays `roomForSender` below it, since what it carries comes back with the
/// sender's number.
constexpr std::size_t largestMessage = 64 * 1024, roomForSender = 16;

enum class ToService : std::uint8_t { Hello = 1, Find, Make, Set, Open, Say, Keep, Forget, Ping, Bye };
enum class ToClient : std::uint8_t {
    Welcome = 1, Joined, Refused, Came, Left, Set, Open, Say, Keep, Forget, Pong, Bye
};
/// What a Keep record is about: a thing that was made, whose it is, or a call to it.
enum class Kept : std::uint8_t { Made, Owned, Called };
/// The first byte of a property's value and of whatever else games send.
enum class Tag : std::uint8_t { None, Bool, Byte, Int, Float, Double, Text, Vector, Array };

using Table = std::map<std::string, std::string, std::less<>>;

/// Puts the parts of a record together.
class Body {
public:
    Body& Byte(std::uint8_t value);
    Body& Number(std::uint32_t value);
    Body& Text(std::string_view text);
    Body& Real(double value);
    /// Four bytes, little-endian.
    Body& Single(float value);
    Body& Table(const Rooms::Table& table);
    /// Bytes as they are.
    Body& Rest(std::string_view bytes);

    std::string bytes;
};

std::string Record(ToService type, const Body& body = {});
std::string Record(ToClient type, const Body& body = {});

/// Thrown for bytes that are not what they should be.
class Malformed : public std::runtime_error {
public:
    Malformed() : std::runtime_error("malformed record") {}
};

/// Takes a message or a record apart. What it gives are views into the bytes that it reads.
class Reader {
public:
    explicit Reader(std::string_view bytes) : _left(bytes) {}

    bool AtEnd() const { return _left.empty(); }
    std::uint8_t Byte();
    std::uint32_t Number();
    std::string_view Text();
    double Real();
    float Single();
    Rooms::Table Table();
    /// All that is left.
    std::string_view Rest() { return Take(_left.size()); }

    struct OneRecord;
    OneRecord Record();

private:
    std::string_view Take(std::size_t count);
    std::string_view _left;
};

struct Reader::OneRecord {
    std::uint8_t type;
    Reader body;
};

}
