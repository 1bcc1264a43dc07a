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
        std::string file = count > 3 ? words[3] : "build/pictures/look.png";
        Log::BeginErrorWatch();
        Child child;
        OpenScene(child, what);
        child.Wait(count > 2 ? std::atof(words[2]) : 2);
        child.TakePicture(file);
        std::printf("%s: %s\n", file.c_str(), Cost::Of(child).ToText().c_str());
        auto errors = Log::TakeErrors();
        for (auto& error : errors) std::fprintf(stderr, "An error in the log: %s\n", error.c_str());
        return errors.empty() ? 0 : 1;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
