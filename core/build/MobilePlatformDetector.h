#pragma once
#include "core/outlets/Outlets.h"

/// What the device is: screens and games choose touch or pointer wording and controls by it.
namespace Kelvex::Utils::MobilePlatformDetector {

/// The app runs only on phones, tablets and Chromebooks.
constexpr bool IsMobileOrChromebook() { return true; }
/// A phone or tablet.
inline bool IsMobilePlatform() { return !(Core::Outlets::IsChromebook && Core::Outlets::IsChromebook()); }

}
