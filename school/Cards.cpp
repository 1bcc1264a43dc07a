// The pupils' cards to sign in with: a page to print, or to hold before the camera.
#include "engine/device/QrCode.h"
#include "engine/drawing/Picture.h"
#include "engine/text/Base64.h"
#include "school/People.h"

namespace School {

namespace {

// The code holds a link with the login in its query and the password after the #, both in Base64.
// The picture sits in the page as a data URL, so printing needs no second request.
std::string Card(const Person& pupil) {
    auto code = "https://www.kelvex.example/qr?" + Engine::ToBase64(pupil.login) + "#" + Engine::ToBase64(pupil.password);
    auto png = Engine::MakeQrCode(code, 400).EncodePng();
    return "<section><img alt='' src='data:image/png;base64," + Engine::ToBase64({reinterpret_cast<char*>(png.data()), png.size()}) +
           "'><div><h2>" + pupil.firstName + "</h2><p>" + pupil.yearGroup +
           "<br>Willow Primary School</p><small>Open the app, press “Scan my card”, and show it this side.</small></div></section>";
}

}

ROUTE("GET", "/cards", [](Visit& visit) {
    std::string cards;
    // Teachers, pupils of other schools and the friends that InviteMany adds get no card.
    for (auto& person : visit.Part<People>().All())
        if (person->type == "Student" && person->schoolCode == "willow") cards += Card(*person);
    // Sizes in millimetres make each card 86 by 54 on paper. break-inside keeps a card whole at
    // the end of a page, and pixelated keeps the squares of the code sharp when scaled.
    return Answer{200,
                  "<!doctype html><html><head><meta charset='utf-8'><meta name='viewport' content='width=device-width'>"
                  "<title>Cards</title><style>body{font:4mm sans-serif;margin:8mm;color:#3b2f57;display:flex;flex-wrap:wrap;"
                  "gap:5mm}section{width:86mm;height:54mm;box-sizing:border-box;padding:4mm;display:flex;gap:4mm;"
                  "align-items:center;border:1mm solid #8a63e8;border-radius:5mm;break-inside:avoid}img{width:40mm;"
                  "height:40mm;image-rendering:pixelated}h2{font-size:8mm;margin:0}p{margin:2mm 0}</style></head><body>" +
                      cards + "</body></html>",
                  "text/html"};
})

}
