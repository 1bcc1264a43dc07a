/*
 * Mixes bytes into one 64-bit number, eight at a time; the order of the calls counts.
 */
#pragma once
#include <cstdint>
#include <cstring>
#include <type_traits>

namespace Engine {

/// Tells whether anything that a picture depends on has changed.
class Fingerprint {
public:
    void Add(const void* data, std::size_t size) {
        auto* bytes = static_cast<const std::uint8_t*>(data);
        for (; size >= 8; size -= 8, bytes += 8) {
            // Copied, as the bytes may not be aligned for a whole word.
            std::uint64_t word;
            std::memcpy(&word, bytes, 8);
            Mix(word);
        }
        if (size == 0) return;
        // Twelve bytes make one word and a rest of four, filled up with zeros.
        std::uint64_t rest = 0;
        std::memcpy(&rest, bytes, size);
        Mix(rest);
    }
    template <class T>
    void Add(const T& value) {
        static_assert(std::is_trivially_copyable_v<T>);
        Add(&value, sizeof value);
    }
    std::uint64_t Value() const { return _value; }

private:
    void Mix(std::uint64_t word) {
        _value = (_value ^ word) * 0x9E3779B97F4A7C15u;
        // Multiplying carries changes only upwards; this brings them down again.
        _value ^= _value >> 29;
    }
    std::uint64_t _value = 1;
};

}
