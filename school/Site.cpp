// The pages of the web site that the app opens in its web view or in the browser.
#include "school/People.h"

namespace School {

namespace {

/// A page with one thing to do, right in the middle.
Answer Page(const std::string& title, const std::string& middle, const std::string& words = "") {
    // Title, middle and words go into the page as they are, so whatever a user typed must pass
    // through Escaped first. The rows above and below the middle share the free height equally,
    // which keeps the middle in the centre.
    return {200,
            "<!doctype html><html><head><meta charset='utf-8'><meta name='viewport' content='width=device-width'>"
            "<title>" + title + "</title><style>body{font:24px sans-serif;margin:0;background:#f4f0ff;color:#3b2f57;"
            "text-align:center}main{position:fixed;inset:0;display:grid;grid-template-rows:1fr auto 1fr}"
            "main>*{margin:.4em}h1{align-self:end}a,input{display:inline-block;margin:.3em;padding:.7em 1.2em;border:0;"
            "border-radius:1em;background:#fff;color:inherit;font:inherit}</style></head><body><main><h1>" + title +
            "</h1><div>" + middle + "</div><p>" + words + "</p></main></body></html>",
            "text/html"};
}

constexpr const char* back = "<a href='vovez://'>Back to the app</a>";

/// As the real site does, it hands its session over to the app with a link.
std::string HandOver(People& people, const Person& person) {
    // Each link carries a session made for it by NewSession. The "&amp;" is needed inside an HTML
    // attribute; the browser follows the link with a plain "&".
    return "<a href='gameselector://x?cookieName=_kelvex&amp;cookieValue=" + people.NewSession(person) +
           "&amp;userId=" + std::to_string(person.id) + "&amp;locale=" + person.locale +
           "&amp;browserOnTablet=false'>" + person.firstName + "</a>";
}

std::string Escaped(const std::string& text) {
    std::string safe;
    // "A<B&C" becomes "A&lt;B&amp;C". Quotes stay, so the result is meant for text between tags.
    for (char c : text) safe += c == '<' ? "&lt;" : c == '&' ? "&amp;" : std::string(1, c);
    return safe;
}

}

// Offers a link for every pupil, whoever asks; parents and teachers are left out by the type.
ROUTE("GET", "/city", [](Visit& visit) {
    auto& people = visit.Part<People>();
    std::string links;
    for (auto& person : people.All())
        if (person->type == "Student") links += HandOver(people, *person);
    return Page("Who is playing?", links, back);
})
// Where a school's own sign-in service leads.
ROUTE("GET", "/user/auth/{service}", [](Visit& visit) {
    auto& people = visit.Part<People>();
    // Whatever the service is called, the pupil is number 101, who must therefore exist among the
    // People.
    return Page("Willow Primary School knows you", HandOver(people, people.Get(101)));
})
ROUTE("GET", "/city/pets", [](Visit&) { return Page("Pets", back, "Your pets are asleep."); })
ROUTE("GET", "/city/tables", [](Visit&) { return Page("Tables", back, "2 × 2 = 4"); })
ROUTE("GET", "/en/Kelvex_On_Tablets", [](Visit&) { return Page("This page is not for tablets", back); })

ROUTE("GET", "/parent-dashboard/in-app-setup", [](Visit& visit) {
    auto& people = visit.Part<People>();
    auto& parent = Sender(visit);
    // The form below has no action, so the browser sends it to this same address with first_name
    // in the query. One route thus shows the form and takes the name.
    auto name = visit.Text("first_name");
    if (!name.empty() && parent.children.size() < 3) {
        // With 12 people the login is "ki52"; the count grows with each child added, so the next
        // one is "ki53".
        auto login = "ki" + std::to_string(people.All().size() + 40);
        parent.children.push_back(people.Add({.login = login, .password = "sunshine", .firstName = Escaped(name),
                                              .lastName = parent.lastName, .screenName = Escaped(name)}).id);
        return Page("Welcome, " + Escaped(name) + "!", back);
    }
    // Also reached with a name when there are three children already: a fourth is not added.
    if (parent.children.size() >= 3) return Page("Your family is complete", back);
    return Page("Your child's first name", "<form><input name='first_name' autofocus></form>", back);
})
ROUTE("GET", "/user/password/new", [](Visit&) { return Page("New password", "<p>We will send you an e-mail.</p>"); })

}
