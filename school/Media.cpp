// Pictures and sounds of questions, made when they are asked for.
#include "school/Media.h"

#include <spawn.h>
#include <sys/wait.h>

#include <filesystem>
#include <fstream>

#include "engine/drawing/Picture.h"
#include "school/School.h"

namespace School {

namespace {

constexpr const char* speaker = "/usr/bin/flite";

struct Media {
    std::map<std::string, std::string> made;
};

std::string ReadAndRemove(const std::string& path) {
    std::ifstream file(path, std::ios::binary);
    std::string bytes(std::istreambuf_iterator<char>(file), {});
    std::filesystem::remove(path);
    return bytes;
}

/// The word as a sound file; empty when it can't be spoken.
std::string Speak(const std::string& word) {
    bool plain = !word.empty() && word.size() < 30 &&
                 std::all_of(word.begin(), word.end(), [](unsigned char c) { return std::isalpha(c); });
    if (!plain || !CanSpeak()) return "";
    auto path = (std::filesystem::temp_directory_path() / ("word" + std::to_string(getpid()) + ".wav")).string();
    const char* arguments[] = {speaker, "-voice", "slt", "-t", word.c_str(), "-o", path.c_str(), nullptr};
    pid_t process = 0;
    int result = -1;
    if (posix_spawn(&process, speaker, nullptr, nullptr, const_cast<char**>(arguments), environ) != 0) return "";
    while (waitpid(process, &result, 0) < 0 && errno == EINTR) {}
    return ReadAndRemove(path);
}

/// Where the pictures of things are installed: beside the project or above it.
std::filesystem::path Emoji() {
    for (auto from = std::filesystem::current_path();; from = from.parent_path()) {
        auto folder = from / "node_modules/@lobehub/fluent-emoji-3d/assets";
        if (std::filesystem::exists(folder) || from == from.parent_path()) return folder;
    }
}

/// So many of the same thing in rows of five; "1f34e-7" are seven apples.
std::string Count(const std::string& name) {
    auto dash = name.find('-');
    auto thing = name.substr(0, dash);
    int count = dash == name.npos ? 1 : std::atoi(name.c_str() + dash + 1);
    if (thing.find_first_not_of("0123456789abcdef") != thing.npos || count < 1 || count > 20) return "";
    std::ifstream file(Emoji() / (thing + ".webp"), std::ios::binary);
    std::string bytes(std::istreambuf_iterator<char>(file), {});
    if (bytes.empty()) return "";
    auto one = Engine::Picture::Decode({reinterpret_cast<const std::uint8_t*>(bytes.data()), bytes.size()});

    constexpr int cell = 128;
    int columns = std::min(count, 5), rows = (count + 4) / 5;
    Engine::Picture all({columns * cell, rows * cell});
    for (int i = 0; i < count; ++i)
        for (int y = 0; y < cell; ++y)
            for (int x = 0; x < cell; ++x)
                all.Set(i % 5 * cell + x, (rows - 1 - i / 5) * cell + y,
                        one.At(x * one.Size().x / cell, y * one.Size().y / cell));
    auto png = all.EncodePng();
    return {png.begin(), png.end()};
}

template <class Make>
Answer MadeOnce(Visit& visit, const char* ending, const char* type, const Make& make) {
    auto file = visit.Text("file");
    if (!file.ends_with(ending)) return {404, ""};
    auto [made, isNew] = visit.Part<Media>().made.try_emplace(file);
    if (isNew) made->second = make(file.substr(0, file.size() - std::string_view(ending).size()));
    return made->second.empty() ? Answer{404, ""} : Answer{200, made->second, type};
}

}

bool CanSpeak() { return std::filesystem::exists(speaker); }

ROUTE("GET", "/audio/words/{file}", [](Visit& visit) { return MadeOnce(visit, ".wav", "audio/wav", Speak); })
ROUTE("GET", "/images/picture_questions/{file}", [](Visit& visit) { return MadeOnce(visit, ".png", "image/png", Count); })

}
