// Plays without a display and takes pictures:
//   look SCENE [SECONDS] [FILE.png]      opens a scene or link, lets time pass, takes a picture
//   look FILE.play                       runs a play
//   look --random [SECONDS]              plays at random and prints what fails
//   look --seed SEED [SCENE]             plays one of those again
#include <cstdio>
#include <cstdlib>

#include "engine/log/Errors.h"
#include "framework/session/BuildGameList.h"
#include "tools/look/Cost.h"
#include "tools/look/Play.h"
#include "tools/look/RandomPlayer.h"
#include "tools/look/Sheet.h"

using namespace Engine;

namespace {

/// A game asks questions of whoever is signed in: Sam is, before its scene opens.
void OpenScene(Child& child, const std::string& sceneOrLink) {
    child.Open("start");
    if (!Kelvex::GamesFramework::BuildGameList::FindByScene(sceneOrLink)) return child.Open(sceneOrLink);
    child.SignIn("sa12", "apple");
    child.WaitToSee("No thanks");
    child.Press("No thanks");
    child.WaitToSee("City");
    child.GoTo(sceneOrLink);
}

/// Gives whether the log tells of no errors.
bool TakePictures(const std::string& sceneOrLink, double seconds, const std::string& file) {
    Sheet sheet;
    bool isFine = true;
    auto plain = file.substr(0, file.rfind('.'));
    for (auto& form : Form::All()) {
        auto picture = plain + form.ending + ".png";
        Log::BeginErrorWatch();
        Child::Start start;
        start.screen = form.screen;
        Child child(start);
        OpenScene(child, sceneOrLink);
        child.Wait(seconds);
        child.TakePicture(picture);
        sheet.Add(picture);
        std::printf("%s: %s\n", picture.c_str(), Cost::Of(child).ToText().c_str());
        for (auto& error : Log::TakeErrors()) {
            std::fprintf(stderr, "An error in the log: %s\n", error.c_str());
            isFine = false;
        }
    }
    sheet.Save(plain + "-sheet.png");
    return isFine;
}

}

int main(int count, char** words) {
    std::string what = count > 1 ? words[1] : "";
    if (what.empty() || what == "--help") {
        std::puts("Usage: ./look SCENE [SECONDS] [FILE.png]   or   ./look FILE.play");
        return 2;
    }
    try {
        if (auto leader = Leader::OfThisProcess()) {
            Play::Follow(*leader, "build/pictures");
            return 0;
        }
        if (what.ends_with(".play")) {
            Play::Run(what, "build/pictures");
            std::printf("%s went well\n", what.c_str());
            return 0;
        }
        if (what == "--random") return PlayAtRandom(count > 2 ? std::atof(words[2]) : 60) ? 0 : 1;
        if (what == "--seed" && count > 2) return PlaySeed(unsigned(std::atoi(words[2])), count > 3 ? words[3] : "") ? 0 : 1;
        return TakePictures(what, count > 2 ? std::atof(words[2]) : 2, count > 3 ? words[3] : "build/pictures/look.png") ? 0 : 1;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
