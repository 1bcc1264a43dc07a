// The room service on a machine of its own (built by `cmake --build build/play --target room-service`):
//   build/play/service/rooms --port 443 --certificate FILE --key FILE --tickets PUBLIC_KEY --threads 4
// Told to end, it lets nobody new in, waits until all have gone, and goes itself after a quarter of an hour at most.
#include <csignal>
#include <cstdio>
#include <cstring>
#include <ctime>
#include <map>
#include <stdexcept>

#include "rooms/Host.h"
#include "rooms/Tickets.h"

int main(int count, char** words) {
    std::map<std::string, std::string> options{{"port", "443"}, {"threads", "4"}, {"players", "20000"}};
    for (int i = 1; i + 1 < count; i += 2) options[words[i] + std::strspn(words[i], "-")] = words[i + 1];
    try {
        // Only this thread hears of signals.
        sigset_t ends;
        sigemptyset(&ends);
        sigaddset(&ends, SIGTERM);
        sigaddset(&ends, SIGINT);
        pthread_sigmask(SIG_BLOCK, &ends, nullptr);

        Rooms::Tickets tickets(options["tickets"]);
        auto check = [&](std::string_view text) { return tickets.Check(text, double(std::time(nullptr))); };
        Rooms::Host host(check, {.address = "0.0.0.0",
                                 .port = std::stoi(options["port"]),
                                 .threads = std::stoi(options["threads"]),
                                 .mostPlayers = std::stoi(options["players"]),
                                 .certificate = options["certificate"],
                                 .key = options["key"]});
        std::printf("Rooms are open on port %d\n", host.Port());
        std::fflush(stdout);

        int signal = 0;
        sigwait(&ends, &signal);
        host.Retire();
        timespec second{1, 0};
        for (int waited = 0; waited < 900 && host.PlayerCount(); ++waited)
            if (sigtimedwait(&ends, nullptr, &second) > 0) break;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "rooms: %s\n", error.what());
        return 1;
    }
}
