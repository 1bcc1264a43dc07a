#include "engine/device/Device.h"

#include <SDL.h>
#include <ifaddrs.h>
#include <net/if.h>
#include <spawn.h>
#include <sys/utsname.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "engine/base/ProcessWide.h"
#include "engine/frame/Machine.h"
#include "engine/http/Url.h"
#include "engine/log/Log.h"

extern char** environ;

namespace Engine {

namespace {
ProcessWide<std::unique_ptr<Device>> device;
}

Device& Device::Now() {
    if (!*device) *device = std::make_unique<Device>();
    return **device;
}

void Device::Use(std::unique_ptr<Device> other) { *device = std::move(other); }

std::string Device::LaunchLink() const { return Machine::CurrentSetup().link; }

void Device::OpenAddress(const std::string& address) {
    auto url = Url::Parse(address);
    if (!url || (url->scheme != "https" && url->scheme != "http" && url->scheme != "market")) {
        Log::Warning("This is no address to open: " + address.substr(0, address.find('?')));
        return;
    }
    // Handed over as one argument: no shell reads it.
    std::string program = "xdg-open", argument = CleanUrl(address);
    char* arguments[] = {program.data(), argument.data(), nullptr};
    pid_t process;
    if (posix_spawnp(&process, program.c_str(), nullptr, nullptr, arguments, environ) != 0)
        Log::Warning("Nothing on this device opens addresses");
}

void Device::SetClipboard(const std::string& text) { SDL_SetClipboardText(text.c_str()); }

bool Device::IsNetworkReachable() const {
    ifaddrs* all = nullptr;
    // Who can't tell finds out by asking.
    if (getifaddrs(&all) != 0) return true;
    bool found = false;
    for (auto* one = all; one; one = one->ifa_next) {
        bool isAddress = one->ifa_addr && (one->ifa_addr->sa_family == AF_INET || one->ifa_addr->sa_family == AF_INET6);
        found |= isAddress && (one->ifa_flags & IFF_RUNNING) && !(one->ifa_flags & IFF_LOOPBACK);
    }
    freeifaddrs(all);
    return found;
}

bool Device::IsChromebook() const {
#ifdef __ANDROID__
    return SDL_IsChromebook();
#else
    // There, programs run in a container that the system marks so.
    return std::filesystem::exists("/dev/.cros_milestone");
#endif
}

std::string Device::Name() const {
    char name[256] = "";
    gethostname(name, sizeof name - 1);
    return name;
}

std::string Device::SystemDescription() const {
    utsname system{};
    uname(&system);
    return std::string(system.sysname) + " " + system.release;
}

std::string Device::LanguageCode() const {
    const char* language = std::getenv("LANG");
    std::string code = language ? language : "en_GB";
    return code.substr(0, code.find('.'));
}

bool Device::IsDevelopmentBuild() const {
#ifdef KELVEX_RELEASE
    return false;
#else
    return true;
#endif
}

namespace {
/// The whole of it, then what is really there.
std::pair<std::uint64_t, std::uint64_t> Memory() {
    std::ifstream file("/proc/self/statm");
    std::uint64_t total = 0, resident = 0, page = std::uint64_t(sysconf(_SC_PAGESIZE));
    file >> total >> resident;
    return {total * page, resident * page};
}
}

std::uint64_t Device::MemoryInUse() const { return Memory().second; }
std::uint64_t Device::MemoryReserved() const { return Memory().first; }

}
