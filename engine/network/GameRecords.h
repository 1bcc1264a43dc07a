#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/network/Value.h"

/// What games send each other through a room, unseen by the service: the rest of a Say or Keep record.
///
///     Record(ToService::Say, Body().Rest(CallRecord(view, "Boost", {2})))
namespace Engine::Network {

/// The first byte of what is said.
enum class Said : std::uint8_t { Call = 1, Message = 2, Stream = 3 };

std::string CallRecord(std::uint32_t view, std::string_view operation, const Values& values);
std::string MessageRecord(std::uint8_t code, const Values& values);
/// With the values of each streamed component beside the view.
std::string StreamRecord(std::uint32_t view, double sent, const std::vector<Values>& components);
/// For a thing made in play. All things are in one group.
std::string MadeRecord(std::string_view name, Vec3 position, Quat rotation, const Values& values);

}
