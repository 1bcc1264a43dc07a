/*
 * Evaluates curves and colour gradients and converts both from and to JSON. Each lookup finds the
 * keys around a position and blends between them, while the end values hold outside. The readers
 * build a local object and assign it last, so data that is refused leaves the old value as it was.
 */
#include "engine/maths/Curve.h"

namespace Engine {

float Curve::At(float time) const {
    if (keys.empty()) return 0;
    // Finds the first key later than `time`, so a time exactly on a key starts the stretch behind
    // it. This needs the keys in order.
    auto next = std::upper_bound(keys.begin(), keys.end(), time, [](float t, const Key& key) { return t < key.time; });
    if (next == keys.begin()) return next->value;
    if (next == keys.end()) return keys.back().value;
    const Key &a = *(next - 1), &b = *next;
    float length = b.time - a.time, t = (time - a.time) / length;
    if (straight) return a.value + (b.value - a.value) * t;
    float t2 = t * t, t3 = t2 * t;
    // A cubic Hermite curve. Slopes are per unit of time, hence the factor `length`. Between [0,
    // 0, 0, 3] and [1, 1, 0, 0] the value at 0.5 is 0.125 * 3 + 0.5 = 0.875.
    return (2 * t3 - 3 * t2 + 1) * a.value + (t3 - 2 * t2 + t) * length * a.out + (3 * t2 - 2 * t3) * b.value +
           (t3 - t2) * length * b.in;
}

std::string KindFor<Curve>::Name() const { return "curve"; }

void KindFor<Curve>::ReadValue(const Json& data, Curve& value, const Reader& reader) const {
    if (data == "linear") {
        value = Curve::Linear();
        return;
    }
    if (!data.is_array()) Refuse(data);
    Curve read;
    for (auto& item : data) {
        // The word counts only as the first item, where it asks for straight lines between the
        // keys that follow.
        if (&item == &data[0] && item == "linear") {
            read.straight = true;
            continue;
        }
        std::vector<float> numbers;
        KindOf<std::vector<float>>().Read(item, &numbers, reader);
        if (numbers.size() != 2 && numbers.size() != 4) Refuse(item);
        // A short key gets slopes of 0: [0.5, 2] becomes [0.5, 2, 0, 0].
        numbers.resize(4);
        // Equal times are refused as well, since At divides by the time between two keys.
        if (!read.keys.empty() && numbers[0] <= read.keys.back().time)
            throw ReadError("the keys of a curve must be in order of time");
        read.keys.push_back({numbers[0], numbers[1], numbers[2], numbers[3]});
    }
    value = std::move(read);
}

Json KindFor<Curve>::WriteValue(const Curve& value, const Writer&) const {
    // Writes the full form with four numbers a key, also for a curve read from the bare word
    // "linear"; it reads back as an equal curve.
    Json list = Json::array();
    if (value.straight) list.push_back("linear");
    for (auto& key : value.keys) list.push_back({key.time, key.value, key.in, key.out});
    return list;
}

namespace {

/// The value at t between keys that lie from 0 to 1.
template <class T, class Blend>
T Between(const std::vector<std::pair<float, T>>& keys, float t, T none, const Blend& blend) {
    if (keys.empty()) return none;
    // The key found lies beyond t and the one before it does not, so the division below never
    // meets zero. Two keys at one place make a sharp step.
    auto next = std::find_if(keys.begin(), keys.end(), [&](auto& key) { return key.first > t; });
    if (next == keys.begin()) return next->second;
    if (next == keys.end()) return keys.back().second;
    auto& before = *(next - 1);
    // With alphas [[0.8, 1], [1, 0]], t = 0.9 is halfway, so the blend gives 0.5.
    return blend(before.second, next->second, (t - before.first) / (next->first - before.first));
}

template <class T>
std::vector<std::pair<float, T>> ReadKeys(const Json& data, const Reader& reader) {
    std::vector<std::pair<float, T>> keys;
    if (!data.is_array()) RefuseData("list of keys", data);
    for (auto& item : data) {
        if (!item.is_array() || item.size() != 2) RefuseData("[place, value]", item);
        std::pair<float, T> key;
        KindOf<float>().Read(item[0], &key.first, reader);
        KindOf<T>().Read(item[1], &key.second, reader);
        keys.push_back(key);
    }
    return keys;
}

}

Colour Gradient::At(float t) const {
    // Without colour keys the result is white, the default Colour.
    Colour colour = Between(colours, t, Colour(), [](Colour a, Colour b, float part) {
        return Colour{a.r + (b.r - a.r) * part, a.g + (b.g - a.g) * part, a.b + (b.b - a.b) * part,
                      a.a + (b.a - a.a) * part};
    });
    // Alpha keys, where there are some, replace the alpha that came with the colours.
    if (!alphas.empty()) colour.a = Between(alphas, t, 1.0f, [](float a, float b, float part) { return a + (b - a) * part; });
    return colour;
}

std::string KindFor<Gradient>::Name() const { return "colour gradient"; }

void KindFor<Gradient>::ReadValue(const Json& data, Gradient& value, const Reader& reader) const {
    Gradient read;
    if (data.is_array()) {
        std::vector<Colour> even;
        KindOf<std::vector<Colour>>().Read(data, &even, reader);
        // Three colours land at 0, 0.5 and 1. A single one goes to 0, as there is no gap to divide
        // by.
        for (std::size_t i = 0; i < even.size(); ++i)
            read.colours.emplace_back(even.size() > 1 ? float(i) / float(even.size() - 1) : 0, even[i]);
    } else if (data.is_object()) {
        for (auto& [key, keys] : data.items()) {
            if (key == "colours") read.colours = ReadKeys<Colour>(keys, reader);
            else if (key == "alphas") read.alphas = ReadKeys<float>(keys, reader);
            else throw ReadError("a gradient has colours and alphas, no " + key);
        }
    } else {
        Refuse(data);
    }
    value = std::move(read);
}

Json KindFor<Gradient>::WriteValue(const Gradient& value, const Writer& writer) const {
    // Always the form with places, even if the gradient was read from a plain list.
    Json data = {{"colours", Json::array()}, {"alphas", Json::array()}};
    for (auto& [at, colour] : value.colours) data["colours"].push_back({at, KindOf<Colour>().Write(&colour, writer)});
    for (auto& [at, alpha] : value.alphas) data["alphas"].push_back({at, alpha});
    return data;
}

}
