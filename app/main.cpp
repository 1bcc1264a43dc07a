#include <cstdio>
#include <cstdlib>
#include <memory>

#include "engine/content/Assets.h"
#include "engine/frame/Machine.h"

#ifndef KELVEX_RELEASE
#include "online/signin/FirstScreen.h"
#include "school/People.h"
#endif

/// Opens the app in a window. Developers' builds have a school in the same process, unless the hosts are set to another.
int main(int count, char** words) {
    Engine::Setup setup;
    setup.window = true;
    setup.contentFolder = Engine::Assets::BesideProgram();
    if (count > 1) setup.link = words[1];
#ifndef KELVEX_RELEASE
    std::unique_ptr<School::Server> school;
    if (!std::getenv("KELVEX_HOSTS")) {
        school = std::make_unique<School::Server>(setup.contentFolder);
        school->TakeAllHosts();
        std::printf("The pupils' cards, to sign in with: http://127.0.0.1:%d/cards\n", school->Port());
    }
#endif
    Engine::Machine machine(setup);
#ifndef KELVEX_RELEASE
    if (school) Kelvex::Login::SampleLogins::Offer(School::SampleLogins());
#endif
    machine.Run();
}
