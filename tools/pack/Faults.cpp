/*
 * Gathers faults in a sorted set, so one told twice stands there once, prints them a line each,
 * and finds the known name nearest to a misspelt one.
 */
#include "tools/pack/Faults.h"

#include <numeric>

namespace Pack {

namespace {

/// How many letters must be changed, added or left out; letters of another case count half.
float Distance(const std::string& a, const std::string& b) {
    // One row of the usual table of edit distances; `corner` keeps the upper left value, which the
    // row has already overwritten.
    std::vector<float> row(b.size() + 1);
    std::iota(row.begin(), row.end(), 0.0f);
    for (std::size_t i = 1; i <= a.size(); ++i) {
        float corner = row[0];
        row[0] = float(i);
        for (std::size_t j = 1; j <= b.size(); ++j) {
            char x = a[i - 1], y = b[j - 1];
            float change = x == y ? 0 : std::tolower(x) == std::tolower(y) ? 0.5f : 1;
            float best = std::min({row[j] + 1, row[j - 1] + 1, corner + change});
            corner = std::exchange(row[j], best);
        }
    }
    return row.back();
}

}

void Faults::Add(const Place& place, const std::string& what) {
    _faults.insert({place.file ? *place.file : "content", place.line, what});
}

std::set<std::string> Faults::Files() const {
    std::set<std::string> files;
    for (auto& fault : _faults) files.insert(fault.file);
    return files;
}

std::string Faults::Text() const {
    std::string text;
    for (auto& fault : _faults) {
        text += fault.file;
        if (fault.line > 0) text += ":" + std::to_string(fault.line);
        text += ": error: " + fault.what + "\n";
    }
    return text;
}

std::string Suggest(const std::string& wrong, const std::vector<std::string>& right) {
    const std::string* nearest = nullptr;
    // At least 2.1 changes, more for long words: ten letters allow up to 4.1. Only a smaller
    // distance counts, so the first of equals wins.
    float least = std::max(2.0f, float(wrong.size()) * 0.4f) + 0.1f;
    for (auto& name : right)
        if (float distance = Distance(wrong, name); distance < least) {
            least = distance;
            nearest = &name;
        }
    return nearest ? "; did you mean " + *nearest + "?" : "";
}

}
