#pragma once
#include <string>
#include <utility>
#include <vector>

#include "engine/events/Callback.h"

/// How the outcome of a server call is handed on.
namespace Networking {

using Headers = std::vector<std::pair<std::string, std::string>>;

template <class T>
using OnSuccess = Engine::Callback<const T&>;
using OnText = OnSuccess<std::string>;
/// Status code (0 without an answer) and error text.
using OnError = Engine::Callback<int, const std::string&>;
/// The same and the answer's body.
using OnErrorDetailed = Engine::Callback<int, const std::string&, const std::string&>;

}
