/*
 * Holds two unrelated lookups: a date pattern chosen by the user's locale, and the top sorting
 * order among the canvases.
 */
#include "core/helpers/KelvexHelpers.h"

#include "core/outlets/Outlets.h"
#include "engine/log/Log.h"
#include "engine/ui/Canvas.h"

namespace KelvexHelpers::DateTime {

std::string GetLocaleDateFormat() {
    // UserLocale may be unset; then, as when it returns no locale, the month comes first.
    auto locale = Kelvex::Core::Outlets::UserLocale ? Kelvex::Core::Outlets::UserLocale() : std::nullopt;
    if (locale) Engine::Log::Info("localeString was " + *locale);
    return locale == "en-GB" || locale == "cy" ? "dd/MM/yyyy" : "MM/dd/yyyy";
}

}

int CanvasUtils::RetrieveHighestCanvasSortingOrder() {
    auto canvases = Engine::Ui::Canvases();
    auto highest = std::max_element(canvases.begin(), canvases.end(),
                                    [](auto* a, auto* b) { return a->SortingOrder() < b->SortingOrder(); });
    return highest == canvases.end() ? 0 : (*highest)->SortingOrder();
}
