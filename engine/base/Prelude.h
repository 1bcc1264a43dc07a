#pragma once
// What nearly every file uses, compiled once for all of them.
#include <algorithm>
#include <array>
#include <boost/describe.hpp>
#include <cmath>
#include <concepts>
#include <coroutine>
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <nlohmann/json.hpp>
#include <optional>
#include <set>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <typeindex>
#include <unordered_map>
#include <utility>
#include <variant>
#include <vector>

#include "engine/maths/Maths.h"
