#pragma once
#include <functional>
#include <optional>

#include "engine/events/Callback.h"

/// For changes that failed without a refusal: the learning server may have made them all the same.
namespace Networking {

/// Whether the learning server itself has said no.
constexpr bool IsRefusal(int status) { return status >= 400 && status < 500; }

/// Whether a change was made; none while nobody can tell.
using OnMade = Engine::Callback<std::optional<bool>>;

/// Looks whether a change that failed with this status was made after all. While it may still be on its way, it looks again
/// and again.
///
///     FindOut(*this, status,
///             [=, this](OnMade tell) {
///                 WebAPI::GetCurrentCoins({this, [=](const CoinsResponse& now) { tell(now.coins < before); }},
///                                         {this, [=](int, const std::string&) { tell({}); }});
///             },
///             {this, [](std::optional<bool> made) { … }});
void FindOut(const Engine::Tracked& owner, int status, std::function<void(OnMade tell)> look, OnMade then);

}
