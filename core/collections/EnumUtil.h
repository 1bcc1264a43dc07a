#pragma once
#include <algorithm>
#include <map>
#include <string>
#include <type_traits>
#include <vector>

#include "engine/describe/Kinds.h"

/// Texts attached to the values of an enumeration, beside it and in its namespace's header:
///
///     template <>
///     inline const std::map<Presentation, std::string> Kelvex::GamesFramework::Characters::EnumDescription<Presentation>{
///         {Presentation::Cover, "cover"}};
namespace Kelvex::GamesFramework::Characters {

template <class E>
inline const std::map<E, std::string> EnumDescription{};

}

/// Lists the values of a described enumeration and tells their names.
namespace Kelvex::GamesFramework::Utils::EnumUtil {

/// Every value, in ascending order of their numbers taken as unsigned.
template <class E>
std::vector<E> GetValues() {
    std::vector<E> values;
    boost::mp11::mp_for_each<boost::describe::describe_enumerators<E>>([&](auto d) { values.push_back(d.value); });
    using Number = std::make_unsigned_t<std::underlying_type_t<E>>;
    std::stable_sort(values.begin(), values.end(), [](E a, E b) { return Number(a) < Number(b); });
    return values;
}

/// The name of a described value, else its number.
template <class E>
std::string NameOf(E value) {
    const char* name = boost::describe::enum_to_string(value, nullptr);
    return name ? name : std::to_string(std::int64_t(value));
}

/// General descriptions: another set of texts than `EnumDescription`.
template <class E>
inline const std::map<E, std::string> Description{};

template <class E>
std::string DescriptionAttribute(E value) {
    auto found = Description<E>.find(value);
    return found == Description<E>.end() ? NameOf(value) : found->second;
}

}

namespace Kelvex::GamesFramework::Characters::EnumExtensions {

/// The text attached to the value, else its name.
template <class E>
std::string ToDescription(E value) {
    auto found = EnumDescription<E>.find(value);
    return found == EnumDescription<E>.end() ? Utils::EnumUtil::NameOf(value) : found->second;
}

}
