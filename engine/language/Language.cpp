/*
 * Keeps the table of texts, the language in use and the events that announce a renewal. SplitTable
 * cuts comma-separated text into cells, and Import merges them into _texts, where a language's
 * place in _languages is the index of its text in a row. SetBuiltInTable only stores its text; the
 * constructor imports it, so the table has to be set before the Language is made.
 */
#include "engine/language/Language.h"

#include "engine/base/ProcessWide.h"
#include "engine/log/Log.h"

namespace Engine {

namespace {

ProcessWide<Language> language;

ProcessWide<std::string> builtInTable;

}

std::vector<std::vector<std::string>> SplitTable(std::string_view text) {
    std::vector<std::vector<std::string>> rows(1, {""});
    bool quoted = false;
    // A byte order mark would otherwise become part of the first cell, and Import would not find
    // "Key" there.
    if (text.starts_with("\xEF\xBB\xBF")) text.remove_prefix(3);
    for (std::size_t i = 0; i < text.size(); ++i) {
        char c = text[i];
        auto& cell = rows.back().back();
        if (quoted) {
            // Within quotes a doubled quote stands for one, and a single one ends the quoting.
            if (c != '"') cell += c;
            else if (i + 1 < text.size() && text[i + 1] == '"') cell += text[++i];
            else quoted = false;
        } else if (c == '"') {
            quoted = true;
        } else if (c == ',') {
            rows.back().emplace_back();
        } else if (c == '\n') {
            rows.push_back({""});
        } else if (c != '\r') {
            cell += c;
        }
    }
    // A line break at the end of the text has opened one more row, which holds no data.
    if (rows.back() == std::vector<std::string>{""}) rows.pop_back();
    return rows;
}

Language& Language::Now() { return *language; }

Language::Language() {
    if (builtInTable->empty()) return;
    try {
        Import(*builtInTable);
    } catch (const ReadError& error) {
        Log::Fault(std::string("The built-in texts can't be read: ") + error.what());
    }
}

void Language::SetBuiltInTable(std::string commaSeparated) { *builtInTable = std::move(commaSeparated); }

std::string Language::Known(std::string_view code) const {
    // Gives the table's own spelling, so "EN-gb" comes back as "en-GB".
    for (auto& known : _languages)
        if (std::equal(known.begin(), known.end(), code.begin(), code.end(), [](unsigned char a, unsigned char b) {
                return std::tolower(a) == std::tolower(b);
            }))
            return known;
    return "";
}

std::string Language::Text(std::string_view term, std::string_view code) const {
    auto found = _texts.find(term);
    if (found == _texts.end()) return "";
    auto at = std::find(_languages.begin(), _languages.end(), Known(code)) - _languages.begin();
    // A row is shorter than _languages when a later import added a language without naming this
    // term.
    return at < std::ptrdiff_t(found->second.size()) ? found->second[at] : "";
}

bool Language::SwitchTo(std::string_view code, bool force) {
    auto known = Known(code);
    if (known.empty()) return false;
    if (known == _current && !force) return true;
    // Set before the events, so that listeners already read the new language.
    _current = known;
    Refresh();
    return true;
}

Language::ReadingIn::ReadingIn(std::string_view code) : _before(Now()._current) {
    if (auto known = Now().Known(code); !known.empty()) Now()._current = known;
}
// This also undoes a SwitchTo made in the meantime.
Language::ReadingIn::~ReadingIn() { Now()._current = _before; }

void Language::Import(std::string_view commaSeparated) {
    auto rows = SplitTable(commaSeparated);
    if (rows.empty() || rows[0].size() < 2 || rows[0][0] != "Key") throw ReadError("this is no table of texts");
    // New languages go to the end, so the indexes in existing rows stay right.
    for (std::size_t column = 1; column < rows[0].size(); ++column)
        if (Known(rows[0][column]).empty()) _languages.push_back(rows[0][column]);
    for (std::size_t row = 1; row < rows.size(); ++row) {
        auto& cells = rows[row];
        if (cells[0].empty()) continue;
        auto& texts = _texts[cells[0]];
        texts.resize(_languages.size());
        for (std::size_t column = 1; column < std::min(cells.size(), rows[0].size()); ++column) {
            // Columns may come in another order than _languages: a first column "cy" goes to index
            // 2.
            auto at = std::find(_languages.begin(), _languages.end(), Known(rows[0][column])) - _languages.begin();
            texts[at] = cells[column];
        }
    }
}

void Language::Refresh() {
    _onTextsChanged();
    _onLocalised();
}

std::string LocalisedText::Text() const {
    auto text = term.empty() ? "" : Language::Now().Text(term);
    return text.empty() ? fallback : text;
}

std::string KindFor<LocalisedText>::Name() const { return "term"; }
void KindFor<LocalisedText>::ReadValue(const Json& data, LocalisedText& value, const Reader& reader) const {
    // A plain string is the term alone and clears the fallback.
    if (data.is_string()) value = {data.get<std::string>(), ""};
    else if (data.is_object()) value = {data.value("term", ""), data.value("fallback", "")};
    else Refuse(data);
    if (!value.term.empty()) reader.OnTerm(value.term);
}
Json KindFor<LocalisedText>::WriteValue(const LocalisedText& value, const Writer&) const {
    // Written as an object even when it was read from a plain string.
    return {{"term", value.term}, {"fallback", value.fallback}};
}

}
