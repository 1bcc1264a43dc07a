// The pages of the web site that the app opens in its web view or in the browser.
#include "school/People.h"

namespace School {

namespace {

Answer Page(const std::string& title, const std::string& text) {
    return {200,
            "<!doctype html><html><head><meta charset='utf-8'><meta name='viewport' content='width=device-width'>"
            "<title>" + title + "</title><style>body{font:20px sans-serif;margin:2em;background:#f4f0ff;color:#3b2f57}"
            "a{display:inline-block;margin:.5em;padding:.6em 1em;border-radius:1em;background:#fff;color:inherit}</style>"
            "</head><body><h1>" + title + "</h1>" + text + "</body></html>",
            "text/html"};
}

}

ROUTE("GET", "/city", [](Visit& visit) {
    // As the real site does, it hands its session over to the app with a link.
    auto& people = visit.Part<People>();
    std::string links = "<p>Who is playing?</p>";
    for (auto& person : people.All())
        if (person->type == "Student")
            links += "<a href='gameselector://x?cookieName=_kelvex&amp;cookieValue=" + people.NewSession(*person) +
                     "&amp;userId=" + std::to_string(person->id) + "&amp;locale=" + person->locale +
                     "&amp;browserOnTablet=false'>" + person->firstName + "</a>";
    return Page("City", links + "<p><a href='vovez://'>Back to the app</a></p>");
})
ROUTE("GET", "/city/pets", [](Visit&) { return Page("Pets", "<p>Your pets are asleep.</p><a href='vovez://'>Back</a>"); })
ROUTE("GET", "/city/tables", [](Visit&) { return Page("Tables", "<p>2 × 2 = 4</p><a href='vovez://'>Back</a>"); })
ROUTE("GET", "/parent-dashboard/in-app-setup", [](Visit&) {
    return Page("Your family", "<p>Add a child to your family.</p><a href='vovez://'>Done</a>");
})
ROUTE("GET", "/user/password/new", [](Visit&) { return Page("New password", "<p>We will send you an e-mail.</p>"); })

}
