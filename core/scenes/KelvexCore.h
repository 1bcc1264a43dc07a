#pragma once
#include <map>
#include <string>

/// Ways to scenes that many screens take.
namespace KelvexCore::Scenes {

/// To the hub.
void TransitionToVovez();
/// The scenes that a developer link may open, with the content bundle of each.
std::map<std::string, std::string> ArbitraryBundledScenes();

}
