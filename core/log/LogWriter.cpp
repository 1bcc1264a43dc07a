/*
 * Keeps the latest lines of the log for the whole process and shows them in a viewer. WriteLog,
 * which listens to the log from OnBoot on, stores each entry with and without its trace. A viewer
 * compares the number of lines written with the numbers it last built and showed, and makes its
 * text anew only when they differ. On the way to the display, warnings of missing letters are
 * shortened and characters that the font lacks become code points.
 */
#include "core/log/LogWriter.h"

#include <deque>

#include "engine/base/ProcessWide.h"
#include "engine/device/Device.h"
#include "engine/language/Patterns.h"
#include "engine/object/World.h"
#include "engine/scenes/Scenes.h"
#include "engine/text/Utf16.h"
#include "engine/time/DateTime.h"

using namespace Engine;

namespace {

// The two deques hold the same entries in the same order, so they must grow and shrink together.
struct Kept {
    std::deque<std::string> entriesWithTrace, entriesWithoutTrace;
    bool logging = false;
    /// Lines so far: tells viewers whether theirs are the latest.
    int written = 0;
    int errors = 0;
    int listener = 0;
    /// Of the viewer opened last.
    AssetRef<Typeface> displayFont;
    std::string logTextObjectName;

    // Keeps only the latest number, so a second call without StopListening between them would
    // leave a listener that can't be taken off.
    void Listen() { listener = Log::Listen(LogWriter::WriteLog); }
    void StopListening() { Log::StopListening(listener); }
};
ProcessWide<Kept> kept;

/// "09:05:07", with seven more digits where there is a fraction.
std::string TimeOfDay() {
    auto now = DateTime::Now();
    char text[32];
    int length = std::snprintf(text, sizeof text, "%02d:%02d:%02d", now.Hour(), now.Minute(), now.Second());
    // Padded with zeros to seven digits: 1234 ticks read as ".0001234".
    if (auto fraction = now.ticks % TimeSpan::ticksPerSecond)
        std::snprintf(text + length, sizeof text - length, ".%07d", int(fraction));
    return text;
}

std::string CodePoint(char32_t code) {
    char text[16];
    std::snprintf(text, sizeof text, "U+%X", unsigned(code));
    return text;
}

/// Shortens the warnings of missing letters. Those about the viewer's own text are no news: nothing is left of them.
std::string RewriteMissingGlyphs(const std::string& entry) {
    static const Pattern missingGlyph(
        R"((?s)The character with Unicode value (?:\\u(?<code>[0-9A-Fa-f]{4})|(?<char>.)) was not found in the )"
        R"(\[(?<font>[^\]]+)\].*text object \[(?<obj>[^\]]+)\])");
    auto match = missingGlyph.Find(entry);
    if (!match) return entry;
    if ((*match)["obj"] == kept->logTextObjectName) return "";
    auto& code = (*match)["code"];
    // "00e9" is read in base 16 and ends as "U+E9"; a letter given as itself is decoded from
    // UTF-8.
    char32_t missing = code.empty() ? ToCodePoints((*match)["char"]).at(0) : char32_t(std::stoul(code, nullptr, 16));
    // What stands before and after the match is kept, so the line still has its level and time.
    return entry.substr(0, match->start) + "[Text] Missing glyph " + CodePoint(missing) + " in font " + (*match)["font"] +
           " (text object: " + (*match)["obj"] + ")" + entry.substr(match->end);
}

bool CanShow(char32_t code) {
    // Tab, line breaks and printable ASCII pass without asking the font. Without a font, nothing
    // else does.
    if (code == 9 || code == 10 || code == 13 || (code >= 32 && code <= 126)) return true;
    if (!kept->displayFont) return false;
    for (auto& font : {kept->displayFont->regular, kept->displayFont->fallback})
        if (font && font->Has(code)) return true;
    return false;
}

std::string Sanitise(const std::string& text) {
    std::u32string clean;
    for (char32_t code : ToCodePoints(text)) {
        if (CanShow(code)) clean += code;
        else
            for (char c : CodePoint(code)) clean += char32_t(c);
    }
    return ToUtf8(clean);
}

std::string DisplayOf(const std::deque<std::string>& entries) {
    std::string text;
    for (auto& entry : entries)
        if (auto shown = RewriteMissingGlyphs(entry); !shown.empty()) text += shown + "\n\n";
    // Has to follow the rewriting: the pattern expects a single letter, which this step may turn
    // into "U+1F600".
    return Sanitise(text);
}

}

void LogWriter::OnBoot() {
    // A second listener would store each line twice.
    if (std::exchange(kept->logging, true)) return;
    kept->Listen();
}

void LogWriter::WriteLog(const Log::Entry& entry) {
    // Indexed by the entry's level, so the order must be that of Log::Level.
    static constexpr const char* names[] = {"ERROR", "ASSERT", "WARNING", "LOG", "EXCEPTION"};
    auto line = [&] { return std::string("[") + names[int(entry.level)] + "] " + TimeOfDay() + " " + entry.message; };
    kept->entriesWithTrace.push_back(line() + " : " + entry.trace);
    kept->entriesWithoutTrace.push_back(line());
    while (kept->entriesWithTrace.size() > MaxLogEntries) {
        kept->entriesWithTrace.pop_front();
        kept->entriesWithoutTrace.pop_front();
    }
    ++kept->written;
    // Errors, asserts and exceptions count, and stay counted after their lines have been dropped.
    if (entry.level != Log::Level::Log && entry.level != Log::Level::Warning) ++kept->errors;
}

int LogWriter::ErrorsSoFar() { return kept->errors; }

void LogWriter::OnCreated() {
    kept->displayFont = _logText ? _logText->GetTypeface() : nullptr;
    kept->logTextObjectName = _logText ? _logText->Object().Name() : "";
}

void LogWriter::OnDisabled() { Destroy(Object()); }

void LogWriter::BuildDisplays() {
    // Starts at -1, which no count equals, so the first call builds even when there are no lines.
    if (std::exchange(_built, kept->written) == kept->written) return;
    _cachedDisplayWithTrace = DisplayOf(kept->entriesWithTrace);
    _cachedDisplayWithoutTrace = DisplayOf(kept->entriesWithoutTrace);
}

const std::string& LogWriter::Display() const {
    return _trace && _trace->Value() ? _cachedDisplayWithTrace : _cachedDisplayWithoutTrace;
}

void LogWriter::Copy() {
    BuildDisplays();
    Device::Now().SetClipboard(Display());
}

void LogWriter::OnFrame() {
    if (std::exchange(_shown, kept->written) != kept->written) {
        BuildDisplays();
        // What the text itself has to say about these lines must not become a line.
        kept->StopListening();
        if (_logText) _logText->SetText(Display());
        kept->Listen();
    }
    // Waits until the text is taller than its view, then goes to the bottom once, so that the
    // reader can scroll up afterwards.
    if (!_hasScrolledToBottom && _scrollbar && _scrollbar->HandleSize() < 1) {
        _scrollbar->SetValue(0);
        _hasScrolledToBottom = true;
    }
}

void LogWriterButton::OnStarted() { Object().Find<Button>()->onClick.Add({this, &LogWriterButton::Open}); }
void LogWriterButton::Open() { Engine::Copy(_logWriter); }

REGISTER_TYPE(LogWriter)
REGISTER_TYPE(LogWriterButton)
AFTER_FIRST_SCENE(LogWriter::OnBoot)
