// What the app reports of itself; the log of the school keeps it.
#include "school/School.h"

namespace School {

namespace {

Answer Thank(Visit& visit) { return visit.Reply({{"status", "ok"}}); }

}

ROUTE("POST", "/api/event_metrics/{event}", Thank)
ROUTE("POST", "/api/event_metrics/permanent/{event}", Thank)
ROUTE("POST", "/api/event_logging", Thank)
ROUTE("POST", "/api/error", Thank)

}
