// Pictures and sounds of questions, made when they are asked for.
#include "school/Media.h"

#include <spawn.h>
#include <sys/wait.h>

#include <filesystem>
#include <fstream>
#include <regex>

#include "engine/drawing/Picture.h"
#include "school/Questions.h"

namespace School {

namespace {

// Makes sounds and pictures on the first request and keeps the bytes in memory for later ones.
// MadeOnce cuts the ending off the file name and hands the rest to a maker: SpeakWord for single
// words, InWords and Speak for a question, Count for pictures. Speech comes from a separate
// program through a temporary file, pictures from installed emoji. An empty string from a maker
// means failure and becomes a 404.
constexpr const char* speaker = "/usr/bin/flite";

struct Media {
    // By file name with its ending; an empty value marks something that could not be made.
    std::map<std::string, std::string> made;
};

std::string ReadAndRemove(const std::string& path) {
    std::ifstream file(path, std::ios::binary);
    std::string bytes(std::istreambuf_iterator<char>(file), {});
    // The bytes are copied by now. If no file was written, the stream gave none and remove merely
    // returns false, so the result is empty.
    std::filesystem::remove(path);
    return bytes;
}

/// The text as a sound file; empty when it can't be spoken.
std::string Speak(const std::string& text) {
    if (text.empty() || !CanSpeak()) return "";
    // The process id keeps two running servers from writing to the same file.
    auto path = (std::filesystem::temp_directory_path() / ("word" + std::to_string(getpid()) + ".wav")).string();
    // Passed on without a shell, so spaces and quotes in the text need no escaping. The list must
    // end with a null pointer.
    const char* arguments[] = {speaker, "-voice", "slt", "-t", text.c_str(), "-o", path.c_str(), nullptr};
    pid_t process = 0;
    int result = -1;
    if (posix_spawn(&process, speaker, nullptr, nullptr, const_cast<char**>(arguments), environ) != 0) return "";
    // The file is complete only when the speaker has ended, so this waits, and starts again when a
    // signal interrupts it.
    while (waitpid(process, &result, 0) < 0 && errno == EINTR) {}
    return ReadAndRemove(path);
}

std::string SpeakWord(const std::string& word) {
    // isalpha is undefined for negative values, hence the unsigned char. An empty word passes
    // here, but Speak turns it down.
    bool plain = word.size() < 30 && std::all_of(word.begin(), word.end(), [](unsigned char c) { return std::isalpha(c); });
    return plain ? Speak(word) : "";
}

/// A question's markup as one reads it out.
std::string InWords(std::string text) {
    // Applied from first to last: "[1/2] + 3 =" is read as "1 over 2 plus 3 equals". The pattern
    // for a line break matches a backslash followed by an n, not a real one.
    for (auto [sign, words] : {std::pair{R"(image\([^)]*\))", " "}, {R"(\[([^/\]]+)/([^/\]]+)\])", " $1 over $2 "}, {R"(\\n)", ". "},
                               {"#", " "}, {"×", " times "}, {"÷", " divided by "}, {"−", " minus "}, {R"(\+)", " plus "},
                               {"=", " equals "}, {"%", " percent "}, {"___", " something "}})
        text = std::regex_replace(text, std::regex(sign), words);
    return text;
}

/// Where the pictures of things are installed: beside the project or above it.
std::filesystem::path Emoji() {
    for (auto from = std::filesystem::current_path();; from = from.parent_path()) {
        auto folder = from / "node_modules/@lobehub/fluent-emoji-3d/assets";
        // The root is its own parent, which ends the climb. The folder returned there may not
        // exist; Count then reads no bytes and gives up.
        if (std::filesystem::exists(folder) || from == from.parent_path()) return folder;
    }
}

/// So many of the same thing in rows of five; "1f34e-7" are seven apples, "1f34e-7-row" stand in one row.
std::string Count(const std::string& name) {
    auto dash = name.find('-');
    auto thing = name.substr(0, dash);
    // For "1f34e-7-row" atoi starts after the first dash and stops at the second, giving 7.
    // Without a dash there is one thing, and text that is no number gives 0, which is refused
    // below.
    int count = dash == name.npos ? 1 : std::atoi(name.c_str() + dash + 1);
    if (thing.find_first_not_of("0123456789abcdef") != thing.npos || count < 1 || count > 20) return "";
    std::ifstream file(Emoji() / (thing + ".webp"), std::ios::binary);
    std::string bytes(std::istreambuf_iterator<char>(file), {});
    if (bytes.empty()) return "";
    auto one = Engine::Picture::Decode({reinterpret_cast<const std::uint8_t*>(bytes.data()), bytes.size()});

    constexpr int cell = 128;
    // Seven things take 5 columns and (7 + 4) / 5 = 2 rows, or with "-row" 7 columns and 1 row.
    int columns = name.ends_with("-row") ? count : std::min(count, 5), rows = (count + columns - 1) / columns;
    Engine::Picture all({columns * cell, rows * cell});
    // The first row gets the highest y: of seven things, the first five start at y 128 and the
    // last two at 0. Each pixel takes the nearest one of the source, scaled to the cell.
    for (int i = 0; i < count; ++i)
        for (int y = 0; y < cell; ++y)
            for (int x = 0; x < cell; ++x)
                all.Set(i % columns * cell + x, (rows - 1 - i / columns) * cell + y,
                        one.At(x * one.Size().x / cell, y * one.Size().y / cell));
    auto png = all.EncodePng();
    return {png.begin(), png.end()};
}

template <class Make>
Answer MadeOnce(Visit& visit, const char* ending, const char* type, const Make& make) {
    auto file = visit.Text("file");
    if (!file.ends_with(ending)) return {404, ""};
    // Failures are kept as well: a file that came out empty answers 404 from then on without
    // another try.
    auto [made, isNew] = visit.Part<Media>().made.try_emplace(file);
    if (isNew) made->second = make(file.substr(0, file.size() - std::string_view(ending).size()));
    return made->second.empty() ? Answer{404, ""} : Answer{200, made->second, type};
}

}

bool CanSpeak() { return std::filesystem::exists(speaker); }

ROUTE("GET", "/audio/words/{file}", [](Visit& visit) { return MadeOnce(visit, ".wav", "audio/wav", SpeakWord); })
ROUTE("GET", "/audio/questions/{file}", [](Visit& visit) {
    return MadeOnce(visit, ".wav", "audio/wav", [&](const std::string& id) {
        auto& question = visit.Part<Questions>().Get(std::atoi(id.c_str()));
        return question.is_null() ? "" : Speak(InWords(question["textNoAnswer"]));
    });
})
ROUTE("GET", "/images/picture_questions/{file}", [](Visit& visit) { return MadeOnce(visit, ".png", "image/png", Count); })

}
