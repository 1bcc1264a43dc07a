#pragma once
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/describe/Kinds.h"
#include "engine/events/Event.h"

namespace Engine {

/// The app's texts: a table from terms ("Buttons/Okay") to a text in each language, and the language in use.
///
///     label = Language::Now().Text("Buttons/Okay");       // "" when the table has no such text
///     Language::Now().OnTextsChanged().Add({this, &Label::Refresh});
class Language {
public:
    static Language& Now();
    /// Starts with the table that is built into the app.
    Language();

    /// The text of a term in the current language, or in another one.
    std::string Text(std::string_view term) const { return Text(term, _current); }
    std::string Text(std::string_view term, std::string_view language) const;

    /// "en-GB", "en-US" or "cy".
    const std::string& Current() const { return _current; }
    /// Whether there is such a language; letters' case does not matter.
    bool Knows(std::string_view code) const { return !Known(code).empty(); }
    /// Changes the language, renews all texts on screen and then raises `OnLocalised`. False for an unknown code.
    /// Nothing happens for the language in use, unless forced.
    bool SwitchTo(std::string_view code, bool force = false);

    /// Adds and replaces terms from comma-separated text: a row of "Key" and language codes, then a row for each
    /// term. Terms that it lacks stay. Throws a ReadError, with nothing changed, when the text is no such table.
    void Import(std::string_view commaSeparated);
    /// Renews all texts on screen, then raises `OnLocalised`.
    void Refresh();

    /// For whatever shows a text: set it anew.
    Event<>& OnTextsChanged() { return _onTextsChanged; }
    /// Raised once after each renewal.
    Event<>& OnLocalised() { return _onLocalised; }

    /// The table that the app starts with; the resources provide it before the first scene.
    static void SetBuiltInTable(std::string commaSeparated);

    /// While it stands, texts are read in another language; nothing on screen changes.
    class ReadingIn {
    public:
        explicit ReadingIn(std::string_view code);
        ~ReadingIn();
        ReadingIn(const ReadingIn&) = delete;

    private:
        std::string _before;
    };

private:
    std::string Known(std::string_view code) const;
    /// From term to the texts in the order of the languages.
    std::map<std::string, std::vector<std::string>, std::less<>> _texts;
    std::vector<std::string> _languages = {"en-GB", "en-US", "cy"};
    std::string _current = "en-GB";
    Event<> _onTextsChanged, _onLocalised;
};

/// Splits comma-separated text into rows of cells; quoted cells may hold commas, quotes and line breaks.
std::vector<std::vector<std::string>> SplitTable(std::string_view commaSeparated);

/// A term with a text to fall back on; in content "Buttons/Okay" or {term: Buttons/Okay, fallback: Okay}.
struct LocalisedText {
    std::string term, fallback;
    std::string Text() const;
    bool operator==(const LocalisedText&) const = default;
};
ENGINE_KIND(LocalisedText)

}
