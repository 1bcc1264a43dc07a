#pragma once
#include <string>

namespace KelvexHelpers::DateTime {

/// The order of day and month that the signed-in user is used to: "dd/MM/yyyy" in Britain, else "MM/dd/yyyy".
std::string GetLocaleDateFormat();

}

namespace CanvasUtils {

/// Of the active canvases; 0 without any. Popups that must be seen go above it.
int RetrieveHighestCanvasSortingOrder();

}
