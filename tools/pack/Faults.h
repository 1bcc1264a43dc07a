#pragma once
#include <set>
#include <string>
#include <vector>

namespace Pack {

/// Where in the content something is written.
struct Place {
    const std::string* file = nullptr;
    int line = 0;
};

/// What is wrong with the content, each fault once, in the order of files and lines.
class Faults {
public:
    void Add(const Place& place, const std::string& what);
    bool IsEmpty() const { return _faults.empty(); }
    int Count() const { return int(_faults.size()); }
    /// The files that have any; "content" for what concerns no single one.
    std::set<std::string> Files() const;
    /// One a line: "content/minigolf/Course.yaml:12: error: …"
    std::string Text() const;

private:
    struct Fault {
        std::string file;
        int line;
        std::string what;
        auto operator<=>(const Fault&) const = default;
    };
    std::set<Fault> _faults;
};

/// "; did you mean X?" with the name most like the wrong one, or nothing when none is like it.
std::string Suggest(const std::string& wrong, const std::vector<std::string>& right);

}
